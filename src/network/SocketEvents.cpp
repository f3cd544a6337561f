/*
 * Holds the tables that tie the name of a server event to a slot, a label and a record type.
 * SocketAnswers walks through them to subscribe, and reads each payload as its entry says. Replies
 * are a fixed array, while pushes are copied into a vector on first use so that AddPush can append
 * to it. Order matters in both: NameOf takes the first reply with a slot, and IOin joins
 * neighbouring pushes of one name. Pushes have to be added before IOin runs, as its handlers keep
 * views into that vector.
 */
#include "network/SocketEvents.h"

// A record belongs to the feature that uses it and is only named here. REGISTER_RECORD beside its definition brings the
// event to life; until then it is reported and dropped.

namespace objectLogic {
struct AnnouncementResponse;
struct AvatarID;
struct Avatars;
struct BigNumberDataObjects;
struct BuyIAPCompleteResponse;
// Comes both as a reply and as a push for SEND_CELEB_LEAGUE_SCORE. Both go to the same slot by
// default, so a listener there hears asked and unasked ones alike.
struct CelebLeaguePendingRewards;
struct CelebLeagueStateDailyResponse;
struct CelebLeagueStateWeeklyResponse;
// Read for three pushes of progress. The chase and squad ones wait until the reels stand, while
// UPDATE_TASK_PROGRESS is told at once.
struct ChallengeData;
// Serves the reply GET_CHALLENGES_DATA and two pushes, so a change to its fields touches all
// three; only the chase push waits for the reels.
struct Challenges;
struct ChampionsResponse;
struct ChangeProfileStatus;
struct coinsMultipleMinVoraCoinsReqAndRes;
struct CotdPrizePopup;
struct DisconnectNow;
struct DynamicPopup;
// Stands for replies with no record of their own. SocketAnswers also reads it from a payload just
// to get the RequestID.
struct EmptyRequest;
struct freeSpinsSelectResponse;
// Shared by the replies to COLLECT_GIFT, REQUEST_FRIENDS and SEND_GIFT, each with its own slot.
struct GiftsFriendsResponse;
struct GuaranteedStampsSalesUpdate;
// Used for SEND_CELEB_LEAGUE_POINTS in both tables. The reply is told at once, the push only when
// the reels stand.
struct HighRollersGameplayPanelData;
struct HourlyBonusResponse;
// A "null" or empty payload gives the listeners no record here, so they must be ready for a null
// pointer.
struct IncomingAttributionEvents;
struct InviteUrlCoupon;
struct JackPotUpdateClient;
struct LeagueChallengesData;
struct LeagueOfStarResponse;
struct LeagueOfStarsData;
struct LeaguePointResponse;
struct leagueScorePopup;
struct LobbyAnnouncement;
struct LoungeSlotData;
struct ManagerSlots;
struct Message;
struct MissionsRoyaleData;
struct ModelCollectionsItemsData;
struct MultiMessageResponse;
// Read from the whole frame and not from the payload, from its first opening brace to its last
// closing one.
struct MultipleStampsEnvelope;
struct PaymentResponds;
// The reply GET_PIGGY_DATA and the push UPDATE_PIGGY_DATA both bring this record, but to different
// slots.
struct PiggyBank;
struct promoRes;
struct PromoScorePopup;
struct QuestChallengesMissionsData;
struct QuestMissionData;
struct RanksUpdate;
struct ReadMultiMessageResponse;
struct RetentionChestData;
struct ScratchCardData;
struct ScratchCardPriceAndPrizes;
struct Segment;
struct SelectProfile;
struct SlotsBonusGameSelectionResponse;
struct SlotsInitGameResponse;
struct socialBubbleResponse;
// The push SEND_ACTION_TO_USER brings this, while the reply of that name brings an EmptyRequest to
// the same slot. A listener there has to check which type it got.
struct socialBubbleSendItemReqeustResponse;
struct SpinResponse;
struct StampsAlbumResponse;
struct TournamentPrizePopup;
// For this push, "null" or an empty payload is read as "{}", so the listeners get a record with
// nothing filled in from the payload instead of a null pointer.
struct TournamentResponse;
struct TournamentsHallResponse;
struct UpdatedMissionsData;
struct User;
struct UserFailedPurchase;
struct userProfileResponse;
struct VipRoot;
struct VipStatus;
struct VoraChaseUltimatePrizes;
// Shared by the replies COLLECT_RETENTIONDAILY_BONUS and SCORE_STAMPS_COLLECTION.
struct VoraCoinsWin;
// Both wheels, SPIN_WHEEL_OF_FORTUNE and SPIN_WHEEL_OF_PAYMENT, answer with this record, each to
// its own slot.
struct WOFResponse;
}  // namespace objectLogic

namespace Features::InfiniteChallenges {
struct InfiniteChallengesData;
}
namespace Features::Maze {
// Read from the same text as MgNewKeyData: the push "mini_game_win_keys" is parsed once for each
// of the two, and each goes to its own slot.
struct MazeSpinResponse;
}
namespace Features::MiniGame::Data {
struct MgNewKeyData;
struct MiniGameChallenges;
struct MiniGameTask;
}  // namespace Features::MiniGame::Data
namespace Features::Squads::BaseData {
struct SquadChallengesData;
struct SquadPointsData;
}  // namespace Features::Squads::BaseData
namespace Features::NewInbox {
struct NewReplyFromSupport;
}
namespace PqnClubs {
struct GetUserPopup;
struct UserClubResponse;
}  // namespace PqnClubs
namespace Teams {
struct ChangedTeamChallenges;
struct CollectTeamTaskSocketData;
struct EndTeamTaskSocketData;
struct ExpireTeamTaskSocketData;
// The one push that is read as an answer: its name carries the version, and its arrival settles
// the request that waits for it.
struct JoinTeamChatAndNotifyActivitySocketData;
struct NewTeamLeaderSocketData;
struct NewTeamMemberSocketData;
struct RemoveTeamMemberSocketData;
struct StartTeamTaskSocketData;
struct TeamChatMessageData;
struct TeamsTaskData;
struct TeamsTasksData;
struct UpdateActiveMembersSocketData;
struct UpgradePremiumTeamTicketSocketData;
}  // namespace Teams
namespace Vora::Pets {
struct PetRewardsNotification;
struct PetsFTUeMissionsData;
struct PetsFTUeMissionTask;
}  // namespace Vora::Pets
namespace VoraAdsData {
struct AdsClient;
}
namespace VoraStoryBook {
// One of three record types that arrive at GET_STORY_PAGE by default, beside
// VoraAdvanceToSpecificPage and VoraStoryGetCurrentPage. Listeners of that slot have to tell them
// apart.
struct VoraAdvanceNextToPage;
struct VoraAdvanceToSpecificPage;
struct VoraAllStories;
struct VoraCompleteBook;
struct VoraStoryChallenges;
struct VoraStoryGetCurrentPage;
// Arrives at the slot GET_STORY by default, where VoraCompleteBook arrives too.
struct VoraStorySelected;
struct VoraStoryTasksList;
}  // namespace VoraStoryBook
namespace WelcomeMissions {
struct WelcomeMissionsData;
struct WelcomeMissionTask;
}  // namespace WelcomeMissions

namespace socketAPI {
namespace {

using namespace objectLogic;
using namespace Features;
using Slot = socketDelegateEnum;

// The event and the slot that share a name.
#define REPLY(Name, Record) \
  { socketAPIcommand::Name, Slot::Name, #Name, &engine::recordTypeOf<Record> }
// The extra arguments are the way of reading and whether the news waits for the reels, in that
// order. Left out, both take the defaults of SocketEvent. The label is the event's own text here,
// while REPLY uses the name of the constant.
#define PUSH(Name, Record, ...) \
  { socketAPIcommand::Name, Slot::Name, socketAPIcommand::Name, &engine::recordTypeOf<Record>, __VA_ARGS__ }
// The way of reading has to be spelled out, because the flag behind it is given by position.
#define SPIN_PUSH(Name, Record) PUSH(Name, Record, Reading::Usual, true)
// With nullptr for the record type, ReadPush leaves the payload unparsed and the listeners are
// called with a null record.
#define SIGNAL(Name) \
  { socketAPIcommand::Name, Slot::Name, socketAPIcommand::Name, nullptr }

// The version is not part of these names; socketIn appends it. Several entries may share a slot,
// and then the first one gives the label for log lines: a listener of GET_STORY that throws is
// reported as "GET_STORY", even if "select_story_difficulty" was answered. So an entry made with
// REPLY should stay ahead of those that borrow its slot.
constexpr SocketEvent AllReplies[] = {
    REPLY(LOGIN, User),
    REPLY(REQUEST_FOR_MANAGER_SLOTS, ManagerSlots),
    REPLY(UNITY_VERIFY_PURCHASE_REQUEST, PaymentResponds),
    REPLY(EXCUTE_RECIPT, BuyIAPCompleteResponse),
    REPLY(GET_SLOTS_GAME_DATA, SlotsInitGameResponse),
    REPLY(SLOTS_SPIN, SpinResponse),
    REPLY(GET_DYNAMIC_POPUP, DynamicPopup),
    REPLY(COLLECT_RETENTIONDAILY_BONUS, VoraCoinsWin),
    REPLY(GET_ACTIVE_TOURNAMENTS, TournamentsHallResponse),
    REPLY(GET_CHAMPIONS, ChampionsResponse),
    REPLY(USER_CANCEL_PAYMENT, UserFailedPurchase),
    REPLY(COLLECT_GIFT, GiftsFriendsResponse),
    REPLY(GET_USER_BONUS_COINS, HourlyBonusResponse),
    REPLY(EMPTY_SOCKET_RESPONSE, EmptyRequest),
    REPLY(GET_CHALLENGES_DATA, Challenges),
    REPLY(SPIN_WHEEL_OF_FORTUNE, WOFResponse),
    REPLY(GET_LOBBY_ANNOUNCEMENT, LobbyAnnouncement),
    REPLY(START_FREE_SPINS_SELECTION, freeSpinsSelectResponse),
    REPLY(SPIN_BONUS_SELECTOR_REEL, SlotsBonusGameSelectionResponse),
    REPLY(GET_USER_CLUB, PqnClubs::UserClubResponse),
    REPLY(SLOT_GAME_UNLOAD, EmptyRequest),
    REPLY(SEND_ACTION_TO_USER, EmptyRequest),
    REPLY(GET_USER_PROFILE_BY_ID, userProfileResponse),
    REPLY(GET_POPUP, PqnClubs::GetUserPopup),
    REPLY(GET_SCRATCH_CARD_DATA, ScratchCardPriceAndPrizes),
    REPLY(CHECK_FOR_SCRATCH_CARD, ScratchCardData),
    REPLY(GET_ACTIVE_ALBUM, StampsAlbumResponse),
    REPLY(SCORE_STAMPS_COLLECTION, VoraCoinsWin),
    REPLY(DELETE_PEDING_ENVLOPE, EmptyRequest),
    REPLY(SLOTS_BET_OPTION_CHANGE, EmptyRequest),
    REPLY(GET_PIGGY_DATA, PiggyBank),
    REPLY(SPIN_WHEEL_OF_PAYMENT, WOFResponse),
    REPLY(REQUEST_FRIENDS, GiftsFriendsResponse),
    REPLY(SEND_GIFT, GiftsFriendsResponse),
    REPLY(CREATE_COUPON, InviteUrlCoupon),
    REPLY(GET_VIP_RANKS, VipRoot),
    REPLY(CHANGE_PLAYER_STATUS, ChangeProfileStatus),
    REPLY(GET_AVATARS, Avatars),
    REPLY(CHANGE_AVATAR, AvatarID),
    REPLY(GET_PROMO_DATA, promoRes),
    REPLY(GET_ALL_STORIES, VoraStoryBook::VoraAllStories),
    REPLY(GET_STORY, VoraStoryBook::VoraCompleteBook),
    REPLY(GET_STORY_PAGE, VoraStoryBook::VoraStoryGetCurrentPage),
    {"select_story_difficulty", Slot::GET_STORY, "SELECT_STORY_DIFFICULTY",
     &engine::recordTypeOf<VoraStoryBook::VoraStorySelected>},
    {"advance_to_story_page", Slot::GET_STORY_PAGE, "ADVANCE_TO_STORY_PAGE",
     &engine::recordTypeOf<VoraStoryBook::VoraAdvanceToSpecificPage>},
    {"collect_story_finish", Slot::GET_STORY_PAGE, "COLLECT_STORY_FINISH",
     &engine::recordTypeOf<VoraStoryBook::VoraAdvanceNextToPage>},
    REPLY(ADMIN_SCRIPTED_SPIN, EmptyRequest),
    REPLY(JOIN_SOCIAL_BUBBLES, EmptyRequest),
    REPLY(CHECK_SALE_MIN_VORA_COINS, coinsMultipleMinVoraCoinsReqAndRes),
    REPLY(MONITOR_POP_UP, EmptyRequest),
    REPLY(COLLECTION_MODELS_RANKINGS, EmptyRequest),
    REPLY(GET_LOUNGE_LOBBY_DATA, LoungeSlotData),
    REPLY(GET_CELEB_LOUNGE_LOBBY_DATA, LoungeSlotData),
    REPLY(SEND_CELEB_LEAGUE_STATE_DAILY, CelebLeagueStateDailyResponse),
    REPLY(SEND_CELEB_LEAGUE_STATE_WEEKLY, CelebLeagueStateWeeklyResponse),
    REPLY(SEND_CELEB_LEAGUE_SCORE, CelebLeaguePendingRewards),
    REPLY(SEND_CELEB_LEAGUE_POINTS, HighRollersGameplayPanelData),
    REPLY(SEND_LEAGUE_STATE, LeagueOfStarResponse),
};

// Entries with the same name must stand next to each other, since IOin compares neighbours only;
// they are then told in the order of this list. An entry marked as telling of a spin is held back
// while the reels turn, and the others are told at once. That mark belongs to the entry and not to
// the record type, so one type may appear with and without it.
constexpr SocketEvent AllPushes[] = {
    PUSH(GET_SLOTS_TOURNAMENT_DATA, TournamentResponse, Reading::NullIsEmptyRecord, true),
    PUSH(DISCONNECT_NOW, DisconnectNow),
    PUSH(SEND_TOURNAMENT_SCORE, TournamentPrizePopup),
    SPIN_PUSH(SEND_JACKPOT_TO_CLIENT, JackPotUpdateClient),
    PUSH(UPDATE_CHALLENGES_DATA, Challenges),
    PUSH(UPDATE_TASK_PROGRESS, ChallengeData),
    PUSH(UPDATE_SOCIAL_BUBBLES, socialBubbleResponse),
    PUSH(SEND_ACTION_TO_USER, socialBubbleSendItemReqeustResponse),
    PUSH(SHOW_ANNOUNCEMENT, AnnouncementResponse),
    PUSH(SEND_COTD_SCORE, CotdPrizePopup),
    SPIN_PUSH(SEND_RANK_TO_CLIENT, RanksUpdate),
    SPIN_PUSH(UPDATE_CHASE_TASK_PROGRESS, ChallengeData),
    SPIN_PUSH(UPDATE_CHASE_CHALLENGES_DATA, Challenges),
    PUSH(CHASE_CHALLENGE_REWARD, Message),
    PUSH(CHASE_TASKS_ULTIMATE_REWARDS_ON_COMPLETION, VoraChaseUltimatePrizes),
    PUSH(SEND_SALES_PROMO_COLLECT_TO_CLIENT, PromoScorePopup),
    PUSH(NEW_REPLY_FROM_SUPPORT, Features::NewInbox::NewReplyFromSupport),
    PUSH(OPEN_MULTIPLE_STAMPS_ENVELOPE, MultipleStampsEnvelope, Reading::WholeFrame),
    PUSH(UPDATE_USER_SEGMENT, Segment),
    PUSH(UPDATE_VIP_INFO, VipStatus),
    PUSH(UNITY_CHOOSE_PROFILE, SelectProfile),
    PUSH(UPDATE_PIGGY_DATA, PiggyBank),
    PUSH(SEND_DIRECT_MESSAGE, Message),
    PUSH(SEND_MULTI_MESSAGES, MultiMessageResponse),
    PUSH(UPDATE_STORY_TASK_PROGRESS, VoraStoryBook::VoraStoryTasksList),
    PUSH(UPDATE_STORY_CHALLENGES_DATA, VoraStoryBook::VoraStoryChallenges),
    PUSH(MODEL_COLLECTIONS_ITEMS, ModelCollectionsItemsData),
    SPIN_PUSH(SEND_CELEB_LEAGUE_POINTS, HighRollersGameplayPanelData),
    PUSH(SEND_CELEB_LEAGUE_SCORE, CelebLeaguePendingRewards),
    PUSH(UPDATE_GUARANTEED_STAMPS, GuaranteedStampsSalesUpdate),
    SPIN_PUSH(READ_MULTIPLE_MESSAGES, ReadMultiMessageResponse),
    SIGNAL(AUTHORIZE_NOTIFICATIONS),
    PUSH(WIN_RETENTION_BOX_CHEST, RetentionChestData),
    SPIN_PUSH(UPDATE_MINIGAME_CHALLENGES_DATA, MiniGame::Data::MiniGameChallenges),
    SPIN_PUSH(UPDATE_MINIGAME_TASK_PROGRESS, MiniGame::Data::MiniGameTask),

    // One text for two features.
    {"mini_game_win_keys", Slot::MINI_GAME_WIN_KEYS, "MINI_GAME_WIN_KEYS",
     &engine::recordTypeOf<MiniGame::Data::MgNewKeyData>, Reading::Usual, true},
    {"mini_game_win_keys", Slot::MAZE_WIN_KEYS, "MINI_GAME_WIN_KEYS", &engine::recordTypeOf<Maze::MazeSpinResponse>,
     Reading::Usual, true},

    {"get_squad_challenges_data", Slot(SQUAD_SOCKET_DELEGATES::GET_SQUAD_CHALLENGES_DATA), "GET_SQUAD_CHALLENGES_DATA",
     &engine::recordTypeOf<Squads::BaseData::SquadChallengesData>},
    {"send_squad_points", Slot(SQUAD_SOCKET_DELEGATES::SEND_SQUAD_POINTS), "SEND_SQUAD_POINTS",
     &engine::recordTypeOf<Squads::BaseData::SquadPointsData>, Reading::Usual, true},
    {"update_squad_task_progress", Slot(SQUAD_SOCKET_DELEGATES::UPDATE_SQUAD_TASK_PROGRESS),
     "UPDATE_SQUAD_TASK_PROGRESS", &engine::recordTypeOf<ChallengeData>, Reading::Usual, true},

    PUSH(GET_SEASON_CHALLENGES_DATA, MissionsRoyaleData),
    SPIN_PUSH(UPDATE_SEASON_CHALLENGES_DATA, UpdatedMissionsData),
    SPIN_PUSH(GET_INFINITE_CHALLENGES, InfiniteChallenges::InfiniteChallengesData),
    SPIN_PUSH(UPDATED_FTUE_CHALLENGES, WelcomeMissions::WelcomeMissionsData),
    SPIN_PUSH(UPDATED_FTUE_CHALLENGE_PROGRESS, WelcomeMissions::WelcomeMissionTask),
    SPIN_PUSH(PETS_FTUE_TASK_COMPLETE, Vora::Pets::PetsFTUeMissionsData),
    SPIN_PUSH(PETS_FTUE_TASK_PROGRESS, Vora::Pets::PetsFTUeMissionTask),
    SPIN_PUSH(TEAMS_TASK_PROGRESS, Teams::TeamsTaskData),
    SPIN_PUSH(TEAMS_TASK_COMPLETE, Teams::TeamsTasksData),
    PUSH(TEAMS_JOIN_TEAM_CHAT_AND_NOTIFY_ACTIVITY, Teams::JoinTeamChatAndNotifyActivitySocketData, Reading::IsAnAnswer),
    PUSH(TEAMS_UPDATE_ACTIVE_MEMBERS, Teams::UpdateActiveMembersSocketData),
    PUSH(TEAMS_UPDATE_TEAM_CHAT, Teams::TeamChatMessageData),
    PUSH(TEAMS_NEW_TEAM_MEMBER, Teams::NewTeamMemberSocketData),
    PUSH(TEAMS_REMOVE_TEAM_MEMBER, Teams::RemoveTeamMemberSocketData),
    PUSH(TEAMS_NEW_TEAM_LEADER, Teams::NewTeamLeaderSocketData),
    PUSH(TEAMS_UPGRADE_PREMIUM_TEAM_TICKET, Teams::UpgradePremiumTeamTicketSocketData),
    SIGNAL(TEAMS_MEMBER_KICKED_FROM_TEAM),
    PUSH(TEAMS_START_TEAM_TASK, Teams::StartTeamTaskSocketData),
    PUSH(TEAMS_EXPIRE_TEAM_TASK, Teams::ExpireTeamTaskSocketData),
    PUSH(TEAMS_COLLECT_TEAM_TASK, Teams::CollectTeamTaskSocketData),
    PUSH(TEAMS_END_TEAM_TASK, Teams::EndTeamTaskSocketData),
    PUSH(TEAMS_CHANGED_CHALLENGES, Teams::ChangedTeamChallenges),
    PUSH(PET_REWARDS_NOTIFICATION, Vora::Pets::PetRewardsNotification),
    SPIN_PUSH(UPDATE_QUEST_CHALLENGES_DATA, QuestChallengesMissionsData),
    SPIN_PUSH(UPDATE_QUEST_TASK_PROGRESS, QuestMissionData),
    SPIN_PUSH(UPDATE_LEAGUE_OF_STARS_DATA, LeagueChallengesData),
    PUSH(GET_LEAGUE_OF_STARS_SCORE_DATA, LeagueOfStarsData),
    SPIN_PUSH(SEND_LEAGUE_POINTS, LeaguePointResponse),
    PUSH(SEND_LEAGUE_SCORE, leagueScorePopup),
    PUSH(ADJUST_EVENT_LISTENER, IncomingAttributionEvents, Reading::NullIsNoRecord),
    PUSH(ADS_ITEM_UPDATE, VoraAdsData::AdsClient),
    PUSH(WIN_QUINTILLION, BigNumberDataObjects, Reading::NullIsNoRecord),
};

std::vector<SocketEvent>& KnownPushes() {
  // The array is constexpr and can't grow, so it is copied into a vector. As a static inside a
  // function, that vector exists as soon as anyone asks for it, even if AddPush is called while
  // other files still initialise their globals. It is never destroyed.
  static auto& pushes = *new std::vector(std::begin(AllPushes), std::end(AllPushes));
  return pushes;
}

}  // namespace

// A view of the whole array, which stays in place for the life of the program; that is why
// socketIn can keep references to its entries.
const std::span<const SocketEvent> Replies = AllReplies;

std::span<const SocketEvent> Pushes() {
  // The view is good until the next AddPush, which may move the entries to new memory.
  return KnownPushes();
}

// Their slots are far from those that a server may name.
socketDelegateEnum AddPush(SocketEvent push) {
  // Shared by all calls, so no number is given twice: the first push gets 1000, the second 1001.
  static int next = 1000;
  // Overwrites whatever slot the caller has filled in.
  push.slot = Slot(next++);
  // Goes to the end of the list, so pushes of one name that are added one after another are joined
  // by IOin. A connection on which IOin has already run doesn't listen for the new name.
  KnownPushes().push_back(push);
  // The caller needs this number to listen, as no constant names the slot.
  return push.slot;
}

}  // namespace socketAPI

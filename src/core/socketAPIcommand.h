// The socket's events, and the slots of the table through which their answers and pushes reach the features.
// A new feature declares its own push: NewPush in network/SocketEvents.h.
#pragma once

#include <boost/describe/enum.hpp>

namespace socketAPI {

// The values follow from the order: NOT_SET is 0, LOGIN 1, and so on to 126. An entry put in the
// middle raises the number of every entry after it, which matters wherever a number is stored or
// used as an index. The enum is scoped, and the using line at the end of the file brings out only
// socketAPIcommand, so code outside the namespace writes socketAPI::socketDelegateEnum.
enum class socketDelegateEnum : int {
  // Being 0, this is what a value-initialized socketDelegateEnum holds. It has no event name in
  // socketAPIcommand.
  NOT_SET,
  LOGIN,
  GET_SLOTS_GAME_DATA,
  // A slot with no constant of the same name in socketAPIcommand; MINI_GAME_WIN_KEYS and
  // MAZE_WIN_KEYS are the others besides NOT_SET.
  REQUEST_FOR_IAP_STORE,
  EXCUTE_RECIPT,
  SLOTS_SPIN,
  SLOTS_BET_OPTION_CHANGE,
  UNITY_VERIFY_PURCHASE_REQUEST,
  GET_DYNAMIC_POPUP,
  REQUEST_FOR_MANAGER_SLOTS,
  SEND_TOURNAMENT_SCORE,
  DISCONNECT_NOW,
  GET_SLOTS_TOURNAMENT_DATA,
  COLLECT_RETENTIONDAILY_BONUS,
  WIN_RETENTION_BOX_CHEST,
  GET_ACTIVE_TOURNAMENTS,
  GET_CHAMPIONS,
  SEND_JACKPOT_TO_CLIENT,
  COLLECT_GIFT,
  SEND_GIFT,
  GET_USER_BONUS_COINS,
  GET_CHALLENGES_DATA,
  LOG_ERROR,
  REPORTE_UNITY_BUG,
  EMPTY_SOCKET_RESPONSE,
  UPDATE_CHALLENGES_DATA,
  UPDATE_TASK_PROGRESS,
  SPIN_WHEEL_OF_FORTUNE,
  GET_LOBBY_ANNOUNCEMENT,
  START_FREE_SPINS_SELECTION,
  SPIN_BONUS_SELECTOR_REEL,
  LOG_DEBUG,
  UPDATE_SOCIAL_BUBBLES,
  JOIN_SOCIAL_BUBBLES,
  SLOT_GAME_UNLOAD,
  SEND_ACTION_TO_USER,
  SHOW_ANNOUNCEMENT,
  SEND_COTD_SCORE,
  SEND_RANK_TO_CLIENT,
  GET_USER_PROFILE_BY_ID,
  SEND_SALES_PROMO_COLLECT_TO_CLIENT,
  GET_SCRATCH_CARD_DATA,
  GET_ACTIVE_ALBUM,
  OPEN_STAMPS_ENVELOP,
  SCORE_STAMPS_COLLECTION,
  UPDATE_USER_SEGMENT,
  UPDATE_VIP_INFO,
  DELETE_PEDING_ENVLOPE,
  UNITY_CHOOSE_PROFILE,
  GET_PIGGY_DATA,
  UPDATE_PIGGY_DATA,
  SPIN_WHEEL_OF_PAYMENT,
  SEND_DIRECT_MESSAGE,
  REQUEST_FRIENDS,
  CREATE_COUPON,
  GET_VIP_RANKS,
  SEND_MULTI_MESSAGES,
  CHANGE_PLAYER_STATUS,
  GET_AVATARS,
  CHANGE_AVATAR,
  GET_PROMO_DATA,
  GET_ALL_STORIES,
  GET_STORY,
  ADMIN_SCRIPTED_SPIN,
  UPDATE_STORY_CHALLENGES_DATA,
  UPDATE_STORY_TASK_PROGRESS,
  GET_STORY_PAGE,
  MONITOR_POP_UP,
  USER_CANCEL_PAYMENT,
  GET_USER_CLUB,
  GET_POPUP,
  CHECK_SALE_MIN_VORA_COINS,
  COLLECTION_MODELS_RANKINGS,
  MODEL_COLLECTIONS_ITEMS,
  GET_LOUNGE_LOBBY_DATA,
  CHASE_CHALLENGE_REWARD,
  CHASE_TASKS_ULTIMATE_REWARDS_ON_COMPLETION,
  UPDATE_CHASE_TASK_PROGRESS,
  UPDATE_CHASE_CHALLENGES_DATA,
  UPDATE_GUARANTEED_STAMPS,
  READ_MULTIPLE_MESSAGES,
  AUTHORIZE_NOTIFICATIONS,
  CHECK_FOR_SCRATCH_CARD,
  OPEN_MULTIPLE_STAMPS_ENVELOPE,
  NEW_REPLY_FROM_SUPPORT,
  GET_CELEB_LOUNGE_LOBBY_DATA,
  SEND_CELEB_LEAGUE_STATE_DAILY,
  SEND_CELEB_LEAGUE_STATE_WEEKLY,
  SEND_CELEB_LEAGUE_SCORE,
  SEND_CELEB_LEAGUE_POINTS,
  GET_SEASON_CHALLENGES_DATA,
  UPDATE_SEASON_CHALLENGES_DATA,
  GET_INFINITE_CHALLENGES,
  UPDATED_FTUE_CHALLENGES,
  UPDATED_FTUE_CHALLENGE_PROGRESS,
  PET_REWARDS_NOTIFICATION,
  UPDATE_QUEST_CHALLENGES_DATA,
  UPDATE_QUEST_TASK_PROGRESS,
  // No constant in socketAPIcommand has this name, so the event's text can't be looked up there by
  // the name of the slot.
  MINI_GAME_WIN_KEYS,
  ADJUST_EVENT_LISTENER,
  // Like MINI_GAME_WIN_KEYS, a slot without a constant of its name below.
  MAZE_WIN_KEYS,
  ADS_ITEM_UPDATE,
  PETS_FTUE_TASK_COMPLETE,
  PETS_FTUE_TASK_PROGRESS,
  SEND_LEAGUE_STATE,
  SEND_LEAGUE_POINTS,
  SEND_LEAGUE_SCORE,
  UPDATE_LEAGUE_OF_STARS_DATA,
  GET_LEAGUE_OF_STARS_SCORE_DATA,
  TEAMS_TASK_PROGRESS,
  TEAMS_TASK_COMPLETE,
  TEAMS_JOIN_TEAM_CHAT_AND_NOTIFY_ACTIVITY,
  TEAMS_UPDATE_ACTIVE_MEMBERS,
  TEAMS_UPDATE_TEAM_CHAT,
  TEAMS_NEW_TEAM_MEMBER,
  TEAMS_REMOVE_TEAM_MEMBER,
  TEAMS_NEW_TEAM_LEADER,
  TEAMS_UPGRADE_PREMIUM_TEAM_TICKET,
  TEAMS_MEMBER_KICKED_FROM_TEAM,
  TEAMS_START_TEAM_TASK,
  TEAMS_EXPIRE_TEAM_TASK,
  TEAMS_COLLECT_TEAM_TASK,
  TEAMS_END_TEAM_TASK,
  TEAMS_CHANGED_CHALLENGES,
  UPDATE_MINIGAME_CHALLENGES_DATA,
  UPDATE_MINIGAME_TASK_PROGRESS,
  // The last value, 126, so a table indexed by these values needs 127 places. An entry added after
  // it leaves the other numbers as they are.
  WIN_QUINTILLION,
};

// Names of events. On the wire those of requests and replies are followed by the version of the interface.
struct socketAPIcommand {
  // These are pointers to characters, so == between two of them compares addresses; compare the
  // text through std::string or std::string_view. The constants up to WIN_QUINTILLION each share
  // their name with an enumerator, but nothing here ties the two together: a new event with a slot
  // is entered in both places. Often the text is the constant's name in small letters, but not
  // always, so take it from here and don't derive it.
  static constexpr const char* LOGIN = "login";
  static constexpr const char* GET_SLOTS_GAME_DATA = "get_slots_game_data";
  // The spelling is part of the event's name. The text has to agree letter for letter with what
  // the other side uses, so it can't be changed here alone.
  static constexpr const char* EXCUTE_RECIPT = "excute_recipt";
  static constexpr const char* SLOTS_SPIN = "slots_spin";
  static constexpr const char* SLOTS_BET_OPTION_CHANGE = "slots_bet_option_change";
  static constexpr const char* UNITY_VERIFY_PURCHASE_REQUEST = "unity_verify_purchase_request";
  static constexpr const char* GET_DYNAMIC_POPUP = "get_dynamic_popup";
  static constexpr const char* REQUEST_FOR_MANAGER_SLOTS = "request_for_manager_slots";
  static constexpr const char* SEND_TOURNAMENT_SCORE = "send_tournament_score";
  static constexpr const char* DISCONNECT_NOW = "disconnect_now";
  static constexpr const char* GET_SLOTS_TOURNAMENT_DATA = "get_slots_tournament_data";
  // The words differ from the constant's: a search for "retentiondaily" in small letters doesn't
  // find this event.
  static constexpr const char* COLLECT_RETENTIONDAILY_BONUS = "collect_daily_retention";
  static constexpr const char* WIN_RETENTION_BOX_CHEST = "win_retention_box_chest";
  static constexpr const char* GET_ACTIVE_TOURNAMENTS = "get_active_tournaments";
  static constexpr const char* GET_CHAMPIONS = "get_champions";
  static constexpr const char* SEND_JACKPOT_TO_CLIENT = "send_jackpot_to_client";
  static constexpr const char* COLLECT_GIFT = "collect_gift";
  static constexpr const char* SEND_GIFT = "send_gift";
  static constexpr const char* GET_USER_BONUS_COINS = "get_user_bonus_coins";
  static constexpr const char* GET_CHALLENGES_DATA = "get_challenges_data";
  // The same text stands as a literal in WriteRecord in log.cpp, which passes it to
  // neighbours::uploadError. A change has to be made in both places.
  static constexpr const char* LOG_ERROR = "log_unity_error";
  static constexpr const char* REPORTE_UNITY_BUG = "reporte_unity_bug";
  static constexpr const char* EMPTY_SOCKET_RESPONSE = "empty_socket_response";
  // This text and the next show a pattern that returns below with a word put in:
  // update_story_challenges_data goes with update_story_task_progress, and chase, ftue, quest,
  // pet, team and minigame have such pairs, too. Season and league have only the first of the two.
  static constexpr const char* UPDATE_CHALLENGES_DATA = "update_challenges_data";
  static constexpr const char* UPDATE_TASK_PROGRESS = "update_task_progress";
  static constexpr const char* SPIN_WHEEL_OF_FORTUNE = "spin_wheel_of_fortune";
  static constexpr const char* GET_LOBBY_ANNOUNCEMENT = "get_lobby_announcement";
  static constexpr const char* START_FREE_SPINS_SELECTION = "start_free_spins_selection";
  static constexpr const char* SPIN_BONUS_SELECTOR_REEL = "spin_bonus_selector_reel";
  // log::logDebug passes the same text as a literal to neighbours::uploadDebugLine, so the two
  // have to stay equal.
  static constexpr const char* LOG_DEBUG = "log_unity_debug";
  static constexpr const char* UPDATE_SOCIAL_BUBBLES = "update_social_bubbles";
  static constexpr const char* JOIN_SOCIAL_BUBBLES = "join_social_bubbles";
  static constexpr const char* SLOT_GAME_UNLOAD = "slot_game_unload";
  static constexpr const char* SEND_ACTION_TO_USER = "send_action_to_user";
  static constexpr const char* SHOW_ANNOUNCEMENT = "show_announcement";
  static constexpr const char* SEND_COTD_SCORE = "send_cotd_score";
  static constexpr const char* SEND_RANK_TO_CLIENT = "send_rank_to_client";
  static constexpr const char* GET_USER_PROFILE_BY_ID = "get_user_profile_by_id";
  static constexpr const char* SEND_SALES_PROMO_COLLECT_TO_CLIENT = "send_sales_promo_collect_to_client";
  static constexpr const char* GET_SCRATCH_CARD_DATA = "get_scratch_card_data";
  static constexpr const char* GET_ACTIVE_ALBUM = "get_active_album";
  // Here constant and text both end without the last E. For the event that opens several, the
  // constant has it and the text has not.
  static constexpr const char* OPEN_STAMPS_ENVELOP = "open_stamps_envelop";
  static constexpr const char* SCORE_STAMPS_COLLECTION = "score_stamps_collection";
  static constexpr const char* UPDATE_USER_SEGMENT = "update_user_segment";
  static constexpr const char* UPDATE_VIP_INFO = "update_vip_info";
  // Slot, constant and text share this spelling; the text is the part that the other side sees.
  static constexpr const char* DELETE_PEDING_ENVLOPE = "delete_peding_envlope";
  static constexpr const char* UNITY_CHOOSE_PROFILE = "unity_choose_profile";
  static constexpr const char* GET_PIGGY_DATA = "get_piggy_data";
  static constexpr const char* UPDATE_PIGGY_DATA = "update_piggy_data";
  static constexpr const char* SPIN_WHEEL_OF_PAYMENT = "spin_wheel_of_payment";
  static constexpr const char* SEND_DIRECT_MESSAGE = "send_direct_message";
  // The text speaks of gifts, not friends. Whoever meets fix_and_get_gifts_data in a record of the
  // traffic has to look for REQUEST_FRIENDS in the code.
  static constexpr const char* REQUEST_FRIENDS = "fix_and_get_gifts_data";
  // The text is narrower than the constant: the coupon is one for inviting a friend.
  static constexpr const char* CREATE_COUPON = "create_friend_invite_coupon";
  static constexpr const char* GET_VIP_RANKS = "get_vip_ranks";
  static constexpr const char* SEND_MULTI_MESSAGES = "send_multi_messages";
  static constexpr const char* CHANGE_PLAYER_STATUS = "change_player_status";
  static constexpr const char* GET_AVATARS = "get_avatars";
  static constexpr const char* CHANGE_AVATAR = "change_avatar";
  static constexpr const char* GET_PROMO_DATA = "get_promo_data";
  static constexpr const char* GET_ALL_STORIES = "get_all_stories";
  // This text is also the beginning of get_story_page. Since a version can follow a name on the
  // wire, a test for the beginning alone would take one event for the other.
  static constexpr const char* GET_STORY = "get_story";
  static constexpr const char* ADMIN_SCRIPTED_SPIN = "admin_scripted_spin";
  static constexpr const char* UPDATE_STORY_CHALLENGES_DATA = "update_story_challenges_data";
  static constexpr const char* UPDATE_STORY_TASK_PROGRESS = "update_story_task_progress";
  static constexpr const char* GET_STORY_PAGE = "get_story_page";
  static constexpr const char* MONITOR_POP_UP = "monitor_pop_up";
  static constexpr const char* USER_CANCEL_PAYMENT = "user_cancel_payment";
  static constexpr const char* GET_USER_CLUB = "get_user_club";
  // Also the beginning of get_popup_left_offer, which has no slot, so a comparison by beginning
  // alone would mix the two up.
  static constexpr const char* GET_POPUP = "get_popup";
  static constexpr const char* CHECK_SALE_MIN_VORA_COINS = "check_sale_min_vora_coins";
  static constexpr const char* COLLECTION_MODELS_RANKINGS = "collection_models_rankings";
  static constexpr const char* MODEL_COLLECTIONS_ITEMS = "model_collections_items";
  static constexpr const char* GET_LOUNGE_LOBBY_DATA = "get_lounge_lobby_data";
  static constexpr const char* CHASE_CHALLENGE_REWARD = "chase_challenge_reward";
  static constexpr const char* CHASE_TASKS_ULTIMATE_REWARDS_ON_COMPLETION =
      "chase_tasks_ultimate_rewards_on_completion";
  // Together with the next this is the chase pair of progress and data, here with the progress
  // first.
  static constexpr const char* UPDATE_CHASE_TASK_PROGRESS = "update_chase_task_progress";
  static constexpr const char* UPDATE_CHASE_CHALLENGES_DATA = "update_chase_challenges_data";
  static constexpr const char* UPDATE_GUARANTEED_STAMPS = "update_guaranteed_stamps";
  // The text has "message" in the singular, the constant in the plural.
  static constexpr const char* READ_MULTIPLE_MESSAGES = "read_multiple_message";
  static constexpr const char* AUTHORIZE_NOTIFICATIONS = "authorize_notifications";
  static constexpr const char* CHECK_FOR_SCRATCH_CARD = "check_for_scratch_card";
  // The text ends in "envelop", like that of OPEN_STAMPS_ENVELOP, though this constant ends in
  // ENVELOPE.
  static constexpr const char* OPEN_MULTIPLE_STAMPS_ENVELOPE = "open_multiple_stamps_envelop";
  // The text says "replay" where the constant says REPLY; an event named new_reply_from_support
  // would be a different one.
  static constexpr const char* NEW_REPLY_FROM_SUPPORT = "new_replay_from_support";
  static constexpr const char* GET_CELEB_LOUNGE_LOBBY_DATA = "get_celeb_lounge_lobby_data";
  // This state comes under two names, daily and weekly, each with its own slot, while
  // SEND_LEAGUE_STATE is a single event.
  static constexpr const char* SEND_CELEB_LEAGUE_STATE_DAILY = "send_celeb_league_state_daily";
  static constexpr const char* SEND_CELEB_LEAGUE_STATE_WEEKLY = "send_celeb_league_state_weekly";
  static constexpr const char* SEND_CELEB_LEAGUE_SCORE = "send_celeb_league_score";
  static constexpr const char* SEND_CELEB_LEAGUE_POINTS = "send_celeb_league_points";
  static constexpr const char* GET_SEASON_CHALLENGES_DATA = "get_season_challenges_data";
  static constexpr const char* UPDATE_SEASON_CHALLENGES_DATA = "update_season_challenges_data";
  // Shortened to "infi" in the text, so it can't be derived from the constant.
  static constexpr const char* GET_INFINITE_CHALLENGES = "get_infi_challenges";
  // The constant begins with UPDATED, the text with "update", and the text ends in "_data" like
  // the others of its pattern.
  static constexpr const char* UPDATED_FTUE_CHALLENGES = "update_ftue_challenges_data";
  // The constant speaks of a challenge's progress, the text of a task's, as in the other progress
  // events.
  static constexpr const char* UPDATED_FTUE_CHALLENGE_PROGRESS = "update_ftue_task_progress";
  static constexpr const char* PET_REWARDS_NOTIFICATION = "pet_rewards_notification";
  static constexpr const char* UPDATE_QUEST_CHALLENGES_DATA = "update_quest_challenges_data";
  static constexpr const char* UPDATE_QUEST_TASK_PROGRESS = "update_quest_task_progress";
  // The constant names a listener, the text only the events. Not to be confused with
  // adjust_data_change, which has no slot.
  static constexpr const char* ADJUST_EVENT_LISTENER = "adjust_events";
  static constexpr const char* ADS_ITEM_UPDATE = "ads_item_update";
  // Despite TASK_COMPLETE in the constant, the text follows the pattern for challenge data;
  // TEAMS_TASK_COMPLETE does the same.
  static constexpr const char* PETS_FTUE_TASK_COMPLETE = "update_pet_challenges_data";
  static constexpr const char* PETS_FTUE_TASK_PROGRESS = "update_pet_task_progress";
  static constexpr const char* SEND_LEAGUE_STATE = "send_league_state";
  static constexpr const char* SEND_LEAGUE_POINTS = "send_league_points";
  static constexpr const char* SEND_LEAGUE_SCORE = "send_league_score";
  // "Of stars" is only in the constant; the text says just "league".
  static constexpr const char* UPDATE_LEAGUE_OF_STARS_DATA = "update_league_challenges_data";
  // The constant begins with GET, the text with "send", so the first word of a constant doesn't
  // tell that of its event.
  static constexpr const char* GET_LEAGUE_OF_STARS_SCORE_DATA = "send_league_challenges_score";
  // The prefix TEAMS_ is only in the constants. None of these texts begins with "teams", so a
  // filter on that word finds no team event.
  static constexpr const char* TEAMS_TASK_PROGRESS = "update_team_task_progress";
  static constexpr const char* TEAMS_TASK_COMPLETE = "update_team_challenges_data";
  static constexpr const char* TEAMS_JOIN_TEAM_CHAT_AND_NOTIFY_ACTIVITY = "join_team_chat_and_notify_activity";
  static constexpr const char* TEAMS_UPDATE_ACTIVE_MEMBERS = "update_active_members";
  static constexpr const char* TEAMS_UPDATE_TEAM_CHAT = "update_team_chat";
  static constexpr const char* TEAMS_NEW_TEAM_MEMBER = "new_team_member";
  static constexpr const char* TEAMS_REMOVE_TEAM_MEMBER = "remove_team_member";
  static constexpr const char* TEAMS_NEW_TEAM_LEADER = "new_team_leader";
  static constexpr const char* TEAMS_UPGRADE_PREMIUM_TEAM_TICKET = "upgrade_premium_team_ticket";
  // Shorter than the constant: the text leaves out the member.
  static constexpr const char* TEAMS_MEMBER_KICKED_FROM_TEAM = "kicked_from_team";
  static constexpr const char* TEAMS_START_TEAM_TASK = "start_team_task";
  static constexpr const char* TEAMS_EXPIRE_TEAM_TASK = "expire_team_task";
  static constexpr const char* TEAMS_COLLECT_TEAM_TASK = "collect_team_task";
  static constexpr const char* TEAMS_END_TEAM_TASK = "end_team_task";
  // The word order is turned round and "team" added, so the text doesn't follow from the constant.
  static constexpr const char* TEAMS_CHANGED_CHALLENGES = "changed_team_challenges";
  static constexpr const char* UPDATE_MINIGAME_CHALLENGES_DATA = "update_minigame_challenges_data";
  static constexpr const char* UPDATE_MINIGAME_TASK_PROGRESS = "update_minigame_task_progress";
  static constexpr const char* WIN_QUINTILLION = "win_quintillion";

  // Without a slot.
  static constexpr const char* BUY_COINS_COMPLETE = "buy_coins_complete";
  // This event and its neighbours have no enumerator in socketDelegateEnum, so code that needs a
  // slot can't name one for them. To give one a slot, add it to the enum as well.
  static constexpr const char* SOCKET_RECONNECT = "socket_reconnect";
  static constexpr const char* RESTORE_PURCHASE = "restore_purchase";
  static constexpr const char* ADJUST_DATA_CHANGE = "adjust_data_change";
  // Begins with the whole text of GET_POPUP, so only a comparison of the full name keeps the two
  // apart.
  static constexpr const char* GET_POPUP_LEFT_OFFER = "get_popup_left_offer";
};

}  // namespace socketAPI

using socketAPI::socketAPIcommand;

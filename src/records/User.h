// The player as the game server knows them. The login answer brings the record; features read and change it in place
// until the next login replaces it.
#pragma once

#include "records/clubs/Club.h"
#include "records/inbox/Message.h"
#include "records/lounge/LoungeRecords.h"
#include "records/missions/ChallengeRecords.h"
#include "records/player/BoosterRecords.h"
#include "records/player/PlayerSwitches.h"
#include "records/player/ProfileRecords.h"
#include "records/slots/SlotResumeRecords.h"

// Parts that belong to features. Until a feature registers its type, the part only keeps its JSON.
namespace Features::MiniGame::Data {
struct MgLoginData;
}
namespace Features::Squads::BaseData {
struct SquadsData;
}
namespace Teams {
struct TeamsLoginData;
}
namespace Vora::Clubs {
struct PlatinumClubData;
}
namespace Vora::Pets {
struct PetsFTUeUserLoginData;
}
namespace objectLogic::MissionsRoyale {
struct SeasonChallenges;
}

namespace objectLogic {

struct albumPaymentSettings;
struct CelebLeaguePendingRewards;
struct DailyWheelOfFortune;
struct EndlessSale;
struct GiftsFriendsResponse;
struct GuaranteedStampsSales;
struct HourlyBonus;
struct LeagueOfStars;
struct LeagueOfStarsLoginData;
struct LeagueOfStarsRanking;
struct leagueScoreData;
struct MystBoxItem;
struct PiggyBank;
struct PiggyCoupon;
struct QuestChallenges;
struct RetentionChestData;
struct SeasonScore;
struct SlotHuntLoginData;
struct StoreCoupon;
struct UserWheelData;
struct WOF;

// Who the player is, and what the server allows them.
struct UserAccount {
  int guid = 0;
  std::string socket_guid;                             // of the connection
  std::string loginToken, sessionToken, passwordHash;  // never in a log
  std::string loginESGuid;                             // of this login
  int appID = 1;
  std::string type, groupType;
  int isEnabled = 0, accountStatus = 0;
  bool isDev = false, isNewUser = false;
  bool blockPayment = false;  // buying is off for now
  std::string create_date, last_login_time, last_action_time;
  std::optional<DateTime> fb_updated_time;
  std::string fname, lname, email, gender, locale, preferredLang;
  std::string o_fname;  // the name that the player chose
  Decimal timezone;
  std::string customStatus;
  int avatarID = 0;
  Json avatar;  // used as text; empty: none
  std::vector<AddedBadge> badges;
  int friendsAmount = 0;
  std::string facebookID, appleID;  // empty: not linked
  bool verifiedPass = false, isEmailValidated = false, isSoundEnabled = false;
  std::string likePageDate;
  Shared<PrivacyAuthorization> privacyAuthorization;
  Shared<NotificationSetting> notificationSetting;  // as the server knows it
  Shared<UserRating> rating;
  Shared<EnableBySwitch> enableBySwitch;
  std::vector<std::string> uiRestrictions;  // features that are still locked
  std::vector<Experiment> experiment;
  Shared<Group> group;
  Shared<DataForTestSpinCacheMobile> dataForTestSpinCacheMobile;
  BOOST_DESCRIBE_CLASS(UserAccount, (),
                       (guid, socket_guid, loginToken, sessionToken, passwordHash, loginESGuid, appID, type, groupType,
                        isEnabled, accountStatus, isDev, isNewUser, blockPayment, create_date, last_login_time,
                        last_action_time, fb_updated_time, fname, lname, email, gender, locale, preferredLang, o_fname,
                        timezone, customStatus, avatarID, avatar, badges, friendsAmount, facebookID, appleID,
                        verifiedPass, isEmailValidated, isSoundEnabled, likePageDate, privacyAuthorization,
                        notificationSetting, rating, enableBySwitch, uiRestrictions, experiment, group,
                        dataForTestSpinCacheMobile),
                       (), ())
};

// What the player has: level, coins, clubs, and whatever the store and the inbox gave.
struct UserPossessions {
  Shared<Level> level;
  Shared<LevelInfo> levelInfo;
  Shared<MultiXPDataObject> multiXP;
  Shared<Winnings> winnings;
  Shared<Records> records;
  Shared<Vora::Clubs::Club> club;
  Shared<Vora::Clubs::PlatinumClubData> platinumClubClientInfo;
  bool isQuadrillionaireClubOpen = false;
  Shared<VipStatus> vipStatus;
  Shared<Segment> segment;
  std::optional<int> economyVersion;
  double paymentsAmount = 0;
  std::string lastPaymentDate;
  std::vector<Shared<Voucher>> vouchers;
  Shared<PunchCardData> punches;
  Shared<StoreBonusResponse> storeBonus;
  Shared<StoreCoupon> storeCoupon;
  Shared<VoraPower> voraPower;
  Shared<PiggyBank> piggyBank;
  Shared<PiggyCoupon> piggyCoupon;
  std::int64_t lastPiggyBreakAmount = 0;
  bool isMaxedOutPiggy = false;
  int scratchCard = 0, newScratchCardAmount = 0;                   // before and since their redesign
  std::vector<Shared<ScratchCardCrossSale>> scratchCardCrossSale;  // the first one counts
  std::vector<int> unlocks;                                        // machines that may be played below their level
  std::vector<Shared<Message>> messages;
  std::vector<std::string> entryGifts;
  std::vector<Shared<MystBoxItem>> mystBox;
  Shared<GiftsFriendsResponse> gifts;
  Shared<BoosterUtils::MiniGameBooster> miniGameBoosterData;
  Shared<BoosterUtils::AlbumBooster> albumBoosterData;
  BOOST_DESCRIBE_CLASS(UserPossessions, (),
                       (level, levelInfo, multiXP, winnings, records, club, platinumClubClientInfo,
                        isQuadrillionaireClubOpen, vipStatus, segment, economyVersion, paymentsAmount, lastPaymentDate,
                        vouchers, punches, storeBonus, storeCoupon, voraPower, piggyBank, piggyCoupon,
                        lastPiggyBreakAmount, isMaxedOutPiggy, scratchCard, newScratchCardAmount, scratchCardCrossSale,
                        unlocks, messages, entryGifts, mystBox, gifts, miniGameBoosterData, albumBoosterData),
                       (), ())
};

// How far the player has come in each feature.
struct UserProgress {
  std::string bubblesTutorialCompleted;  // empty: not yet
  bool tournamentTutorialCompleted = false, isStoryActive = false;
  Shared<::objectLogic::IsFreeSpins> IsFreeSpins;
  Shared<WelcomeBackPopup> welcomeBackPopup;
  std::string last_bonus_coins_pull;
  Shared<HourlyBonus> hourlyBonus;
  int dailyBonus = 0;  // the day to collect; below 0: none
  std::int64_t lastDayAmount = 0, vaultAmount = 0;
  Shared<RetentionChestData> retentionBoxChest;
  Shared<WOF> wheelOfFortune;
  Shared<::objectLogic::WOP> WOP;
  Shared<DailyWheelOfFortune> dailyWheel;
  std::vector<Shared<UserWheelData>> wheelsOfFortune;
  Shared<EndlessSale> endlessSale;
  Shared<Features::MiniGame::Data::MgLoginData> miniGamesData, miniGamesFTUEData;
  Shared<SlotHuntLoginData> slotsHuntData;
  Shared<Features::Squads::BaseData::SquadsData> squadsData;
  Shared<Teams::TeamsLoginData> teamData;
  Shared<Vora::Pets::PetsFTUeUserLoginData> petChallengesData;
  Shared<RoomLoungeData> roomLoungeData;
  bool isAlbumExist = false, isAlbumRankingAvailable = false, isStickyCollectionsActive = false;
  std::vector<Shared<::objectLogic::albumPaymentSettings>> albumPaymentSettings;
  Shared<GuaranteedStampsSales> guaranteedStampsSales;
  std::vector<Shared<StampsEnvelope>> pedingEnvelope;  // still to be opened
  Shared<Challenges> challenges;
  bool isActiveChaseChallenges = false, isFtueChallenges = false;
  Shared<QuestChallenges> questChallenges;
  Shared<MissionsRoyale::SeasonChallenges> seasonChallenges;
  std::vector<Shared<SeasonScore>> seasonScore;
  Shared<LeagueOfStars> leagueOfStars;
  std::vector<Shared<leagueScoreData>> leagueScore;
  std::vector<Shared<LeagueOfStarsRanking>> leagueChallenges;
  Shared<LeagueOfStarsLoginData> leagueChallengesData;
  std::vector<Shared<CelebLeaguePendingRewards>> celebLeagueScore;
  BOOST_DESCRIBE_CLASS(UserProgress, (),
                       (bubblesTutorialCompleted, tournamentTutorialCompleted, isStoryActive, IsFreeSpins,
                        welcomeBackPopup, last_bonus_coins_pull, hourlyBonus, dailyBonus, lastDayAmount, vaultAmount,
                        retentionBoxChest, wheelOfFortune, WOP, dailyWheel, wheelsOfFortune, endlessSale, miniGamesData,
                        miniGamesFTUEData, slotsHuntData, squadsData, teamData, petChallengesData, roomLoungeData,
                        isAlbumExist, isAlbumRankingAvailable, isStickyCollectionsActive, albumPaymentSettings,
                        guaranteedStampsSales, pedingEnvelope, challenges, isActiveChaseChallenges, isFtueChallenges,
                        questChallenges, seasonChallenges, seasonScore, leagueOfStars, leagueScore, leagueChallenges,
                        leagueChallengesData, celebLeagueScore),
                       (), ())
};

struct User : convertableObjects, UserAccount, UserPossessions, UserProgress {
  // ---- Level and profile ----
  void setNewLevelInfo(Shared<LevelInfo> levelInfo);  // after a level-up
  void UpdateLevelInfo(Shared<LevelInfo> levelInfo);
  void updateExperiencePoints(std::int64_t points);
  void AddBadge(const AddedBadge& data);
  void updateClub(const Vora::Clubs::ClubInfo& clubInfo);
  int getExperimentByType(const std::string& type) const;  // the player's variant; 0: none
  void resetLoginToken();
  void CheckForNotificationStatusChanged(bool isAuthorized, const std::optional<std::string>& pushToken,
                                         const std::optional<std::string>& userId);

  // ---- Replacing a part; these keep the old one when there is no new one ----
  void setSegment(Shared<Segment> segment);
  void setVipStatus(Shared<VipStatus> vipStatus);
  void updateGuaranteedStamps(Shared<GuaranteedStampsSales> stamps);
  void AddWOF(Shared<WOF> wheel);
  // These don't.
  void UpdateWOP(Shared<::objectLogic::WOP> wheel);
  void UpdateScratchCrossSaleCard(std::vector<Shared<ScratchCardCrossSale>> upgrades);
  void UpdateRoomBonusLoungeData(Shared<RoomBonus> bonus);
  bool UpdateChallenges(Shared<Challenges> challenges);  // true: a new set, not an update

  // ---- The inbox ----
  void AddMessage(Shared<Message> message);
  void ReplaceMessages(std::vector<Shared<Message>> newMessages);
  void DeleteMessage(const std::string& msgID);
  void UpdateMessageDisplayedByID(const std::string& msgID, bool isDisplayed);
  int GetRelevantMessageCounter() const;  // not looked at yet

  // ---- Vouchers: a new one replaces those before ----
  void AddVoucher(Shared<Voucher> voucher);
  void RemoveVoucher(const std::string& vouchersID);
  float GetVoucherMultipleRate() const;
  float GetVoucherMultiplePercent() const;
  Shared<Voucher> ActiveVoucher() const;
  Shared<Voucher> ActiveDiscountVoucher() const;

  // ---- Scratch cards ----
  void UpdateScratchCard(int amount);  // more of them
  void SetScratchCard(int amount);
  void UpdateScratchCardAmountAfterComplete();
  bool isUserHaveScratchCardCrossSaleUpgrade() const;
  int getUserScratchCardCrossSaleMultiple() const;

  // ---- Other features ----
  bool IsVoraPower() const;  // the booster runs
  void UpdatePunchesCount(int counter, std::int64_t totalAmount);
  void updateStoreBonus(Shared<StoreBonusResponse> bonus);
  void updatePiggyAmount(std::int64_t) {}  // the piggy bank keeps its own
  void RemoveEnteryGift(const std::string& entryGift);
  void RemovePendingPopup(const std::string& uniqId);

 private:
  int& HeldScratchCards();
  bool IsScratchCardRedesignEnabled() const;
  Shared<Voucher> OnlyVoucher(VOUCHER_TYPE type) const;
  BOOST_DESCRIBE_CLASS(User, (convertableObjects, UserAccount, UserPossessions, UserProgress), (), (), ())
};

}  // namespace objectLogic

// The platinum club: a membership for some days, won and kept by VIP points.
#pragma once

#include "records/clubs/Club.h"
#include "records/convertableObjects.h"

namespace objectLogic {
struct AvailablePrizesData;
}

namespace Vora::Clubs {

struct PlatinumClubDailyBonus {
  int dayIndex = 0;
  // The list may be empty, so check it before taking the first.
  std::vector<Shared<objectLogic::AvailablePrizesData>> availablePrizes;  // the first is shown
  bool isCollected = false, isUnlocked = false;
  // A collected day is not ready even though it is unlocked, and a locked day is not ready either.
  bool IsReady() const { return isUnlocked && !isCollected; }
  BOOST_DESCRIBE_CLASS(PlatinumClubDailyBonus, (), (dayIndex, availablePrizes, isCollected, isUnlocked), (), ())
};

struct PlatinumClubData {
  // Not described, so it is no part of the record: Joining and Extending make it afresh from the
  // amounts below.
  struct Progress {
    std::int64_t points = 0, target = 0;
    // A target of 0 gives 0 instead of a division by zero. The share is not clamped: 150 points of
    // 100 give 1.5, so a progress bar has to limit it itself.
    float Share() const { return target > 0 ? static_cast<float>(points) / static_cast<float>(target) : 0; }
  };

  // Each goal comes with what is still missing, not with what has been reached; Joining and
  // Extending subtract to get that.
  std::int64_t purchaseToJoin = 0, leftPurchaseToJoin = 0, purchaseToExtend = 0, leftPurchaseToExtend = 0;
  bool isDroppedPlatinumClubNow = false, isJoinedPlatinumClubNow = false;
  std::optional<DateTime> endDateClub;  // only members have one
  int clubPeriodInDays = 0;
  std::vector<PlatinumClubDailyBonus> dailyBonus;
  std::int64_t retentionDailyBonus = 0;

  // The presence of the date decides, not its value: a date that has already passed still counts
  // as membership.
  bool IsMember() const { return static_cast<bool>(endDateClub); }
  // Without a date this falls back to a default DateTime, which is no real end, so ask IsMember
  // first. A time that carries no zone mark is taken as UTC.
  UtcTime End() const { return endDateClub.value_or(DateTime()).Utc(DateTime::Unmarked::IsUtc); }
  // With 500 to join and 200 left it returns 300 of 500, a share of 0.6.
  Progress Joining() const { return {purchaseToJoin - leftPurchaseToJoin, purchaseToJoin}; }
  // With 400 to extend and all 400 left it returns 0 of 400, a share of 0.
  Progress Extending() const { return {purchaseToExtend - leftPurchaseToExtend, purchaseToExtend}; }
  BOOST_DESCRIBE_CLASS(PlatinumClubData, (),
                       (purchaseToJoin, leftPurchaseToJoin, purchaseToExtend, leftPurchaseToExtend,
                        isDroppedPlatinumClubNow, isJoinedPlatinumClubNow, endDateClub, clubPeriodInDays, dailyBonus,
                        retentionDailyBonus),
                       (), ())
};

// Each of the three pointers may be null on its own, so test the one you need.
struct UserClubData : convertableObjects {
  Shared<ClubInfo> club;
  Shared<objectLogic::CurrentClubSubscription> currentClubSubscription;
  Shared<PlatinumClubData> platinumClubClientInfo;
  BOOST_DESCRIBE_CLASS(UserClubData, (convertableObjects), (club, currentClubSubscription, platinumClubClientInfo), (),
                       ())
};

struct ClaimPlatinumRewardResponse : convertableObjects {
  // A UserClubData is itself a convertableObjects, so there is an error on the outer record and
  // another on this one.
  Shared<UserClubData> result;
  BOOST_DESCRIBE_CLASS(ClaimPlatinumRewardResponse, (convertableObjects), (result), (), ())
};

// The screens fill in {DAYS} and {VIP}.
struct PlatinumClubDesigner {
  // Colours are ended by opening the next colour tag, not by closing the last, so a gold stretch
  // needs the white tag after it.
  std::string WelcomeHeadText = "Exclusive Club with Benefits for <color=#FFB83D>{DAYS} <color=#FFFF>Days";
  std::string WelcomeDescriptionText =
      "<color=#FFB83D>Earn {VIP} VIP pts<color=#FFFF>. in <color=#FFB83D>{DAYS}<color=#FFFF> days to stay in the Club";
  std::string ExtendedHeadText = "Has been extended by<color=#FFB83D> additional {DAYS} days <color=#FFFF>!";
  std::string WelcomeExtendedText =
      "You successfully extended your platinum experience for another <color=#FFB83D>{DAYS} days<color=#FFFF>.";
  std::string JoinBenefitsText =
      "<color=#FFB83D>Earn {VIP} VIP pts<color=#FFFF>. in <color=#FFB83D>{DAYS}<color=#FFFF> days to join the Club";
  std::string TimeoutText =
      "reach <color=#FFB83D>{VIP} VIP pts<color=#FFFF> in <color=#FFB83D>{DAYS}<color=#FFFF> days";
  int DaysToWarnAboutDrop = 3, DaysToStartShowingSideButton = 3;
  // These are percentages, while Progress::Share returns a fraction: 0.5 has to become 50 before
  // it is compared with them.
  std::vector<int> UpgradeClubMilestones{25, 50, 75, 95};  // percent
  BOOST_DESCRIBE_CLASS(PlatinumClubDesigner, (),
                       (WelcomeHeadText, WelcomeDescriptionText, ExtendedHeadText, WelcomeExtendedText,
                        JoinBenefitsText, TimeoutText, DaysToWarnAboutDrop, DaysToStartShowingSideButton,
                        UpgradeClubMilestones),
                       (), ())
};

}  // namespace Vora::Clubs

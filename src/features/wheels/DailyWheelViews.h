// What stands beside and over the daily wheel: the days of the streak, and the summary of a spin.
#pragma once

#include "features/wheels/WheelSummary.h"
#include "records/wheels/WheelRecords.h"
#include "ui/PopupBase.h"

// How a prize other than coins looks on the daily wheel. No picture: the wheel has no place for its kind.
WheelSummary::Look LookOfDailyPrize(const objectLogic::AvailablePrizesData& prize);
std::int64_t WithoutMultiplier(std::int64_t coins, float multiplier);

class DailyFortuneWheelMultiplier : public Designed {
 public:
  void SetMultiplier(float multiplier, int jackpotsCount);

 private:
  Ref<Text> multiplierText;
  std::vector<Ref<Object>> jackpotsObjects;  // one for each jackpot beyond the first
  BOOST_DESCRIBE_CLASS(DailyFortuneWheelMultiplier, (Designed), (), (), (multiplierText, jackpotsObjects))
};

class DailyProgressionPanel : public Designed {
 public:
  void SetDailyProgressionPanel(const objectLogic::DailyWheelOfFortuneResponse& wheel, const SoundClipPtr& introSound);
  void ClosePanel() { Get<Animator>()->SetTrigger("End"); }

 private:
  void ShowDay(int day, const SoundClipPtr& introSound);

  Ref<Text> currentDayText;
  std::vector<Ref<DailyFortuneWheelMultiplier>> dailyMultipliers;
  std::vector<SoundClipPtr> daysSoundClips;
  BOOST_DESCRIBE_CLASS(DailyProgressionPanel, (Designed), (), (), (currentDayText, dailyMultipliers, daysSoundClips))
};

class DailyFortuneWheelSummaryPopup : public PopupBase {
 public:
  static constexpr const char* Name = "DAILY_FORTUNE_WHEEL_SUMMARY";
  static void OpenAfterLogin(objectLogic::DailyFortuneWheelSummaryData spin);
  void initPopup(const AnyData& data) override;

 private:
  void OnRemoved() override { ShowBalance(); }
  void PutPrize(size_t reel, const objectLogic::AvailablePrizesData& prize, float dayMultiplier);
  void ShowBalance();

  Ref<Object> MultiplierRibbonObject;
  Ref<Text> MultiplierRibbonText;
  std::optional<std::int64_t> _newBalance;
  BOOST_DESCRIBE_CLASS(DailyFortuneWheelSummaryPopup, (PopupBase), (), (),
                       (MultiplierRibbonObject, MultiplierRibbonText))
};

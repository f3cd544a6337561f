// One free spin a day, and after it a premium wheel of three rings that is bought.
#pragma once

#include "features/wheels/RingWheelPopup.h"
#include "records/wheels/WheelRecords.h"

class DailyProgressionPanel;

class DailyFortuneWheel : public RingWheelPopup {
 public:
  static void CheckForDailyFortuneWheel();  // opens it while a spin is left

  void initPopup(const AnyData& data) override;
  void ResetPlayerPrefs();

 private:
  using Wheel = std::shared_ptr<objectLogic::DailyWheelOfFortuneResponse>;
  using Summary = std::shared_ptr<objectLogic::DailyFortuneWheelSummaryData>;
  static constexpr double AUTO_CLICK_DELAY = 10;

  void onChildPopupStart() override { InitRings(); }
  void OnRemoved() override;
  WedgeData WedgeOf(const Prize& prize, const Ref<Object>& jackpotTemplate) override;
  void Init(const Wheel& wheel);
  void OnFreeWheel(Wheel wheel);
  void SwitchToPremium();
  void OfferPremium();
  void OnPremiumWheel(Wheel wheel);

  void OnSpinClick();
  void BuyPremium();
  void OnPremiumBought();
  void CollectWheel();
  void OnCollected(Summary summary);
  void OnSkipClick();
  void OpenSummary();
  void OnSummaryClosed();
  void OnCloseClick();
  void ComeAfterLogin();

  Ref<Button> SkipButton;
  Ref<DailyProgressionPanel> ProgressionPanel;
  Ref<Object> SummaryPrefab;
  SoundClipPtr DailyWheelAnnouncmentSound, WheelIntroSound, DailyProgressionPanelIntroSound, JackpotBlinkSound;
  bool IsPremiumSpin = false, init = false, skippedWheel = false;
  bool _isCollecting = false;  // from the press to the summary's end
  std::int64_t jackpotAmount = 0;
  float dayMultiplier = 1;
  Summary dailyFortuneWheelSummaryData;           // until the summary has it
  std::shared_ptr<convertableObjects> _question;  // until it is answered
  Summary _untold;                                // until the player has closed that
  BOOST_DESCRIBE_CLASS(DailyFortuneWheel, (RingWheelPopup), (ResetPlayerPrefs), (),
                       (SkipButton, ProgressionPanel, SummaryPrefab, DailyWheelAnnouncmentSound, WheelIntroSound,
                        DailyProgressionPanelIntroSound, JackpotBlinkSound))
};

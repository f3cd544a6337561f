// The button in the middle of the lobby's footer: offers the hourly bonus, or counts down to the next one.
#pragma once

#include "core/Names.h"
#include "engine/basics/Guid.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "kit/Latest.h"

namespace objectLogic {
struct HourlyBonusResponse;
struct HttpAPIError;
}  // namespace objectLogic

namespace Lobby::Footer {

// Its state is held in three flags: whether the countdown runs, whether a collect is under way and
// whether a gift comes with the coins. The time left is not kept here but in the user's record.
class LobbyHourlyBonus : public Component {
 public:
  void Bind();
  // Plans only for the end known at the time of the call, so it has to be called again when the
  // power changes.
  void checkForVoraPower();
  // Reads the visible state, which SetCollectBonusReady turns on and SetHourlyBonusTimer turns
  // off.
  bool IsReady() const { return readyState->IsActive(); }

 protected:
  void OnCreated() override;
  void OnEnabled() override;

 private:
  using Answer = std::shared_ptr<objectLogic::HourlyBonusResponse>;
  using Failure = std::shared_ptr<objectLogic::HttpAPIError>;
  static constexpr const char *JUICE = "Juice", *NONE = "None", *COLLECT = "Collect";

  // The handler given here may be called more than once, with a null answer for a failed attempt.
  void AskForOffer(const Action<Answer, Failure>& take);
  void CheckForHourlyBonus(Answer answer, Failure error);
  void ShowOffer(const objectLogic::HourlyBonusResponse& offer);
  void TakeAmount(const objectLogic::HourlyBonusResponse& offer);
  void ShowAmount();

  void SetCollectBonusReady();
  void SetHourlyBonusTimer();
  void CountDownToNext();
  void ResetTimer();

  void OnCollectHourlyBonusClicked();
  void CollectHourlyBonus();
  void SendCollectRequest();
  void CollectHourlyBonusRes(Answer answer, Failure error);
  void Celebrate(const objectLogic::HourlyBonusResponse& collected);

  void ShowVorapowerTooltip();

  Ref<Button> _collectButton;
  // Without a press animator a tap does nothing at all.
  Ref<Animator> _pressAnimator, _availablePrizeCollectAnimator;
  Ref<Text> collectHourlyTimerText, CollectHourlyBonusText, CollectHourlyAmountText, _availablePrizeAmountText;
  Ref<Object> powerIcon, readyState, VoraPowerTooltip, _availablePrizeContainer;
  std::vector<Ref<Button>> _voraPowerTooltipButtons;
  std::vector<Ref<Image>> _availablePrizeImages;
  // The largest amount written out in full. The design's own value replaces it when there is one.
  std::int64_t _maxAmountBeforeFormatting = 999'999'999;

  Tween vorapowerTooltipSequence;
  bool isHourlyBonusCollected = false;  // the countdown runs
  bool _isCollecting = false;           // from the tap until its answer
  // Set by ShowOffer from the offer and cleared once a collect is answered; a failed collect keeps
  // it, so the gift can be tried for again.
  bool _isCollectingAvailablePrize = false;
  // Empty while no countdown runs.
  std::optional<Guid> _timerGuid;
  // Shared by the answers to checks and to collects, so that an outdated check can't undo a
  // collect.
  Latest _latest;
  // Calls checkForVoraPower when the power runs out.
  Job _powerEnd;

  BOOST_DESCRIBE_CLASS(LobbyHourlyBonus, (Component), (), (),
                       (_collectButton, _pressAnimator, _availablePrizeCollectAnimator, collectHourlyTimerText,
                        CollectHourlyBonusText, CollectHourlyAmountText, _availablePrizeAmountText, powerIcon,
                        readyState, VoraPowerTooltip, _availablePrizeContainer, _voraPowerTooltipButtons,
                        _availablePrizeImages, _maxAmountBeforeFormatting))
};

}  // namespace Lobby::Footer

// The bar below the reels: bet, win meter, remarks and the spin button. It follows the machine's state, and turns
// presses into calls of the machine.
#pragma once

#include <optional>

#include "core/Names.h"
#include "engine/motion/Tween.h"
#include "slots/engine/controls/SpinButton.h"

namespace engine {
class Particles;
class Text;
}  // namespace engine
class EnvelopeIndicator;
class MissionsIndicator;
struct MissionProgress;
enum class SlotMode;

class slotController : public Component {
 public:
  static inline Ref<slotController> instance;

  Ref<SpinButton> SpinBtn;
  Ref<SpinButton> GetSpinButton() const { return SpinBtn; }

  // What the machine and its pop-ups write.
  void UpdateWinAmount(std::int64_t totalWin, const std::string& totalWinStr, std::int64_t currentAmount = 0);
  void UpdateWinAmountText(const std::string& text);
  static void ClearWin();  // of the spin before
  void UpdateRemarksText(const std::string& text);
  void UpdateTotalBetText(const std::string& text);                               // the amount
  void UpdateTotalBetText(const std::string& text, const std::string& colorHex);  // the caption above it
  void UpdateRemainingFreeSpins(int number);
  void ShowFreeSpinsTotal(std::int64_t coins);  // where a machine counts its wins itself
  void ToggleFreeSpinsTooltip(bool hide, bool doImmediate = false);

  // Locks that hold through all changes of state, until they are lifted in the same way.
  void ToggleSpinButton(bool state, SpinButton::SpinButtonStates buttonState = SpinButton::SpinButtonStates::SPIN);
  void ToggleButtonsInteraction(bool state);
  void OverrideMaxBetButtonInteraction(bool state, std::optional<bool> maxBetButtonState = {});

  void OnMaxBetClicked();
  void OnSpinByMaxBetClicked();
  void DecBetClick();
  void OnClick_OpenInfoTable(int pageIndex);  // -1: the first page
  void SetMaxBetSaga(bool isActivated);

  // What other features show on the bar.
  void checkStampsBetIndicator(bool showStampsIndicator);
  void ToggleStampsBetIndicatorObj(bool state, bool doImmediate = false);
  void DisableEnvelopeTooltips();
  void ShowMissionsRoyaleTooltip(const MissionProgress& task);
  void SetTutorialSpinHandPointer(bool active);

 protected:
  void OnCreated() override;
  void OnLateFrame() override;
  void OnDisabled() override;

 private:
  void BindController();
  bool IsFollowing() const;
  void OnSpinBegin();
  void OnStateChanged(SlotState state);
  void OnModeChanged(SlotMode mode);
  void Open(bool isOpen);
  void FollowRefusal();
  void LowerBetToCoins();
  void KeepHomeButton(bool isClosed);
  void ShowTotalBet();
  std::string PlayingLines() const;
  void EndWishes(bool isAtRest);
  void AllowBetSteps(bool allow);
  void AllowMaxBet(bool allow);
  void AllowPaytable(bool allow);

  void MaxBetClick();
  void IncBetClick();
  void InfoClick();
  void AdaptToNewBet(bool showStampsIndicator);
  void EndAutoSpin();
  void FinishPress(const Ref<Button>& button);
  void ShowMaxBetTooltip();
  void HideMaxBetTooltip();

  void CountWin(std::int64_t totalWin, const std::string& totalWinStr, std::int64_t from);
  Tween CountUp(std::int64_t from, std::int64_t to, float seconds);
  void CountMultipliedWin(std::int64_t totalWin, const std::string& totalWinStr, std::int64_t from);
  void AddToFreeSpinsTotal(std::int64_t coins);
  void ShowFinalWin(std::int64_t totalWin);
  void SpendMultiplier();

  Ref<Button> MaxBet, BetDecrease, BetIncrease, infoButton;
  Ref<Image> BetDecreaseImage, BetIncreaseImage;
  Ref<Text> TotalBetAmountText, TotalBetText, RemarksText, WinAmountText;
  Ref<Particles> WinNumberBoom;
  Ref<Object> FreeSpinsTooltip, MaxBetTooltip, _spinHandPointer;
  Ref<Text> FreeSpinsTooltipText, MaxBetPopupText;
  Ref<EnvelopeIndicator> _envelopes;
  Ref<MissionsIndicator> _missions;

  Ref<Slot> _slot;
  enum class Refusal { None, Told, Answered } _refusal = Refusal::None;  // of a bet that is too high for the coins
  int freeSpinsNumber = -1;
  std::int64_t _freeSpinsTotalAmount = 0;
  Tween _winAmountTween, _maxBetTween, _freeSpinsTween;
  bool _isOpen = false;          // to bets, as it was last shown
  double _homeClosedSince = -1;  // below 0: it is open
  bool _isDisabled = false, _isMaxBetTooltipOut = false;
  bool overrideMaxBetButtonInteraction = false;
  BOOST_DESCRIBE_CLASS(slotController, (Component), (SpinBtn), (),
                       (MaxBet, BetDecrease, BetIncrease, infoButton, BetDecreaseImage, BetIncreaseImage,
                        TotalBetAmountText, TotalBetText, RemarksText, WinAmountText, WinNumberBoom, FreeSpinsTooltip,
                        MaxBetTooltip, _spinHandPointer, FreeSpinsTooltipText, MaxBetPopupText, _envelopes, _missions))
};

// Elf Workshop's wheel: three of its wedges pay a jackpot, four start free spins.
#pragma once

#include "engine/widgets/Widgets.h"
#include "slots/machines/common/DrawnBonus.h"

namespace UIlogic {

class BonusWheel : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void OnStartClick();
  void OnSpin();

 private:
  void OnRemoved() override;
  void SetResult(DrawnBonus::Answer answer);
  void ShowWinningOption();

  Ref<Object> WheelWrapper, StartPopup, WheelImage;
  Ref<Button> SpinButton;
  Ref<Image> StartPopupBlackBg, WheelDarkShape;
  float TimeToDisplayWin = 1;
  std::vector<Ref<Object>> WinningTemplates;  // three jackpots, then free spins

  DrawnBonus::Answer res;
  Tween wheelRotationTween;

  BOOST_DESCRIBE_CLASS(BonusWheel, (PopupBase), (OnStartClick, OnSpin), (),
                       (WheelWrapper, StartPopup, WheelImage, SpinButton, StartPopupBlackBg, WheelDarkShape,
                        TimeToDisplayWin, WinningTemplates))
};

}  // namespace UIlogic

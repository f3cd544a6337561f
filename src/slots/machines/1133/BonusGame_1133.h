// Stone Idol's pick game with a board of its own. The machine's scene may name it in place of BonusGame1133.
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/motion/Routine.h"
#include "engine/text/Text.h"
#include "slots/machines/common/DrawnBonus.h"
#include "ui/widgets/ButtonCustom.h"

class BonusGame_1133 : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void StartGameAfterStartPopup();
  void OnSelect(int index);

 private:
  void ShowBoard();
  void disableAllItems();
  void SelectedResult(DrawnBonus::Answer answer);
  Routine Reveal();
  void endBonusGame();

  std::vector<Ref<ButtonCustom>> items;
  std::vector<Ref<Text>> winningTexts;
  Ref<Object> StartPopupCanvas, BonusGameObject, StartPopupImage, BonusImage, autoStrech;
  Ref<engine::Particles> Particles;
  std::vector<Ref<Object>> WinningTemplates;  // the jackpot, then three of free spins

  int _selectedId = -1;
  DrawnBonus::Answer res;
  Tween _bannerExit;

  BOOST_DESCRIBE_CLASS(BonusGame_1133, (PopupBase), (StartGameAfterStartPopup, OnSelect), (),
                       (items, winningTexts, StartPopupCanvas, BonusGameObject, StartPopupImage, BonusImage, autoStrech,
                        Particles, WinningTemplates))
};

// Stone Idol's pick game on the engine's board: one box, and in it a jackpot or free spins.
#pragma once

#include "engine/motion/Routine.h"
#include "slots/engine/popups/SelectBonusGame.h"
#include "slots/machines/common/DrawnBonus.h"

// Adds to the engine's board only what follows a pick: the request, the reveal and the choice of
// end popup.
class BonusGame1133 : public SelectBonusGame {
 public:
  // The answer's selectedId is cast straight to this enum and also picks the text in BoxPrizes, so
  // the order must stay: 0 is the jackpot and 4 is FREESPINS_X3.
  enum class EndPopupTypes { JACKPOT = 0, FREESPINS, FREESPINSX2, FREESPINSX3, FREESPINS_X3 };
  BOOST_DESCRIBE_NESTED_ENUM(EndPopupTypes, JACKPOT, FREESPINS, FREESPINSX2, FREESPINSX3, FREESPINS_X3)

  struct EndPopupTemplateContainer {
    // If two templates share a type, the first is used.
    EndPopupTypes Type{};
    Ref<Object> Template;
    BOOST_DESCRIBE_CLASS(EndPopupTemplateContainer, (), (Type, Template), (), ())
  };

 private:
  void OnStart() override;
  void OnClickedContainerButton(Ref<BonusGameContainer> box);
  void selectedResult(DrawnBonus::Answer answer);
  Routine Reveal(Ref<Object> endPopup);
  void endBonusGame(const Ref<Object>& endPopup);

  std::vector<EndPopupTemplateContainer> endPopupTemplateContainers;
  DrawnBonus::Answer res;

  BOOST_DESCRIBE_CLASS(BonusGame1133, (SelectBonusGame), (), (), (endPopupTemplateContainers))
};

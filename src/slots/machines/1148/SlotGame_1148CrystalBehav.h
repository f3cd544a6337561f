// The crystal ball: symbols flicker in it until it settles on the one that the free spins feature.
#pragma once

#include "engine/drawing/Graphic.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Routine.h"
#include "slots/machines/common/DrawnBonus.h"

class SlotGame_1148CrystalBehav : public PopupBase {
 public:
  // Settle casts the server's symbol number straight to this type, so the values must equal those
  // numbers: they run without a gap from 2 to 12.
  enum class SymbolCrystalTypes {
    SYMBOL_O2 = 2,
    SYMBOL_O3,
    SYMBOL_O4,
    SYMBOL_O5,
    SYMBOL_O6,
    SYMBOL_O7,
    SYMBOL_08,
    SYMBOL_09,
    SYMBOL_10,
    SYMBOL_11,
    SYMBOL_12
  };
  // Lists the names for Boost.Describe; an enumerator added above has to be added here too.
  BOOST_DESCRIBE_NESTED_ENUM(SymbolCrystalTypes, SYMBOL_O2, SYMBOL_O3, SYMBOL_O4, SYMBOL_O5, SYMBOL_O6, SYMBOL_O7,
                             SYMBOL_08, SYMBOL_09, SYMBOL_10, SYMBOL_11, SYMBOL_12)

  struct CrystalSprite {
    SymbolCrystalTypes SymbolType = SymbolCrystalTypes::SYMBOL_O2;
    SpritePtr SymbolSprite;
    BOOST_DESCRIBE_CLASS(CrystalSprite, (), (SymbolType, SymbolSprite), (), ())
  };

  void initPopup(const AnyData& data) override;
  void StartAnimation();

 private:
  // The least number of flickers, however early the answer comes.
  static constexpr int stopShowingAfter = 16;

  void AskBySocket();
  void SetResult(DrawnBonus::Answer answer);
  Routine ChangeSprite();
  Tween DoSelectedPriceAnimation();
  void Settle();
  void ShowFreeSpins();

  Ref<Object> freeSpinsTemplate;
  Ref<Image> selectedPrice;
  Ref<Animator> selectedPriceAnim;
  // Flickers draw from this list, and Settle searches it by SymbolType for the drawn symbol.
  std::vector<CrystalSprite> crystalSpritesData;

  // Null until a usable answer arrives, which is what keeps the flicker going.
  DrawnBonus::Answer res;
  // A copy of the entry that Settle finds; ShowFreeSpins passes its sprite on.
  CrystalSprite selectedData;
  int showingIndex = 0, wonSymbol = 0;

  BOOST_DESCRIBE_CLASS(SlotGame_1148CrystalBehav, (PopupBase), (StartAnimation), (),
                       (freeSpinsTemplate, selectedPrice, selectedPriceAnim, crystalSpritesData))
};

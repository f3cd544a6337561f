// The pay table of a machine with a prize wheel: once beside its reels, and once in its pop-up.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/text/Text.h"

class JackpotWheelMachine;
class PrizeWheelMachine;

class WheelPaytable : public Designed {
 public:
  enum class Symbols { Diamond, Seven, Bar3, Bar2, Bar1, Wild, AnyBar, CherryX3, CherryX2, CherryX1, WOW };
  BOOST_DESCRIBE_NESTED_ENUM(Symbols, Diamond, Seven, Bar3, Bar2, Bar1, Wild, AnyBar, CherryX3, CherryX2, CherryX1, WOW)

  struct SymbolText {
    Symbols symbolType{};
    std::vector<Ref<Text>> texts, textsUI;  // beside the reels, and in the pop-up
    BOOST_DESCRIBE_CLASS(SymbolText, (), (symbolType, texts, textsUI), (), ())
  };

  void UpdateSymbolText(std::string_view name, const std::string& value);

 protected:
  static std::string NameOf(Symbols symbol);
  void FillPopup(const PrizeWheelMachine& machine);

  std::vector<SymbolText> symbolsTexts;
  BOOST_DESCRIBE_CLASS(WheelPaytable, (Designed), (), (symbolsTexts), ())
};

// Its top row wins the jackpot at the highest bet.
class JackpotWheelPaytable : public WheelPaytable {
 public:
  std::string GetSymbolWinValue(Symbols symbol) const;
  void OnChangedBet();

 private:
  void OnStart() override;

  bool _isPaytablePopup = false;
  Ref<Text> _jackpotAmountText, _betPeyAmountText;
  Ref<JackpotWheelMachine> _machine;
  BOOST_DESCRIBE_CLASS(JackpotWheelPaytable, (WheelPaytable), (), (),
                       (_isPaytablePopup, _jackpotAmountText, _betPeyAmountText))
};

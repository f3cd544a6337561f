// The pop-ups of Royal Nile.
#pragma once

#include "slots/engine/popups/BonusPopups.h"
#include "slots/engine/popups/FreeSpinsPopups.h"
#include "slots/engine/popups/Paytable.h"
#include "slots/machines/common/FanfareJackpot.h"

// A coin's jackpot, or the grand one. The royal match or the bonus pays it.
class Jackpot_BonusGame_1164 : public FanfareJackpot {
  BOOST_DESCRIBE_CLASS(Jackpot_BonusGame_1164, (FanfareJackpot), (), (), ())
};

// Comes when the coins have had three seconds to themselves.
class LinkedBonusStartPopup1164 : public UIlogic::LinkedBonusStartPopup {
 public:
  void ClosePopup() override { DestroyPopup(); }

 private:
  void OnCreated() override { _introDelay = 3; }
  void PlayIntro(bool isResumed) override;

  Ref<Image> _blackBgImage;
  BOOST_DESCRIBE_CLASS(LinkedBonusStartPopup1164, (UIlogic::LinkedBonusStartPopup), (), (), (_blackBgImage))
};

class FreeSpins_1164 : public UIlogic::FreeSpins {
 public:
  void initPopup(const AnyData& data) override;

 private:
  Ref<Image> _blackBgImage;
  BOOST_DESCRIBE_CLASS(FreeSpins_1164, (UIlogic::FreeSpins), (), (), (_blackBgImage))
};

// Shows the first two lines of some hidden texts.
class Paytable_1164 : public UIlogic::SymbolPaytable {
 public:
  void initPopup(const AnyData& data) override;

 private:
  std::vector<Ref<Text>> textsToCopy, texts;
  BOOST_DESCRIBE_CLASS(Paytable_1164, (UIlogic::SymbolPaytable), (), (), (textsToCopy, texts))
};

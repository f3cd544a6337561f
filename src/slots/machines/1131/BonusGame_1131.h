// The pot spills its coins over a scroll. The player turns them one by one, until three show the same jackpot.
#pragma once

#include "slots/engine/popups/BonusGame.h"
#include "ui/widgets/ButtonCustom.h"

namespace UIlogic {

class BonusGame_1131 : public BonusGame {
 public:
  void SelectCoin(int index);
  void DestroyPopup() override;

 private:
  void OnCreated() override;
  void OnStart() override;

  Action<Picks::Answer> ResultOf(int index);
  void selectedResult(int index, const Picks::Answer& answer);
  void startWithData();
  void ShakePot();
  void spreadCoins();
  void TurnCoins();
  bool Flip(const objectLogic::BonusGameRevealed& entry);
  void OnFlipEnd();
  void enableAllButtons(bool isEnabled);
  void ShowWin();
  void showJackpot();
  Ref<ButtonCustom> CoinAt(int index) const;

  Ref<Object> CoinsWrapper, JackpotsWrapper, ScrollBg, megaLocked, ultimateLocked;
  std::vector<Ref<Text>> Jackpots;  // the highest first
  std::vector<Ref<ButtonCustom>> CoinsButtons;
  bool _isWinShowing = false, _isCollected = false;

  BOOST_DESCRIBE_CLASS(BonusGame_1131, (BonusGame), (), (),
                       (CoinsWrapper, JackpotsWrapper, ScrollBg, megaLocked, ultimateLocked, Jackpots, CoinsButtons))
};

}  // namespace UIlogic

// The link bonus of Thorn & Rose, on the machine's own reels: copies of the coins stand still while those turn.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "slots/machines/common/LinkCoins.h"
#include "slots/machines/common/ReSpinRound.h"
#include "ui/PopupBase.h"

class Slot;

class LinkFeatureBonus1167 : public PopupBase {
 public:
  Event<int> spinRemaining;
  Event<> bonusGameEnded;

  void SetWinPanel(const Ref<Object>& panel);
  void initPopup(const AnyData& data) override;  // true: it goes on from an earlier visit
  void PlaySymbolSound(const SlotSymbol& symbol) const;
  void Unload();

 private:
  using Cell = objectLogic::Cell;
  static constexpr double DELAY_END_FEATURE = 0.75, DELAY_DOUBLE_EFFECT = 0.5;

  Routine ShowStart();
  void Begin();
  Routine Respin();
  void OnSpinBegin();
  void SetResult(ReSpinRound::Answer answer);
  void OnSpinDone();
  Routine PlayRespinAnimations();

  bool StickNewCoins();  // false when there are none
  void Stick(const SlotSymbol& symbol, Cell cell);
  Ref<SlotSymbol> CopyOf(const objectLogic::WinTable& coin) const;
  void RemoveCopies();
  void ShowWins();
  Routine ShowDouble(objectLogic::WinTable twice);

  Routine End();
  void SingleOutCoins();
  Routine Count(objectLogic::WinTable coin);
  Routine ShowGrandJackpot();
  Routine Add(std::int64_t amount);
  void ShowEndPopup();
  void Leave();

  Ref<Object> EndPopupPrefab, StartPopupPrefab, WinAmountBg;
  int symbolSortingOrder = 17;  // of the copies

  Ref<Slot> slot;
  ReSpinRound _round;
  ReSpinRound::Answer _results;
  Ref<Object> _winPanel;
  Ref<Text> _winAmountText;
  std::map<Cell, Ref<SlotSymbol>> _managedStickySymbols;
  std::set<Cell> _animatedSymbols;
  int _leftSpinsCounter = 3;
  std::int64_t currentWinAmount = 0;
  bool continuePreviousBonus = false, _isCounting = true;

  BOOST_DESCRIBE_CLASS(LinkFeatureBonus1167, (PopupBase), (), (),
                       (EndPopupPrefab, StartPopupPrefab, WinAmountBg, symbolSortingOrder))
};

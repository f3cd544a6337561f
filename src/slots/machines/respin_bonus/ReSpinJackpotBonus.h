// The bonus in which coins stay on the reels while the rest spins again, and are counted one by one at the end.
// A machine's own class brings the counter of the spins that are left.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/motion/Routine.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "slots/engine/jackpots/JackpotHandler.h"
#include "slots/machines/common/ReSpinRound.h"
#include "ui/PopupBase.h"

class Slot;
namespace objectLogic {
struct WinTable;
}

class ReSpinJackpotBonus : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;  // true: it goes on from an earlier visit
  void ClosePopup() override { OnClosePopup(); }
  void OnClosePopup();

 protected:
  using JACKPOTS_SYMBOLS = JackpotID;
  static constexpr const char* END_POPUP_NAME = "LinkFeatureEnd";
  static constexpr const char* REAVEL_SOUND = "reveal";
  static constexpr int AllSpins = 3;

  virtual void ShowCounter() {}
  virtual void changeRemainingSpins() {}
  virtual void HideCounter() {}
  virtual void ShowRunningWin() {}  // before each amount is added
  virtual void ShowEndPanel();
  virtual Tween HideEndPanel();

  Ref<Object> StartPopupTemplate, MiniJackpotTemplate, MinorJackpotTemplate, MajorJackpotTemplate, GrandJackpotTemplate;
  Ref<Object> WinAmountBg, EndPopupCanvas, EndPopupBg;
  Ref<Text> WinAmountText, EndPopupTotalWinText;

  // In which the machines differ.
  bool _hasHugeCoins = false;  // they hang on the second reel, and come with a fireball
  double _countSeconds = 0.2;

  Ref<Slot> slot;
  Ref<Animator> JackpotsBgAnim;
  ReSpinRound _round;
  int _leftSpinsCounter = AllSpins;
  bool _isResumed = false;

 private:
  void onStart();
  Routine spinReels();
  void SetResult(ReSpinRound::Answer answer);
  void Slot_OnSpinBegin(const std::shared_ptr<SlotWinData>&);
  void Slot_OnSpinDone(std::int64_t, std::int64_t);
  void CountSpins();
  void AnimateHeldCoins();
  void AnimateCoin(const objectLogic::WinTable& coin);

  void showEndFeature();
  void animateEndSymbols();
  void onSymbolAnimEnd();
  void ShowJackpot(const Ref<Object>& popup, AnyData data);
  void doIncreaseWinAmount();
  Tween TweenWinAmount(std::int64_t from);
  void AfterAmountIncreased();
  void Unload();
  void Leave();

  ReSpinRound::Answer _results;
  Tween amountTween;
  std::size_t counter = 0;
  std::int64_t currentWinAmount = 0;
  bool _isCounting = false;  // how many are left is only known from the start, or from an answer
  bool isGrandJackpotShowing = false, isHugeSymbolShown = false, _canBeCollected = false;

  BOOST_DESCRIBE_CLASS(ReSpinJackpotBonus, (PopupBase), (OnClosePopup),
                       (StartPopupTemplate, MiniJackpotTemplate, MinorJackpotTemplate, MajorJackpotTemplate,
                        GrandJackpotTemplate, WinAmountBg, EndPopupCanvas, EndPopupBg, WinAmountText,
                        EndPopupTotalWinText),
                       ())
};

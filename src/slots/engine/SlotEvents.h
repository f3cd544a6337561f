// What the open machine tells: Slot::OnSpinBegin.Add(this, &Meter::Hide).
//
// Those marked "hook" hand a step over: while somebody listens, the machine leaves that step to the listeners.
#pragma once

#include "core/Names.h"
#include "engine/records/Shared.h"
#include "slots/engine/SlotKitData.h"
#include "slots/engine/SlotState.h"
#include "ui/AnyData.h"

class SlotSymbol;
namespace objectLogic {
struct Position;
struct SpinResponse;
}  // namespace objectLogic

using SlotWinDataPtr = std::shared_ptr<SlotWinData>;

struct SlotEvents {
  // ---- Coming and going, in this order
  static inline Event<> OnSceneStart;  // only when the start is animated
  static inline Event<> OnSlotObjectsReady;
  static inline Event<> OnInitializing;  // the loading screen has gone
  static inline Event<> OnPlayIntroSounds;
  static inline Event<> OnSetSpecialFeatures;  // hook: go on with what the player left unfinished
  static inline Event<> OnDisableJackpotNotice;
  static inline Event<> OnSlotReady;
  static inline Event<> OnDestroySlot;  // what lives in the machine's own scene is gone by then

  static inline Event<SlotState> OnSlotStateChangeFrom, OnSlotStateChangeTo;
  static inline Event<SlotMode> OnSlotModeChanged;

  // ---- A spin. Reels are counted from 1 here.
  static inline Event<> OnStopSymbolsAnim;
  static inline Event<const SlotWinDataPtr&> OnSpinBegin;
  static inline Event<> OnSpinInsufficentCredits;
  static inline Event<> OnSpinSnap;
  static inline Event<> OnShowRandomWilds;  // who shows them clears waitingForResult
  static inline Event<const objectLogic::Position&> OnShowSimpleRandomWild;
  static inline Event<> OnSuppliedResults;
  static inline Event<int> OnHandleAnticipationOnReel, OnReelLand;
  static inline Event<SetsType, const Ref<Object>&, int> OnSpecialSymbolLanded;  // and how many of its kind so far
  static inline Event<int, int, int> OnRegularSymbolLanded;                      // symbol, reel, row
  static inline Event<const Ref<SlotSymbol>&> OnSymbolReturningToPool;
  static inline Event<int, int, std::int64_t&> OnGetAmountForSymbol;  // hook: row, reel from 0, the amount to fill in
  static inline Event<std::int64_t, std::int64_t> OnSpinDone;         // the win and the total bet

  // ---- Its wins
  static inline Event<const SlotWinDataPtr&> OnLineWinComputed;
  static inline Event<> OnSpinDoneNoWins;                                                       // hook
  static inline Event<const SlotWinSpin&, const Shared<objectLogic::SpinResponse>&> OnShowWin;  // hook
  static inline Event<> OnShowMultiplier;
  static inline Event<const SlotWinSpin&, std::int64_t> OnAllWinsComputed;  // and how many total bets that is
  static inline Event<const SlotWinDataPtr&, bool> OnLineWinDisplayed;      // true the first time round
  static inline Event<const SlotWinDataPtr&> OnBeginDelayBetweenLineWinDisplayed;
  static inline Event<const std::vector<SlotWinDataPtr>&> OnAllLinesWinDisplayed;
  static inline Event<> OnShowWinMultiplier, OnShowWinMultiplierComplete;
  static inline Event<> OnProgressBarCompleted;  // hook
  static inline Event<> OnReachedEndOfSpin;      // hook

  // ---- Features
  static inline Event<> OnHitBonusGame;       // hook
  static inline Event<> OnPreFreeSpinsStart;  // hook
  static inline Event<> OnAnimatingBonusSymbol, OnShowFreeSpinsSymbolsWin;
  static inline Event<const Ref<Object>&> OnShowFreeSpinsPopup;
  static inline Event<int, bool> OnFreeSpinsStart;  // how many; true when they go on from an earlier visit
  static inline Event<bool, const Action<>&> OnFreeSpinsSpecialEndTransitionStart;  // hook: call the action afterwards
  static inline Event<> OnFreeSpinsEnd, OnFreeSpinsSpecialEndTransitionEnd;
  static inline Event<> OnJackPotStart, OnJackpotEnd;
  static inline Event<const AnyData&, const AnyData&> OnUpdateJackpots;  // the meters, and the link's if there are any

  // ---- Bets
  static inline Event<> OnIncrementBetPerLine, OnDecrementBetPerLine, OnMaxBet, OnChangedBet;

  // ---- For machines that count or anticipate in their own way; the engine never raises these.
  static inline Event<int> OnBeginCreditWinCountOff, OnBeginCreditBonusCountOff, OnCompletedCreditCountOff;
  static inline Event<> OnCompletedBonusCreditCountOff;
  static inline Event<const SlotScatterHitData&> OnScatterSymbolHit, OnAnticipationScatterBegin;
  static inline Event<int, const std::string&> OnLinkedSymbolLanded;

  static void beginCreditWinCountOff(int coins) { OnBeginCreditWinCountOff(coins); }
  static void beginCreditBonusCountOff(int coins) { OnBeginCreditBonusCountOff(coins); }
  static void completedCreditCountOff(int coins) { OnCompletedCreditCountOff(coins); }
  static void completedBonusCreditCountOff() { OnCompletedBonusCreditCountOff(); }
  static void scatterSymbolHit(const SlotScatterHitData& hit) { OnScatterSymbolHit(hit); }
  static void anticipationScatterBegin(const SlotScatterHitData& hit) { OnAnticipationScatterBegin(hit); }
  static void linkedSymbolLanded(int reel, const std::string& linkName) { OnLinkedSymbolLanded(reel, linkName); }
};

/*
 * Takes one machine through a spin, from the first landing symbol to the last pop-up. While
 * symbols land, it counts scatters and notes kings and queens by row to choose which ones bounce.
 * OnSpinDone then shuts the gate _isReadyToShowPopups and picks a royal match, the bonus game or
 * neither; with neither, the gate opens again at once. The callbacks for the end of the spin do
 * not act directly: they hand their step to WaitForProcessToEnd, which runs it once the gate is
 * open. Free spins add a background transition with its own sounds.
 */
#include "slots/machines/1164/SlotGame_1164.h"

#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "records/slots/BonusGameRecords.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/popups/FreeSpinsPopups.h"
#include "slots/machines/1164/BonusGame_1164.h"
#include "slots/machines/1164/RoyalCoin.h"
#include "slots/machines/respin_bonus/CoinGame.h"
#include "sound/VoraSoundManager.h"

REGISTER_COMPONENT(SlotGame_1164);

void SlotGame_1164::AddSortingGroupToObject(const Ref<Object>& object) {
  // GetOrAdd lets the same object come here again and again without gaining a second group.
  object->GetOrAdd<SortingGroup>()->layer = {"Gameplay", 70};
}

void SlotGame_1164::OnInitializing() {
  BindReachedEndOfSpin();
  BindGetAmountForSymbol();
  Slot::OnFreeSpinsSpecialEndTransitionStart.Add(this, &SlotGame_1164::ToggleFreeSpinsAnimationTransition);
  auto& events = Vora::General::VoraEventSystem::Instance();
  events.ShowEndFeatureSequenceEvent.AddListener({this, &SlotGame_1164::OnShowEndFeatureSequenceEventHandler});
  events.ResetEndFeatureSequenceEvent.AddListener({this, &SlotGame_1164::Reset});
  BonusGame_1164::OnBonusGameFlyCoinEvent.Add(this, &SlotGame_1164::OnBonusGameFlyCoinEventHandler);
  ResetRoyalMatchProcess();
  if (slot->Settings->isBonusGame) StartBonusGame();
}

void SlotGame_1164::PlayMusic(bool plays) {
  // The music is hushed on behalf of the rest object, so destroying that object brings it back.
  // Doing this first also keeps repeated calls with false from piling up rests.
  if (_musicsRest) _musicsRest->Destroy();
  if (plays || !VoraSoundManager::Instance || slot->IsInFreeSpinsMode()) return;
  VoraSoundManager::Instance->Hush(_musicsRest = Object::Make("Rest", GetObject()));
}

// ---- The spin

void SlotGame_1164::OnSpinBegin(const SlotWinDataPtr&) {
  InitSpecialSymbolFlags();
  if (!_isBonusGame) SlotSounds::Play("reelStartFastGD");
}

void SlotGame_1164::InitSpecialSymbolFlags() {
  _scatterCount = 0;
  // These must be clear before the first symbol lands: a queen remembered from the last spin would
  // let a lone king bounce on the last reel.
  _hasSeenQueenRowArray = _hasSeenKingRowArray = {};
}

// The sources are asked in order: progress bar, bonus table, royal match table. A cell that none
// of them knows gets a random entry of the list, or 0 if the list is empty. Mind the order of
// arguments: Cell takes the row first, SymbolAt the reel first.
std::int64_t SlotGame_1164::OnGetAmountForSymbol(int rowIndex, int reelKey) {
  if (slot->progressBarFillingSymbolAmount > 0) return slot->progressBarFillingSymbolAmount;
  auto answer = slot->SpinResponse;
  if (!answer) return 0;
  const Cell cell{rowIndex, reelKey};
  if (answer->reSpinBonusGame)
    for (auto& coin : answer->reSpinBonusGame->winTable)
      if (coin.At() == cell) return coin.totalWin;
  if (IsRoyalMatch())
    for (auto& coin : answer->winTableWithoutBonus)
      if (coin.At() == cell) return coin.totalWin;
  auto& amounts = answer->respinCoinsMultipleArray;
  return amounts.empty() ? 0 : amounts[Random::Int(0, std::ssize(amounts) - 1)];
}

// Only what can still lead to something makes a show of its landing.
void SlotGame_1164::OnSpecialSymbolLanded(SetsType, const Ref<Object>& symbolObject, int) {
  auto symbol = symbolObject ? symbolObject->Get<SlotSymbol>() : nullptr;
  // The row indexes the flag arrays below, which have three elements, so nothing but 0 to 2 may
  // pass.
  if (!symbol || symbol->rowIndex < 0 || symbol->rowIndex >= Rows) return;
  int row = symbol->rowIndex, reel = symbol->colIndex;
  if (symbol->symbolIndex == SYMBOL_12) {
    ++_scatterCount;
    // The count already includes this scatter. Reels 0 to 2 set no condition; reel 3 asks for a
    // count of 2 and reel 4 for 3.
    if (reel <= 2 || _scatterCount == reel - 1) PlaySpecialSymbolAnimation(*symbol);
  }
  bool isKing = symbol->symbolIndex == SYMBOL_11, isRoyal = isKing || symbol->symbolIndex == SYMBOL_10;
  if (!isRoyal || slot->IsInBonusMode() || slot->IsInFreeSpinsMode()) return;
  (isKing ? _hasSeenKingRowArray : _hasSeenQueenRowArray)[row] = true;
  // Up to reel 3 the partner may still land further right; on reel 4 it must be there already. A
  // king in row 1 of reel 4 bounces if a queen was seen in row 1, but not if the queen was in row
  // 0.
  if (reel < Reels - 1 || (isKing ? _hasSeenQueenRowArray : _hasSeenKingRowArray)[row])
    PlaySpecialSymbolAnimation(*symbol);
}

void SlotGame_1164::PlaySpecialSymbolAnimation(SlotSymbol& symbol) {
  if (auto animator = symbol.Get<Animator>()) animator->SetTrigger(BOUNE_TRIGGER);
  SlotSounds::Play("reelStopGD");
}

void SlotGame_1164::OnSpinDone(std::int64_t, std::int64_t) {
  // Shut before the branches, so that the end of the spin waits for whatever they start. The royal
  // match is asked first: a spin that also has isBonusGameWin goes to PlayRoyalMatch, not straight
  // to the bonus game.
  _isReadyToShowPopups = false;
  if (IsRoyalMatch())
    Start(this, PlayRoyalMatch());
  else if (slot->SpinResponse->isBonusGameWin)
    StartBonusGame();
  else
    _isReadyToShowPopups = true;
}

bool SlotGame_1164::IsRoyalMatch() const {
  // Once there is an answer it decides alone, even with no replaced rows; the settings count just
  // until then.
  if (slot->SpinResponse) return !slot->SpinResponse->replacedRows.empty();
  return slot->Settings && !slot->Settings->replacedRows.empty();
}

void SlotGame_1164::StartBonusGame() {
  _isBonusGame = true;
  slot->SetDisable();  // also where it goes on from an earlier visit
  SlotPendingPopups::Instance().AddAndShowPopup(
      SlotPendingPopups::MakePopup("BONUS_GAME", slot->BonusGame, SlotsPopupPriority::BonusGame)
          ->WithBlackBackground(slot->WithBlackBg));
  OpenGate();
}

void SlotGame_1164::TintAllSymbols(bool shouldDarken) {
  for (int row = 0; row < Rows; ++row) {
    for (int reel = 0; reel < Reels; ++reel) {
      auto symbol = slot->SymbolAt(reel, row);
      // From three scatters on, they are skipped in both directions, so neither darkening nor
      // lighting touches them.
      if (symbol && (symbol->symbolIndex != SYMBOL_12 || _scatterCount < 3)) symbol->Tint(!shouldDarken);
    }
  }
}

void SlotGame_1164::CheckForJackpot(const Shared<objectLogic::JackpotObject>& win, Action<> goOn) {
  _isDoneWithJackpot = false;
  auto popup = CoinGame::ChooseJackpot(win->winTable->symbolNumber, MiniJackpotTemplate, MinorJackpotTemplate,
                                       MajorJackpotTemplate);
  CoinGame::ShowJackpot(popup, win, goOn);
}

// ---- Its end

void SlotGame_1164::OnReachedEndOfSpin() {
  EndSpinWith([this] { SlotCallbacks::OnReachedEndOfSpin(); });
}

void SlotGame_1164::OnAnimatingBonusSymbol() {
  EndSpinWith([this] { SlotCallbacks::OnAnimatingBonusSymbol(); });
}

void SlotGame_1164::OnShowFreeSpinsSymbolsWin() {
  // The scatters' animation stands in for the base class's step, which is not called here.
  EndSpinWith([] { CoinGame::AnimateScatters(); });
}

// Each jackpot pop-up of a royal match asks for the end of the spin once more.
void SlotGame_1164::EndSpinWith(Action<> step) {
  // The callbacks share one routine, so a new request replaces the one still waiting. Without the
  // stop, both steps would run when the gate opens.
  _endOfSpin.Stop();
  _endOfSpin = Start(this, WaitForProcessToEnd(std::move(step)));
}

void SlotGame_1164::OnShowFreeSpinsPopup(const Ref<Object>& popup) {
  // Shuts the gate even if it stood open, so the pop-up waits for the next opening. Its routine is
  // not kept in _endOfSpin, so EndSpinWith cannot stop it.
  _isReadyToShowPopups = false;
  Start(this, WaitForProcessToEnd([this, popup] { SlotCallbacks::OnShowFreeSpinsPopup(popup); }));
}

Routine SlotGame_1164::WaitForProcessToEnd(Action<> step) {
  if (!_isReadyToShowPopups) co_await Until([this] { return _isReadyToShowPopups; });
  // After a royal match, music and lit symbols come back before the step runs; in bonus mode both
  // stay as they are.
  if (IsRoyalMatch() && !slot->IsInBonusMode()) {
    PlayMusic(true);
    TintAllSymbols(false);
  }
  step();
}

// ---- Free spins

void SlotGame_1164::OnFreeSpinsStart(int, bool) {
  UIlogic::FreeSpins::OnFreeSpinsPopupDestroyedEvent.AddOnly(this, &SlotGame_1164::DoFreeSpinsTransition);
}

void SlotGame_1164::OnFreeSpinsEnd() {
  SlotSounds::Stop("freeSpinsBg_GD");
  // Otherwise a pop-up that closes after the free spins would play the way in once more.
  UIlogic::FreeSpins::OnFreeSpinsPopupDestroyedEvent.Remove(this, &SlotGame_1164::DoFreeSpinsTransition);
}

void SlotGame_1164::DoFreeSpinsTransition() {
  ToggleFreeSpinsAnimationTransition(true, {});
}

// A std::exception from the animator is logged and does not keep goOn from running; seconds then
// stays 0. On the way out goOn runs at once, without waiting for the animation; on the way in it
// waits for the clip's length.
void SlotGame_1164::ToggleFreeSpinsAnimationTransition(bool state, const Action<>& goOn) {
  float seconds = 0;
  try {
    _freeSpinBackgroundAnimator->ResetAllTriggers();
    _freeSpinBackgroundAnimator->SetTrigger(state ? START : END);
    if (state) seconds = _freeSpinBackgroundAnimator->ClipLength("GD_FreeSpinsMode_Transition_In");
  } catch (const std::exception& error) {
    log::logMsg(LogLevel::Exception,
                Format("{0} - Exception occurred while playing transition animation with state: {1}\n{2}",
                       "SlotGame_1164", state ? "True" : "False", error.what()));
  }
  if (!state) return goOn();
  SlotSounds::Play("freeSpinsIntroGD");
  After(seconds, this, [goOn] {
    SlotSounds::Play("freeSpinsBg_GD");
    goOn();
  });
}

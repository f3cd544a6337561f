/*
 * Connects the events of a machine to handlers that give its standard behaviour. OnEnabled
 * subscribes them through Bind, which stores how to undo each one, and OnDisabled runs those undo
 * steps. When a spin has won, OnShowWin has the wins shown, and OnAllWinsComputed schedules the
 * end-of-spin check before it deals with balance, tint, sound and win text; without a win the
 * check follows at once. OnReachedEndOfSpin makes the machine ready again and lets the waiting
 * pop-ups appear. Leaving runs through Leave, so that the farewell is done once however it is
 * reached.
 */
#include "slots/engine/SlotCallbacks.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "network/socketProvidor.h"
#include "player/adverts/VoraAdsService.h"
#include "player/analytics/ClientEventManager.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "slots/engine/Neighbours.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCompute.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/controls/slotController.h"
#include "sound/GameSounds.h"
#include "sound/VoraSoundManager.h"
#include "ui/PopupManager.h"

REGISTER_COMPONENT(SlotCallbacks);

namespace {

// A reference to the shared instance, which may be none; the handlers that show something test it
// first.
Ref<slotController>& Controls() {
  return slotController::instance;
}

// None if the sounds, the sound manager or the music clip is absent. OnPlayIntroSounds relies on
// this when it uses VoraSoundManager::Instance without a test of its own.
SoundControlPtr BackgroundMusic() {
  auto& sounds = GameSounds::instance;
  bool isThere = sounds && VoraSoundManager::Instance && sounds->HasSound(SOUNDS_NAMES::bgMusic);
  return isThere ? sounds->GetControl(SOUNDS_NAMES::bgMusic, {}) : nullptr;
}

constexpr float SecondsToSeeAWin = 1.5f, SecondsToMultiplyIt = 1;

// A win without a pop-up of its own, when another one waits: of a completed mission, or a new machine. The summary of
// free spins has no word on what the last of them has won.
bool WouldBeCovered(const Slot& slot) {
  // During free spins only the last one counts, since the summary follows it. In normal play
  // disableSpin must be off and at least one pop-up open or pending; other modes never wait.
  if (slot.mode == SlotMode::freeSpins) return slot.IsLastFreeSpins;
  return slot.mode == SlotMode::none && !slot.disableSpin &&
         PopupManager::CheckForPopupsCount() + SlotPendingPopups::Instance().PendingPopupCount() > 0;
}

// After a big one a fanfare mostly comes in a moment, in another key: that of its page, or of symbols that win more.
void PlayWin(Slot& slot, const std::string& sound, double secondsToFanfare) {
  bool hasPage = slot.SpinResponse && slot.SpinResponse->isBigWin && slot.mode != SlotMode::freeSpins;
  if (!hasPage) return SlotSounds::Play(sound);
  // The state is asked again when the delay is over, so the sound is dropped if the machine is no
  // longer playing this win. Capturing the parameter by reference refers to the Slot itself, so
  // the lambda may outlive this call.
  After(secondsToFanfare, &slot, [sound, &slot] {
    if (slot.GetSlotState() == SlotState::playingwinsWithDisable) SlotSounds::Play(sound);
  });
}

}  // namespace

// ---- Listening

template <class... Args, class Handler>
void SlotCallbacks::Bind(Event<Args...>& event, Handler handler) {
  event.AddOnly(this, handler);
  // The handler is copied and the event kept by reference, so that Remove gets the same pair of
  // owner and handler that was added.
  _unbind.push_back([this, &event, handler] { event.Remove(this, handler); });
}

void SlotCallbacks::OnEnabled() {
  // Fetched before any binding, because the handlers use slot, many of them without a test.
  slot = Get<Slot>();
  // Reset so that a machine that is enabled again can also leave again.
  _hasLeft = false;
  Bind(Slot::OnSceneStart, &SlotCallbacks::OnSceneStart);
  Bind(Slot::OnSlotObjectsReady, &SlotCallbacks::OnSlotObjectsReady);
  Bind(Slot::OnInitializing, &SlotCallbacks::OnInitializing);
  Bind(Slot::OnPlayIntroSounds, &SlotCallbacks::OnPlayIntroSounds);
  Bind(Slot::OnSlotReady, &SlotCallbacks::OnSlotReady);
  // Bound to Leave and not to OnDestroySlot, so that this event and OnDisabled share one guard
  // against a second farewell.
  Bind(Slot::OnDestroySlot, &SlotCallbacks::Leave);
  Bind(Slot::OnIncrementBetPerLine, &SlotCallbacks::OnIncrementBetPerLine);
  Bind(Slot::OnDecrementBetPerLine, &SlotCallbacks::OnDecrementBetPerLine);
  Bind(Slot::OnMaxBet, &SlotCallbacks::OnMaxBet);
  Bind(Slot::OnChangedBet, &SlotCallbacks::OnChangedBet);
  BindSpin();
  BindWinsAndFeatures();
}

void SlotCallbacks::BindSpin() {
  Bind(Slot::OnStopSymbolsAnim, &SlotCallbacks::OnStopSymbolsAnim);
  Bind(Slot::OnSpinBegin, [this](const SlotWinDataPtr& data) {
    // Undoes the dimming that OnAllWinsComputed did for the last win, before OnSpinBegin runs. In
    // a bonus mode the tint is left as it is.
    if (dimsForWins && !slot->IsInBonusMode()) slot->TintAllSymbols(true);
    OnSpinBegin(data);
  });
  Bind(Slot::OnSpinInsufficentCredits, &SlotCallbacks::OnSpinInsufficientCredits);
  Bind(Slot::OnSuppliedResults, &SlotCallbacks::OnSuppliedResults);
  Bind(Slot::OnHandleAnticipationOnReel, &SlotCallbacks::OnHandleAnticipationOnReel);
  Bind(Slot::OnSpecialSymbolLanded, &SlotCallbacks::OnSpecialSymbolLanded);
  Bind(Slot::OnRegularSymbolLanded, &SlotCallbacks::OnRegularSymbolLanded);
  Bind(Slot::OnLinkedSymbolLanded, &SlotCallbacks::OnLinkedSymbolLanded);
  Bind(Slot::OnScatterSymbolHit, &SlotCallbacks::OnScatterSymbolHit);
  Bind(Slot::OnReelLand, &SlotCallbacks::OnReelLand);
  Bind(Slot::OnSymbolReturningToPool, &SlotCallbacks::OnSymbolReturningToPool);
  Bind(Slot::OnSpinDone, &SlotCallbacks::OnSpinDone);
}

void SlotCallbacks::BindWinsAndFeatures() {
  Bind(Slot::OnSpinDoneNoWins, &SlotCallbacks::OnSpinDoneNoWins);
  Bind(Slot::OnShowWin, &SlotCallbacks::OnShowWin);
  Bind(Slot::OnAllWinsComputed, &SlotCallbacks::OnAllWinsComputed);
  Bind(Slot::OnLineWinDisplayed, &SlotCallbacks::OnLineWinDisplayed);
  Bind(Slot::OnBeginDelayBetweenLineWinDisplayed, &SlotCallbacks::OnBeginDelayBetweenLineWinDisplayed);
  Bind(Slot::OnAllLinesWinDisplayed, &SlotCallbacks::OnAllLinesWinDisplayed);
  Bind(Slot::OnBeginCreditWinCountOff, &SlotCallbacks::OnBeginCreditWinCountOff);
  Bind(Slot::OnShowWinMultiplier, &SlotCallbacks::OnShowWinMultiplier);
  Bind(Slot::OnShowWinMultiplierComplete, &SlotCallbacks::OnShowWinMultiplierComplete);
  Bind(Slot::OnAnimatingBonusSymbol, &SlotCallbacks::OnAnimatingBonusSymbol);
  Bind(Slot::OnShowFreeSpinsSymbolsWin, &SlotCallbacks::OnShowFreeSpinsSymbolsWin);
  Bind(Slot::OnShowFreeSpinsPopup, &SlotCallbacks::OnShowFreeSpinsPopup);
  Bind(Slot::OnFreeSpinsStart, [this](int number, bool fromStart) {
    slot->TintAllSymbols(true);  // the win beside them has been shown
    OnFreeSpinsStart(number, fromStart);
  });
  Bind(Slot::OnFreeSpinsEnd, &SlotCallbacks::OnFreeSpinsEnd);
  Bind(Slot::OnJackPotStart, &SlotCallbacks::OnJackpotStart);
  Bind(Slot::OnJackpotEnd, &SlotCallbacks::OnJackpotEnded);
}

// OnEnabled does not make this binding, nor the one for GetAmountForSymbol; each needs its own
// call. Once made through Bind, they are undone in OnDisabled with the rest and have to be made
// again after the next enabling.
void SlotCallbacks::BindReachedEndOfSpin() {
  Bind(Slot::OnReachedEndOfSpin, &SlotCallbacks::OnReachedEndOfSpin);
}

void SlotCallbacks::BindGetAmountForSymbol() {
  // The event hands its result back through amount, which is overwritten, not added to.
  Bind(Slot::OnGetAmountForSymbol,
       [this](int row, int reelKey, std::int64_t& amount) { amount = OnGetAmountForSymbol(row, reelKey); });
}

// Events pass over the dying, so a machine whose scene goes has to notice that by itself.
void SlotCallbacks::OnDisabled() {
  // The list is emptied before the steps run, so none can run twice and the next OnEnabled starts
  // with an empty one.
  for (auto& unbind : std::exchange(_unbind, {})) unbind();
  // Switching off this component alone does not count as leaving; its object has to be dying or
  // inactive in the scene.
  if (!IsAlive() || !GetObject().IsActiveInScene()) Leave();
}

void SlotCallbacks::Leave() {
  // exchange returns the old value: the first call finds false and goes on, later ones find true
  // and do nothing until OnEnabled resets it.
  if (!std::exchange(_hasLeft, true)) OnDestroySlot();
}

// ---- Coming and going

bool SlotCallbacks::OpensWithFeature() const {
  // Settings is read without a test, so this may be asked only after the server's settings have
  // come. Free spins with a number of 0 do not count as a feature.
  auto& freeSpins = slot->Settings->isFreeSpins;
  return slot->Settings->isBonusGame || (freeSpins && freeSpins->number > 0);
}

void SlotCallbacks::OnPlayIntroSounds() {
  // Kept in the member so that OnDestroySlot can stop this very clip.
  _music = BackgroundMusic();
  if (!_music) return;
  _music->isMusic = true;
  _music->AudioType = EAudioType::Music;
  VoraSoundManager::Instance->PlayMusicClip(_music);
  // A machine that opens in the middle of a bonus game or free spins skips the welcome. So does
  // one without background music, which has returned above.
  if (!OpensWithFeature()) SlotSounds::Play(SOUNDS_NAMES::welcome);
}

void SlotCallbacks::OnDestroySlot() {
  if (!ReferencerProvider::Instance) return;  // the whole game ends
  socketProvidor::emitSocket(socketAPIcommand::SLOT_GAME_UNLOAD, std::make_shared<objectLogic::EmptyRequest>(),
                             socketDelegateEnum::SLOT_GAME_UNLOAD);
  if (_music && VoraSoundManager::Instance) VoraSoundManager::Instance->StopMusicClip(_music);
  // Whatever fails while the package is unloaded is only logged, so that it does not break off the
  // leaving. The server has been told and the music stopped by then.
  try {
    auto& packages = ReferencerProvider::ManagerAssetsBundle();
    if (packages->IsAssetBundleLoaded("FREE_SPINS_SUMMARY")) packages->UnloadBundle("FREE_SPINS_SUMMARY");
  } catch (const std::exception& error) {
    log::logMsg(
        LogLevel::Exception, error,
        Format("{0} - Exception in {1} while unloading {2}", "SlotCallbacks", "OnDestroySlot", "FREE_SPINS_SUMMARY"));
  }
}

// ---- A spin

void SlotCallbacks::OnSpinInsufficientCredits() {
  // Cleared before anything is shown, so no spin mode stays on when the credits have run out.
  slot->SpinMode = SlotSpinMode::none;
  auto& adverts = VoraAdsService::Instance();
  // An advert takes precedence; the out-of-coins pop-up appears only when none can be watched.
  if (adverts.CanWatchAd(AdSource::OutOfCoins, true)) return adverts.ShowAd(AdSource::OutOfCoins);
  neighbours::showOutOfCoinsPopup();
}

void SlotCallbacks::OnReelLand(int) {
  SlotSounds::Play(SOUNDS_NAMES::reelStop);
}

void SlotCallbacks::OnLinkedSymbolLanded(int reel, const std::string& linkName) {
  log::logMsg(LogLevel::Log, Format("OnLinkedSymbolLanded:{0} : {1}", reel, linkName));
}

void SlotCallbacks::OnScatterSymbolHit(const SlotScatterHitData& hit) {
  if (hit.symbol) hit.symbol->place.SetWorldRotation(0);
}

// ---- Its wins

void SlotCallbacks::OnSpinDoneNoWins() {
  slotController::ClearWin();
  // Called directly, without the delay that OnAllWinsComputed leaves for a win to be seen.
  CheckForSpecialFeaturesEndOfSpin();
}

void SlotCallbacks::OnShowWin(const SlotWinSpin& slotWinSpin, const Shared<objectLogic::SpinResponse>&) {
  slot->showWins(slotWinSpin);
}

void SlotCallbacks::OnAllWinsComputed(const SlotWinSpin& win, std::int64_t) {
  // First, so that the spin goes on whatever may fail below.
  float seconds = 0.1f;
  // Normally the check follows after 0.1 seconds. If the win would be covered, it waits 1.5
  // seconds, or less in fast mode, plus one full second for a multiplier above 1: at normal speed
  // a multiplier of 3 makes 2.5.
  if (slot && WouldBeCovered(*slot))
    seconds = slot->Hurried(SecondsToSeeAWin) + (slot->WinMultiplier > 1 ? SecondsToMultiplyIt : 0);
  // The tag gives the job a name by which it can be found while it waits.
  After(seconds, this, {this, &SlotCallbacks::CheckForSpecialFeaturesEndOfSpin}).Tag(Slot::END_OF_SPIN_JOB);
  if (!slot) return;
  // A machine that shows the balance itself is left to do so; otherwise it would be shown here as
  // well.
  if (!ShowsBalanceItself()) slot->ShowBalanceAfterSpin();
  if (dimsForWins && !slot->refs.compute->lineResultData.empty()) slot->TintAllSymbols(false);
  PlayWin(*slot, Format("win{0}", ChooseWinSound()), secondsToFanfare);
  if (!Controls()) return;
  // The pop-up of a jackpot tells what that has won.
  std::int64_t won = win.totalWon;
  // Takes the jackpot lines out of the total: of 500 won with a jackpot line of 300, 200 remain to
  // be shown as the amount.
  for (auto& line : slot->refs.compute->WinningLines) won -= line.isJackpotWin ? line.amount : 0;
  // When jackpots make up the whole win, nothing is left to show as a number and only the text is
  // passed on.
  if (won < 1)
    Controls()->UpdateWinAmountText(win.totalWonStr);
  else
    Controls()->UpdateWinAmount(won, win.totalWonStr, 0);
}

// Never the same one twice running. Of three or more, the last is not drawn.
int SlotCallbacks::ChooseWinSound() {
  // With one sound or none configured the answer is 1, and lastWinSound is not touched.
  if (slot->winSoundsCount < 2) return 1;
  if (slot->winSoundsCount == 2) return lastWinSound = lastWinSound == 1 ? 2 : 1;
  int number = lastWinSound;
  while (number == lastWinSound) number = static_cast<int>(Random::Int(1, slot->winSoundsCount));
  return lastWinSound = number;
}

void SlotCallbacks::OnLineWinDisplayed(const SlotWinDataPtr& win, bool) {
  if (!win) return;
  for (auto& cell : win->winPositions) AnimateCell(cell.row, cell.col);
  Remark(win->readout);
}

void SlotCallbacks::OnAllLinesWinDisplayed(const std::vector<SlotWinDataPtr>& data) {
  if (data.empty()) return;
  std::set<objectLogic::Cell> cells;  // each once, on however many lines it lies
  for (auto& win : data)
    if (win)
      for (auto& position : win->winPositions) cells.insert(position.At());
  // Runs over the collected set and not over the lines, because a cell shared by two lines would
  // otherwise be animated twice.
  for (auto& cell : cells) AnimateCell(cell.row, cell.reel);
  Remark("Awesome!");
}

// Animates one winning cell. Under a big wild the cell's own symbol shows just its win frame, and
// the wild plays its animation and sound instead; without one the reel animates the symbol. An
// empty cell is passed over.
void SlotCallbacks::AnimateCell(int row, int reelKey) {
  auto symbol = slot->SymbolAt(reelKey, row);
  if (!symbol) return;
  bool isCovered = false;
  // There is no break, so if several big wilds cover the cell, each of them plays. A wild that
  // covers several winning cells is triggered once for each.
  for (auto& big : slot->instatiedRandomBigSymbols) {
    if (!big.randObject || !big.Covers(row, reelKey)) continue;
    isCovered = true;
    symbol->AnimateOnlyWinFrame();
    if (auto animator = big.randObject->GetInChildren<Animator>()) animator->SetTrigger("playanim");
    if (!big.animSoundName.empty()) SlotSounds::Play(big.animSoundName);
  }
  // The reel needs no test here: SymbolAt has just found a symbol on it.
  if (!isCovered) slot->ReelAt(reelKey)->AnimateSymbol(row, false, false, false);
}

// In free spins that line keeps their total.
void SlotCallbacks::Remark(const std::string& text) {
  if (slot->mode != SlotMode::freeSpins && Controls()) Controls()->UpdateRemarksText(text);
}

void SlotCallbacks::OnBeginDelayBetweenLineWinDisplayed(const SlotWinDataPtr& win) {
  if (!win) return;
  for (auto& symbol : win->symbols)
    if (symbol) symbol->Get<SlotSymbol>()->StopSymbolAnimation();
}

void SlotCallbacks::OnBeginCreditWinCountOff(int coins) {
  if (Controls()) Controls()->UpdateWinAmountText(ToText(coins, "N0"));
}

void SlotCallbacks::CheckForSpecialFeaturesEndOfSpin() {
  // Tested because this also runs from the delayed job that OnAllWinsComputed starts, which does
  // so before its own test of slot.
  if (slot) slot->CheckForSpecialFeaturesEndOfSpin();
}

void SlotCallbacks::OnReachedEndOfSpin() {
  if (!slot) return;
  // Ready comes first, so that the pop-ups open over a machine that has already finished its spin.
  slot->setState(SlotState::ready);
  SlotPendingPopups::Instance().ShowPopups();
}

// ---- Features

void SlotCallbacks::OnAnimatingBonusSymbol() {
  slot->OnAnimBonusSymbols();
}

void SlotCallbacks::OnShowFreeSpinsSymbolsWin() {
  slot->AnimateFreeSpinsSymbols();
}

void SlotCallbacks::OnShowFreeSpinsPopup(const Ref<Object>& freeSpinsPopupPrefab) {
  // The pop-up is only queued here, with the priority of free spins; ShowPopups brings up what is
  // waiting. SpinResponse is read without a test, so this event needs an answer to be present.
  SlotPendingPopups::Instance().AddPopup(SlotPendingPopups::MakePopup(
      "FREE_SPINS", freeSpinsPopupPrefab, SlotsPopupPriority::FreeSpins, slot->SpinResponse->isFreeSpinsWin));
}

// ---- Bets

void SlotCallbacks::OnIncrementBetPerLine() {
  slot->refs.credits->incBetPerLine();
}

void SlotCallbacks::OnDecrementBetPerLine() {
  slot->refs.credits->decBetPerLine();
}

// The second press spins.
void SlotCallbacks::OnMaxBet() {
  // Has to be read before betMaxPerLine, which may itself bring the bet to the maximum; asked
  // afterwards, even a first press could count as the second and spin.
  bool wasChosen = slot->refs.credits->IsMaxBetReached();
  slot->refs.credits->betMaxPerLine();
  if (!Controls()) return;
  if (wasChosen) return Controls()->OnSpinByMaxBetClicked();
  // Sent only when the press chose the maximum bet, not when it went on to spin.
  ClientEventManager::SendEvent(ClientEvents::ACTIVATE_MAX_BET,
                                AnalyticType::Attribution | AnalyticType::AnalyticsService);
  Controls()->OnMaxBetClicked();
}

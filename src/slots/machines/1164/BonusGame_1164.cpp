/*
 * Runs the respin bonus from its start pop-up to the collected total. Once the start is answered,
 * SpinReels and Slot_OnSpinDone take turns until an answer is complete or has no spins left. The
 * coins of the last answer are then walked one at a time, the grand jackpot follows if there is
 * one, and the summary waits to be closed. _results carries the latest answer through all of this,
 * and ways out pass through DestroyPopup, which also stops the music.
 */
#include "slots/machines/1164/BonusGame_1164.h"

#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "player/balance/PlayCoinFlyEffectCommand.h"
#include "records/slots/BonusGameRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/controls/slotController.h"
#include "slots/machines/1164/Popups1164.h"
#include "slots/machines/1164/SlotGame_1164.h"
#include "slots/machines/common/PopupGate.h"
#include "slots/machines/respin_bonus/CoinGame.h"
#include "sound/VoraSoundManager.h"

REGISTER_COMPONENT(BonusGame_1164);

using objectLogic::JackpotObject;
using Vora::General::VoraEventSystem;

namespace {

constexpr const char* Music = "LuckyLinkBackgroundMusic";

void Play(const SoundControlPtr& sound) {
  if (sound) VoraSoundManager::Instance->PlayClip(sound);
}

}  // namespace

// ---- The spins

void BonusGame_1164::initPopup(const AnyData& data) {
  slot = Slot::instance;
  if (slot) _slotGame1164 = slot->Get<SlotGame_1164>();
  // Later steps use the machine without checking it, so the pop-up must not go on without one.
  if (!_slotGame1164) return DestroyPopup();
  _round.complaints.wrongType =
      "BonusGame_1164: SPIN BONUS SELECTOR REEL response not of type SlotsBonusGameSelectionResponse";
  _isCounting = slot->SpinResponse != nullptr;  // only an answer knows how many an earlier visit has left
  auto start = _slotGame1164->IsRoyalMatch() ? StartLinkWithRoyalMatchPopupTemplate : StartLinkPopupTemplate;
  CoinGame::ShowStart(GetObject(), start, data, {this, &BonusGame_1164::OnStartAnswered});
  SlotSounds::Play("LuckyLinkTrigger");
}

void BonusGame_1164::OnStartAnswered() {
  if (!slot) return DestroyPopup();
  // Subscribed only now, so that the end of the spin that led here isn't taken for a respin.
  Slot::OnSpinDone.Add(this, &BonusGame_1164::Slot_OnSpinDone);
  SlotSounds::Play(Music);
  if (_isCounting) _spinsRemainingIndicatorPanelAnimator->SetTrigger(START);
  _round.Begin();
  if (JackpotsBgAnim) JackpotsBgAnim->SetTrigger(STOP_TRIGGER);
  Start(this, SpinReels());
}

Routine BonusGame_1164::SpinReels() {
  co_await PopupGate::OnlyOneShown();
  _round.Spin({this, &BonusGame_1164::SetResult});
  // Counts this spin as spent on the panel; SetResult replaces the number with the answer's own
  // spinCount.
  --_leftSpinsCounter;
  if (_isCounting) UpdateRemainingSpinsIndicator(_leftSpinsCounter);
}

void BonusGame_1164::SetResult(ReSpinRound::Answer answer) {
  // No answer means nothing to land or to count, so the feature closes without a summary.
  if (!answer) return GiveUp();
  // Kept before the round gets the result, because Slot_OnSpinDone and the whole count at the end
  // read from it.
  _results = answer;
  _leftSpinsCounter = answer->spinCount;
  try {
    _round.Supply(ReSpinRound::ResultOf(answer));
  } catch (const std::exception& error) {
    log::Error("{0}: Something went wrong on bonus 1164, ex -> {1}", "BonusGame_1164", error.what());
    // The round is told first, since GiveUp below destroys this pop-up.
    _round.GiveUp();
    GiveUp();
  }
}

// The machine may still hold the coins of a royal match.
void BonusGame_1164::GiveUp() {
  VoraEventSystem::Instance().ResetEndFeatureSequenceEvent.Invoke();
  _slotGame1164->PlayMusic(true);
  DestroyPopup();
}

void BonusGame_1164::Slot_OnSpinDone(std::int64_t, std::int64_t) {
  if (!slot || !_results) return;
  slot->setState(SlotState::showingSpecialSymbols);
  // When the count was unknown at the start, the panel comes in with the first finished spin; the
  // exchange makes sure that it starts just once.
  if (!std::exchange(_isCounting, true)) _spinsRemainingIndicatorPanelAnimator->SetTrigger(START);
  UpdateRemainingSpinsIndicator(_leftSpinsCounter);
  for (auto& [key, reel] : slot->reels) reel->AnimateStickySymbols();
  // The second's pause lets the sticky symbols animate before the next spin or the end. Either
  // isComplete or a spinCount below 1 ends the feature.
  After(1, this, [this] {
    _results->isComplete || _results->spinCount < 1 ? ShowEndFeature() : void(Start(this, SpinReels()));
  });
}

void BonusGame_1164::UpdateRemainingSpinsIndicator(int count) {
  for (int index = 0; auto& indicator : _spinsRemainingIndicatorsAnimator) {
    // The first count indicators are lit: with three indicators and a count of 2, those at 0 and 1
    // start and the one at 2 ends.
    bool isLit = index++ < count;
    // A trigger left over from an earlier update could otherwise fire after the new one.
    indicator->ResetAllTriggers();
    indicator->SetTrigger(isLit ? START : END);
    if (!isLit) Play(ScarabOutSound);
    if (count == AllSpins) Play(ScarabInSound);
  }
}

// ---- The count

void BonusGame_1164::ShowEndFeature() {
  CoinGame::RemoveStickySymbols();
  // Sent before the first coin is counted, so that the machine can open its panel and make the
  // coins that will fly.
  VoraEventSystem::Instance().ShowEndFeatureSequenceEvent.Invoke();
  _spinsRemainingIndicatorPanelAnimator->SetTrigger(END);
  for (auto& indicator : _spinsRemainingIndicatorsAnimator) indicator->SetTrigger(END);
  AnimateEndSymbols();
}

void BonusGame_1164::AnimateEndSymbols() {
  // The counter starts at -1 and moves before each use. With two coins, the calls see 0 and 1 for
  // the coins, 2 for the grand jackpot and 3 for the summary; without a grand jackpot, 2 already
  // gives the summary. An empty table skips straight past the coins.
  if (++currentWinCounter < std::ssize(_results->winTable)) {
    auto win = std::make_shared<JackpotObject>();
    win->winTable = std::make_shared<objectLogic::WinTable>(_results->winTable[currentWinCounter]);
    win->voraCoinStr = _results->voraCoinsStr;
    win->voraCoins = _results->totalVoraCoins;
    After(1.2, this, [this, win] {
      _slotGame1164->CheckForJackpot(win, {this, &BonusGame_1164::ContinueSymbolProcess});
    });
  } else if (_results->grandJackpotWin > 0 && !std::exchange(_seenGrandJackpot, true)) {
    ShowGrandJackpot();
  } else {
    After(1.5, this, [this] {
      VoraEventSystem::Instance().ResetEndFeatureSequenceEvent.Invoke();
      ShowSummaryPopup(_results->deltaVoraCoins, _results->deltaVoraCoinsStr);
    });
  }
}

void BonusGame_1164::ContinueSymbolProcess() {
  auto& coin = _results->winTable[currentWinCounter];
  // The coin is sent on its way and the next is begun without waiting for it to land.
  OnBonusGameFlyCoinEvent(coin, coin.totalWin);
  AnimateEndSymbols();
}

void BonusGame_1164::ShowGrandJackpot() {
  auto win = std::make_shared<JackpotObject>();
  win->totalWin = _results->grandJackpotWin;
  win->totalWinStr = _results->grandJackpotWinStr;
  CoinGame::ShowJackpot(GrandJackpotTemplate, win, {this, &BonusGame_1164::AnimateEndSymbols});
}

// ---- The end

void BonusGame_1164::ShowSummaryPopup(std::int64_t total, const std::string& text) {
  if (_results->grandJackpotWin > 0)  // which no coin has counted
    slotController::instance->UpdateWinAmountText(text.empty() ? ToText(total, "N0") : text);
  WinSummaryPopupAmountText->Set(text);
  // Without a ready text, the amount counts up from 0 to the total within a second.
  if (text.empty())
    _count = Tween::Number(this, 0, total, 1,
                           [this](std::int64_t coins) { WinSummaryPopupAmountText->Set(ToText(coins, "N0")); });
  WinSummaryPopup->SetActive(true);
  WinPopupAnimator->SetTrigger(START);
  // During free spins the music is left alone, because the machine goes back to them and not to
  // its base game.
  if (!slot->IsInFreeSpinsMode()) {
    SlotSounds::Stop(SOUNDS_NAMES::freeSpinsBg);
    _slotGame1164->PlayMusic(true);
  }
  PlayOverSilence(WinPopupSound, EmptyPopupMusicPlaceholderSound, GetObject());
  // From here on a close request counts; it must be set before the automatic close is arranged.
  _canBeCollected = true;
  CheckForAutoClose(END_POPUP_NAME);
}

void BonusGame_1164::OnClosePopup() {
  // Turns away requests that come before the summary is ready, and repeated ones, so the balance
  // is shown and the coins fly only once.
  if (!std::exchange(_canBeCollected, false)) return;
  // A count still running jumps to its final amount, so the player doesn't see a partial total
  // slide away.
  _count.Complete();
  WinPopupAnimator->SetTrigger(END);
  StopFanfare(WinPopupSound, EmptyPopupMusicPlaceholderSound);
  Slot::ShowBalance(_results->totalVoraCoins, _results->voraCoinsStr, New<PlayCoinFlyEffectCommand>());
  CoinGame::SlideAway(EndPopupBg).OnDone({this, &BonusGame_1164::Unload});
}

void BonusGame_1164::Unload() {
  try {
    if (JackpotsBgAnim) JackpotsBgAnim->SetTrigger(STOP_TRIGGER);
    // An exception here is caught, so the pop-up is still destroyed below and can't stay over the
    // machine.
    _round.End();
  } catch (const std::exception& error) {
    log::Error("{0}: Error unloading bonus game 1164, ex -> {1}", "BonusGame_1164", error.what());
  }
  DestroyPopup();
}

void BonusGame_1164::DestroyPopup() {
  PopupBase::DestroyPopup();
  SlotSounds::Stop(Music);
}

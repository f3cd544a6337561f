// When the machine dives and surfaces, which the server decides, and the features that take it there.
#include "slots/machines/1157/SlotGame_1157.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SpinHold.h"
#include "slots/engine/controls/slotController.h"
#include "slots/machines/1157/BonusGame_1157.h"
#include "slots/machines/1157/Jackpots_1157.h"
#include "sound/VoraSoundManager.h"
#include "ui/PopupManager.h"
#include "ui/Utils.h"

namespace {

constexpr const char *UNDERWATER = "Underwater", *SEALEVEL = "SeaLevel";
constexpr int LinesAtSeaLevel = 25, LinesUnderWater = 50;

Ref<slotController>& Controls() {
  return slotController::instance;
}

}  // namespace

// ---- What the server says

void SlotGame_1157::getUpdatedUnderwaterProgressBar(bool init) {
  // The settings give the bar when the machine opens, later the last answer does. If there is
  // none, the former bar stays. The pointer is shared, not copied, so a change made to the bar is
  // still there when the same answer is read again.
  auto told = init                 ? slot->Settings->underwaterProgressBar
              : slot->SpinResponse ? slot->SpinResponse->underwaterProgressBar
                                   : nullptr;
  if (told) underwaterProgressBar = told;
}

bool SlotGame_1157::HasUnderwaterSpins() const {
  auto& bar = underwaterProgressBar;
  return bar && bar->isCompletedProgressBar && bar->underwaterSpinsLeft > 0;
}

bool SlotGame_1157::HasNewsOfWater() const {
  // Under water with 6 in force, a told 3 gives 2 * 3 = 6 and is no news, while 4 gives 8 and is.
  // In a feature nothing counts, since CheckGameStatus leaves the level alone there.
  return HasUnderwaterSpins() && !IsInFeature() &&
         (!isUnderWater || 2 * underwaterProgressBar->underwaterMultiplier > currentUnderwaterMultiplier);
}

// The dive keeps the bet that has won it, also while it is still to be announced.
bool SlotGame_1157::BringsMore(const objectLogic::SpinResponse& answer) const {
  auto& bar = answer.underwaterProgressBar;
  return !isUnderWater && bar && bar->isCompletedProgressBar && bar->underwaterSpinsLeft > 0;
}

// Brings the machine in line with the bar. The multiplier comes before the dive, because
// checkIfCompletedProgressBar must know whether its announcement is already open. If the dive gets
// an announcement of its own, the method stops there and the callback dives; otherwise the level
// is set straight away.
void SlotGame_1157::CheckGameStatus() try {
  getUpdatedUnderwaterProgressBar(false);
  updateProgressBar();
  checkForUnderwaterSpinsTooltip();
  checkForUnderwaterMultiplier();
  if (!isUnderWater && checkIfCompletedProgressBar({this, [this] { SetUnderWaterByResult(true); }})) return;
  if (underwaterProgressBar && !IsInFeature())
    SetUnderWaterByResult(underwaterProgressBar->isUnderwater || HasUnderwaterSpins());
} catch (const std::exception& error) {
  log::Error("SlotGame_1157: Error -> " + ExceptionText(error));
}

bool SlotGame_1157::checkIfCompletedProgressBar(Action<> callback) {
  if (!underwaterProgressBar) return false;
  if (!underwaterProgressBar->isCompletedProgressBar) return startedProgressBarSequence = false;
  // The flag lets a full beaker sound and be announced once, however often the status is checked.
  // A bar that is not complete clears it, in the line above.
  if (std::exchange(startedProgressBarSequence, true)) return false;
  PlayClip(ProgressBarCompletedSound);
  // If the multiplier's announcement is open, no second one is put on top of it, and false lets
  // CheckGameStatus dive at once.
  if (!HasUnderwaterSpins() || showingAnnouncement) return false;
  // The hold begins with the announcement, not with the animation, so that no spin slips in
  // between and FinishSpin sees that it must not move on.
  BeginLevelChange();
  showAnnouncement(fmt::format("<color=#FFE147><size=150%>+{} </color>UNDERWATER\nSPINS!",
                               underwaterProgressBar->underwaterSpinsLeft),
                   std::move(callback));
  return true;
}

void SlotGame_1157::checkForUnderwaterMultiplier() {
  // The spins of a bonus play without the multiplier of the water.
  if (slot->mode == SlotMode::bonusFeature) return SetUnderwaterMultiplier(0);
  if (!underwaterProgressBar || (!underwaterProgressBar->isUnderwater && !HasUnderwaterSpins())) return;
  // The server's number counts double: 3 becomes 6. The clamp turns a negative one into 0 and
  // keeps the result at 2,000,000 or less, well inside an int.
  int multiplier = 2 * std::clamp(underwaterProgressBar->underwaterMultiplier, 0, 1'000'000);
  if (multiplier <= currentUnderwaterMultiplier) return;
  SetUnderwaterMultiplier(multiplier);
  // The number is always even, so this means 4 or more; the plain x2 passes without words.
  if (multiplier >= 3)
    showAnnouncement(fmt::format("All wins multiplied by <color=#FFE147><size=150%>x{}</color>", multiplier));
  PlayClip(NewMultiplierSound);
}

void SlotGame_1157::SetUnderwaterMultiplier(int multiplier) {
  slot->SetWinMultiplier(currentUnderwaterMultiplier = multiplier);
}

void SlotGame_1157::showAnnouncement(const std::string& text, Action<> callback) {
  showingAnnouncement = true;
  auto onClosed = [this, callback](bool) {
    // Cleared before the callback, so that whatever it starts is not taken to run under an open
    // announcement.
    showingAnnouncement = false;
    callback();
  };
  auto announcement = SlotPendingPopups::MakePopup("GENERAL_POPUP", AnnouncementObject, SlotsPopupPriority::None, text)
                          ->WithDialogResponse({this, onClosed});
  if (bonusGame1157) return PopupManager::OpenPopup(announcement);  // all else that the spin has brought comes after it
  SlotPendingPopups::Instance().AddAndShowPopup(announcement);
}

// ---- Diving and surfacing

void SlotGame_1157::SetUnderWaterByResult(bool goesUnder, Action<> callback) {
  // isUnderWater changes before the animation, so GetParticipatingRows answers for the new level
  // while the water still moves. If the level stays the same, the callback runs at once.
  if (std::exchange(isUnderWater, goesUnder) != goesUnder) {
    setSlotSeaLevel(goesUnder, std::move(callback));
    if (JackpotsPanel) JackpotsPanel->SetJackpotsAccordingToWaterLevel(goesUnder);
  } else {
    callback();
  }
  updateProgressBar();
  checkForUnderwaterSpinsTooltip();
  if (goesUnder) return;
  currentUnderwaterMultiplier = 0;  // the machine's own stays for the win that is still to be shown
  // A beaker that is still full keeps the flag, or the next check at sea level would sound it
  // again.
  if (underwaterProgressBar && !underwaterProgressBar->isCompletedProgressBar) startedProgressBarSequence = false;
}

// Whatever calls this must lead to CompleteLevelChange, which gives back the spins and the
// buttons. An announced dive passes here twice, before its words and again before its animation.
void SlotGame_1157::BeginLevelChange() {
  isPlayingSeaLevelAnimation = true;
  HoldSpins(this);
  if (Controls()) Controls()->ToggleButtonsInteraction(false);
}

void SlotGame_1157::setSlotSeaLevel(bool goesUnder, Action<> callback) {
  BeginLevelChange();
  showTooltip(-1, true);
  if (SlotMainAnimator) {
    // A trigger left over from an earlier change could otherwise send the water back.
    SlotMainAnimator->ResetAllTriggers();
    SlotMainAnimator->SetTrigger(goesUnder ? UNDERWATER : SEALEVEL);
  }
  if (SegmentJackpotAnimator) SegmentJackpotAnimator->SetTrigger(goesUnder ? "BelowWater" : "AboveWater");
  if (goesUnder) {
    PlayClip(EmptyBeakerBarSound, 1);
    PlayClip(PreUnderwaterTransitionSound, 1);
    PlayClip(GoingUnderWaterSound, 4);
  } else {
    PlayClip(GoingAboveWaterSound, 1);
  }

  float seconds =
      Utils::GetAnimationDuration(SlotMainAnimator, goesUnder ? "WaterLevel_GoingBelow" : "WaterLevel_GoingAbove");
  if (LinesNumberTexts.empty()) log::Error("SlotGame_1157: Missing 'LinesNumberText' object!");
  // The count of the lines is also the clock of the change: its end calls CompleteLevelChange, so
  // it runs even if there are no labels. With a clip of 2 seconds, a dive reads about 37 after the
  // first.
  Tween::Number(this, goesUnder ? LinesAtSeaLevel : LinesUnderWater, goesUnder ? LinesUnderWater : LinesAtSeaLevel,
                seconds, [this](std::int64_t lines) { updateLinesTexts(lines); })
      .Ease(Ease::Linear)
      .OnDone([this, callback] { CompleteLevelChange(callback); });
}

void SlotGame_1157::updateLinesTexts(std::int64_t lines) {
  for (auto& label : LinesNumberTexts) label->Set(ToText(lines, "N0"));
}

void SlotGame_1157::CompleteLevelChange(const Action<>& callback) {
  // The flag and the hold go before the callback, since that may start the free spins or a bonus,
  // which must find the machine free.
  isPlayingSeaLevelAnimation = false;
  ReleaseSpins(this);
  if (Controls()) Controls()->ToggleButtonsInteraction(true);
  callback();
  if (Controls()) Controls()->SpinBtn->CheckIfInAutoSpin();
  if (!isUnderWater) ShowTooltips(1, 3);
  SetGameAudio();
  updateBetOptions();
  updateSlotControllerBetText();
  SlotPendingPopups::Instance().ShowPopups();  // what the spin has won has waited, and so has auto-spin
}

void SlotGame_1157::SetGameAudio() {
  // During a feature nothing changes here, which is why OnFreeSpinsStart stops the clip itself.
  if (IsInFeature() || !UnderwaterMusic || !VoraSoundManager::Instance) return;
  if (isUnderWater)
    VoraSoundManager::Instance->PlayMusicClip(UnderwaterMusic, GetObject());
  else
    VoraSoundManager::Instance->StopMusicClip(UnderwaterMusic);
}

void SlotGame_1157::updateSlotControllerBetText() {
  bool isAverage = isUnderWater && slot->mode != SlotMode::freeSpins;
  if (Controls()) Controls()->UpdateTotalBetText(isAverage ? "Average Total Bet" : "", isAverage ? "#4EC7FF" : "");
}

// ---- Free spins

void SlotGame_1157::OnFreeSpinsStart(int, bool) {
  checkForUnderwaterSpinsTooltip();
  updateSlotControllerBetText();
  if (UnderwaterMusic && VoraSoundManager::Instance) VoraSoundManager::Instance->StopMusicClip(UnderwaterMusic);
}

void SlotGame_1157::OnFreeSpinsEnd() {
  getUpdatedUnderwaterProgressBar(false);
  // A missing bar counts as no spins left, so the machine comes up.
  if (!underwaterProgressBar || underwaterProgressBar->underwaterSpinsLeft < 1) {
    SetUnderWaterByResult(false);
  } else {
    checkForUnderwaterSpinsTooltip();
    SetGameAudio();
  }
  updateSlotControllerBetText();
}

// ---- What was left unfinished

void SlotGame_1157::OnSetSpecialFeatures() try {
  Action<> goOn{this, &SlotGame_1157::checkForSlotSpecialFeature};
  // If free spins and a bonus were both left, the free spins come first: their pop-up leads to the
  // dive, and goOn then starts the bonus.
  if (auto left = slot->Settings->isFreeSpins) {
    slot->SetDisable();  // what is open already may hold them up
    SlotPendingPopups::Instance().AddAndShowPopup(
        SlotPendingPopups::MakePopup("FREE_SPINS", slot->FreeSpins, SlotsPopupPriority::FreeSpins, left->number)
            ->WithParent(GetObject())
            ->WithDialogResponse({this, [this, goOn](bool) { SetUnderWaterByResult(true, goOn); }}));
  } else if (auto bonus = slot->Settings->isBonusGame) {
    // The mode comes first, so that the change of level already counts as part of a feature and
    // leaves the music alone.
    slot->setMode(SlotMode::bonusFeature);
    SetUnderWaterByResult(bonus->withinUnderwater, goOn);
  }
} catch (const std::exception& error) {
  log::logMsg(LogLevel::Error, error, fmt::format("Failed to load special feature in slot game {}!", slot->gameId));
}

void SlotGame_1157::checkForSlotSpecialFeature() try {
  if (slot->Settings->isBonusGame) StartBonusGame();
} catch (const std::exception& error) {
  log::Error("SlotGame_1157: Error loading Slot special feature! ex -> " + ExceptionText(error));
}

// ---- The bonus

void SlotGame_1157::StartBonusGame() {
  if (bonusGame1157) return;
  if (!bonusGame1157_TEMPLATE) {
    log::Error("Missing BonusGame Prefab at slot {0} !!!", slot->gameId);
    // Without a template the bonus is treated as over, so the machine goes on instead of waiting
    // for an end that never comes.
    return OnBonusGameEnd();
  }
  // The old totals go first, or a bonus without free spins behind it would keep those of an
  // earlier one.
  _freeSpinsSoFar.reset();
  if (auto answer = slot->SpinResponse; answer && answer->freeSpinsTotalWins > 0)
    _freeSpinsSoFar = {answer->freeSpinsTotalWinsCounter, answer->freeSpinsTotalWins, answer->freeSpinsTotalWinsStr,
                       slot->gameId};
  bonusGame1157 = Object::Copy(bonusGame1157_TEMPLATE, GetObject())->Get<BonusGame_1157>();
  bonusGame1157->InitBonusGame(this);
  checkForUnderwaterSpinsTooltip();
}

void SlotGame_1157::OnBonusGameEnd() {
  bonusGame1157 = nullptr;
  // The mode has to be right before CheckGameStatus below, which doesn't move the level while a
  // feature is on.
  slot->setMode(slot->IsFreeSpins() || slot->IsLastFreeSpins ? SlotMode::freeSpins : SlotMode::none);
  slot->setState(SlotState::ready);
  if (slot->IsFreeSpins()) {
    if (Controls()) Controls()->ToggleFreeSpinsTooltip(false);
    return slot->FireSpin();
  }
  if (slot->IsLastFreeSpins) {
    slot->ShowEndFreeSpinsPopup(false, _freeSpinsSoFar);
  } else {
    getUpdatedUnderwaterProgressBar(false);
    // The bar may still say under water though no spins are left, and CheckGameStatus would then
    // keep the machine down.
    if (underwaterProgressBar && !HasUnderwaterSpins()) underwaterProgressBar->isUnderwater = false;
    SetGameAudio();
    CheckGameStatus();
  }
  // After a change of level, CompleteLevelChange shows them.
  if (!isPlayingSeaLevelAnimation) SlotPendingPopups::Instance().ShowPopups();
}

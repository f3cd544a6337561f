// The machine's side of free spins: their mode, counter, background and summary. The server counts them.
#include "slots/engine/Slot.h"

#include "core/log.h"
#include "player/analytics/ClientEventManager.h"
#include "records/slots/SpinRecords.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "slots/engine/SlotCompute.h"
#include "slots/engine/SlotOverrides.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/controls/slotController.h"

namespace {

// Also the delay before the faded background is switched off, so fade and switch end together.
constexpr double FadeSeconds = 1;

void ShowCounter(bool show) {
  if (slotController::instance) slotController::instance->ToggleFreeSpinsTooltip(!show, false);
}

// An image on the object itself, else all that is drawn below it.
std::vector<Ref<Graphic>> PicturesOf(const Object& background) {
  if (auto image = background.Get<Image>()) return {image};
  return background.GetAllInChildren<Graphic>(true);
}

}  // namespace

// ---- Start

void Slot::StartFreeSpins(int freeSpinsNumber, bool fromStart) {
  setMode(SlotMode::freeSpins);
  ShowFreeSpinsBackground();
  freeSpinsTotalNumber += freeSpinsNumber;
  // A count that is already there is kept: with 4 left and 10 passed in, the counter shows 4 while
  // the total grows by 10.
  if (freeSpinsLeftSpins == 0) freeSpinsLeftSpins = freeSpinsNumber;
  updateFreeSpinsNumber(freeSpinsLeftSpins);
  ShowCounter(true);
  ClientEventManager::SendEvent(ClientEvents::WON_FREE_SPINS,
                                AnalyticType::Attribution | AnalyticType::AnalyticsService);
  OnFreeSpinsStart(freeSpinsNumber, fromStart);
  LoadGenericSummary();
}

// Raises total and remainder alike: 5 more with 6 of 10 left makes 11 of 15. Mode and background
// are left as they are.
void Slot::AddAdditionalFreeSpins(int additionalFreeSpins) {
  freeSpinsTotalNumber += additionalFreeSpins;
  freeSpinsLeftSpins += additionalFreeSpins;
  updateFreeSpinsNumber(freeSpinsLeftSpins);
  ShowCounter(true);
}

void Slot::updateFreeSpinsNumber(int left) {
  if (slotController::instance) slotController::instance->UpdateRemainingFreeSpins(left);
}

void Slot::LoadGenericSummary() {
  // A failed download leaves the prefab empty, so the next start of free spins asks for it again.
  if (_genericFreeSpinsSummaryPrefab) return;
  auto take = [this](AssetPackagePtr package) {
    _genericFreeSpinsSummaryPrefab = package->LoadAssetFromPackage<Object>("GenericFreeSpinsEndPopup");
  };
  auto miss = [this](const DownloadRequestPtr&) { LogFailure("Failed downloading FreeSpins generic popup!"); };
  ReferencerProvider::ManagerAssetsBundle()->GetBundleByName("FREE_SPINS_SUMMARY", {this, take}, {}, {}, false,
                                                             {this, miss});
}

// ---- End

void Slot::ShowEndFreeSpinsPopup(bool openPopup, std::optional<FreeSpinsSummary> summary) {
  if (!IsLastFreeSpins) return FireSpin();
  // Where the answer holds a win, its figures replace the summary passed in. The own total of
  // spins is used only if the answer's counter is below 1.
  if (auto answer = SpinResponse;
      answer && (answer->freeSpinsTotalWins > 0 || !answer->freeSpinsTotalWinsStr.empty())) {
    int played = answer->freeSpinsTotalWinsCounter >= 1 ? answer->freeSpinsTotalWinsCounter : freeSpinsTotalNumber;
    summary = FreeSpinsSummary{played, answer->freeSpinsTotalWins, answer->freeSpinsTotalWinsStr, gameId};
  }
  auto prefab = summary ? ChooseSummaryPopup() : nullptr;
  // Nothing to show, either for lack of a summary or of a prefab. While the reels turn, only the
  // flag is set and the mode stays; otherwise free spins end right here.
  if (!prefab) {
    endFreeSpinsNoWins = true;
    // After a bonus game no reel is left to stop.
    if (state != SlotState::spinning && state != SlotState::snapping) EndFreeSpins();
    return;
  }
  disableSpin = true;
  auto& pending = SlotPendingPopups::Instance();
  pending.AddPopup(
      SlotPendingPopups::MakePopup("FREE_SPINS_END", prefab, SlotsPopupPriority::FreeSpinsEndPopup, *summary));
  // Without openPopup the summary just waits in the queue, with spinning already disabled.
  if (openPopup) pending.ShowPopups();
}

// The generic popup may not have arrived yet, so the machine's own one stands in. That can be
// empty too, and the caller then ends without a summary.
Ref<Object> Slot::ChooseSummaryPopup() const {
  if (!shouldUseNewGenericEndPopup) return FreeSpinsEndPopup;
  if (_genericFreeSpinsSummaryPrefab) return _genericFreeSpinsSummaryPrefab;
  LogFailure("Generic FreeSpins Summary prefab is NULL!");
  return FreeSpinsEndPopup;
}

// With a transition of its own, the machine stays in free spins until the listener calls the
// action it is handed. All three conditions must hold; otherwise the end follows at once.
void Slot::EndFreeSpins() {
  bool hasOwnTransition = shouldUseFreeSpinsSpecialTransition && shouldUseNewGenericEndPopup &&
                          OnFreeSpinsSpecialEndTransitionStart.HasListeners();
  if (hasOwnTransition)
    OnFreeSpinsSpecialEndTransitionStart(false, {this, &Slot::FinishFreeSpins});
  else
    FinishFreeSpins();
}

void Slot::FinishFreeSpins() {
  // An exception skips the rest of the clean-up but is caught here, so the two events below are
  // still raised and their listeners aren't left waiting.
  try {
    SlotSounds::Stop(SOUNDS_NAMES::freeSpinsBg);
    setMode(SlotMode::none);
    // Drops the last free spin's lines, so that they can't be counted or shown again in the normal
    // game.
    refs.compute->WinningLines.clear();
    refs.compute->lineResultData.clear();
    ShowNormalBackground();
    ShowCounter(false);
    freeSpinsTotalNumber = WinMultiplier = 0;
    endFreeSpinsNoWins = IsLastFreeSpins = false;
    for (auto& [key, reel] : reels) reel->RemoveStickySymbols();
  } catch (const std::exception& error) {
    LogFailure(fmt::format("Exception was thrown at {0}, ex -> {1}", "EndFreeSpins", ExceptionText(error)));
  }
  OnFreeSpinsEnd();
  OnFreeSpinsSpecialEndTransitionEnd();
}

// ---- Backgrounds

void Slot::ShowFreeSpinsBackground() {
  // FreeSpinsBgFadeIn is the opacity to reach, not a time; the time is FadeSeconds.
  if (GameMaskFreeSpins) FadeFreeSpinsMask(FreeSpinsBgFadeIn, FadeSeconds);
  if (!FreeSpinsBg) {
    if (refs.Overrides) refs.Overrides->SetBG(true);
    return;
  }
  // If free spins start again within a second of their end, the timer still pending would switch
  // the new background off.
  _hideFreeSpinsBg.Kill();
  for (auto& picture : PicturesOf(*FreeSpinsBg)) {
    // Must be tested before SetActive below. A background that is still fading out is active, so
    // it brightens from its present opacity instead of jumping to nothing first.
    if (!FreeSpinsBg->IsActiveInScene()) picture->SetAlpha(0);
    Tween::Fade(picture, FreeSpinsBgFadeIn, FadeSeconds);
  }
  FreeSpinsBg->SetActive(true);
}

void Slot::ShowNormalBackground() {
  if (GameMaskFreeSpins) FadeFreeSpinsMask(0, FadeSeconds);
  if (!FreeSpinsBg) {
    if (refs.Overrides) refs.Overrides->SetBG(false);
    return;
  }
  for (auto& picture : PicturesOf(*FreeSpinsBg)) Tween::Fade(picture, 0, FadeSeconds);
  _hideFreeSpinsBg = After(FadeSeconds, this, [this] { FreeSpinsBg->SetActive(false); });
}

void Slot::FadeFreeSpinsMask(float alpha, double seconds) {
  // Stops the earlier fade, so that two of them don't pull the mask to different opacities.
  gameMaskFreeSpinsTween.Kill();
  Ref<Object> mask = GameMaskFreeSpins->GetObject();
  // The mask has to be active for a fade-in to be seen; for a fade-out it is switched off only
  // when the tween is done.
  if (alpha > 0) mask->SetActive(true);
  gameMaskFreeSpinsTween =
      Tween::Fade(GameMaskFreeSpins, alpha, seconds).OnDone([mask, alpha] { mask->SetActive(alpha > 0); });
}

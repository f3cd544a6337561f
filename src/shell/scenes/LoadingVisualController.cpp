/*
 * Moves the bar of the start screen within limits set by the flags in GameState, dresses the
 * screen with the server's pictures, and closes it when the lobby is there. The base class polls
 * those flags in two independent routines: one applies the looks as soon as the resources are
 * ready, the other waits for the lobby too and then calls OnReadyToCloseVisualLoader. The derived
 * screens play their own farewell in that hook and must end it with Close, since the base does
 * nothing there.
 */
#include "shell/scenes/LoadingVisualController.h"

#include <cmath>

#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "records/GameState.h"
#include "records/design/ManagerDesignUnity.h"
#include "services/Analytics.h"
#include "services/Pictures.h"
#include "shell/scenes/UntilDrawn.h"
#include "sound/GameSounds.h"
#include "ui/Utils.h"

using objectLogic::ManagerDesignUnity;

namespace Features::LoadingScreen {

// ---- Base

namespace Base {

REGISTER_COMPONENT(LoadingVisualController);

namespace {

// The bar creeps on by itself between the steps that the start has really made.
struct Span {
  float least, most;
};
// The flags count in this order only: being connected changes nothing until the resources are
// ready. The last stretch stops at 0.95 until the lobby is complete.
Span ReachedSpan() {
  if (!GameState::isGameResourceReadyToLoad) return {0, 0.4f};
  if (!GameState::isConnected) return {0.4f, 0.8f};
  return {0.8f, GameState::LoadingLobbyComplete ? 1 : 0.95f};
}

}  // namespace

void LoadingVisualController::OnCreated() {
  fillAmountImage->SetFill(0);
  Start(this, WaitForLobby());
  Start(this, WaitForDesign());
}

void LoadingVisualController::OnFrame() {
  Span reached = ReachedSpan();
  // The step is per frame: 0.3 / 100 = 0.003, so 60 frames add 0.18. When a stage is reached
  // early, the clamp lifts the bar at once to the new lower limit, say from 0.18 to 0.4.
  fillAmountImage->SetFill(std::clamp(fillAmountImage->Fill() + fillAmountSpeed / 100, reached.least, reached.most));
}

Routine LoadingVisualController::WaitForLobby() {
  co_await Until([] { return GameState::LoadingLobbyComplete && GameState::isGameResourceReadyToLoad; });
  co_await UntilDrawn();
  OnReadyToCloseVisualLoader();
}

Routine LoadingVisualController::WaitForDesign() {
  co_await Until([] { return GameState::isGameResourceReadyToLoad; });
  ApplyDynamicAssets();
}

void LoadingVisualController::ApplyDynamicAssets() {
  auto design = ManagerDesignUnity::Current().GetCurrentUserLobbyDesignData();
  if (!design) return;
  if (DynamicLogoImage && DynamicLogoContainer) {
    if (design->showLogoImage)
      LoadDynamicImage(design->logoDynamicImage, DynamicLogoImage);
    else
      DynamicLogoContainer->SetActive(false);
  }
  LoadDynamicImage(design->loaderDynamicBackground, DynamicBackgroundImage);
  for (auto& each : DynamicBackgroundObjects)
    if (each) each->SetActive(design->showBackgroundObjectsImages);
}

void LoadingVisualController::LoadDynamicImage(const std::string& address, const Ref<Image>& image) {
  if (!image || address.empty()) return;
  // Hidden while the picture is on its way, so the built-in one is not seen changing. The callback
  // ignores whether the download succeeded.
  image->GetObject().SetActive(false);
  // Shown again in any case: without the new picture, the old one is better than a hole.
  auto show = [image](bool) {
    if (image) image->GetObject().SetActive(true);
  };
  Guard("loading a picture of the loading screen", [&] {
    Utils::DownloadImageFromUrl(address, image, {this, show}, false, false, {0.5f, 0.5f});
  });
}

void LoadingVisualController::Close() {
  // Listeners are told while the object still exists. Nothing of this object may be touched after
  // DestroyNow.
  OnDisablingLoadingScreenEvent();
  GetObject().DestroyNow();
}

}  // namespace Base

// ---- Zel

namespace Zel {

REGISTER_COMPONENT(ZelVisualLoadingController);

void ZelVisualLoadingController::OnCreated() {
  LoadingVisualController::OnCreated();
  Start(this, WaitForConnection());
}

Routine ZelVisualLoadingController::WaitForConnection() {
  co_await Until([] { return GameState::isConnected; });
  GameLoadingSequenceAnimator->SetTrigger("Jackpot");
  SlotsMachinesAnimator->SetTrigger("Winner");
  finishedLoading = true;
}

void ZelVisualLoadingController::OnFrame() {
  LoadingVisualController::OnFrame();
  if (!LoadingPercentageText) return;
  // This has to follow the base's OnFrame, which clamps the bar back to 0.95 or less in each frame
  // until the lobby is complete.
  if (finishedLoading) fillAmountImage->SetFill(1);
  SetPercentage(fillAmountImage->Fill() * 100);
}

void ZelVisualLoadingController::SetPercentage(float percentage) {
  loadingPercentage = std::min(percentage, 100.f);
  // Under the default rounding mode nearbyint takes halves to the even neighbour: 2.5 gives 2 and
  // 3.5 gives 4.
  LoadingPercentageText->Set(fmt::format("{}<size=60%>%", std::nearbyint(loadingPercentage)));
}

void ZelVisualLoadingController::OnReadyToCloseVisualLoader() {
  if (auto sounds = GameSounds::GeneralSoundsInstance) sounds->PlaySound(SOUNDS_NAMES::other, "LoadingWinner");
  neighbours::sendClientEvent({"ftue", "loaded_assets", "loaded"});
  LoadingScreenAnimator->SetTrigger("End");
  // The wait is as long as the outro clip, so the screen goes when the animation has played out.
  After(Utils::GetAnimationDuration(LoadingScreenAnimator, "LoadingScreen_Outro"), this, [this] { Close(); });
}

}  // namespace Zel

// ---- Tam

namespace Tam {

REGISTER_COMPONENT(TamVisualLoadingController);

void TamVisualLoadingController::OnReadyToCloseVisualLoader() {
  if (!canvasGroup) canvasGroup = GetObject().GetOrAdd<FadeGroup>();
  Tween::Fade(canvasGroup, 0, 0.6).OnDone({this, &TamVisualLoadingController::Close});
}

}  // namespace Tam
}  // namespace Features::LoadingScreen

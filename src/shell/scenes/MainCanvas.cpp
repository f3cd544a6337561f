/*
 * Covers the screen while something is awaited and uncovers it softly. Two separate flags, one for
 * features and one for the player's own wait, are joined in UpdateLoadingScreen, so the cover goes
 * only when both are down. Only the features' flag has a timeout.
 */
#include "shell/scenes/MainCanvas.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Newcomers.h"
#include "engine/motion/Tween.h"

REGISTER_COMPONENT(MainCanvas);

void MainCanvas::ShowHideLoadingScreen(bool show, float timeout, std::source_location caller) {
  log::logMsg(LogLevel::Log, fmt::format("<color=#CC5555>Loader</color> set {0}", show ? "True" : "False"));
  if (!LoadingScreen) return;
  // The old timer goes first in either case, so a new call starts the time afresh and a hidden
  // screen leaves no timer that could close a later one.
  _loadScreenTimeoutRoutine.KillSilently();
  if (show)
    _loadScreenTimeoutRoutine = After(timeout > 0 ? timeout : DEFAULT_TIMEOUT, this, [this, caller] {
      ShowHideLoadingScreen(false);
      log::Error("Timed out for waiting on loading screen. Stack Trace : {0} ({1}:{2})", caller.function_name(),
                 caller.file_name(), caller.line());
    });
  _isLoading = show;
  UpdateLoadingScreen();
}

void MainCanvas::CoverForWait(bool covers) {
  _doesPlayerWait = covers;
  if (LoadingScreen) UpdateLoadingScreen();
}

void MainCanvas::UpdateLoadingScreen() {
  bool covers = _isLoading || _doesPlayerWait;
  if (!covers && LoadingScreen->IsActive()) {  // what comes up now takes over from its shade: the lobby never lights up
    // The shade takes the larger alpha, so a second hiding during a fade never makes it lighter.
    leavingShade->SetAlpha(std::max(leavingShade->Alpha(), LoadingScreen->Get<FadeGroup>()->Alpha()));
    Start(this, FadeShade());
  }
  LoadingScreen->SetActive(covers);
}

Routine MainCanvas::FadeShade() const {
  co_await NextFrame();  // what comes up may only be about to
  co_await Until([] { return !Newcomers::AreAnyHidden(); });
  Tween::Fade(leavingShade, 0, 0.4).Ease(Ease::InQuad);
}

void MainCanvas::ShowHideLobby(bool show) {
  if (Lobby) Lobby->SetActive(show);
  if (gradientParent) gradientParent->SetActive(show);
}

void MainCanvas::ShowTutorialLobby(bool remove) {
  if (remove && tutorialLobby) tutorialLobby->Destroy();
}

void MainCanvas::ToggleClickable(bool enable) {
  cnvs->takesTouches = enable;
}

void MainCanvas::SetCanvasGroupValue(float value) {
  if (canvasGroup) canvasGroup->SetAlpha(value);
}

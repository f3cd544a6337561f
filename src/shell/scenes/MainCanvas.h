// The canvas of the lobby and of all that lies over it. Any feature can cover the screen while it waits.
#pragma once

#include <source_location>

#include "core/VoraMonoton.h"
#include "engine/motion/Job.h"
#include "engine/motion/Routine.h"
#include "engine/scene/Canvas.h"

class MainCanvas : public VoraMonoton<MainCanvas> {
 public:
  static inline Ref<MainCanvas>& instance = Instance;
  static constexpr float DEFAULT_TIMEOUT = 10;

  // Once shown, it hides by itself after so many seconds; 0: after the usual time.
  void ShowHideLoadingScreen(bool show, float timeout = 0,
                             std::source_location caller = std::source_location::current());
  void CoverForWait(bool covers);  // the player's own: the same screen, which neither takes from the other
  void ShowHideLobby(bool show);
  void ShowTutorialLobby(bool remove = false);  // only removes it
  void ToggleClickable(bool enable);            // all that lies on the canvas
  void SetCanvasGroupValue(float value);        // its alpha

 private:
  void UpdateLoadingScreen();
  Routine FadeShade() const;

  Ref<Canvas> cnvs;
  Ref<FadeGroup> canvasGroup, leavingShade;
  Ref<Object> LoadingScreen, Lobby, gradientParent, tutorialLobby;
  Job _loadScreenTimeoutRoutine;
  bool _isLoading = false, _doesPlayerWait = false;
  BOOST_DESCRIBE_CLASS(MainCanvas, (Component), (), (),
                       (cnvs, canvasGroup, leavingShade, LoadingScreen, Lobby, gradientParent, tutorialLobby))
};

#include "kit/PlayerWaits.h"

#include "network/ConnectionWarnings.h"
#include "shell/scenes/MainCanvas.h"

struct PlayerWaits::Cover {
  Cover() {
    all.push_back(this);
    if (!MainCanvas::instance) return;
    MainCanvas::instance->ShowHideLoadingScreen(true, TimeLimit + 1);
    shown = MainCanvas::instance->TimesLoadingScreenShown();
    patience = After(TimeLimit, nullptr, [this] {
      Lift();
      if (!here.IsOver()) http::TellOfLostConnection();
    });
  }
  ~Cover() {
    patience.KillSilently();
    Lift();
  }

  // What has been opened may cover the screen for a wait of its own.
  void Lift() {
    if (std::erase(all, this) == 0 || !all.empty() || !MainCanvas::instance) return;
    if (shown == MainCanvas::instance->TimesLoadingScreenShown()) MainCanvas::instance->ShowHideLoadingScreen(false);
  }

  bool IsOver() const { return here.IsOver() || Clock::Time() > until; }

  Visit here;
  double until = Clock::Time() + TimeLimit;
  Job patience;
  static inline std::vector<Cover*> all;
  static inline int shown = 0;
};

PlayerWaits::PlayerWaits() : _cover(std::make_shared<Cover>()) {}

bool PlayerWaits::IsOver() const {
  return _cover->IsOver();
}

bool PlayerWaits::DoesAny() {
  return !std::ranges::all_of(Cover::all, &Cover::IsOver);
}

void PlayerWaits::UncoverForNewScene() {
  for (auto* cover : std::vector(Cover::all))
    if (cover->here.IsOver()) cover->Lift();
}

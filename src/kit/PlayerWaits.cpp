/*
 * Keeps the screen covered as long as one cover is listed. A cover leaves the list when its last
 * owner goes, when its time is up or when a new scene finds it left behind, and the last to leave
 * uncovers the screen.
 */
#include "kit/PlayerWaits.h"

#include "network/ConnectionWarnings.h"
#include "records/ShownScene.h"
#include "shell/scenes/MainCanvas.h"

struct PlayerWaits::Cover {
  Cover() {
    all.push_back(this);
    if (!MainCanvas::instance) return;
    MainCanvas::instance->CoverForWait(true);
    patience = After(TimeLimit, nullptr, [this] {
      Lift();
      if (!here.IsOver()) http::TellOfLostConnection();
    });
  }
  ~Cover() {
    patience.KillSilently();
    Lift();
  }

  void Lift() {
    // Only the first call for a cover finds it in the list, so lifting twice does no harm.
    if (std::erase(all, this) > 0 && all.empty() && MainCanvas::instance) MainCanvas::instance->CoverForWait(false);
  }

  bool IsOver() const { return here.IsOver() || Clock::Time() > until; }

  Visit here;
  double until = Clock::Time() + TimeLimit;
  Job patience;
  static inline std::vector<Cover*> all;
};

PlayerWaits::PlayerWaits() : _cover(std::make_shared<Cover>()) {}

bool PlayerWaits::IsOver() const {
  return _cover->IsOver();
}

bool PlayerWaits::DoesAny() {
  return !std::ranges::all_of(Cover::all, &Cover::IsOver);
}

void PlayerWaits::UncoverForNewScene() {
  // Goes through a copy, since Lift erases from the list itself.
  for (auto* cover : std::vector(Cover::all))
    if (cover->here.IsOver()) cover->Lift();
}

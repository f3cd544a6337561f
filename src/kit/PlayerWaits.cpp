#include "kit/PlayerWaits.h"

#include "shell/scenes/MainCanvas.h"

struct PlayerWaits::Cover {
  Cover() {
    ++count;
    if (!MainCanvas::instance) return;
    MainCanvas::instance->ShowHideLoadingScreen(true, TimeLimit + 1);
    shown = MainCanvas::instance->TimesLoadingScreenShown();
  }
  // What has been opened may cover the screen for a wait of its own.
  ~Cover() {
    if (--count > 0 || !MainCanvas::instance) return;
    if (shown == MainCanvas::instance->TimesLoadingScreenShown()) MainCanvas::instance->ShowHideLoadingScreen(false);
  }
  static inline int count = 0, shown = 0;
};

PlayerWaits::PlayerWaits() : _cover(std::make_shared<Cover>()), _until(Clock::Time() + TimeLimit) {}

bool PlayerWaits::IsOver() const {
  return _here.IsOver() || Clock::Time() > _until;
}

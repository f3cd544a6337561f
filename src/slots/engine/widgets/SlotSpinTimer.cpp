/*
 * Measures a spin from the slot's begin event to its done event and writes the time as hours,
 * minutes and seconds in every frame.
 */
#include "core/Names.h"
#include "engine/content/Describe.h"
#include "engine/text/Text.h"
#include "slots/engine/Slot.h"

namespace {

// For developers: shows how long the spin takes.
class SlotSpinTimer : public Component {
  void OnStart() override {
    Slot::OnSpinBegin.Add(this, [this](const auto&) { _startedAt = Clock::Time(); });
    Slot::OnSpinDone.Add(this, [this](std::int64_t, std::int64_t) { _startedAt.reset(); });
  }
  void OnFrame() override {
    // Once the spin is done this no longer runs, and the text holds the last time. 75.25 seconds
    // read 0:01:15.250.
    if (_startedAt) _elapsed = Clock::Time() - *_startedAt;
    int minutes = static_cast<int>(_elapsed / 60);
    _timerText->Set(fmt::format("{}:{:02}:{:06.3f}", minutes / 60, minutes % 60, _elapsed - minutes * 60));
  }

  Ref<Text> _timerText;
  std::optional<double> _startedAt;  // while it runs
  double _elapsed = 0;
  BOOST_DESCRIBE_CLASS(SlotSpinTimer, (Component), (), (), (_timerText))
};
REGISTER_COMPONENT(SlotSpinTimer);

}  // namespace

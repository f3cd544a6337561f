#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"

// For machines whose free spins multiply every win. The win meter uses a multiplier up by showing it, so this gives
// it back for each further spin of the series.
class SeriesMultiplier : public Component {
  void OnStart() override {
    Slot::OnShowWinMultiplier.Add(this, [this] { _multiplier = Get<Slot>()->WinMultiplier; });
    Slot::OnFreeSpinsEnd.Add(this, [this] { _multiplier = 0; });
    Slot::OnSpinDone.Add(this, [this](std::int64_t, std::int64_t) {
      auto slot = Get<Slot>();
      if (_multiplier > 0 && slot->mode == SlotMode::freeSpins) slot->SetWinMultiplier(_multiplier);
    });
  }

  int _multiplier = 0;

  BOOST_DESCRIBE_CLASS(SeriesMultiplier, (Component), (), (), ())
};
REGISTER_COMPONENT(SeriesMultiplier);

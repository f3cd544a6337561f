#include "player/settings/RateUsCommands.h"
#include "shell/devtools/Neighbours.h"

void PlugSettings() {
  neighbours::openRateUs.Plug([] { New<ShowRateUsPopupCommand>()->Execute(); });
}

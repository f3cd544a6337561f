#include "player/settings/SettingsPlugs.h"

#include "player/settings/RateUsCommands.h"
#include "shell/devtools/Neighbours.h"

void PlugSettings() {
  neighbours::openRateUs.Plug([] { New<ShowRateUsPopupCommand>()->Execute(); });
}

#include "features/bonuses/BonusesPlugs.h"

#include "features/bonuses/OpenDailyBonusPopupCommand.h"
#include "shell/startup/Neighbours.h"

void PlugBonuses() {
  neighbours::openDailyBonus.Plug([] { New<OpenDailyBonusPopupCommand>()->Execute(); });
}

#include "features/bonuses/BonusesPlugs.h"

#include "features/bonuses/LobbyHourlyBonus.h"
#include "features/bonuses/OpenDailyBonusPopupCommand.h"
#include "selling/purchase/Neighbours.h"
#include "shell/startup/Neighbours.h"

void PlugBonuses() {
  neighbours::openDailyBonus.Plug([] { New<OpenDailyBonusPopupCommand>()->Execute(); });
  neighbours::checkForVoraPower.Plug([] {
    if (auto bonus = World::FindFirst<Lobby::Footer::LobbyHourlyBonus>()) bonus->checkForVoraPower();
  });
}

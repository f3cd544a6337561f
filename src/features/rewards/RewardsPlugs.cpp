#include "features/rewards/RewardsPlugs.h"

#include "records/sales/PrizePopups.h"
#include "shell/startup/Neighbours.h"

void PlugRewards() {
  neighbours::welcomeGift.Plug([](std::int64_t coins) -> AnyData {
    return std::make_shared<objectLogic::GeneralPopup>(coins, objectLogic::COLLECT_COINS_POPUP_TYPE::WELCOME_POPUP);
  });
}

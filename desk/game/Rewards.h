// Prizes that wait at the stand-in server until their pop-up collects them.
#pragma once

#include "desk/game/Casino.h"

namespace desk {

// Gives its uniqID, for which the endpoints of tournament, league, champion and promotion prizes pay it, once.
std::string PromisePrize(Player& player, std::int64_t coins);

// Serves content/pictures/<name>.svg as the web would, and gives its address, which holds once the server listens.
std::function<std::string()> ServePicture(Casino& casino, const std::string& name);

}  // namespace desk

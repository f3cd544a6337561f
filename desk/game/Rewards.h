// Prizes that wait at the stand-in server until their pop-up collects them.
#pragma once

#include "desk/game/Casino.h"

namespace desk {

// Owes the player coins. The endpoints of tournament, league, champion and promotion prizes pay them by their uniqID,
// as they do with all that is owed.
std::string PromisePrize(Player& player, std::int64_t coins);

// Serve content/pictures/<name>.svg and content/films/<name>.mp4 as the web would, and give their addresses, which hold
// once the server listens.
std::function<std::string()> ServePicture(Casino& casino, const std::string& name);
std::function<std::string()> ServeFilm(Casino& casino, const std::string& name);

}  // namespace desk

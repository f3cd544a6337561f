// Pictures and films that the stand-in server shows, as the web would.
#pragma once

#include "desk/game/Casino.h"

namespace desk {

// Serve content/pictures/<name>.svg and content/films/<name>.mp4 as the web would, and give their addresses, which hold
// once the server listens.
std::function<std::string()> ServePicture(Casino& casino, const std::string& name);
std::function<std::string()> ServeFilm(Casino& casino, const std::string& name);

}  // namespace desk

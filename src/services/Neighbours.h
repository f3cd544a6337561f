// What the services ask of the rooms above them. Each of those rooms plugs its answers in.
#pragma once

#include <string>

#include "core/Hook.h"

namespace neighbours {

// Where the social network serves its players' pictures, as "https://graph.example/". It is a setting of its service.
inline Hook<std::string()> socialNetworkAddress;

}  // namespace neighbours

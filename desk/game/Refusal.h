// The answer of the stand-in server to what it won't do.
#pragma once

#include "desk/game/Documents.h"

namespace desk {

inline Json Refusal(const char* why) {
  return Json::Object{{"error", why}};
}

}  // namespace desk

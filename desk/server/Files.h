// Hands out the files below a folder, whole or in part, as a content server does.
#pragma once

#include <optional>
#include <string>

#include "desk/server/Request.h"

namespace desk {

// None when there is no such file, or when the path leads out of the folder.
std::optional<Reply> ServeFile(const std::string& folder, const Request& request);
// The version changes with the bytes.
Reply ServeBytes(std::string bytes, const std::string& version, const Request& request);

}  // namespace desk

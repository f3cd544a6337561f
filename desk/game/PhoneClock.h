// Phones whose clock is ahead of the server's ask too early for what comes at a date.
#pragma once

#include <cstdint>

namespace desk {

extern std::int64_t PhoneIsAhead;  // by so many milliseconds

}  // namespace desk

// A socket that has joined a room hears the pushes for that room, and no others.
//
//   server.On("join_table", [](const Request&, Player&) { return ForRoom("table 5"); });
//   server.Push("dealt", ForRoom("table 5", cards));
#pragma once

#include "desk/server/Request.h"

namespace desk {

inline constexpr const char* RoomHeader = "Room";

// As the answer to an event, it takes the asking socket into the room.
inline Reply ForRoom(std::string room, Reply message = {}) {
  message.headers.emplace_back(RoomHeader, std::move(room));
  return message;
}

inline std::string RoomOf(const Reply& message) {
  for (const auto& [name, value] : message.headers)
    if (name == RoomHeader) return value;
  return {};
}

}  // namespace desk

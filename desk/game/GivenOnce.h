// For what is given once, and asked for over the socket: whoever has lost the answer asks again, by the same id, and
// gets it once more.
#pragma once

#include "desk/game/Casino.h"

namespace desk {

inline void OnGivenOnce(Casino& casino, const std::string& event, std::function<Json(Player&)> give) {
  struct Last {
    std::string question;
    Json answer;
  };
  casino.On(event, [give = std::move(give), last = std::make_shared<Last>()](const Request& request, Player& player) {
    std::string question = request.Record()["RequestID"].Text();
    if (last->question != question) *last = {question, give(player)};
    return last->answer;
  });
}

}  // namespace desk

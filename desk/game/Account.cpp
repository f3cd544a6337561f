// The player's consent, their rating of the game, and the end of their account.
#include "desk/game/Casino.h"

namespace desk {

void AnswerAccount(Casino& casino) {
  casino.OnNewPlayer([&casino](Player& player) {
    if (player["isVeteran"].Bool() || !casino.MayInterrupt("privacy")) player["privacyVersion"] = "1";
  });
  casino.OnLogin([&casino](Json& answer, Player& player) {
    // A guest is asked to connect after every purchase.
    if (!casino.MayInterrupt("save progress")) At(answer, "user/appleID") = "desk-apple";
    Json version = player["privacyVersion"];
    At(answer, "user/privacyAuthorization") = version.IsNull() ? Json() : Json::Object{{"version", version}};
    // Who has not rated the game is asked to after a big win.
    bool isSpared = player["rating"].IsNull() && player["isVeteran"].Bool() && !casino.MayInterrupt("rate us");
    At(answer, "user/rating") =
        isSpared ? Json::Object{{"date", DateText(Now() + 3650 * Day)}, {"rate", -1}} : player["rating"];
  });
  casino.On("player/privacy_authorization", [](const Json& question, Player& player) {
    player["privacyVersion"] = question["version"];
    return Json::Object{{"isSuccess", true}};
  });
  casino.On("player/app_rate_log", [](const Json& question, Player& player) {
    player["rating"] = Json::Object{{"date", DateText(Now())}, {"rate", question["appRating"]}};
  });
  casino.On("player/delete_user", [](Player& player) { player.ForgetAll(); });
}

}  // namespace desk

// The others in the player's machine. As the player spins they come, win, wave and go; a poke they return.
// At a quiet casino the room stays dark but for the switch "slot room".
#include "desk/game/Casino.h"
#include "desk/game/People.h"

namespace desk {
namespace {

constexpr int Guests = 7, Poke = 1, SpinsBetweenMoves = 12;

int Guest(std::int64_t turn) {
  return static_cast<int>(FirstGuest + turn % Guests);
}

// With each move somebody comes or goes, so that two or three others are there.
void TellWhoIsThere(Casino& casino, Player& player) {
  std::int64_t moves = player["roomSpins"].Int() / SpinsBetweenMoves;
  Json::List players(1, Json::Object{{"id", player["guid"]}, {"name", "Lucky"}});
  for (std::int64_t turn = moves / 2; turn < (moves + 1) / 2 + 2; ++turn) {
    int id = Guest(turn);
    players.push_back(Json::Object{{"id", id}, {"name", NameOf(id)}, {"image", FaceOf(id)}, {"club", id % 4}});
  }
  casino.Push("update_social_bubbles", Json::Object{{"roomKey", "desk"}, {"players", players}});
}

void Gesture(Casino& casino, const Json& from, const Json& to, int action) {
  casino.Push("send_action_to_user",
              Json::Object{{"senderId", from}, {"destUsers", Json::List(1, to)}, {"action", action}});
}

void Announce(Casino& casino, const Json& winner, const char* what) {
  casino.Push("show_announcement", Json::Object{{"userId", winner}, {"actions", Json::Object{{what, true}}}});
}

void Live(Casino& casino, Spin& spin, Player& player) {
  Add(player["roomSpins"], 1);
  std::int64_t spins = player["roomSpins"].Int();
  int neighbour = Guest(spins / SpinsBetweenMoves / 2 + 1);
  if (spins % SpinsBetweenMoves == 0) TellWhoIsThere(casino, player);
  if (spins % 17 == 0) Announce(casino, neighbour, spins % 2 ? "BigWin" : "FreeSpinsWin");
  if (spins % 29 == 0) Gesture(casino, neighbour, player["guid"], spins % 2);
  if (spin.isBigWin) Announce(casino, player["guid"], "BigWin");
}

}  // namespace

void AnswerSlotRoom(Casino& casino) {
  bool isOpen = casino.MayInterrupt("slot room");
  casino.On("join_social_bubbles", [&casino, isOpen](Player& player) {
    if (isOpen) TellWhoIsThere(casino, player);
  });
  casino.On("send_action_to_user", [&casino](const Request& request, Player& player) {
    Json question = request.Record(), own = player["guid"], other = question["destUsers"][0];
    int action = static_cast<int>(question["action"].Int());
    Gesture(casino, own, other, action);
    if (action == Poke) casino.server.Later(3, [=, &casino] { Gesture(casino, other, own, Poke); });
  });
  if (isOpen) casino.OnSpin(Live);
}

}  // namespace desk

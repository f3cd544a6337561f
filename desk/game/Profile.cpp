// The player's card and face. Any other id has a card too, always the same.
#include "desk/game/People.h"
#include "desk/game/Rewards.h"
#include "desk/game/Vip.h"
#include "engine/content/Resources.h"

namespace desk {
namespace {

constexpr const char* Faces[] = {"Foxy", "Bamboo", "King", "Cool Cat", "Sir Hops", "Clover", "Baron", "Pearl"};
constexpr int FaceCount = std::size(Faces);

// One `add` fills both lists, so the order names the same ids as the avatars and in the same
// sequence. The design wants a list of such orders, hence the list of one around it.
Json Catalogue() {
  Json::List avatars, order;
  auto add = [&](const std::string& id, const char* name, const std::string& frame) {
    avatars.push_back(Json::Object{{"id", id}, {"name", name}, {"frameLevel", frame}, {"price", 0}});
    order.push_back(id);
  };
  // Three faces share a frame: 0 to 2 get "1", 3 to 5 get "2", and the last two get "3".
  for (int i = 0; i < FaceCount; ++i) add(std::to_string(i), Faces[i], std::to_string(1 + i / 3));
  for (int rank = 1; rank <= 8; ++rank) add("vip" + std::to_string(rank), "", "");
  return Json::Object{{"avatars", avatars}, {"avatarsDesign", Json::List(1, order)}};
}

Json VipInfo(Json rank, std::int64_t points) {
  At(rank, "vipPoints") = points;
  return rank;
}

Json OwnCard(Player& player) {
  Json wins = player["wins"];
  return Json::Object{{"name", "Lucky"},
                      {"isCurrentUser", true},
                      {"coins", Coins(player)},
                      {"customStatus", player["customStatus"].Text()},
                      {"friendsAmount", CountFriends(player)},
                      {"userGamesData", Json::Object{{"totalWinsSlots", wins["total"].Int()},
                                                     {"highestWinSlots", wins["highest"].Int()}}},
                      {"levelObject", UserLevel(player)},
                      {"VIPinfo", VipInfo(VipRank(player), player["vipPoints"].Int())}};
}

// Whoever plays in the high rollers' lounge has come far, and belongs to its club.
Json OtherCard(std::int64_t id) {
  constexpr int Trillionaires = 3;
  bool isCeleb = id >= FirstCeleb && id < FirstMate;
  // The first remainder keeps the product below 800 million, so a large id can't overflow it, and
  // the same id gives the same numbers at each call. A chance of 757, for example, makes level 10
  // + 157 = 167, or 457 for a celeb, and the sums below follow from these two.
  std::int64_t chance = id % 100'003 * 7919 % 1000, level = (isCeleb ? 300 : 10) + chance % 300;
  return Json::Object{
      {"name", NameOf(id)},
      {"userImageUrl", FaceOf(id)},
      {"coins", level * level * 41'300},
      {"customStatus", "Feeling lucky today!"},
      {"club", isCeleb ? Trillionaires : id % 4},
      {"friendsAmount", chance % 40},
      {"userGamesData", Json::Object{{"totalWinsSlots", level * 93'000'000}, {"highestWinSlots", level * 2'100'000}}},
      {"levelObject", Json::Object{{"levelNumber", level}, {"experiencePercent", chance % 100}}},
      {"VIPinfo", VipInfo(VipRank(chance * 90), chance * 90)}};
}

// The total grows by what the spin has won, while the highest only moves up. A spin that won
// nothing changes neither.
void CountWin(Spin& spin, Player& player) {
  Add(At(player["wins"], "total"), spin.win);
  std::int64_t highest = std::max(player["wins"]["highest"].Int(), spin.win);
  At(player["wins"], "highest") = highest;
}

}  // namespace

void AnswerProfile(Casino& casino) {
  casino.OnNewPlayer([](Player& player) {
    if (player["isVeteran"].Bool()) player["wins"] = Json::Object{{"total", 48'600'000'000}, {"highest", 920'000'000}};
  });
  // Beside the faces, and beside the tournaments.
  casino.OnDesign([advert = ServePicture(casino, "Desk/side_vip")](Json& design) {
    constexpr int VipCharts = 25;
    At(design, "managerDesignUnity/inboxAndGifts/advertising") =
        Json::Object{{"image", advert()}, {"action", VipCharts}};
  });
  // The login repeats what the two endpoints for status and avatar have stored, so the player's
  // choice is there again in a new session.
  casino.OnLogin([](Json& answer, Player& player) {
    At(answer, "user/customStatus") = player["customStatus"].Text();
    At(answer, "user/avatar") = player["avatar"].Text();
  });
  casino.OnWin(CountWin);
  casino.On("get_user_profile_by_id", [](const Json& question, Player& player) {
    std::int64_t id = question["guid"].Int();
    // OtherCard works with remainders, and C++ gives those of a negative number a minus sign. The
    // absolute value keeps chance and level within their ranges.
    return id == player["guid"].Int() ? OwnCard(player) : OtherCard(std::abs(id));
  });
  casino.On("player/change_player_status", [](const Json& question, Player& player) {
    // The assignment gives back what it has stored, so that the answer can't differ from the
    // record.
    return Json::Object{{"userStatus", player["customStatus"] = question["userStatus"]}};
  });
  // The social network's picture of the desk's account there.
  casino.On("desk-friend/picture", [] { return engine::Resources::LoadText("pictures/Avatars/5.svg").value_or(""); });
  casino.On("player/get_avatars", Catalogue);
  casino.On("player/change_avatar", [](const Json& question, Player& player) {
    return Json::Object{{"avatarId", player["avatar"] = question["avatarId"]}};
  });
}

}  // namespace desk

/*
 * Registers each pop-up twice on the casino: as a document that a fetch by key fills in, and as a
 * login step that puts it on its lists. Both go through Describe, so the offer is checked and the
 * record built in the same way each time. The type's number is needed for the login alone.
 * MayGreet stands apart from this and decides whether a named greeting may show at the present
 * login.
 */
#include "desk/game/Popups.h"

#include "desk/game/Login.h"

namespace desk {
namespace {

int NumberOfType(const std::string& type) {
  // The number is the place in this list, counted from 0, so the order must stay as it is:
  // "coinsMultiple" is 1 and "rewardPopup" 12.
  static const std::vector<std::string> types = {
      "general",     "coinsMultiple", "TournamentPrize", "CollectCoins",       "CotdPrizePopup",
      "LeagueScore", "clubleft",      "scratchCard",     "PromoScore",         "onTimeSale",
      "newsFeed",    "endlessSale",   "rewardPopup",     "inviteFriendsReward"};
  auto found = std::find(types.begin(), types.end(), type);
  if (found == types.end()) throw std::invalid_argument("there is no type of pop-up named " + type);
  return static_cast<int>(found - types.begin());
}

Json Describe(const ServerPopup& popup, Player& player) {
  if (popup.isOffered && !popup.isOffered(player)) return {};
  Json record = popup.describe(player);
  At(record, "type") = popup.type;
  if (record["popupKey"].IsNull()) At(record, "popupKey") = popup.key;
  if (record["monitor"].IsNull())
    At(record, "monitor") = Json::Object{{"id", std::hash<std::string>()(popup.key) % 1'000'000 + 1},
                                         {"name", popup.key},
                                         {"popupKey", popup.key},
                                         {"location", popup.lists.empty() ? "feature" : popup.lists.front()}};
  return record;
}

}  // namespace

void AddPopup(Casino& casino, ServerPopup popup) {
  casino.OnDocument("popup " + popup.key, [popup](Json& record, Player& player) { record = Describe(popup, player); });
  // The number is looked up while the pop-up is being added, so an unknown type throws there and
  // not at some player's login.
  casino.OnLogin([popup, number = NumberOfType(popup.type)](Json& answer, Player& player) {
    Json record = popup.lists.empty() ? Json() : Describe(popup, player);
    if (record.IsNull()) return;
    Json envelope = Json::Object{{"PopupType", number}, {"object", record}};
    for (const auto& list : popup.lists) {
      Json& place = At(answer, "dynamicPopup/" + list);
      // The sale pop-up has a single place, where a later one replaces an earlier; the other lists
      // grow.
      if (list == "salePopup")
        place = envelope;
      else
        Append(place, envelope);
    }
  });
}

bool MayGreet(Casino& casino, const std::string& name) {
  static constexpr std::array Turns{"machine_of_the_week", "", "daily_deal", "invitations", "chase_news"};
  Player& player = casino.GetPlayer();
  // With 7 logins the turn is 7 % 5 = 2, "daily_deal". The empty name is a turn that belongs to
  // none of the greetings.
  bool hasTurn = name == Turns[player["logins"].Int() % Turns.size()];
  bool isGift = name == "invitations";
  return casino.IsOn(name) || (hasTurn && (isGift || !IsMorning(player)) && casino.MayInterrupt(name));
}

Json DescribePopup(Casino& casino, const std::string& key) {
  Json record;
  casino.AddTo("popup " + KeyWithoutTurn(key), record);
  return record;
}

std::string KeyWithoutTurn(const std::string& popupKey) {
  // Without an "@" find gives npos, and substr then keeps the whole key.
  return popupKey.substr(0, popupKey.find('@'));
}

void AnswerPopups(Casino& casino) {
  casino.On("popup/get_multi_popup", [&casino](const Json& question) {
    auto describe = [&](const Json& key) { return DescribePopup(casino, key.Text()); };
    return Json::Object{{"popups", ListOf(question["popupKeys"].Elements(), describe)}};
  });
}

}  // namespace desk

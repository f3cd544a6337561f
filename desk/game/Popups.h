// The pop-ups that the stand-in server describes: the login lists them by key, and the game fetches them by key.
//
//   AddPopup(casino, {.key = "weekend_reward", .type = "rewardPopup", .lists = {"regularSale"},
//                     .isOffered = [&casino](Player&) { return casino.MayInterrupt("reward"); },
//                     .describe = [](Player& player) { return Json::Object{{"title", ...}}; }});
#pragma once

#include "desk/game/Casino.h"

namespace desk {

struct ServerPopup {
  std::string key;
  std::string type = "coinsMultiple";  // or "general", "newsFeed", "endlessSale", "rewardPopup", "clubleft", ...
  // Where the login names it: "regularSale", "salesFeed", "salePopup", ... None: a feature knows its key.
  std::vector<std::string> lists;
  std::function<bool(Player&)> isOffered;  // asked at the login and at each fetch; none: always
  std::function<Json(Player&)> describe;   // its record; type, popupKey and monitor are added
};

void AddPopup(Casino& casino, ServerPopup popup);
// Of "invitations", "daily_deal", "machine_of_the_week" and "chase_news", a login brings one at most: they take turns.
// The first login of a day has its gifts, and no offer or news among them. With its switch, one comes every time.
bool MayGreet(Casino& casino, const std::string& name);
Json DescribePopup(Casino& casino, const std::string& key);  // null when there is none on offer

// A phone remembers for good what it has bought under some keys. Who offers it anew writes "popupKey" themselves, with
// "@" and whatever tells it from the last one behind the pop-up's key.
std::string KeyWithoutTurn(const std::string& popupKey);

}  // namespace desk

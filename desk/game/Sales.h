// Coins on sale at the stand-in server, with a poster, prices and the delivery. A feature's own sale is one call:
//
//   AddSale(casino, {.key = "chase_sale", .poster = {"CHASE DEAL", "For the fastest", "green"}, .cents = {499}});
#pragma once

#include "desk/game/Popups.h"
#include "desk/game/Purchases.h"

namespace desk {

enum class SaleLook {
  Elements,  // every text and button has its place on the poster
  Extras,    // the same, with a tooltip at each button
  Blocks,    // the game's ready-made cards
  Older      // without a design; one price only
};

struct SalePoster {
  std::string title, promise;  // the heading, and the line below it
  std::string colour = "red";  // or blue, green, pink
  std::string thing;           // what it is about, where it shows that in place of treasure
};

struct Sale {
  std::string key;
  std::string type = "coinsMultiple";
  std::vector<std::string> lists;  // see ServerPopup
  SalePoster poster;
  SaleLook look = SaleLook::Elements;
  std::vector<int> cents;             // one price, or three
  std::vector<int> centsForSpenders;  // in their place, for who is likely to spend more
  int percentMore = 100;
  std::int64_t lasts = 0;  // it ends at every multiple of this time, and begins again; 0: no countdown
  std::int64_t rests = 0;  // if set, it begins when the player first sees it, and then stays away for this time
  bool isOneTime = false;
  std::function<bool(Player&)> isOffered;                // none: always
  Json::Object more;                                     // whatever else its record says, by its place there
  std::function<void(Json& record, Player&)> adjust;     // and what depends on the player
  std::function<void(Purchase&, Player&)> deliverExtra;  // whatever it brings beside the coins
};

void AddSale(Casino& casino, Sale sale);
std::int64_t CoinsOfSale(Player& player, int cents, int percentMore);

}  // namespace desk

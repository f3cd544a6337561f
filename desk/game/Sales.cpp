#include "desk/game/Sales.h"

#include <fmt/format.h>

#include "desk/game/Lobby.h"
#include "desk/game/Purchases.h"
#include "desk/game/Rewards.h"
#include "desk/game/SalePosters.h"
#include "desk/game/Store.h"
#include "desk/game/slots/Levels.h"
#include "engine/basics/Format.h"

namespace desk {
namespace {

constexpr int FirstLevelOfSales = 5;  // a new player meets the game before any sale
constexpr int MilestoneLevels[] = {10, 25, 50, 100};
constexpr int GoToGame = 1, OpenAdvert = 18;

Json PriceRow(const Sale& sale, Player& player) {
  Json row = Json::Object{{"isDefualtPrice", true}};
  // The older view shows the former amount as the coins.
  int formerPercent = sale.look == SaleLook::Older ? sale.percentMore : 0;
  for (int cents : sale.cents) {
    Append(At(row, "IAPArray"), Product(cents));
    Append(At(row, "voraCoinsStrArray"), engine::ToText(CoinsOfSale(player, cents, sale.percentMore), "N0"));
    Append(At(row, "voraCoinsStrWasArray"), engine::ToText(CoinsOfSale(player, cents, formerPercent), "N0"));
  }
  return row;
}

// At a quiet casino, each has a switch of its own name.
auto ForWhoKnowsTheGame(Casino& casino, const std::string& key) {
  return [&casino, key](Player& player) { return casino.MayInterrupt(key) && LevelOf(player) >= FirstLevelOfSales; };
}

auto InItsTurn(Casino& casino, const std::string& key) {
  return [&casino, key](Player& player) { return MayGreet(casino, key) && LevelOf(player) >= FirstLevelOfSales; };
}

void AddOwnSale(Casino& casino, Sale sale) {
  if (!sale.isOffered) sale.isOffered = ForWhoKnowsTheGame(casino, sale.key);
  AddSale(casino, std::move(sale));
}

void ShowOnceIn(Json& record, const std::string& key, std::int64_t time) {
  At(record, "localStorageKey") = key;
  At(record, "localStorageKeyTTL") = time / Minute;
}

void AddSalesOfLobby(Casino& casino) {
  AddOwnSale(casino, {.key = "hot_sale",
                      .lists = {"salePopup"},
                      .title = "HOT SALE",
                      .promise = "Double coins while the clock runs!",
                      .cents = {299, 999, 1999},
                      .lasts = 2 * Day});
  AddOwnSale(
      casino,
      {.key = "daily_deal",
       .lists = {"regularSale"},
       .title = "DAILY DEAL",
       .promise = "Today only: pick your treasure",
       .colour = "blue",
       .cents = {199, 499, 1499},
       .percentMore = 150,
       .lasts = Day,
       .isOffered = InItsTurn(casino, "daily_deal"),
       .adjust = [](Json& record, Player&) {
         ShowOnceIn(record, "daily_deal", 20 * Hour);
         At(record, "popupDesign/punchesCard") = Json::Object{{"left", -400}, {"top", -385}, {"setWidthHeight", false}};
         At(record, "popupDesign/areYouSureMsg") = Json::Object{{"active", true},
                                                                {"subText", "Are you sure?\nThis deal ends today."},
                                                                {"closeBtnTxt", "NO, THANKS"},
                                                                {"rightBtnTxt", "SHOW ME"}};
       }});
  AddOwnSale(casino, {.key = "lobby_special",
                      .lists = {"backToLobby"},
                      .title = "LOBBY SPECIAL",
                      .promise = "Stock up before your next machine",
                      .colour = "pink",
                      .look = SaleLook::Older,
                      .cents = {499},
                      .lasts = 6 * Hour});
  AddOwnSale(casino, {.key = "bonus_boost",
                      .lists = {"hourlyBonus"},
                      .title = "BONUS BOOST",
                      .promise = "Why wait for the next bonus?",
                      .colour = "green",
                      .cents = {99},
                      .percentMore = 300,
                      .isOneTime = true});
  AddOwnSale(casino, {.key = "collector_deal",
                      .lists = {"envelopeExcitementPopup"},
                      .title = "KEEP GOING",
                      .promise = "More spins, more envelopes",
                      .colour = "pink",
                      .cents = {399}});
  AddOwnSale(casino, {.key = "challenge_deal",
                      .lists = {"loungeSales"},
                      .title = "CHALLENGE DEAL",
                      .promise = "Coins for your next challenge",
                      .colour = "blue",
                      .cents = {599}});
}

void AddSalesOfMachines(Casino& casino) {
  AddOwnSale(casino, {.key = "lucky_streak",
                      .lists = {"excitmentPopups"},
                      .title = "LUCKY STREAK",
                      .promise = "Every pack comes with extras",
                      .colour = "green",
                      .look = SaleLook::Extras,
                      .cents = {199, 699, 2499},
                      .percentMore = 120});
  AddOwnSale(casino, {.key = "top_up",
                      .lists = {"almostOutOfCoins"},
                      .title = "TOP UP",
                      .promise = "Running low? Get 80% more",
                      .colour = "pink",
                      .look = SaleLook::Blocks,
                      .cents = {99, 399, 999},
                      .percentMore = 80,
                      .lasts = Hour});
  AddOwnSale(casino, {.key = "out_of_coins",
                      .title = "OUT OF COINS?",
                      .promise = "Get right back into the game",
                      .cents = {199},
                      .percentMore = 200,
                      .adjust = [](Json& record, Player&) { At(record, "upSalePopupKey") = "second_helping"; }});
  AddOwnSale(casino, {.key = "second_helping",
                      .title = "ONE MORE?",
                      .promise = "A thank-you that comes only once",
                      .colour = "green",
                      .cents = {499},
                      .percentMore = 400,
                      .isOneTime = true});
  // Named to new players too: the empty answer leads them to the store.
  casino.OnLogin([&casino](Json& answer, Player&) {
    if (!casino.MayInterrupt("out_of_coins")) return;
    Append(At(answer, "dynamicPopup/slotsSalePopups"),
           Json::Object{{"PopupType", 1}, {"object", Json::Object{{"popupKey", "out_of_coins"}}}});
  });
}

void AddMilestones(Casino& casino) {
  Json::List milestones;
  for (int level : MilestoneLevels) {
    std::string key = fmt::format("level_{}", level);
    AddSale(casino, {.key = key,
                     .title = fmt::format("LEVEL {}!", level),
                     .promise = "A special deal to celebrate",
                     .colour = "blue",
                     .cents = {299},
                     .percentMore = 250});
    if (casino.MayInterrupt("milestones"))
      milestones.push_back(Json::Object{{"value", level}, {"IOS", key}, {"ANDROID", key}});
  }
  casino.OnManager("managerMilestoneSales", [milestones] { return Json::Object{{"levelUpSales", milestones}}; });
}

void AddNews(Casino& casino) {
  Address lamp = ServePicture(casino, "Desk/news"), treasure = ServePicture(casino, "Desk/sale_green_1");
  // The feed has an entry of its own: one with the lobby's shown-mark would be counted there and never seen.
  for (bool isInFeed : {false, true}) {
    std::string key = isInFeed ? "machine_news" : "machine_of_the_week";
    auto describe = [=](Player&) {
      Json record;
      if (!isInFeed) ShowOnceIn(record, key, 7 * Day);
      At(record, "popupDesign") = DesignNews(lamp(), "TOP MACHINE", "Make a wish in\nSapphire Lamp!", "PLAY",
                                             Json::Object{{"type", GoToGame}, {"gameId", 1101}});
      return record;
    };
    std::function<bool(Player&)> isOffered = ForWhoKnowsTheGame(casino, key);
    if (!isInFeed) isOffered = InItsTurn(casino, key);
    AddPopup(casino, {.key = key,
                      .type = "general",
                      .lists = {isInFeed ? "salesFeed" : "regularSale"},
                      .isOffered = isOffered,
                      .describe = describe});
  }
  AddPopup(casino, {.key = "free_coins",
                    .type = "general",
                    .lists = {"backToLobby"},
                    .isOffered = ForWhoKnowsTheGame(casino, "free_coins"),
                    .describe = [treasure](Player&) {
                      Json design = DesignNews(treasure(), "FREE COINS", "Watch a short video and get", "WATCH",
                                               Json::Object{{"type", OpenAdvert}});
                      At(design, "watchAd") = Json::Object{};
                      At(design, "prizesContainer/localPosition") = Json::Object{{"X", 295}, {"Y", -80}};
                      return Json::Object{{"popupDesign", design}};
                    }});
  AddPopup(casino, {.key = "trailer",
                    .type = "general",
                    .lists = {"regularSale"},
                    .isOffered = [&casino](Player&) { return casino.IsOn("trailer"); },
                    .describe =
                        [](Player&) {
                          Json record;
                          At(record, "popupDesign/video/src") = "General/hall";
                          return record;
                        }});
}

}  // namespace

std::int64_t CoinsOfSale(Player& player, int cents, int percentMore) {
  return CoinsFor(player, cents) / 100 * (100 + percentMore);
}

void AddSale(Casino& casino, Sale sale) {
  Address poster = ServePicture(casino, PosterOf(sale)), burst = ServePicture(casino, "Desk/sale_burst");
  auto isOffered = [sale](Player& player) {
    return !(sale.isOneTime && player["salesBought"][sale.key].Bool()) && (!sale.isOffered || sale.isOffered(player));
  };
  auto describe = [=](Player& player) {
    Json record =
        Json::Object{{"isOneTimeSale", sale.isOneTime}, {"coinsMultiplePrice", Json::List{PriceRow(sale, player)}}};
    DesignSale(record, sale, poster(), burst());
    if (sale.adjust) sale.adjust(record, player);
    return record;
  };
  AddPopup(casino,
           {.key = sale.key, .type = sale.type, .lists = sale.lists, .isOffered = isOffered, .describe = describe});
  // By what was paid, whatever amount the game names.
  OnPurchase(casino, "popup", [sale](Purchase& purchase, Player& player) {
    if (purchase.item["pupupID"].Text() != sale.key) return;
    std::int64_t coins = CoinsOfSale(player, purchase.cents, sale.percentMore);
    DeliverCoins(purchase, player, coins / 100 * (100 + UseVoucher(purchase, player)));
    At(player["salesBought"], sale.key) = true;
  });
}

void AnswerSales(Casino& casino) {
  OfferLobbyButton(casino, "HOTSALE");
  AddSalesOfLobby(casino);
  AddSalesOfMachines(casino);
  AddMilestones(casino);
  AddNews(casino);
  casino.OnLogin([](Json& answer, Player&) {
    At(answer, "dynamicPopup/changeOfShowExcitmentSale") = 8;
    At(answer, "dynamicPopup/changeOfShowBackToLobby") = 7;
    for (int cents : PricePoints) Append(At(answer, "dynamicPopup/IAPpriceListArray"), Product(cents));
  });
  casino.On("monitor_pop_up", [](const Request&, Player&) { return Json::Object{}; });
  casino.On("get_promo_data", [](const Request&, Player& player) {
    return Json::Object{{"length", player["salesBought"].Size()}};
  });
}

}  // namespace desk

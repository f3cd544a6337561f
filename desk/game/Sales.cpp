/*
 * Turns a Sale, which is plain data, into a pop-up and a delivery, and registers sales and news
 * with the casino. AnswerSales sets it all up; after that the work is done by the closures that
 * AddSale hands over, for the offer, the record and the purchase. The coins shown and the coins
 * delivered both come from CoinsOfSale. The closures share the player's record, which keeps the
 * sales bought, the steps taken and the time of the second helping.
 */
#include "desk/game/Sales.h"

#include "desk/game/Lobby.h"
#include "desk/game/Promotions.h"
#include "desk/game/Rewards.h"
#include "desk/game/SalePosters.h"
#include "desk/game/Store.h"
#include "desk/game/Vip.h"
#include "engine/basics/Format.h"

namespace desk {
namespace {

constexpr int FirstLevelOfSales = 5;  // a new player meets the game before any sale
constexpr int GoToGame = 1, OpenAdvert = 18, OpenVipCharts = 25;

// The three arrays run in step, so that one index gives the product, the coins on sale and the
// former coins. A pack worth 1,000,000 in the store at 150 percent more shows 2,500,000 now and
// 1,000,000 before; in the older look both hold 2,500,000.
Json PriceRow(const Sale& sale, const std::vector<int>& prices, Player& player) {
  Json row = Json::Object{{"activePopupVoucher", BestVoucher(player, VoucherKind::Sale)}};
  // The older view shows the former amount as the coins.
  int formerPercent = sale.look == SaleLook::Older ? sale.percentMore : 0;
  for (int cents : prices) {
    Append(At(row, "IAPArray"), Product(cents));
    Append(At(row, "voraCoinsStrArray"), engine::ToText(CoinsOfSale(player, cents, sale.percentMore), "N0"));
    Append(At(row, "voraCoinsStrWasArray"), engine::ToText(CoinsOfSale(player, cents, formerPercent), "N0"));
  }
  return row;
}

// The usual prices come first. A second row is added only if the sale has prices for spenders,
// with the range in which it applies. Nothing notes which row was shown, since the delivery goes
// by the cents paid.
Json::List PriceRows(const Sale& sale, Player& player) {
  constexpr int DollarsOfSpenders = 10, NoLimit = 1'000'000;
  Json::List rows{PriceRow(sale, sale.cents, player)};
  At(rows[0], "isDefualtPrice") = true;
  if (sale.centsForSpenders.empty()) return rows;
  rows.push_back(PriceRow(sale, sale.centsForSpenders, player));
  At(rows[1], "ENPFrom") = DollarsOfSpenders;
  for (const char* limit : {"ENPTo", "TCTo", "DSPCTo"}) At(rows[1], limit) = NoLimit;
  return rows;
}

// At a quiet casino, each has a switch of its own name.
auto ForWhoKnowsTheGame(Casino& casino, const std::string& key) {
  // The key is copied, as the closure is called after this function has returned; the casino is
  // held by reference and must outlive it. Switch and level are looked at on each call.
  return [&casino, key](Player& player) { return casino.MayInterrupt(key) && LevelOf(player) >= FirstLevelOfSales; };
}

auto InItsTurn(Casino& casino, const std::string& key) {
  return [&casino, key](Player& player) { return MayGreet(casino, key) && LevelOf(player) >= FirstLevelOfSales; };
}

// A condition given with the sale is kept, as for hot_sale and daily_deal, and then has to look at
// the level itself if that matters.
void AddOwnSale(Casino& casino, Sale sale) {
  if (!sale.isOffered) sale.isOffered = ForWhoKnowsTheGame(casino, sale.key);
  AddSale(casino, std::move(sale));
}

struct EnvelopeBand {
  int fromCents, upToCents, envelope;
};
// The bands ascend without gaps, and a price belongs to the first one whose upper end it does not
// exceed: 499 gives envelope 11, 500 gives 4 and 1500 gives 19. The last end must stay above the
// dearest pack that brings envelopes. The lower ends are only told to the game.
constexpr EnvelopeBand EnvelopeBands[] = {{0, 499, 11}, {500, 1499, 4}, {1500, 9999, 19}};

ExtraDelivery AddEnvelopes(Casino& casino, int count) {
  return [&casino, count](Purchase& purchase, Player&) {
    auto band = std::ranges::find_if(EnvelopeBands, [&](auto& each) { return purchase.cents <= each.upToCents; });
    DeliverPrizes(casino, purchase, Json::List(count, EnvelopePrize(band->envelope)), "salePurchase");
  };
}

void AddSalesOfLobby(Casino& casino) {
  // Its own condition leaves out the level, so new players are offered it too. The double coins
  // come from the default of 100 percent more; promises on posters are written by hand and have to
  // follow such numbers.
  AddOwnSale(casino, {.key = "hot_sale",
                      .lists = {"salePopup"},
                      .poster = {"HOT SALE", "Double coins in every pack!"},
                      .cents = {299, 999, 1999},
                      .lasts = 2 * Day,
                      .isOffered = [&casino](Player&) { return casino.MayInterrupt("hot_sale"); }});  // has a button
  AddOwnSale(
      casino,
      {.key = "daily_deal",
       .lists = {"regularSale"},
       .poster = {"DAILY DEAL", "Each pack is a raffle ticket!", "blue"},
       .cents = {199, 499, 1499},
       .centsForSpenders = {499, 1499, 2999},
       .percentMore = 150,
       .lasts = Day,
       .isOffered = InItsTurn(casino, "daily_deal"),
       .more = {{"localStorageKey", "daily_deal"},
                {"localStorageKeyTTL", 20 * Hour / Minute},
                {"popupDesign/punchesCard", Json::Object{{"left", -400}, {"top", -385}, {"setWidthHeight", false}}},
                {"popupDesign/areYouSureMsg", Json::Object{{"active", true},
                                                           {"subText", "Are you sure?\nEach pack is a raffle ticket."},
                                                           {"closeBtnTxt", "LEAVE"},
                                                           {"rightBtnTxt", "STAY"}}}},
       .deliverExtra = EnterRaffle(casino)});
  AddOwnSale(casino, {.key = "lobby_special",
                      .lists = {"backToLobby"},
                      .poster = {"LOBBY SPECIAL", "Every third pack brings a gift", "pink"},
                      .look = SaleLook::Older,
                      .cents = {499},
                      .lasts = 6 * Hour,
                      .more = GiftMarks(),
                      .deliverExtra = CountTowardsGift(casino)});
  // As rests is set, the hour runs from the player's first sight of the sale and not from the
  // clock, so the next one comes four hours after that at the earliest.
  AddOwnSale(casino, {.key = "happy_hour",
                      .lists = {"backToLobby"},
                      .poster = {"HAPPY HOUR", "Here for an hour, then gone for three", "green"},
                      .cents = {399},
                      .percentMore = 200,
                      .lasts = Hour,
                      .rests = 3 * Hour,
                      .more = {{"shouldGoToNewsFeedIfClosed", true}, {"popupClientTitle", "Happy Hour"}}});
  AddOwnSale(casino, {.key = "bonus_boost",
                      .lists = {"hourlyBonus"},
                      .poster = {"BONUS BOOST", "Why wait for the next bonus?", "green", "clock"},
                      .cents = {99},
                      .percentMore = 300,
                      .isOneTime = true});
  // A price of 399 lies in the first band, so this brings three envelopes of type 11. The number
  // in the promise has to match the one given to AddEnvelopes.
  AddOwnSale(casino, {.key = "collector_deal",
                      .lists = {"envelopeExcitementPopup"},
                      .poster = {"KEEP GOING", "Coins, and 3 more envelopes", "pink", "envelopes"},
                      .cents = {399},
                      .deliverExtra = AddEnvelopes(casino, 3)});
  AddOwnSale(casino, {.key = "challenge_deal",
                      .lists = {"loungeSales"},
                      .poster = {"CHALLENGE DEAL", "Coins for your next challenge", "blue", "star"},
                      .cents = {599}});
}

// Each step leads on to the next, and waits in the feed when it is closed: for a week, since whoever has reached it has
// paid for those before. After the last one they begin anew the next day.
void AddStairs(Casino& casino) {
  struct Step {
    int cents, percentMore;
  };
  // The packs bring two, three and five times the store's coins. Steps count from 0 here and from
  // 1 in their keys, so index 0 is stairs_1.
  static constexpr Step Steps[] = {{99, 100}, {299, 200}, {999, 400}};
  auto keyOf = [](size_t step) { return fmt::format("stairs_{}", step + 1); };
  // Tells how many steps are taken, or 0 once that has lapsed. One or two steps taken on day 100
  // hold through day 106; all three hold for day 100 only, and on day 101 the first is open again.
  auto stepOf = [](Player& player) {
    const Json stairs = player["stairs"];
    std::int64_t taken = stairs["taken"].Int(), days = taken < std::ssize(Steps) ? 7 : 1;
    return Now() / Day < stairs["day"].Int() + days ? taken : 0;
  };
  for (size_t step = 0; step < std::size(Steps); ++step) {
    // The open step is the one whose index equals the count taken, so there is one at a time, and
    // none after all three.
    auto isOffered = [=, mayShow = ForWhoKnowsTheGame(casino, "stairs")](Player& player) {
      return mayShow(player) && stepOf(player) == static_cast<std::int64_t>(step);
    };
    // The game is told of a one-time sale through the record only. With Sale::isOneTime set,
    // AddSale would bar a bought step for good, and the stairs could not begin anew.
    Json::Object more{
        {"popupClientTitle", "Step by Step"}, {"isOneTimeSale", true}, {"shouldGoToNewsFeedIfClosed", true}};
    if (step + 1 < std::size(Steps)) more["progressiveSale"] = keyOf(step + 1);
    // The larger count wins, so that paying for the first step again does not throw back a player
    // who has taken two. If the count has lapsed, a payment for the second step still counts as
    // two.
    auto moveOn = [=](Purchase&, Player& player) {
      std::int64_t taken = std::max<std::int64_t>(stepOf(player), step + 1);  // yesterday's may be paid only today
      player["stairs"] = Json::Object{{"day", Now() / Day}, {"taken", taken}};
    };
    AddSale(casino, {.key = keyOf(step),
                     .lists = {"salesFeed"},
                     .poster = {fmt::format("STEP {} OF {}", step + 1, std::size(Steps)),
                                "Each step brings more than the last", "blue"},
                     .cents = {Steps[step].cents},
                     .percentMore = Steps[step].percentMore,
                     .isOffered = isOffered,
                     .more = more,
                     .deliverExtra = moveOn});
  }
}

// ---- The sale whose packs bring envelopes

void NameEnvelopes(Casino& casino) {
  for (auto [from, to, envelope] : EnvelopeBands)
    casino.OnLogin([=, picture = ServePicture(casino, fmt::format("Prizes/envelope_{}", envelope))](Json& answer) {
      // Dividing by 100.0 keeps the cents: 499 becomes 4.99, where whole numbers would give 4.
      Append(At(answer, "user/albumPaymentSettings"),
             Json::Object{{"from", from / 100.0}, {"to", to / 100.0}, {"envelopeId", envelope}, {"img", picture()}});
    });
}

// The three prices fall into the three bands, so the packs bring envelopes 11, 4 and 19. Another
// price may move its pack to another band.
void AddSaleWithEnvelopes(Casino& casino) {
  NameEnvelopes(casino);
  AddOwnSale(casino,
             {.key = "lucky_streak",
              .lists = {"excitmentPopups"},
              .poster = {"LUCKY STREAK", "Every pack comes with extras", "green"},
              .look = SaleLook::Extras,
              .cents = {199, 699, 2499},
              .percentMore = 120,
              .more = {{"shouldGoToNewsFeedIfClosed", true},
                       {"popupClientTitle", "Lucky Streak"},
                       {"popupDesign/defaultStyleEnvelopeList", ListOf(1, 4,
                                                                       [](int block) {
                                                                         return Json::Object{{"priceIndex", block}};
                                                                       })}},
              .deliverExtra = AddEnvelopes(casino, 1)});
}

void AddSalesOfMachines(Casino& casino) {
  AddOwnSale(casino, {.key = "top_up",
                      .lists = {"almostOutOfCoins"},
                      .poster = {"TOP UP", "Running low? Get 80% more", "pink"},
                      .look = SaleLook::Blocks,
                      .cents = {99, 399, 999},
                      .percentMore = 80,
                      .lasts = Hour});
  // This sale comes again after each purchase.
  AddOwnSale(casino,
             {.key = "encore",
              .lists = {"almostOutOfCoins"},
              .poster = {"ENCORE", "As often as you like", "blue"},
              .look = SaleLook::Older,
              .cents = {99},
              .more = {{"promo", Json::Object{{"id", "encore"}, {"popupByPromoIndicator", Json::List{"encore"}}}}}});
  // It stands in no list; the game learns its key from the login answer below. The key in the
  // record must stay that of the sale which is to follow.
  AddOwnSale(casino, {.key = "out_of_coins",
                      .poster = {"OUT OF COINS?", "Get right back into the game"},
                      .cents = {199},
                      .percentMore = 200,
                      .more = {{"upSalePopupKey", "second_helping"}}});
  // Once a day, whether or not it is taken. Who has lost the answer asks again within the minute.
  auto isNew = [knowsTheGame = ForWhoKnowsTheGame(casino, "second_helping")](Player& player) {
    // Written by adjust when the record is built. Shown at 10:00:00, the pop-up is still given at
    // 10:00:40, refused at 10:05 and given again the next day.
    std::int64_t shown = player["secondHelping"].Int();
    return knowsTheGame(player) && (shown / Day != Now() / Day || shown + Minute > Now());
  };
  // The time is set in adjust and not in the condition, where a mere check would count as a
  // showing. A purchase ends the sale for good, as isOneTime is set.
  AddSale(casino, {.key = "second_helping",
                   .poster = {"ONE MORE?", "A thank-you for playing on", "green"},
                   .cents = {499},
                   .percentMore = 400,
                   .isOneTime = true,
                   .isOffered = isNew,
                   .adjust = [](Json&, Player& player) { player["secondHelping"] = Now(); }});
  // Named to new players too: the empty answer leads them to the store.
  casino.OnLogin([&casino](Json& answer, Player&) {
    // The level is left to the condition from AddOwnSale, which is asked when the game wants the
    // pop-up itself.
    if (!casino.MayInterrupt("out_of_coins")) return;
    Append(At(answer, "dynamicPopup/slotsSalePopups"),
           Json::Object{{"PopupType", 1}, {"object", Json::Object{{"popupKey", "out_of_coins"}}}});
  });
}

void AddMilestones(Casino& casino) {
  struct Kind {
    const char *list, *key, *title, *colour, *thing;
    std::vector<int> values;
  };
  const Kind kinds[] = {{"levelUpSales", "level_{}", "LEVEL {} REACHED!", "blue", "star", {10, 25, 50, 100}},
                        {"vipSales", "vip_{}", "A NEW RANK!", "green", "crown", {2, 3, 4, 5, 6, 7}},
                        {"createdDateSales", "days_{}", "{} DAYS TOGETHER!", "blue", "clock", {7, 30, 100}}};
  Json::Object milestones;
  for (auto& kind : kinds) {
    for (int value : kind.values) {
      // The patterns come from the table and are read at run time: level_{} with 25 gives
      // level_25. A title without braces, as for the ranks, ignores the value.
      std::string key = fmt::format(fmt::runtime(kind.key), value);
      // Without a condition, these are offered whenever their key is asked for, so days_7 may come
      // to a player below level 5.
      AddSale(casino, {.key = key,
                       .poster = {fmt::format(fmt::runtime(kind.title), value), "A special deal to celebrate",
                                  kind.colour, kind.thing},
                       .cents = {299},
                       .percentMore = 250});
      // The switch is read once, at the start, and not on each request. If it is off, the sales
      // are still registered, but the game is not told of them.
      if (casino.MayInterrupt("milestones"))
        Append(milestones[kind.list], Json::Object{{"value", value}, {"IOS", key}, {"ANDROID", key}});
    }
  }
  casino.OnManager("managerMilestoneSales", [milestones] { return milestones; });
  // A veteran begins at 400 days, past the last milestone of 100. For others the count sent at
  // login is 0 on the first day and 7 a week later. isVeteran must be set before this runs.
  casino.OnNewPlayer([](Player& player) { player["firstDay"] = Now() / Day - (player["isVeteran"].Bool() ? 400 : 0); });
  casino.OnLogin(
      [](Json& answer, Player& player) { At(answer, "user/segment/DSPC") = Now() / Day - player["firstDay"].Int(); });
}

void AddNews(Casino& casino) {
  Address lamp = ServePicture(casino, "Desk/news"), treasure = ServePicture(casino, "Desk/sale_green_1");
  // The feed has an entry of its own: one with the lobby's shown-mark would be counted there and never seen.
  for (bool isInFeed : {false, true}) {
    std::string key = isInFeed ? "machine_news" : "machine_of_the_week";
    auto describe = [=](Player&) {
      Json record = DesignNews(lamp(), "TOP MACHINE", "Make a wish in\nSapphire Lamp!", "PLAY",
                               Json::Object{{"type", GoToGame}, {"gameId", 1101}});
      if (isInFeed) return record;
      return With(record, {{"localStorageKey", key}, {"localStorageKeyTTL", 7 * Day / Minute}});
    };
    // The two conditions are closures of different types, so a std::function is needed to hold
    // either.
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
                      Json record = DesignNews(treasure(), "FREE COINS", "Watch a short\nvideo and get\n\n", "WATCH",
                                               Json::Object{{"type", OpenAdvert}});
                      At(record, "popupDesign/watchAd") = Json::Object{};
                      At(record, "popupDesign/prizesContainer/localPosition") = Json::Object{{"X", 295}, {"Y", -80}};
                      return record;
                    }});
  // The rank is looked at on each offer, so the news stops once the highest is reached.
  auto mayRise = [knowsTheGame = ForWhoKnowsTheGame(casino, "vip_news")](Player& player) {
    return knowsTheGame(player) && !HasHighestRank(player);
  };
  AddPopup(casino, {.key = "vip_news",
                    .type = "general",
                    .lists = {"backToLobby"},
                    .isOffered = mayRise,
                    .describe = [treasure](Player&) {
                      return DesignOlderNews(treasure(), "VIP CLUB", "Every purchase and every level bring you closer",
                                             "MY RANK", Json::Object{{"type", OpenVipCharts}});
                    }});
  AddPopup(casino, {.key = "trailer",
                    .type = "general",
                    .lists = {"regularSale"},
                    .isOffered = [&casino](Player&) { return casino.IsOn("trailer"); },
                    .describe =
                        [film = ServeFilm(casino, "video_wins")](Player&) {
                          Json record;
                          At(record, "popupDesign/video/src") = film();
                          return record;
                        }});
}

}  // namespace

// The division comes first and cuts the amount to full hundreds: 12,345 at 150 percent more gives
// 123 times 250, which is 30,750. Display and delivery both call this, so a change of the rounding
// reaches both.
std::int64_t CoinsOfSale(Player& player, int cents, int percentMore) {
  return CoinsFor(player, cents) / 100 * (100 + percentMore);
}

// The key ties the pop-up to its purchase and has to be unique, since two sales of one key would
// both deliver. The percentage also names the picture of the burst, so a new one needs a picture
// of that name.
void AddSale(Casino& casino, Sale sale) {
  Address poster = ServePicture(casino, PosterOf(sale)),
          burst = ServePicture(casino, fmt::format("Desk/sale_more_{}", sale.percentMore));
  auto isOffered = [sale](Player& player) {
    return !(sale.isOneTime && player["salesBought"][sale.key].Bool()) && (!sale.isOffered || sale.isOffered(player));
  };
  // The order counts: the entries of more come after the design that they add to, and adjust comes
  // last, with the whole record before it. As adjust may write to the player, building a record
  // can change more than the answer.
  auto describe = [=](Player& player) {
    Json record = Json::Object{{"isOneTimeSale", sale.isOneTime}, {"coinsMultiplePrice", PriceRows(sale, player)}};
    DesignSale(record, sale, poster(), burst(), BestVoucher(player, VoucherKind::Sale));
    record = With(record, sale.more);
    if (sale.adjust) sale.adjust(record, player);
    return record;
  };
  AddPopup(casino,
           {.key = sale.key, .type = sale.type, .lists = sale.lists, .isOffered = isOffered, .describe = describe});
  // By what was paid, whatever amount the game names.
  OnPurchase(casino, "popup", [sale](Purchase& purchase, Player& player) {
    // Each sale hears of all pop-up purchases and leaves those of other keys alone.
    if (KeyWithoutTurn(purchase.item["pupupID"].Text()) != sale.key) return;
    std::int64_t coins = CoinsOfSale(player, purchase.cents, sale.percentMore);
    // The store's sale comes with the login, is shown with the voucher that the player has by now, and takes either
    // kind.
    auto voucher = std::ranges::count(sale.lists, "storeSales") ? "vouchers" : "activePopupVoucher";
    // The voucher works on the coins of the sale, not on the store's amount: 1,000,000 at 100
    // percent more are 2,000,000, and a voucher of 50 percent makes that 3,000,000.
    DeliverCoins(purchase, player, coins / 100 * (100 + UseVoucher(purchase, player, voucher)));
    if (sale.deliverExtra) sale.deliverExtra(purchase, player);
    // Noted for all sales, though only the one-time ones look at it.
    At(player["salesBought"], sale.key) = true;
  });
}

void AnswerSales(Casino& casino) {
  OfferLobbyButton(casino, "HOTSALE");
  AddSalesOfLobby(casino);
  AddStairs(casino);
  AddSaleWithEnvelopes(casino);
  AddSalesOfMachines(casino);
  AddMilestones(casino);
  AddNews(casino);
  casino.OnLogin([](Json& answer, Player&) {
    At(answer, "dynamicPopup/changeOfShowExcitmentSale") = 20;
    At(answer, "dynamicPopup/changeOfShowBackToLobby") = 7;
    At(answer, "dynamicPopup/changeOfShowEnvelopeExcitmentSale") = 15;
    for (int cents : PricePoints) Append(At(answer, "dynamicPopup/IAPpriceListArray"), Product(cents));
  });
  casino.On("monitor_pop_up", [] {});
}

}  // namespace desk

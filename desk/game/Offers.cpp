// The mystery box, the weekly reward, the news feed's own sale and bonus, the rapid sale, the video and the carousel.
// Switches at a quiet casino: "mystery box", "reward", "news feed", "rapid sale", "video", "carousel".

#include "desk/game/Gifts.h"
#include "desk/game/Openings.h"
#include "desk/game/Popups.h"
#include "desk/game/Promises.h"
#include "desk/game/Purchases.h"
#include "desk/game/Rewards.h"
#include "desk/game/Sales.h"
#include "desk/game/Store.h"
#include "desk/game/Wheels.h"
#include "engine/basics/Random.h"

namespace desk {

namespace {

enum Opens { Game = 1, ScratchCards = 4, Store = 5, HotSale = 6, Tournaments = 7 };
// Worked out at compile time from the table of openings, where it is 9. A name that the table
// lacks would stop the build, since the lookup throws.
constexpr int FirstLevel = OpensAt("scratch cards");  // which some hold, or lead to

// Makes a test to be asked again for each player, so the switch and the level count as they are at
// that moment. The test keeps a reference to the casino and the bare pointer to the name: both
// must outlive it, which is why a literal is passed.
auto Offered(Casino& casino, const char* name) {
  return [&casino, name](Player& player) { return casino.MayInterrupt(name) && LevelOf(player) >= FirstLevel; };
}

// ---- A box waits at the login after some levels

enum BoxPrize { BoxWheel, BoxCoins, BoxCards, BoxCoinsAndCards };
constexpr int BoxId = 1, BoxCents = 299, LevelsForABox = gifts::LevelsForABox;
constexpr int FirstPackageCents = 199, SecondPackageCents = 499;  // of the coin store
constexpr int WheelCents = 69;  // which its wedges multiply: on average it brings what a box costs

// The picture goes round with the level: the division counts whole steps of LevelsForABox, and the
// remainder turns that count into 1, 2 or 3. The two package fields match the order in which the
// login appends the coin packages, 0 for 199 cents and 1 for 499. The prizes stand in the order of
// BoxPrize, so the prizeIndex of an opened box is both the prize's value and its place in this
// list.
Json DescribeBox(Player& player) {
  return Json::Object{{"id", BoxId},
                      {"type", "buyMystBox"},
                      {"enabled", true},
                      {"isUnity", true},
                      {"imgIndex", 1 + LevelOf(player) / LevelsForABox % 3},
                      {"coinsPackage", 1},
                      {"coinsAndScratchPackage", 0},
                      {"scratchNum", 2},
                      {"prizes", Json::List{int(BoxWheel), int(BoxCoins), int(BoxCards), int(BoxCoinsAndCards)}}};
}

// Takes one box from the count, then settles its prize: the one stored in nextBoxPrize if the
// player has that field, else a random one. The refusal comes before any change, so the count
// can't fall below zero here.
Json OpenBox(Casino& casino, Player& player) {
  if (player["mysteryBoxes"].Int() < 1) return Refusal("there is no box");
  Add(player["mysteryBoxes"], -1);
  auto prize =
      player.Has("nextBoxPrize") ? player["nextBoxPrize"].Int() : engine::Random::Int(BoxWheel, BoxCoinsAndCards + 1);
  // The bet comes through the same boxPrizes record that the login uses for the packages it lists.
  // Coins paid here and coins shown there therefore have to go on sharing that record and the same
  // cents.
  auto worth = [&](int cents) { return CoinsFor(player, cents, BetOf(player["boxPrizes"], player)); };
  if (prize == BoxWheel) {
    Json wheel = GiveBigWinWheel(player, 1, worth(WheelCents));
    return Json::Object{{"prizeIndex", prize}, {"wofObject", wheel}};
  }
  // The wheel has returned by now, so three cases are left: cards alone give 0 coins and 2 cards,
  // coins alone the 499-cent package and no cards, and both together the 199-cent package and 2
  // cards. The 2 must agree with scratchNum in DescribeBox.
  std::int64_t coins = prize == BoxCards ? 0 : worth(prize == BoxCoins ? SecondPackageCents : FirstPackageCents);
  int cards = prize == BoxCoins ? 0 : 2;
  Pay(player, coins);
  if (cards > 0) GrantPrize(casino, ScratchCardPrize(cards), "mystBox");
  return Json::Object{{"prizeIndex", prize}, {"coinsPrize", coins}, {"numberOfCards", cards}};
}

void AnswerMysteryBox(Casino& casino) {
  // A box is due when the level leaves the remainder FirstBox after division by LevelsForABox. The
  // level tested is the one that the player has when the news arrives.
  casino.OnNews("level up", [](const Json&, Player& player) {
    if (LevelOf(player) % LevelsForABox == gifts::FirstBox) Add(player["mysteryBoxes"], 1);
  });
  casino.OnLogin([&casino](Json& answer, Player& player) {
    Append(At(answer, "IAPManager/mystBoxPrice"), Json::Object{{"id", BoxId}, {"IAP", Product(BoxCents)}});
    player.Forget("boxPrizes");  // each login tells of them anew
    // Runs after the old record is dropped, so these amounts rest on the new one. The order, 199
    // and then 499, is what the package numbers in DescribeBox refer to.
    for (int cents : {FirstPackageCents, SecondPackageCents})
      Append(At(answer, "user/levelInfo/coinsPackage"),
             Json::Object{{"voraCoins", CoinsWithoutRank(cents, BetOf(player["boxPrizes"], player))}});
    // Round brackets matter: they make as many copies of the description as there are boxes, and
    // an empty list for none. Braces would make a list of two elements, the count and one box.
    if (casino.MayInterrupt("mystery box"))
      At(answer, "user/mystBox") = Json::List(player["mysteryBoxes"].Int(), DescribeBox(player));
  });
  casino.On("vorastore/open_mysterious_box", OpenBox);
  OnPurchase(casino, "buyMystBox", [](Purchase& purchase, Player& player) {
    Add(player["mysteryBoxes"], 1);
    At(purchase.answer, "mystBox") = DescribeBox(player);
  });
  // Without a box the answer is an empty Json, not a description of a box that could not be
  // opened.
  TellAgain(casino, "mystBox",
            [](Player& player) { return player["mysteryBoxes"].Int() > 0 ? DescribeBox(player) : Json(); });
}

// ---- A reward in every week

bool IsRewardDue(Player& player) {
  return player["nextReward"].Int() <= Now();
}

// The coins follow the stored rewardBet, not the present level. A level gained between the pop-up
// and its collection therefore leaves the promised amount as it was, but describe must have stored
// the bet first.
Json::List RewardPrizes(Player& player) {
  return {ScratchCardPrize(), CoinsPrize(gifts::WeeklyReward * player["rewardBet"].Int()),
          BoostOr(player, EnvelopePrize(11))};
}

void AnswerReward(Casino& casino) {
  auto describe = [](Player& player) {
    player["rewardBet"] = UsualBet(LevelOf(player));  // what it promises is paid
    return With({}, {{"automaticAvailablePrizes", RewardPrizes(player)},
                     {"popupDesign/description/text", "A thank-you for playing with us this week"}});
  };
  AddPopup(casino, {.key = "weekly_reward",
                    .type = "rewardPopup",
                    .lists = {"salesFeed"},
                    .isOffered = [isOffered = Offered(casino, "reward")](
                                     Player& player) { return isOffered(player) && IsRewardDue(player); },
                    .describe = describe});
  // Both ways of collecting check and move the same date, so whoever has taken the reward by one
  // of them is refused by the other until it is due again.
  for (bool isForInbox : {false, true}) {
    casino.On(isForInbox ? "popup/collect_reward_popup_inbox" : "popup/collect_reward_popup_automatic",
              [&casino, isForInbox](Player& player) -> Json {
                if (!IsRewardDue(player)) return Refusal("the reward is not due");
                // Counted from the moment of collection, 164 hours ahead, and stored before any
                // prize is given.
                player["nextReward"] = Now() + 7 * Day - 4 * Hour;  // who comes each week may come earlier
                if (isForInbox)
                  for (const Json& prize : RewardPrizes(player)) casino.TellNews("prize for the inbox", prize);
                else
                  GivePrizes(casino, RewardPrizes(player), "rewardPopup");  // the pop-up adds the coins by itself
                return Json::Object{{"isSuccess", true}};
              });
  }
}

// ---- The news feed

void AnswerNewsFeed(Casino& casino) {
  // Shares the "news feed" switch and the first level with nothing below: the bonus that follows
  // goes by its own date alone.
  AddSale(casino, {.key = "reader_deal",
                   .lists = {"salesFeed"},
                   .poster = {"READER'S DEAL", "Only for those who read the news", "green"},
                   .cents = {299, 799, 1999},
                   .percentMore = 130,
                   .isOffered = Offered(casino, "news feed"),
                   .more = {{"popupClientTitle", "Reader's Deal"}}});
  constexpr int Bets = gifts::FeedBonus;
  auto prizes = [](Player& player) {  // with every twentieth bonus
    // The count is of bonuses already collected. At 19 the next one is the twentieth, at 39 the
    // fortieth, and those carry a card.
    return player["feedBonuses"].Int() % 20 == 19 ? Json::List{ScratchCardPrize()} : Json::List();
  };
  // Shows the amount held under "feed bonus", and the collection takes it under the same key with
  // the same factor. Change both together, or the player is shown one sum and paid another.
  casino.On("vorastore/check_user_bonus_salesfeed", [=](Player& player) {
    auto next = player["nextFeedBonus"].Int();
    return Json::Object{{"isAvailable", next <= Now()},
                        {"reward", Promised(player, "feed bonus", Bets)},
                        {"availablePrizes", prizes(player)},
                        {"dateToCollectNextTime", DateText(next)}};
  });
  // The helper is captured by copy because this handler outlives the function that registers it.
  // Asking too early changes nothing.
  casino.On("vorastore/collect_user_bonus_salesfeed", [=, &casino](Player& player) -> Json {
    if (player["nextFeedBonus"].Int() > Now()) return Json::Object{{"isSucceeded", false}};
    player["nextFeedBonus"] = Now() + 8 * Hour;
    // The extra prize is looked up before the count goes up. After it, the twentieth bonus would
    // find 20 and bring no card, and the nineteenth would bring it instead.
    if (auto extra = prizes(player); !extra.empty()) SendPrizes(casino, extra, "salesFeed");
    Add(player["feedBonuses"], 1);
    return Won(player, TakePromised(player, "feed bonus", Bets),
               {{"isSucceeded", true}, {"dateToCollectNextTime", DateText(Now() + 8 * Hour)}});
  });
}

// ---- Five minutes on each day, a little after its first login

void AnswerRapidSale(Casino& casino) {
  // Static, so that the handlers below can use both without capturing them, also after this
  // function has returned.
  static constexpr const char* Key = "rapidsale_flash";
  static constexpr int PercentMore = 300;
  // The delay is chosen once, when the sale is registered: 20 seconds with the switch on, else 3
  // minutes. The start is stored with the player and renewed no sooner than 20 hours after the
  // last one. With a start at 18:00, a description at 13:00 the next day still names the old sale,
  // and one at 14:00 begins a new one.
  auto schedule = [delay = casino.IsOn("rapid sale") ? 20 * Second : 3 * Minute](Json& record, Player& player) {
    // The next evening may begin earlier.
    if (player["rapidSaleStarts"].Int() + Day - 4 * Hour <= Now()) player["rapidSaleStarts"] = Now() + delay;
    auto start = player["rapidSaleStarts"].Int();
    // With the start in it, the key stays the same while one sale is described again and differs
    // for the next.
    At(record, "popupKey") = fmt::format("{}@{}", Key, start);
    // Despite its name, durationTimeToClose holds a date, five minutes after the start.
    At(record, "rapidSalePopupData") = Json::Object{{"percentAmount", PercentMore},
                                                    {"startTime", DateText(start)},
                                                    {"durationTimeToClose", DateText(start + 5 * Minute)}};
    // It has no badge for a voucher, and leaves that to the next sale.
    for (Json& row : At(record, "coinsMultiplePrice").MakeList()) At(row, "activePopupVoucher") = nullptr;
  };
  AddSale(casino, {.key = Key,
                   .lists = {"rapidSales"},
                   .poster = {"FLASH SALE"},
                   .cents = {199},
                   .percentMore = PercentMore,
                   .isOffered = Offered(casino, "rapid sale"),
                   .adjust = schedule,
                   .deliverExtra = [](Purchase& purchase, Player&) {
                     At(purchase.answer, "af_CONTENT_ID") = "sale_" + purchase.item["pupupID"].Text();
                   }});
}

// ---- What only leads elsewhere

void AnswerVideo(Casino& casino) {
  // The film is set up once, but its address and the switch are read anew for every design that is
  // sent.
  casino.OnDesign([&casino, film = ServeFilm(casino, "video_coins")](Json& design) {
    At(design, "managerDesignUnity/DynamicVideoPopupFeatureDesign") =
        Json::Object{{"IsActive", casino.IsOn("video")},
                     {"WatchCount", 2},
                     {"VideoUrl", film()},
                     {"CloseButtonAppearTime", 2},
                     {"ActionButtonAppearTime", 4},
                     {"ActionButtonText", "TO THE STORE"},
                     {"DynamicActionData", Json::Object{{"type", int(Store)}}}};
  });
}

constexpr int AdvertisedMachine = 1124;  // whose own tile is out of sight from the carousel

void AnswerCarousel(Casino& casino) {
  // Each of these is a function that gives the picture's address. They are called when the
  // carousel is described, and copied into describe, which outlives this function.
  auto scratch = ServePicture(casino, "Desk/special_scratch"), sale = ServePicture(casino, "Desk/special_sale"),
       machine = ServePicture(casino, "Desk/special_machine"),
       tournaments = ServePicture(casino, "Desk/special_tournaments");
  auto describe = [=] {
    auto lot = [](const std::string& picture, Opens opens) {
      return Json::Object{{"imgUrl", picture},
                          {"clickActionData", Json::Object{{"type", int(opens)}, {"gameId", AdvertisedMachine}}}};
    };
    Json::List lots{lot(machine(), Game), lot(sale(), HotSale), lot(scratch(), ScratchCards),
                    lot(tournaments(), Tournaments)};
    // Whole blocks of two days: the division drops the part that has passed, and adding one gives
    // the end of the present block. At day 5.3 that is (2 + 1) * 2, day 6; at exactly day 6 it is
    // day 8, so the end is never already reached. The index must follow the sale if the lots are
    // reordered.
    At(lots[1], "endDate") = DateText((Now() / (2 * Day) + 1) * 2 * Day);
    return Json(Json::Object{{"enable", true}, {"lots", lots}});
  };
  casino.OnDesign([describe](Json& design) { At(design, "managerCarousel") = describe(); });
  casino.OnManager("managerCarousel", describe);
  // The design is the same for everybody and says enabled. Whether this player's switch and level
  // allow the carousel is told here.
  casino.OnLogin([isOffered = Offered(casino, "carousel")](Json& answer, Player& player) {
    At(answer, "user/enableBySwitch/carosel") = isOffered(player);
  });
}

}  // namespace

// Only registers handlers. Many of them hold a reference to the casino, which must therefore live
// as long as they can be called.
void AnswerOffers(Casino& casino) {
  AnswerMysteryBox(casino);
  AnswerReward(casino);
  AnswerNewsFeed(casino);
  AnswerRapidSale(casino);
  AnswerVideo(casino);
  AnswerCarousel(casino);
}

}  // namespace desk

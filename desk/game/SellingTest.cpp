// What the store, the sales and the daily gifts have told is what the player gets.
#include <gtest/gtest.h>

#include "desk/game/Purchases.h"
#include "desk/game/Store.h"
#include "desk/game/albums/Stamps.h"
#include "desk/game/teams/Team.h"
#include "engine/scene/Game.h"

namespace desk {
namespace {

// Checks that what a screen has told is what a purchase or a gift then pays, by playing the game's
// part against a casino in the same process. Ask() sends a question and returns its answer at
// once. A purchase takes two steps, Begin() and Finish(), so that a test can let time pass, a
// level come or another purchase be made in between; Buy() does both. The tests also write
// straight into the player's record to set a scene, and game.Time() moves the clock.
class Selling : public testing::Test {
 protected:
  Json Ask(const std::string& endpoint, Json::Object question = {}) {
    std::string body;
    // The response comes through the callback by the time Step() is done, so the body is filled
    // when it is read. An answer that can't be parsed becomes null instead of stopping the test.
    server.Ask({.method = "POST", .path = "/v3/" + endpoint, .body = Json(question).Write()},
               [&](Server::Response response) { body = response.body; });
    server.Step();
    return Json::Parse(body).value_or(Json());
  }
  Json LogIn() {
    Json answer;
    casino.AddToLogin(answer);
    return answer;
  }
  // The item goes along as the game was shown it, with its kind and its price added. What comes
  // back is the purchase's id, for Finish().
  Json Begin(const char* kind, int cents, Json item = {}) {
    At(item, "type") = kind;
    At(item, "IAP") = Product(cents);
    return Ask("payment/verify_purchase_request", {{"store_object", item}})["uniqID"];
  }
  Json Buy(const char* kind, int cents, Json item = {}) { return Finish(Begin(kind, cents, item), cents); }
  // The receipt is made from the price and the id, so finishing the same purchase twice sends the
  // same receipt twice.
  Json Finish(const Json& id, int cents) {
    std::string receipt = "desk-receipt " + ProductId(cents) + " " + id.Text();
    return Ask("payment/excute_recipt", {{"receipt", receipt}, {"uniqID", id}});
  }
  std::int64_t BuyPackage(const Json& package) {
    return Buy("buyCoins", int(package["cents"].Int()), package)["buycoins"].Int();
  }
  Json Packages() { return Ask("vorastore/request_for_iap_store")["coinsPackage"]; }

  engine::TestGame game;
  // The casino gets the server, and the player is a reference taken from the casino, so these
  // members have to stay in this order.
  Server server;
  Casino casino{
      server,
      {.player = PlayerKind::Veteran, .switches = {"punch card", "collection offer", "season"}, .isQuiet = true}};
  Player& player = casino.GetPlayer();
};

TEST_F(Selling, EachPaymentIsDeliveredThoughOnlyTheLastNamesItsPurchase) {
  // Two purchases of the same price are open. The first payment goes to the later one. The second
  // names that one again, but it is paid already, so the first purchase gets it. The third repeats
  // the receipt of the second, and gets its answer again without a new payment, hence 2 * 199
  // cents.
  const Json first = Begin("buyCoins", 199), second = Begin("buyCoins", 199);
  auto pay = [this](const char* number, const Json& id) {
    return Ask("payment/excute_recipt", {{"receipt", "desk-receipt vora_199 " + std::string(number)}, {"uniqID", id}});
  };
  EXPECT_EQ(pay("one", "")["uniqID"], second);
  EXPECT_EQ(pay("two", second)["uniqID"], first);
  EXPECT_EQ(pay("two", second)["uniqID"], first);
  EXPECT_EQ(player["centsPaid"].Int(), 2 * 199);
  Begin("buyCoins", 199);
  EXPECT_EQ(pay("three", "purchase-77-1")["status"].Text(), "failed") << "somebody else's";
}

TEST_F(Selling, OfHundredsOfPurchasesTheLatestAreKnown) {
  // The limit isn't pinned exactly: of 310 the hundredth is still known and the third isn't.
  std::vector<Json> begun;
  for (int i = 0; i < 310; ++i) begun.push_back(Begin("buyCoins", 199));
  EXPECT_EQ(Finish("", 199)["uniqID"], begun.back());
  EXPECT_EQ(Finish(begun[99], 199)["status"].Text(), "succeded");
  EXPECT_EQ(Finish(begun[2], 199)["status"].Text(), "failed") << "forgotten";
}

TEST_F(Selling, TheClawsGenieHasAWishToGrant) {
  // The path leads to a prize of the claw that names a genie. Owning each stamp of genie 1 leaves
  // it without a wish, so the offer moves on to genie 2.
  auto offered = [this] {
    return Ask("album/get_claw_machine")["priceList"][1]["uniquePossibleAvailablePrizes"][5]["genieType"].Int();
  };
  EXPECT_EQ(offered(), 1);
  for (auto& stamp : albums::AllStamps())
    if (stamp.Genie() == 1) SetCountOfStamp(player, stamp.id, 1);
  EXPECT_EQ(offered(), 2);
}

TEST_F(Selling, NoEnvelopeHoldsAStampTwice) {
  // Twenty envelopes of each type, so that a rare double has a chance to show. The set drops
  // doubles, so its size tells of one by falling short of type % 5 + 3; type 7 has to give 5
  // kinds.
  for (int type = albums::FirstStampType; type < albums::FirstGlossyType + 5; ++type) {
    for (int round = 0; round < 20; ++round) {
      std::set<std::int64_t> kinds;
      const Json envelope = albums::DealEnvelope(casino, type, "payment", "payment");
      for (auto& stamp : envelope["stamps"].Elements()) kinds.insert(stamp["stampId"].Int());
      EXPECT_EQ(kinds.size(), type % 5 + 3) << "of type " << type;
    }
  }
}

TEST_F(Selling, ACollectionStaysOnOfferUntilItIsComplete) {
  auto offered = [this] { return Ask("album/get_active_album")["guaranteedCollectionSaleData"]["collectionId"].Int(); };
  auto own = [this](int collection, int stamps) {
    for (int stamp = 1; stamp <= 9; ++stamp) SetCountOfStamp(player, collection * 100 + stamp, stamp <= stamps);
  };
  own(1, 5);
  own(2, 8);
  // The fuller collection is offered first. When the other draws level at 8, the offer stays, and
  // it moves on when collection 2 is complete.
  EXPECT_EQ(offered(), 2);
  own(1, 8);
  EXPECT_EQ(offered(), 2);
  own(2, 9);
  EXPECT_EQ(offered(), 1);
}

TEST_F(Selling, AnAnswerThatIsToldAgainSaysWhatThePlayerHasNow) {
  const Json id = Begin("buyCoins", 199);
  Finish(id, 199);
  // The older purchase is told again after a newer one. Its answer has to name the balance, the
  // VIP points and the power as they are after the newer.
  const Json newest = Buy("buyCoins", 499), again = Finish(id, 199);
  for (auto* what : {"voracoins", "totalVIPPoints", "voraPower"}) EXPECT_EQ(again[what], newest[what]) << what;
}

TEST_F(Selling, WhatWasToldIsPaidThoughALevelComesInBetween) {
  // At so much higher a level, a sum that was reckoned anew on collecting would differ from the
  // one that was told.
  auto rise = [this] { player["level"] = 300; };
  auto sumOf = [](const Json& prizes) { return prizes[0]["voraCoins"].Int(); };
  auto paidBy = [this](const char* endpoint, Json::Object question = {}) {
    std::int64_t before = Coins(player);
    Ask(endpoint, std::move(question));
    return Coins(player) - before;
  };
  auto bonus = [&](const char* ask, const char* collect) {
    std::int64_t told = Ask(ask)["reward"].Int();
    rise();
    return std::pair(told, paidBy(collect));
  };
  // Reads the sum from the ring that was shown before the level came, at the index that the answer
  // says was won.
  auto wedge = [](const Json& ring, const Json& won) {  // as it was shown
    return ring.Elements().at(static_cast<size_t>(won["wheelData"]["index"].Int()))["voraCoins"].Int();
  };
  struct Promise {
    const char* name;
    std::function<std::pair<std::int64_t, std::int64_t>()> keep;  // what was told, and what was paid
  };
  const Promise promises[] = {
      {"the news feed's bonus",
       [&] { return bonus("vorastore/check_user_bonus_salesfeed", "vorastore/collect_user_bonus_salesfeed"); }},
      {"the new version's bonus",
       [&] { return bonus("vorastore/check_user_bonus_unity", "vorastore/collect_user_bonus_unity"); }},
      {"the store's bonus",
       [&] {
         std::int64_t told = LogIn()["user"]["storeBonus"]["totalWin"].Int();
         rise();
         return std::pair(told, paidBy("vorastore/collect_store_bonus"));
       }},
      {"the store's bonus card",
       [&] {
         const Json card = Ask("vorastore/get_store_scratch_bonus");
         rise();
         return std::pair(sumOf(card["nextAvailablePrizeToCollect"]["prizesData"]),
                          paidBy("vorastore/use_store_scratch_bonus", {{"scratchIndex", 2}}));
       }},
      {"a scratch card that is paid, and still to be shown",
       [&] {
         // Here the card is paid first and its screen asked for once more afterwards, so the told
         // sum is read last. It has to go on showing what was paid.
         player["openScratchCard"] = Json::Object{{"uniqID", "card"}, {"oddIndex", 4}};
         Ask("scratchcard/get_scratch_card_lobby");
         std::int64_t paid = paidBy("scratchcard/collect_scratch_card", {{"uniqID", "card"}});
         rise();
         const Json card = Ask("scratchcard/get_scratch_card_lobby")["activeScratchCard"];
         return std::pair(sumOf(card["availablePrizes"]), paid);
       }},
      {"a full punch card",
       [&] {
         player["punches"] = 5;
         player["punchedCents"] = 5 * 499;
         player["punchesEnd"] = Now() + Day;
         std::int64_t told = LogIn()["user"]["punches"]["totalAmount"].Int();
         rise();
         return std::pair(told, paidBy("vorastore/collect_loyalty_card_amount"));
       }},
      {"the daily wheel",
       [&] {
         LogIn();
         const Json ring = Ask("vorastore/get_daily_wheel")["wheels"][0];
         rise();
         const Json won = Ask("vorastore/collect_daily_wheel");
         return std::pair(wedge(ring, won["prizesData"][0]), won["totalWin"].Int());
       }},
      {"the spin of fortune",
       [&] {
         GrantPrize(casino, WheelPrize(1), "test");
         const Json next = Ask("vorastore/get_all_wheels_of_fortune")["nextWheelOfFortune"];
         rise();
         const Json won = Ask("vorastore/collect_wheel_of_fortune", {{"wheelOfFortuneId", "regular"}})["prizesData"][0];
         return std::pair(wedge(next["wheelsPrizes"][0]["availablePrizesData"], won), won["voraCoins"].Int());
       }},
  };
  for (auto& promise : promises) {
    player["level"] = 20;
    auto [told, paid] = promise.keep();
    // Without this, 0 told and 0 paid would pass for a kept promise.
    EXPECT_GT(told, 0) << promise.name;
    EXPECT_EQ(paid, told) << promise.name;
  }
}

TEST_F(Selling, VouchersLiveSideBySideAndTheBestIsOffered) {
  for (auto& prize : {VoucherPrize(VoucherKind::Store, 100), VoucherPrize(VoucherKind::Store, 25),
                      VoucherPrize(VoucherKind::Sale, 25), VoucherPrize(VoucherKind::Sale, 40)})
    GrantPrize(casino, prize, "test");
  player["packagesBought"] = 1;  // no coupon any more
  const std::int64_t usual = CoinsFor(player, 199) / 100;
  auto best = [this](VoucherKind kind) { return BestVoucher(player, kind)["percentMoreUI"].Int(); };
  EXPECT_EQ(best(VoucherKind::Sale), 40);
  const Json withHundred = Packages()[0];
  EXPECT_EQ(withHundred["voraCoins"].Int(), 200 * usual);
  // Begun while the voucher of 100 is there, and paid after another purchase has used it up. The
  // voucher counts at the beginning, so this one still gets it.
  const Json pending = Begin("buyCoins", 199, withHundred);
  EXPECT_EQ(BuyPackage(withHundred), 200 * usual);
  EXPECT_EQ(BuyPackage(withHundred), 100 * usual) << "it is used up";
  EXPECT_EQ(Finish(pending, 199)["buycoins"].Int(), 200 * usual) << "it wasn't yet when this was begun";

  const Json withQuarter = Packages()[0];
  EXPECT_EQ(withQuarter["voraCoins"].Int(), 125 * usual);
  // A voucher that has run out since the package was shown is still honoured, other than one that
  // was used up.
  game.Time().Pass(25 * 3600);
  EXPECT_TRUE(Packages()[0]["activeStoreVoucher"].IsNull());
  EXPECT_EQ(BuyPackage(withQuarter), 125 * usual) << "it ended after it had been shown";
  EXPECT_EQ(best(VoucherKind::Sale), 0);
}

TEST_F(Selling, APunchCardsWeekBeginsWithItsFirstPunch) {
  // An end that is left over without a punch doesn't count: the first purchase sets a new one,
  // more than six days ahead, and the second leaves it there.
  player["punchesEnd"] = Now() + Hour;
  Buy("buyCoins", 199);
  std::int64_t end = player["punchesEnd"].Int();
  EXPECT_GT(end, Now() + 6 * Day);
  game.Time().Pass(86400);
  Buy("buyCoins", 199);
  EXPECT_EQ(player["punchesEnd"].Int(), end);
}

TEST_F(Selling, APaymentThatIsApprovedAfterItsWeekStillFillsThePunchCard) {
  // Four punches, and a fifth purchase that was begun in time. Eight days later the card has run
  // out, and a login may have shown an empty one. The late payment still makes it 5 with the full
  // prize, and the next purchase starts at 1.
  for (bool hasLoggedInSince : {false, true}) {
    for (int punch = 0; punch < 4; ++punch) Buy("buyCoins", 4999);
    const Json last = Begin("buyCoins", 4999);
    game.Time().Pass(8 * 86400);
    if (hasLoggedInSince) EXPECT_EQ(LogIn()["user"]["punches"]["counter"].Int(), 0);
    const Json answer = Finish(last, 4999);
    EXPECT_EQ(answer["punches"].Int(), 5);
    EXPECT_EQ(answer["freeAmount"].Int(), CoinsFor(player, 4999));
    Ask("vorastore/collect_loyalty_card_amount");
    EXPECT_EQ(Buy("buyCoins", 199)["punches"].Int(), 1);
    player["punches"] = 0;
  }
}

TEST_F(Selling, ABoostTakesNoMinuteFromAnother) {
  // Both orders are tried. Three times the points for three hours and twice for two give 3, 3, 3,
  // 2, 2 and then 1: the weaker boost waits while the stronger one runs, instead of running out
  // beside it.
  for (int first : {2, 3}) {
    player.Forget("multiXP");
    for (int multiplier : {first, 5 - first}) GrantPrize(casino, MultiXPPrize(multiplier, multiplier), "test");
    std::string hours;
    for (int hour = 0; hour < 6; ++hour, game.Time().Pass(3600)) hours += std::to_string(XPMultiplier(player));
    EXPECT_EQ(hours, "333221");
  }
}

TEST_F(Selling, APaidScratchOfTheStoresCardKeepsItsPrizeAndComesOnTopOfTheFreeOne) {
  player["storeCard"] = Json::Object{{"ends", Now() + Hour}, {"scratches", 0}, {"used", 4}, {"won", Json::List(6)}};
  Ask("vorastore/get_store_scratch_bonus");
  Buy("storeScratchBonus", 499);
  auto next = [](const Json& card) { return card["nextAvailablePrizeToCollect"]["prizesData"][0]["voraCoins"].Int(); };
  std::int64_t told = next(Ask("vorastore/get_store_scratch_bonus"));
  EXPECT_EQ(told, 2 * CoinsFor(player, 499));
  // Past the hour the free scratch comes on top, so there are 2. The paid one goes first and
  // brings what it told; the one that is left is worth 9 cents at the store.
  game.Time().Pass(3700);
  EXPECT_EQ(Ask("vorastore/get_store_scratch_bonus")["numberOfAvailableScratches"].Int(), 2);
  std::int64_t before = Coins(player);
  const Json after = Ask("vorastore/use_store_scratch_bonus", {{"scratchIndex", 1}});
  EXPECT_EQ(Coins(player) - before, told);
  EXPECT_EQ(after["numberOfAvailableScratches"].Int(), 1);
  EXPECT_EQ(next(after), CoinsFor(player, 9));
  player["level"] = 300;  // the free one follows the store until it is used
  EXPECT_GT(CoinsFor(player, 9), next(after));
  EXPECT_EQ(next(Ask("vorastore/get_store_scratch_bonus")), CoinsFor(player, 9));
}

TEST_F(Selling, AGrandTeamTicketThatIsPaidForWithoutATeamComesWithTheNextOne) {
  // The upgrade waits without a team and goes to the first ticket. Ending that ticket by hand
  // makes get_team deal the next, which is a plain one again.
  player.Forget("team");
  Buy("buyStorePrize", 299, Json::Object{{"id", teams::TicketUpgradeItem}});
  Ask("teams/create_team", {{"teamId", "The Late Ones"}});
  EXPECT_TRUE(player["teamTicket"]["isPremium"].Bool());
  At(player["teamTicket"], "ends") = Now();
  Ask("teams/get_team");
  EXPECT_FALSE(player["teamTicket"]["isPremium"].Bool()) << "it was one ticket";
}

TEST_F(Selling, AGrandTeamTicketThatIsPaidForAfterTheSeasonOrTwiceIsTheNextOne) {
  auto buy = [this] { Buy("buyStorePrize", 299, Json::Object{{"id", teams::TicketUpgradeItem}}); };
  // Ends the present ticket, so the answer shows the next one. Each call therefore uses a ticket
  // up, and the order of the calls below counts.
  auto isNextGrand = [this] {
    At(player["teamTicket"], "ends") = Now();
    return Ask("teams/get_team")["allTeamChallengesForUI"]["isPremium"].Bool();
  };
  player.Forget("team");
  Ask("teams/create_team", {{"teamId", "The Late Ones"}});
  teams::Season(player) = Json::Object{{"counter", 1}, {"collected", 1}, {"ends", Now()}};
  buy();
  EXPECT_FALSE(isNextGrand()) << "nobody can play it";
  teams::BeginSeasonIfDue(casino);
  EXPECT_TRUE(isNextGrand());
  // A second upgrade while a grand ticket is in hand is kept for the one after, and for that one
  // alone.
  buy();
  EXPECT_TRUE(isNextGrand());
  EXPECT_FALSE(isNextGrand());
}

TEST_F(Selling, AGrandTeamTicketDoublesWhatTheMatesHaveDoneToo) {
  player.Forget("team");
  Ask("teams/add_team_member", {{"teamId", "Lucky Llamas"}});
  for (int hours : {1, 4}) {
    game.Time().Pass(hours * 3600);
    const Json before = Ask("teams/get_team");
    Buy("buyStorePrize", 299, Json::Object{{"id", teams::TicketUpgradeItem}});
    const Json after = Ask("teams/get_team");
    std::int64_t done = 0;
    std::map<std::int64_t, int> open;
    // Adds up what the present ticket has brought so far: the points of the collected tasks and,
    // where no task of a difficulty is open, the reward for that whole line. The upgrade has to
    // add the same sum once more to the team's total.
    for (const Json& task : before["allTeamChallengesForUI"]["tasksList"].Elements())
      task["isCollected"].Bool() ? done += task["pointsReward"].Int() : ++open[task["difficulty"].Int()];
    const char* lines[] = {"tasksListEasyPointsReward", "tasksListMediumPointsReward", "tasksListHardPointsReward"};
    for (int difficulty = 1; difficulty <= 3; ++difficulty)
      if (!open.contains(difficulty)) done += before["allTeamChallengesForUI"][lines[difficulty - 1]].Int();
    EXPECT_GT(done, 0);
    EXPECT_EQ(after["teamData"]["totalPoints"].Int() - before["teamData"]["totalPoints"].Int(), done) << hours;
    At(player["teamTicket"], "ends") = Now();
    Ask("teams/get_team");
  }
}

TEST_F(Selling, ATeamsPassThatIsPaidForAfterItsSeasonOpensWhatWasReachedOrElseTheNextOne) {
  player.Forget("team");
  Ask("teams/create_team", {{"teamId", "The Late Ones"}});
  // With 20'000 points the pass opens what the finished season had reached, so the new one has
  // none. With 0 it would open nothing, and goes to the new season.
  for (int points : {20'000, 0}) {
    teams::Season(player) = Json::Object{{"counter", 1}, {"collected", 1}, {"ends", Now()}};
    teams::AddPoints(player, player["guid"].Int(), points);
    Buy("buyStorePrize", 999, Json::Object{{"id", teams::PremiumPassItem}});
    teams::BeginSeasonIfDue(casino);
    EXPECT_EQ(teams::Season(player)["isPremium"].Bool(), points == 0) << points;
  }
}

TEST_F(Selling, ATeamsPassOpensWhatWasReachedInItsSeasonThoughItIsApprovedInTheNext) {
  player.Forget("team");
  Ask("teams/create_team", {{"teamId", "The Late Ones"}});
  for (int points : {20'000, 0}) {
    teams::Season(player) = Json::Object{{"counter", 1}, {"collected", 1}, {"ends", Now()}};
    teams::AddPoints(player, player["guid"].Int(), points);
    // Begun in the old season and finished in the new. What it opens in the old one comes by
    // letter, hence the count of the messages.
    const Json id = Begin("buyStorePrize", 999, Json::Object{{"id", teams::PremiumPassItem}});
    game.Time().Pass(1);
    teams::BeginSeasonIfDue(casino);
    size_t letters = player["messages"].Size();
    Finish(id, 999);
    EXPECT_EQ(player["messages"].Size() > letters, points > 0);
    EXPECT_EQ(teams::Season(player)["isPremium"].Bool(), points == 0) << "nothing was reached";
  }
}

TEST_F(Selling, AStepOfTheStairsThatIsPaidLateTakesNobodyBackDown) {
  // Two steps are taken; the late payment for the first must not set the count back to 1.
  player["stairs"] = Json::Object{{"day", Now() / Day}, {"taken", 2}};
  Buy("popup", 99, Json::Object{{"pupupID", "stairs_1"}});
  EXPECT_EQ(player["stairs"]["taken"].Int(), 2);
}

TEST_F(Selling, ThePunchCardsPrizeGrowsWithEachPurchase) {
  std::int64_t told = LogIn()["user"]["punches"]["totalAmount"].Int();
  // After 99 and 9'999 cents the average price is 5'049, and with the next 199 it falls to 3'432.
  // The prize mustn't fall with it.
  for (int cents : {99, 9999, 199, 199, 499, 199}) {
    std::int64_t now = Buy("buyCoins", cents)["freeAmount"].Int();
    EXPECT_GE(now, told) << cents;
    told = now;
  }
  std::int64_t before = Coins(player);
  Ask("vorastore/collect_loyalty_card_amount");
  EXPECT_EQ(Coins(player) - before, told);
}

TEST_F(Selling, FreeStagesThatAPurchaseHasOpenedAreThePlayersWhenTheEndlessSaleEnds) {
  // Without a purchase the sale ends and leaves nothing. With one, the two free stages behind it,
  // worth 40 and 30 percent of the coins for 99 cents, arrive as letters.
  for (bool hasBought : {false, true}) {
    Ask("popup/get_endless_popup");
    if (hasBought) {
      Ask("popup/collect_endless_popup_stage");
      Buy("endlessSale", 199, Json::Object{{"stageIndex", 1}});
    }
    game.Time().Pass(3 * 86400);
    LogIn();
    Ask("popup/get_endless_popup");
    EXPECT_EQ(CoinsIn(player["messages"]), hasBought ? CoinsFor(player, 99) / 100 * (40 + 30) : 0);
  }
}

TEST_F(Selling, AStageThatIsPaidAfterTheEndlessSaleBringsTheFreeOnesBehindItToo) {
  Ask("popup/collect_endless_popup_stage");
  // Begun while the sale runs and paid after it. It brings its own 200 percent of the coins for
  // 199 cents and the two free stages at once, on the balance.
  const Json late = Begin("endlessSale", 199, Json::Object{{"stageIndex", 1}});
  game.Time().Pass(3 * 86400);
  LogIn();
  std::int64_t before = Coins(player);
  Finish(late, 199);
  EXPECT_EQ(Coins(player) - before, CoinsFor(player, 199) / 100 * 200 + CoinsFor(player, 99) / 100 * (40 + 30));
}

TEST_F(Selling, ThePiggyBankGivesWhatTheStoreGivesAndTheSavings) {
  auto bank = [this] { return Ask("piggy/get_piggy_data"); };
  // The savings are taken off, so this is what the bank adds for its price; it equals the store's
  // second package.
  const std::int64_t first = bank()["amount"].Int() - player["piggy"].Int();
  EXPECT_EQ(first, Packages()[1]["voraCoins"].Int()) << "with half as much again";
  player["packagesBought"] = 1;  // no coupon any more
  EXPECT_EQ(bank()["amount"].Int(), first + player["piggy"].Int()) << "it never shrinks";
  Buy("buyPiggy", 499, Json::Object{{"store_object", bank()}});
  SendPrizes(casino, {VoucherPrize(VoucherKind::Store, 30)}, "test");
  EXPECT_EQ(bank()["amount"], Packages()[1]["voraCoins"]) << "with a voucher, too";
  // The page is read before the better voucher comes, and buying with it pays the sum on that
  // page.
  const Json shown = bank();
  SendPrizes(casino, {VoucherPrize(VoucherKind::Store, 60)}, "test");
  EXPECT_EQ(Buy("buyPiggy", 499, Json::Object{{"store_object", shown}})["buycoins"], shown["amount"])
      << "one that comes while its page is open is for the next";
  player.Forget("vouchers");
  // Low and high levels, with savings and without: the amount is the package plus the savings, the
  // maximum lies above it, and the purchase pays what was shown.
  for (int level : {5, 10, 300})
    for (int savings : {0, 100'000}) {
      player["level"] = level;
      player["piggy"] = savings;
      const Json now = bank();
      EXPECT_EQ(now["amount"].Int(), Packages()[1]["voraCoins"].Int() + savings) << level;
      EXPECT_GT(now["maxOut"].Int(), now["amount"].Int()) << level;
      EXPECT_EQ(Buy("buyPiggy", 499, Json::Object{{"store_object", now}})["buycoins"], now["amount"]) << level;
    }
}

TEST_F(Selling, ANewRankCountsAtTheMachineWhereItIsReached) {
  player["isAtMachine"] = true;
  player["packagesBought"] = 1;  // no coupon any more
  // Just below a rank, which the first package brings. The next is reckoned at three times instead
  // of two and a half, so 3 / 2.5 = 6 / 5, compared crosswise to stay with whole numbers.
  player["vipPoints"] = 19'900;
  std::int64_t before = BuyPackage(Packages()[0]);
  const Json next = Packages()[0];
  EXPECT_EQ(next["voraCoins"].Int() * 5, before * 6) << "x3 after x2.5";
  EXPECT_EQ(BuyPackage(next), next["voraCoins"].Int());
  EXPECT_EQ(player["vipRank"].Int(), 3) << "it is celebrated in the lobby";
  casino.TellNews("machine left", {});
  EXPECT_EQ(player["vipRank"].Int(), 4);
}

TEST_F(Selling, TheCoinsThatComeWithAThingAreThoseOfTheStore) {
  constexpr int CollectionEnvelope = 1301, QuestPoints = 1702;
  SendPrizes(casino, {VoucherPrize(VoucherKind::Store, 30)}, "test");
  for (int packagesBought : {0, 1})
    for (int id : {CollectionEnvelope, QuestPoints}) {
      player["packagesBought"] = packagesBought;  // the first has a coupon
      const Json package = Packages()[1];
      EXPECT_EQ(Buy("buyStorePrize", 499, Json::Object{{"id", id}})["buycoins"], package["voraCoins"]) << id;
    }
}

// A newcomer rises twenty levels in an evening, and each purchase may bring a rank. What is offered keeps up with that,
// and pays what it has told.
TEST_F(Selling, WhateverIsSoldIsWorthItsPriceAtTheLevelAndRankAtWhichItIsPaid) {
  auto sumOf = [](const Json& each, const char* list) {  // without the jackpots
    std::int64_t coins = 0;
    for (const Json& prize : (list ? each[list] : each).Elements())
      if (!prize["wheelData"]["isJackpot"].Bool()) coins += prize["voraCoins"].Int();
    return coins;
  };
  auto averageOf = [=](const Json& rings, const char* list = nullptr) {
    std::int64_t coins = 0;
    // The average of each ring, added up. Jackpots add no coins but still count as wedges, so the
    // average is rather too low than too high.
    for (const Json& ring : rings.Elements())
      coins += sumOf(ring, list) / std::int64_t((list ? ring[list] : ring).Size());
    return coins;
  };
  auto buyItem = [this](int id, int cents) { return Buy("buyStorePrize", cents, Json::Object{{"id", id}}); };
  auto piggy = [this] { return Ask("piggy/get_piggy_data"); };
  auto sale = [this] {
    const Json record = Ask("popup/get_multi_popup", {{"popupKeys", Json::List{"keys_sale"}}})["popups"][0];
    // The sale writes its sum as text, with commas that have to go before it is a number.
    std::string coins = record["coinsMultiplePrice"][0]["voraCoinsStrArray"][0].Text();
    std::erase(coins, ',');
    return Json(coins).Int();
  };
  auto endless = [this] {
    Ask("popup/collect_endless_popup_stage");  // the first is free
    return CoinsIn(Ask("popup/get_endless_popup")["userEndlessSale"]["stages"][0]["availablePrizes"]);
  };
  auto lastTile = [this] { return CoinsIn(Ask("vorastore/get_store_scratch_bonus")["jackpotPrize"]); };
  auto scratchCard = [this](int row) {
    return CoinsIn(Ask("scratchcard/get_scratch_card_lobby")["rewardsTable"][row]["availablePrize"]);
  };
  auto dailyWheel = [=, this] { return averageOf(Ask("vorastore/get_premium_daily_wheel")["wheels"]); };
  auto fortune = [=](const Json& answer) {
    return averageOf(answer["nextWheelOfFortune"]["wheelsPrizes"], "availablePrizesData");
  };
  auto teamsPass = [=, this] {
    const Json team = Ask("teams/get_team")["userTeamData"];
    std::int64_t coins = 0;
    for (const Json& level : team["passRewards"].Elements())
      if (level["isPremium"].Bool()) coins += sumOf(level, "availablePrizes");
    return coins;
  };
  auto seasonPass = [=, this] {
    const Json season = Ask("season/get_season_challenges_data");
    std::int64_t coins = 0;
    for (const Json& tier : season["premiumRewardsByPointsReward"].Elements())
      coins += sumOf(tier, "availablePrizesData");
    return coins;
  };
  struct Offer {
    const char* name;
    int cents, timesTheStore;
    std::function<std::int64_t()> tell;  // the coins that its screen names as it opens, or what it brings on average
    std::function<std::int64_t()> buy;   // those that come of it
  };
  const Offer offers[] = {
      {"a package", 499, 1, [&] { return Packages()[1]["voraCoins"].Int(); },
       [&] { return BuyPackage(Packages()[1]); }},
      {"the piggy bank", 499, 1, [&] { return piggy()["amount"].Int(); },
       [&] {
         return Buy("buyPiggy", 499, Json::Object{{"store_object", piggy()}})["buycoins"].Int();
       }},
      {"a sale", 299, 2, sale,
       [&] {
         return Buy("popup", 299, Json::Object{{"pupupID", "keys_sale"}})["buycoins"].Int();
       }},
      {"the endless sale", 199, 2, endless,
       [&] {
         return Buy("endlessSale", 199, Json::Object{{"stageIndex", 1}})["buycoins"].Int();
       }},
      {"the last tile of the store's card", 999, 4, lastTile,
       [&] {
         // Five tiles are used and the last is bought. Fifty levels then pass, and the tile still
         // has to bring what it told when it was paid.
         At(player["storeCard"], "scratches") = 0;
         At(player["storeCard"], "used") = 5;
         Buy("storeScratchBonus", 999);
         player["level"] = LevelOf(player) + 50;
         EXPECT_EQ(CoinsIn(Ask("vorastore/get_store_scratch_bonus")["nextAvailablePrizeToCollect"]["prizesData"]),
                   lastTile());
         return lastTile();
       }},
      {"three of five scratch cards", 199, 1, [&] { return scratchCard(4); },
       [&] {
         // The table is told anew after the purchase, so the promise is the sum from before it.
         std::int64_t told = scratchCard(4);
         Buy("scratchCardRedesign", 199, Json::Object{{"id", 1}});
         EXPECT_GE(scratchCard(4), told) << "it tells its table anew";
         return told;
       }},
      {"the premium daily wheel", 499, 2, dailyWheel,
       [&] {
         Buy("buyMegaWheel", 499);
         return dailyWheel();
       }},
      {"the premium spin of fortune", 499, 2,
       [&] {  // it is offered after the last regular one
         GrantPrize(casino, WheelPrize(1), "test");
         return fortune(Ask("vorastore/collect_wheel_of_fortune", {{"wheelOfFortuneId", "regular"}}));
       },
       [&] {
         buyItem(2402, 499);
         return fortune(Ask("vorastore/get_all_wheels_of_fortune"));
       }},
      {"the teams' pass", 999, 2, teamsPass,
       [&] {
         buyItem(teams::PremiumPassItem, 999);
         return teamsPass();
       }},
      {"the season's pass", 999, 3, seasonPass,
       [&] {
         Buy("voraPass", 999);
         return seasonPass();
       }},
  };
  player["packagesBought"] = 1;  // no coupon any more
  player["piggy"] = 0;
  player["level"] = 1;
  player["vipPoints"] = 0;
  for (auto* told : {"team", "teamSeason", "season"}) player.Forget(told);
  Ask("teams/create_team", {{"teamId", "The Risers"}});
  // A copy of the whole record. Each round puts it back, so that no purchase is seen by the next.
  const Player newcomer = player;
  for (auto& offer : offers)
    for (auto [level, points] : {std::pair{1, 0}, {20, 0}, {20, 74'900}, {40, 149}, {300, 1'000'000}}) {
      player = newcomer;
      LogIn();
      // Opened once at level 1, so that an offer that froze its first sum would fall short of the
      // store after the rise.
      offer.tell();
      player["level"] = level;
      player["vipPoints"] = points;
      // Read after the rise and before buying. It has to be worth its multiple of the store's
      // coins, and the purchase has to bring the same sum.
      const std::int64_t told = offer.tell(), store = CoinsFor(player, offer.cents);
      EXPECT_GE(told, offer.timesTheStore * store) << offer.name << " at " << level << ", " << points;
      EXPECT_EQ(offer.buy(), told) << offer.name << " at " << level << ", " << points;
    }
}

TEST_F(Selling, NothingThatWasPaidForReplacesWhatWaits) {
  // Two of each are bought without using the first. Both wheels have to be there afterwards, and
  // the power has to last for two days, not one.
  for (int twice = 0; twice < 2; ++twice) {
    Buy("buyMegaWheel", 499);
    Buy("buyWheelOfFortune", 299, Json::Object{{"WofType", 1}});
    Buy("buyCoins", 199);
  }
  EXPECT_EQ(player["powerEnds"].Int(), Now() + 2 * Day);
  player["piggy"] = 3'000'000;
  player["piggyPercentMore"] = 0;
  const Json piggy = Json::Object{{"store_object", Ask("piggy/get_piggy_data")}};
  // The same page is paid for twice. The first purchase takes the 3'000'000 savings and the second
  // finds none, yet still brings the store's coins.
  for (int savings : {3'000'000, 0})
    EXPECT_EQ(Buy("buyPiggy", 499, piggy)["buycoins"].Int(), CoinsFor(player, 499) + savings);
  EXPECT_EQ(player["bigWinWheels"].Size(), 2u);
  // Two premium wheels were bought, so one is there today and one tomorrow, and on the third day
  // there is none.
  for (bool isLeft : {true, true, false}) {
    EXPECT_EQ(LogIn()["user"]["dailyWheel"]["isPremiumWheelPurchased"].Bool(), isLeft);
    Ask("vorastore/collect_premium_daily_wheel");
    game.Time().Pass(24 * 3600);
  }
}

}  // namespace
}  // namespace desk

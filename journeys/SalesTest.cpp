#include "desk/game/Prizes.h"
#include "desk/game/Promises.h"
#include "desk/game/Purchases.h"
#include "desk/game/Rewards.h"
#include "desk/game/Sales.h"
#include "desk/game/Store.h"
#include "desk/game/Vip.h"
#include "desk/game/slots/Dealer.h"
#include "desk/game/slots/Levels.h"
#include "engine/platform/OutsideServices.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Sound.h"
#include "journeys/Journey.h"
#include "journeys/PromisedPrize.h"
#include "journeys/TopPopup.h"
#include "player/balance/header.h"
#include "records/BtnActionType.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "records/design/MachineCatalogue.h"
#include "records/design/PopupDesign.h"
#include "records/sales/PrizePopups.h"
#include "screens/Neighbours.h"
#include "selling/purchase/Buy.h"
#include "selling/sales/DynamicPopupManager.h"
#include "selling/sales/DynamicPopupTriggers.h"
#include "selling/sales/SaleService.h"
#include "selling/sales/ServerPopups.h"
#include "selling/sales/generator/EdgedImage.h"
#include "selling/sales/generator/SaleElements.h"
#include "services/GameUtils.h"
#include "shell/startup/GameManager.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"

namespace {

using desk::At;
using testing::ElementsAre;
using enum objectLogic::PopupMonitorActionID;

constexpr const char* Fetch = "popup/get_multi_popup";

class Sales : public Journey {
 protected:
  static desk::Sale InLobby(std::string key, std::function<void(Json&, desk::Player&)> adjust = {},
                            desk::SaleLook look = {}) {
    return {.key = key, .lists = {"regularSale"}, .poster = {"TEST"}, .look = look, .cents = {499}, .adjust = adjust};
  }
  void WaitForSale(const std::string& key) {
    WaitFor("(SALE) - " + key + "/wrapperObj");
    Run(0.6);
    Look(key);
  }
  // They come as their packages do.
  void LeaveEach(std::map<std::string, const char*> buttons) {
    while (!buttons.empty()) {
      WaitUntil("one of them", [&] { return !NamesOfPopups().empty() && buttons.contains(NamesOfPopups().back()); });
      Run(1.5);  // the charts follow the new tier
      Look(NamesOfPopups().back());
      Tap(OnTop(buttons.extract(NamesOfPopups().back()).mapped()));
    }
    WaitForNoPopup();
  }
  // In the middle of a greeting, as the settings' button does it.
  void ConnectAccount(std::function<bool()> isGreeted = &PopupManager::AnyPopupsLeft) {
    WaitUntil("the greeting", isGreeted);
    Provoke("invalid login token");  // in a question that is still on its way
    neighbours::logInWithSocialNetwork();
    WaitUntil("the link", [] { return !GameState::user->facebookID.empty(); });
  }
  void TakeDailyBonus() {
    WaitForPopup("DAILY_BONUS");
    Run(3.5);
    Tap("board/_collectButton");
  }
  void TakeDaysWheel() {
    WaitForPopup("DAILY_FORTUNE_WHEEL");
    Tap("SkipButton");
    WaitFor("TotalAmount");
    Run(2.2);
    Tap("board/CollectButton");
    Tap("parentObj/CloseButton");
    Tap("panel/CancelButton");
  }
  // In the order in which their packages have come.
  void TakeDaysGifts() {
    auto isUp = [](const char* name) { return PopupManager::IsPopupDisplaying(name); };
    WaitUntil("a gift", [&] { return isUp("DAILY_BONUS") || isUp("DAILY_FORTUNE_WHEEL"); });
    bool isBonusFirst = isUp("DAILY_BONUS");
    if (isBonusFirst) TakeDailyBonus();
    TakeDaysWheel();
    if (!isBonusFirst) TakeDailyBonus();
    WaitForNoPopup();
  }
  // Through the summary, and checks what the server has paid.
  void Buy(int block, int cents, int percentMore, int voucherPercent = 0) {
    auto before = desk::Coins(Player());
    auto sold = desk::CoinsOfSale(Player(), cents, percentMore) / 100 * (100 + voucherPercent);  // it may bring a rank
    auto button = Format("BuyButton{0}", block);
    EXPECT_EQ(game.Read(button), Format("${0:F2}", cents / 100.0));
    Tap(button);
    WaitFor("collect");
    Run(4.5);
    Tap("collect");
    EXPECT_EQ(desk::Coins(Player()) - before, sold);
  }
  // It has come again after a purchase.
  void CloseOlderSale(const std::string& key) {
    WaitFor(key + "/Wrapper");
    Run(0.6);
    Tap(key + "/Wrapper/CloseBtn");
  }
  void BackToLobbySale() {
    GameManager::DynamicPopup->changeOfShowBackToLobby = -1;
    DynamicPopupTriggers::ShowBackToLobbySale();
  }
  void SpinForLevel25() {
    Prepare(Veteran({"milestones"}));
    Player()["level"] = 24;
    Player()["experience"] = 1'000'000'000'000'000;
    Start();
    EnterMachine(1101);
    Tap("SpinBtn");
  }
  void CloseSale() {
    Tap("closePopupBtn");
    WaitForNoPopup();
  }
  void BuyFirstOfTwo(const desk::Sale& first) {
    desk::AddSale(Prepare(), first);
    desk::AddSale(Prepare(), {.key = "step_2", .poster = {"NEXT"}, .cents = {999}});
    Start();
    WaitForSale("step_1");
    Buy(0, 499, 100);
    WaitForSale("step_2");
    CloseSale();
  }
  std::vector<objectLogic::PopupMonitorActionID> Reports() {
    std::vector<objectLogic::PopupMonitorActionID> actions;
    for (auto& report : server.Asked("monitor_pop_up"))
      actions.push_back(objectLogic::PopupMonitorActionID(report.Record()["Monitor"]["action"].Int()));
    return actions;
  }
  void RunOutOfCoins() {
    Prepare();
    desk::SetBalance(Player(), 1);
    Start();
    EnterMachine(1101);
    Tap("SpinBtn");
  }
};

TEST_F(Sales, TheDailyDealAsksBeforeItClosesAndComesOnceADay) {
  Start(Veteran({"daily_deal"}));
  WaitForSale("daily_deal");
  EXPECT_EQ(game.Read("BuyButton0"), "$4.99") << "the row of those who spend";
  Tap("closePopupBtn");
  Run(0.5);
  Look("question");
  Tap("rightBtn");
  Tap("closePopupBtn");
  Tap("areYouSurePopup/panel/closeBtn");
  WaitForNoPopup();

  DynamicPopupTriggers::showLobbySales();
  Run(1);
  EXPECT_THAT(Reports(), ElementsAre(IMPRESSION));
}

TEST_F(Sales, NewsThatWaitBehindADealAreThereAfterALongBreak) {
  Start(Veteran({"daily_deal", "machine_of_the_week"}));
  WaitForSale("daily_deal");
  TakeBreak(601);
  WaitForLobby();
  WaitFor("ActionButton");
  Tap("closePopupBtn");
  WaitForNoPopup();
}

TEST_F(Sales, ADealWhosePictureGotLostComesAtTheNextLogin) {
  Prepare(Veteran({"daily_deal"}));
  server.Misbehave("pictures/Desk/sale_blue_3.svg", desk::Fault::Silence().Times(1));
  Start();
  WaitForPopup("COINS_MULTIPLE_POPUP");
  WaitForNoPopup();
  TakeBreak(601);
  WaitForSale("daily_deal");
  Tap("closePopupBtn");
  Tap("areYouSurePopup/panel/closeBtn");
}

TEST_F(Sales, WhoIsInAMachineWhenTheLobbysOffersComeMeetsThemWhenHeIsBack) {
  Prepare(Veteran({"daily_deal", "video"}));
  server.Misbehave(Fetch, desk::Fault::Delay(9).Times(1));
  Start();
  EnterMachine(1101);
  Run(10);
  EXPECT_THAT(NamesOfPopups(), ElementsAre());
  LeaveMachine();
  WaitForSale("daily_deal");
  Tap("closePopupBtn");
  Tap("areYouSurePopup/panel/closeBtn");
  Tap("_closeButton", 30);
  WaitForNoPopup();
}

TEST_F(Sales, TheHotSaleOfTheTopBarIsGivenUpAndThenBought) {
  Start(Veteran({"hot_sale"}));
  Run(0.5);
  Look("top_bar");
  Tap("HotSaleButton");
  WaitForSale("hot_sale");
  auto shown = game.Read("time");
  WaitForPushes();
  TakeBreak(20);
  Run(1.1);
  EXPECT_LT(game.Read("time"), shown);
  EXPECT_GT(std::stoi(shown), 0);
  EXPECT_EQ(World::Find("wrapperObj")->Get<FadeGroup>()->Alpha(), 1);  // it appears once its pictures are drawn

  Provoke("vora_299");
  SetDeskPurchases(DeskPurchase::Cancel);
  Tap("BuyButton0");
  Tap("PurchasePopupObject/Button");
  SetDeskPurchases(DeskPurchase::Pay);
  Run(1);
  WaitForPushes();  // the next report only goes out when this one is answered
  Buy(2, 1999, 100);
  WaitForNoPopup();
  EXPECT_THAT(Reports(), ElementsAre(IMPRESSION, CLICK, CANCEL, CLICK, BUY));
}

TEST_F(Sales, OneStaysWhenAnEarlierPurchaseComesInItsPlace) {
  for (auto* error : {"Purchase Failed", "excute_recipt"}) Provoke(error);
  Start(Veteran({"hot_sale"}));
  server.Misbehave("payment/excute_recipt", desk::Fault::Refusal(500).Times(1));
  ::Buy({.start = [](IAPManager& store) { return store.buyStoreCoins(store.iAPstore->coinsPackage[0]); }});
  WaitFor("_troubleSign", 60);
  Tap("PurchasePopupObject/Button");
  Tap("HotSaleButton");
  WaitForSale("hot_sale");
  Tap("BuyButton0");  // which asks for the package once more
  WaitFor("collect", 60);
  Run(4.5);
  Tap("collect");
  Run(3);
  EXPECT_TRUE(game.Shows("BuyButton0"));
  CloseSale();
}

TEST_F(Sales, TheHotSaleComesOnceMoreAtItsEndButHoldsNobodyUp) {
  Prepare(Veteran({"hot_sale"})).OnLogin([](Json& answer, desk::Player&) {
    At(answer, "dynamicPopup/salePopup/object/popupDesign/onTimeSale") = Json::Object{{"TTL", 1}};
  });
  Start();
  Tap("SettingsButton");
  server.Misbehave(Fetch, desk::Fault::Delay(6).Times(1));
  WaitUntil(
      "its end", [] { return !neighbours::secondsLeftOfSale(); }, 70);
  Run(0.5);
  EXPECT_TRUE(TakesTouches());
  Run(6);
  Tap("SettingsPopup(Clone)/panel/close");
  WaitForSale("hot_sale");
  Tap("closePopupBtn");
  WaitForNoPopup();
}

TEST_F(Sales, WhereNoSaleIsLeftForThePlayerTheStoreOpens) {
  Prepare(Veteran({"hot_sale"}));
  desk::SetBalance(Player(), 1);
  Start();
  Json forPoorer = desk::DescribePopup(*casino, "hot_sale");
  At(forPoorer, "showIfVoraCoinsIsLessThen") = 1;
  for (std::string button : {"HotSaleButton", "SpinBtn"}) {
    if (button == "SpinBtn") EnterMachine(1101);
    for (const auto& left : {Json::List{}, Json::List{forPoorer}}) {
      server.On(Fetch, [=](auto&, auto&) { return Json::Object{{"popups", left}}; });
      Tap(button);
      WaitForPopup("OPEN_STORE");
      Tap("CoinStore_Modular(Clone)/closeButton");
      WaitForNoPopup();
    }
  }
}

struct PlatformWithoutStore : StoreService {
  void Start(std::vector<StoreProduct>, Action<bool, const std::string&> ready) override { ready(false, "no billing"); }
  std::vector<StoreProduct> Products() const override { return {}; }
  void Buy(const std::string&, const std::string&) override {}
  void Confirm(const std::string&) override {}
};

TEST_F(Sales, WithoutThePlatformsPricesTheStoreOpensInTheirPlaceAndSaysSo) {
  for (auto* error : {"Failed to initialize the store", "no products in list", "Could not find IAP data"})
    Provoke(error);
  Prepare(Veteran({"hot_sale", "out_of_coins"}));
  StoreService::Replace(std::make_shared<PlatformWithoutStore>());
  desk::SetBalance(Player(), 1);
  Start();
  for (std::string button : {"HotSaleButton", "SpinBtn"}) {
    if (button == "SpinBtn") EnterMachine(1101);
    Tap(button);
    WaitForPopup("OPEN_STORE");
    WaitForText("buyCoins 0/buyButton/label", "NOT AVAILABLE");
    Tap("CoinStore_Modular(Clone)/closeButton");
    WaitForNoPopup();
  }
}

TEST_F(Sales, WhoRunsOutOfCoinsIsOfferedSomeAndThenOnceMore) {
  Prepare(Veteran({"out_of_coins", "second_helping"}));
  RunOutOfCoins();
  WaitForSale("out_of_coins");
  Buy(0, 199, 200);
  WaitForSale("second_helping");
  Buy(0, 499, 400);
  WaitForNoPopup();
  EXPECT_EQ(server.Asked("monitor_pop_up").at(0).Record()["MoreData"]["slotsID"].Int(), 1101);
}

TEST_F(Sales, WhoeverClosesTheOfferSpinsOnWithWhatTheCoinsCover) {
  Prepare(Veteran({"out_of_coins"}));
  const std::int64_t payable = desk::UsualBet(desk::LevelOf(Player())), lowest = 2000;
  desk::SetBalance(Player(), payable + lowest);
  Start();
  EnterMachine(1101);
  const auto& credits = *Slot::instance->refs.credits;
  auto refuseHighestBet = [&] {
    Tap("MaxBet");
    Run(1);
    Tap("SpinBtn");
    WaitForSale("out_of_coins");
    EXPECT_TRUE(credits.IsMaxBetReached()) << "it may still be paid for";
  };
  refuseHighestBet();
  CloseSale();
  Run(0.5);
  Look("lower bet");
  EXPECT_EQ(game.Read("TotalBetAmountText"), ToText(payable, "N0"));
  EXPECT_EQ(game.Read("RemarksText"), "Free coins wait in the lobby!");
  desk::AskFor(Player(), "nothing");
  Tap("SpinBtn");
  WaitUntil("the next spin", [&] { return !server.Asked("slot/spin").empty() && Slot::instance->IsAtRest(); });
  EXPECT_EQ(desk::Coins(Player()), lowest);

  refuseHighestBet();
  Buy(0, 199, 200);
  WaitForNoPopup();
  Run(1);
  EXPECT_TRUE(credits.IsMaxBetReached());
  EXPECT_TRUE(credits.canPlaceBet());
}

TEST_F(Sales, AfterAPurchaseAtAMachineOneOfferComesAndTheRestWaitsForTheLobby) {
  Prepare(Newcomer({"out_of_coins", "second_helping", "vip", "save progress"}));
  Player()["level"] = 12;
  RunOutOfCoins();
  WaitForSale("out_of_coins");
  Buy(0, 199, 200);
  WaitForSale("second_helping");
  CloseSale();
  Run(5);
  EXPECT_THAT(NamesOfPopups(), ElementsAre());
  LeaveMachine();
  LeaveEach({{"VIP_TIER_UP_POPUP", "_claimButton"},
             {"VIP_CHARTS_POPUP", "panel/close"},
             {"SAVE_PROGRESSION_POST_PURCHASE_POPUP", "panel/close"}});
}

TEST_F(Sales, AMachineOffersExtrasAndCardsAndTheWayBackAnOlderSale) {
  Prepare(Veteran({"lucky_streak", "top_up", "lobby_special"})).OnLogin([](Json& answer, auto&) {
    At(answer, "dynamicPopup/changeOfShowExcitmentSale") = 2;
    At(answer, "dynamicPopup/changeOfShowBackToLobby") = 4;
    At(At(answer, "user/albumPaymentSettings").MakeList()[0], "envelopeId") = 0;  // the smallest pack brings none
  });
  Start();
  EnterMachine(1101);
  WaitForSale("lucky_streak");
  EXPECT_FALSE(game.Shows("BuyButton1/tooltip"));
  Tap("BuyButton1/_extrasButton");
  Run(0.6);
  Look("extras");
  EXPECT_EQ(game.Read("BuyButton1/tooltip/lines/_vipWidget/words"), "699 VIP points");
  for (int pack : {0, 2}) {
    std::string button = "BuyButton" + std::to_string(pack);
    Tap(button + "/_extrasButton");
    Run(0.6);
    EXPECT_EQ(game.Shows(button + "/tooltip/lines/_prizeWidget"), pack > 0);
  }
  CloseSale();

  for (int time = 0; time < 2; ++time) DynamicPopupTriggers::ShowAlmostOutOfCoins();  // only the first counts
  WaitForSale("top_up");
  Buy(1, 399, 80);
  WaitForNoPopup();

  LeaveMachine();
  WaitFor("lobby_special/Wrapper");
  Run(0.6);
  Look("older");
  Buy(0, 499, 100);
  CloseOlderSale("lobby_special");
}

TEST_F(Sales, ThePlayersOwnRowIsShownAndBoughtWithItsVoucher) {
  auto twoRows = [](Json& record, auto&) {
    Json own = record["coinsMultiplePrice"][0];
    At(own, "IAPArray") = Json::List{desk::Product(999)};
    for (const char* limit : {"TCTo", "ENPTo", "DSPCTo"}) At(own, limit) = 1000;
    desk::Append(At(record, "coinsMultiplePrice"), own);
  };
  desk::AddSale(Prepare(), InLobby("rows", twoRows));
  desk::GrantPrize(*casino, desk::VoucherPrize(desk::VoucherKind::Sale, 25), "test");
  Start();
  WaitForSale("rows");
  EXPECT_TRUE(game.Shows("25<size=60%>%"));
  Buy(0, 999, 100, 25);
  WaitForNoPopup();
}

TEST_F(Sales, AVoucherThatHasEndedIsNeitherShownNorPaid) {
  Prepare(Veteran({"challenge_deal"}));
  desk::GrantPrize(*casino, desk::VoucherPrize(desk::VoucherKind::Sale, 25), "test");
  Start();
  game.Time().SetUtc(Clock::Utc() + std::chrono::hours(24));
  DynamicPopupTriggers::ShowInfiSale();  // which came with the login
  WaitForSale("challenge_deal");
  EXPECT_FALSE(game.Shows("25<size=60%>%"));
  Buy(0, 599, 100);
  WaitForNoPopup();
}

TEST_F(Sales, AVoucherIsShownAndPaidAndThenUsedUp) {
  Prepare(Veteran({"hot_sale", "top_up", "lobby_special", "challenge_deal"}));
  auto giveVoucher = [this](Json prize) { desk::GrantPrize(*casino, std::move(prize), "test"); };
  giveVoucher(desk::VoucherPrize(desk::VoucherKind::Sale, 25));
  Start();
  DynamicPopupTriggers::ShowAlmostOutOfCoins();
  WaitForSale("top_up");
  EXPECT_THAT(game.Read("_timerText"), testing::HasSubstr("23"));
  Buy(1, 399, 80, 25);
  WaitForNoPopup();
  DynamicPopupTriggers::ShowInfiSale();  // which came with the login
  WaitForSale("challenge_deal");
  EXPECT_FALSE(game.Shows("25<size=60%>%")) << "it is used up";
  CloseSale();
  Tap("HotSaleButton");
  WaitForSale("hot_sale");
  EXPECT_FALSE(game.Shows("25<size=60%>%"));
  CloseSale();
  giveVoucher(desk::VoucherPrize(desk::VoucherKind::Store, 25));
  Tap("HotSaleButton");
  WaitForSale("hot_sale");
  EXPECT_FALSE(game.Shows("25<size=60%>%")) << "that one is for the store";
  Buy(0, 299, 100);
  WaitForNoPopup();
  EXPECT_FALSE(desk::BestVoucher(Player(), desk::VoucherKind::Store).IsNull());
  giveVoucher(desk::VoucherPrize(desk::VoucherKind::Sale, 40));
  giveVoucher(desk::VoucherPrize(desk::VoucherKind::Sale, 25));
  Tap("HotSaleButton");
  WaitForSale("hot_sale");
  EXPECT_TRUE(game.Shows("40<size=60%>%"));
  Buy(0, 299, 100, 40);
  WaitForNoPopup();
  BackToLobbySale();
  WaitFor("lobby_special/Wrapper");
  Run(0.6);
  Look("older");
  EXPECT_EQ(game.Read("percent"), "+25%");
  Buy(0, 499, 100, 25);
  CloseOlderSale("lobby_special");
}

TEST_F(Sales, ASaleThatComesAndGoesRestsBetweenItsHours) {
  Start(Veteran({"happy_hour"}));
  BackToLobbySale();
  WaitForSale("happy_hour");
  EXPECT_THAT(game.Read("time"), testing::HasSubstr("59:5"));
  CloseSale();
  Tap("NewsButton");  // it is still here for an hour
  WaitForSale("happy_hour");
  Run(1);
  Look("in the feed");
  Tap("closeBtn");
  WaitForNoPopup();
  for (auto [hours, isThere] : {std::pair{2, false}, {3, true}}) {
    TakeBreak(hours * 3600);
    Run(1);
    WaitForLobby();
    BackToLobbySale();
    isThere ? WaitForSale("happy_hour") : Run(5);
    EXPECT_EQ(game.Shows("(SALE) - happy_hour/wrapperObj"), isThere) << hours;
  }
  CloseSale();
}

TEST_F(Sales, EveryThirdPackBringsAGiftAndAnEncoreComesAgain) {
  Prepare(Veteran({"lobby_special", "encore"}));
  Player()["towardsGift"] = 1;
  Start();
  BackToLobbySale();
  WaitFor("lobby_special/Wrapper");
  Run(1);
  Buy(0, 499, 100);
  auto waitForMarks = [this](int count) {
    WaitFor("lobby_special/Wrapper");
    WaitUntil(std::to_string(count) + " marks of three", [=] {
      return count == std::ranges::count_if(World::Find("PopupImage")->GetAllInChildren<Image>(), [](auto& image) {
               return image->sprite && image->sprite->name == "VIcon";
             });
    });
    Run(1);
    Look("marks");
  };
  waitForMarks(2);
  Buy(0, 499, 100);
  waitForMarks(3);
  CloseOlderSale("lobby_special");
  auto before = desk::Coins(Player());
  WaitForPopup("SCORE");
  Run(1.2);
  Tap("GetButton");
  WaitForNoPopup();
  EXPECT_EQ(desk::Coins(Player()) - before, desk::CoinsFor(Player(), 499));

  DynamicPopupTriggers::ShowAlmostOutOfCoins();
  WaitFor("encore/Wrapper");
  Run(0.6);
  Buy(0, 99, 100);
  CloseOlderSale("encore");
}

TEST_F(Sales, ARaffleIsDrawnForEachDailyDealAndWaitsForWhoHasLeft) {
  Start(Veteran({"daily_deal"}));
  WaitForSale("daily_deal");
  Buy(0, 499, 150);
  TakeBreak(3600);
  WaitUntil("the news", [] { return PopupManager::IsPopupDisplaying("SCORE"); });
  EXPECT_FALSE(GameManager::Instance->IsSplashOpening()) << "it has come behind the curtain";
  EXPECT_EQ(game.Read("_amount"), ToText(desk::CoinsFor(Player(), 99), "N0")) << "the badge multiplies it";
  Run(3);
  Look("raffle");
  auto before = desk::Coins(Player());
  Tap("board/_collectButton");
  WaitUntil("the prize is paid", [&] { return desk::Coins(Player()) >= before + 2 * desk::CoinsFor(Player(), 99); });
  WaitForNoPopup();
}

TEST_F(Sales, AProgressiveSaleMovesOnToItsNextStep) {
  auto first = InLobby("step_1", [](Json& record, auto&) { At(record, "progressiveSale") = "step_2"; });
  first.isOneTime = true;
  BuyFirstOfTwo(first);
  EXPECT_TRUE(GameManager::DynamicPopup->regularSale.empty());
}

TEST_F(Sales, ANextStepThatTheServerNamesUnderBothKeysIsOfferedOnce) {
  auto first = InLobby("step_1", [](Json& record, desk::Player& player) {
    At(record, player["step"].Int() == 0 ? "progressiveSale" : "monitor/popupKey") = "step_2";
  });
  first.deliverExtra = [](auto&, desk::Player& player) { player["step"] = 1; };
  BuyFirstOfTwo(first);
}

TEST_F(Sales, OneThatWasClosedIntoTheNewsLeavesThemAtItsEnd) {
  desk::AddSale(Prepare(), {.key = "brief",
                            .lists = {"backToLobby"},
                            .poster = {"TEST"},
                            .cents = {499},
                            .lasts = 2 * desk::Minute,
                            .rests = desk::Hour,
                            .more = {{"shouldGoToNewsFeedIfClosed", true}}});
  Start();
  BackToLobbySale();
  WaitForSale("brief");
  CloseSale();
  WaitFor("NewsButton");
  Run(121);
  WaitUntil("news without it", [&] { return !game.Shows("NewsButton"); });
}

TEST_F(Sales, OneThatBeginsAnewAtItsEndStaysInTheNews) {
  desk::AddSale(
      Prepare(),
      {.key = "daily", .lists = {"salesFeed"}, .poster = {"TEST"}, .cents = {499}, .lasts = 2 * desk::Minute});
  Start();
  WaitFor("NewsButton");
  for (int time = 0; time < 2; ++time) {
    Run(121);
    EXPECT_TRUE(game.Shows("NewsButton"));
  }
  EXPECT_LE(server.Asked("popup/get_multi_popup").size(), 6u);
  Provoke("multi popup");
  server.Misbehave("popup/get_multi_popup", desk::Fault::Refusal(500));  // nobody knows whether there is a next one
  WaitUntilGone("NewsButton", 130);
  server.Behave();
  WaitFor("NewsButton", 90);
}

TEST_F(Sales, AFollowUpThatComesAgainIsAsTheServerOffersItByNow) {
  desk::AddSale(Prepare(), {.key = "opener",
                            .lists = {"backToLobby"},
                            .poster = {"TEST"},
                            .cents = {499},
                            .adjust = [](Json& record, auto&) { At(record, "upSalePopupKey") = "encore"; }});
  desk::AddSale(Prepare(),
                {.key = "encore", .poster = {"MORE"}, .cents = {999}, .adjust = [](Json& record, desk::Player& player) {
                   if (desk::LevelOf(player) == 300) At(record, "percentageImages") = Json();
                 }});
  Start();
  for (int level : {120, 300}) {
    Player()["level"] = level;
    BackToLobbySale();
    WaitForSale("opener");
    Buy(0, 499, 100);
    WaitForSale("encore");
    EXPECT_EQ(game.Read("{coins}"), ToText(desk::CoinsOfSale(Player(), 999, 0), "N0")) << "struck through";
    EXPECT_EQ(World::Find("popupMainImage")->GetAllInChildren<DynamicPopups::DynamicImageUI>().size(),
              level == 300 ? 1u : 2u)
        << "the poster, and its badge";
    CloseSale();
  }
}

TEST_F(Sales, ADesignedSaleShowsItsPromotionToo) {
  auto envelope = desk::ServePicture(Prepare(), "Prizes/envelope_3"),
       mark = desk::ServePicture(*casino, "General/VIcon");
  Prepare().OnLogin([=](Json& answer, auto&) {
    Json::List stamps(4, Json::Object{{"enabledImg", envelope()}});
    At(answer, "user/guaranteedStampsSales") = Json::Object{{"missing", stamps}, {"existing", stamps}};
  });
  auto promotion = [mark](Json& record, auto&) {
    At(record, "promo") = *Json::Parse(
        R"({"type": 9, "id": "p", "giftRate": 3, "totalGuaranteedStamps": 5, "totalMissingGuaranteedStamps": 2})");
    At(record, "popupDesign/guaranteedStamps/top") = -360;
    for (int left : {-560, -440, -320})
      desk::Append(At(record, "popupDesign/buyXGetY"),
                   Json::Object{{"src", mark()}, {"left", left}, {"top", 220}, {"width", 80}, {"height", 80}});
  };
  server.On("get_promo_data", [](auto&, auto&) { return Json::Object{{"length", 5}}; });
  for (auto look : {desk::SaleLook::Elements, desk::SaleLook::Blocks})
    desk::AddSale(Prepare(), InLobby(Format("look {0}", int(look)), promotion, look));
  Start();
  for (const char* key : {"look 0", "look 2"}) {
    WaitForSale(key);
    auto poster = World::Find("popupMainImage");
    auto stamps = poster->GetInChildren<DynamicPopups::SalePopupGuaranteedStampUi>();
    WaitUntil("the stamps", [&] { return stamps->GetObject().ChildCount() == 5; });
    auto isMark = [](auto& image) { return image->GetPlace().Width() == 80; };
    WaitUntil("the marks", [&] { return std::ranges::count_if(poster->GetAllInChildren<Image>(), isMark) == 2; });
    Tap("closePopupBtn");
    Run(1);
  }
}

TEST_F(Sales, EnvelopesStampsAndCheckMarksShowWhatElseComes) {
  auto envelope = desk::ServePicture(Prepare(), "Prizes/envelope_3");
  Prepare().OnLogin([=](Json& answer, auto&) {
    At(answer, "user/isAlbumExist") = true;
    At(answer, "user/albumPaymentSettings") =
        Json::List{Json::Object{{"from", 4}, {"to", 5}, {"envelopeId", 3}, {"img", envelope()}}};
    Json::List stamps(4, Json::Object{{"enabledImg", envelope()}});
    At(answer, "user/guaranteedStampsSales") = Json::Object{{"missing", stamps}, {"existing", stamps}};
  });
  desk::AddSale(Prepare(), InLobby("envelope", [](Json& record, auto&) {
                  At(record, "popupDesign/defaultStyleEnvelopeList") =
                      *Json::Parse(R"([{"priceIndex": 1, "left": -100, "top": -240, "width": 160, "height": 160}])");
                }));
  auto promotion = [](Json& record, auto&) {
    At(record, "promo") = *Json::Parse(
        R"({"type": 9, "id": "p", "giftRate": 3, "totalGuaranteedStamps": 5, "totalMissingGuaranteedStamps": 2})");
    At(record, "guaranteedStampsPosition/top") = -360;
    At(record, "BuyXGetY") = *Json::Parse(R"([{"vPos": [-560, 220]}, {"vPos": [-440, 220]}, {"vPos": [-320, 220]}])");
  };
  desk::AddSale(Prepare(), InLobby("promotion", promotion, desk::SaleLook::Older));
  server.On("get_promo_data", [](auto&, auto&) { return Json::Object{{"length", 5}}; });
  server.Misbehave("pictures/Desk/sale_red_1.svg", desk::Fault::Delay(0.5).Times(1));
  server.Misbehave("pictures/Prizes/envelope_3.svg", desk::Fault::Delay(1).Times(1));
  Start();
  WaitForSale("envelope");
  EXPECT_EQ(World::Find("popupMainImage")->GetAllInChildren<DynamicPopups::DynamicImageUI>().size(),
            3u);  // with the poster and its badge
  Tap("closePopupBtn");
  WaitFor("promotion/Wrapper");
  Run(0.6);
  Look("promotion");
  auto poster = World::Find("PopupImage");
  EXPECT_EQ(poster->GetInChildren<GuaranteedStampContainer>()->GetObject().ChildCount(), 5);
  WaitUntil("envelope and check marks", [&] { return poster->GetAllInChildren<Image>().size() == 1 + 5 + 2; });
  Tap("promotion/Wrapper/CloseBtn");
}

TEST_F(Sales, TheLastEnvelopeTheHourlyBonusAndTheChallengesHaveTheirOwn) {
  Prepare(Veteran({"envelopes", "bonus_boost", "collector_deal", "challenge_deal"})).OnLogin([](Json& answer, auto&) {
    At(answer, "dynamicPopup/changeOfShowEnvelopeExcitmentSale") = -1;
  });
  desk::GrantPrize(*casino, desk::EnvelopePrize(7), "gift");
  Start();
  Tap("parentObj/CloseButton");
  WaitForSale("collector_deal");
  EXPECT_EQ(World::Find("BuyButton0")->Get<EdgedImage>()->shadow.distance.y, -9);
  EXPECT_EQ(World::Find("BuyButton0")->Get<Image>(), World::Find("BuyButton0")->Get<EdgedImage>());
  Buy(0, 399, 100);
  for (int envelope = 0; envelope < 3; ++envelope) {
    WaitForPopup("OPEN_STAMPS_ENVELOPE");
    Tap("parentObj/CloseButton");
    Run(1);
  }
  WaitForSale("collector_deal");
  CloseSale();

  Tap("LobbyHourlyBonus/_collectButton");
  WaitForSale("bonus_boost");
  Buy(0, 99, 300);
  WaitForNoPopup();
  EXPECT_TRUE(GameManager::DynamicPopup->hourlyBonus.empty());

  DynamicPopupTriggers::ShowInfiSale();
  WaitForSale("challenge_deal");
  Buy(0, 599, 100);
  WaitForNoPopup();
  GameManager::DynamicPopup->loungeSales.front()->As<objectLogic::SalePopup>()->showIfVoraCoinsIsLessThen = 1;
  EXPECT_FALSE(DynamicPopupTriggers::HasInfiSale()) << "its button would do nothing";
}

TEST_F(Sales, WhatThePlayerHasTappedForMeanwhileComesBeforeASale) {
  Start(Veteran({"bonus_boost"}));
  Run(1);
  DynamicPopupTriggers::ShowHourlyBonusPopup();
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_STORE);
  Tap("CoinStore_Modular(Clone)/closeButton");
  WaitForSale("bonus_boost");
  CloseSale();
}

TEST_F(Sales, AnOlderPromotionIsFetchedAnewAndComesAgainAfterAPurchase) {
  auto envelope = desk::ServePicture(Prepare(), "Prizes/envelope_3");
  auto promotion = [=](Json& record, auto&) {
    At(record, "promo") = *Json::Parse(R"({"type": 1, "id": "p", "popupByPromoIndicator": ["next"]})");
    At(record, "albumSetting") = Json::List{Json::Object{{"ENPTo", 1000}, {"image", envelope()}}};
    At(record, "defaultStyleEnvelope") = *Json::Parse(R"({"left": -100, "top": -240, "width": 160, "height": 160})");
  };
  desk::AddSale(Prepare(), InLobby("promotion", promotion, desk::SaleLook::Older));
  Start();
  WaitFor("EnvelopeBadge");
  Run(0.6);
  Buy(0, 499, 100);
  WaitUntil("it has come again", [&] { return std::ranges::count(Reports(), IMPRESSION) == 2; });
  Run(0.6);
  Tap("promotion/Wrapper/CloseBtn");
  WaitForNoPopup();
}

TEST_F(Sales, PromotionsArePaidFromTheLoginAndWhenPushed) {
  auto result = [this](int type) {
    return Json::Object{{"promoName", "Weekend"}, {"promoyType", type}, {"totalWin", 5000},
                        {"orginalWin", 1000},     {"multiple", 5},      {"uniqID", desk::PromisePrize(Player(), 5000)}};
  };
  Prepare().OnLogin([=](Json& answer, auto&) {
    desk::Append(At(answer, "dynamicPopup/rewardsPopups"), Json::Object{{"PopupType", 8}, {"object", result(2)}});
  });
  auto before = desk::Coins(Player());
  auto collect = [this](const char* button) {
    WaitForPopup("SCORE");
    Run(1.2);
    Tap(button);
    WaitForNoPopup();
  };
  Start();
  collect("board/_collectButton");
  casino->Push("send_sales_promo_collect_to_client", result(1));
  collect("GetButton");
  casino->Push("send_sales_promo_collect_to_client", result(2));
  collect("board/_collectButton");
  EXPECT_EQ(desk::Coins(Player()) - before, 15'000);
}

TEST_F(Sales, APromotionsPrizeLetsTheReelsStopFirst) {
  Start();
  EnterMachine(1101);
  Tap("SpinBtn");
  casino->Push("send_sales_promo_collect_to_client",
               Json::Object{{"promoyType", 1}, {"totalWin", 5000}, {"uniqID", desk::PromisePrize(Player(), 5000)}});
  WaitForPopup("SCORE");
  EXPECT_FALSE(neighbours::isSpinOn());
  Run(1.2);
  Tap("GetButton");
  WaitForNoPopup();
}

TEST_F(Sales, AVoucherWaitsForAPromotionsPrizeWhichItsClaimWouldClearAway) {
  Start();
  casino->Push("send_sales_promo_collect_to_client",
               Json::Object{{"promoyType", 2}, {"totalWin", 5000}, {"uniqID", desk::PromisePrize(Player(), 5000)}});
  WaitForPopup("SCORE");
  desk::SendPrizes(*casino, {desk::VoucherPrize(desk::VoucherKind::Store, 25)}, "test");
  WaitForPushes();
  Run(3);
  Tap("board/_collectButton");
  WaitForPopup("VOUCHER");
  Tap("_claimButton");
  Tap("CoinStore_Modular(Clone)/closeButton");
}

TEST_F(Sales, ANewPlayerMeetsNoneAndIsLedToTheStore) {
  Prepare(Newcomer({"daily_deal", "hot_sale", "out_of_coins", "lucky_streak"}));
  RunOutOfCoins();
  WaitForPopup("OPEN_STORE");
  PopupManager::CloseCurrentlyOpenedPopup();
  EXPECT_THAT(Reports(), ElementsAre());
}

TEST_F(Sales, BrokenOnesShowNothingAndTheQueueGoesOn) {
  auto with = [](std::string path, Json value) { return [=](Json& record, auto&) { At(record, path) = value; }; };
  Json unknownProduct =
      Json::List{Json::Object{{"isDefualtPrice", true}, {"IAPArray", Json::List{Json::Object{{"ProductID", "none"}}}}}};
  Json crowded = Json::List{Json::Object{{"blockTexts", Json::List(5, Json::Object{})}}};
  for (const auto& sale :
       {InLobby("no poster", with("popupDesign/image", nullptr)),
        InLobby("no badge", with("percentageImages", Json::List{"nowhere"})),
        InLobby("no product", with("coinsMultiplePrice", unknownProduct)),
        InLobby("older, no product", with("coinsMultiplePrice", unknownProduct), desk::SaleLook::Older),
        InLobby("crowded", with("popupDesign/buttonBlocks", crowded), desk::SaleLook::Blocks),
        InLobby("over", with("popupDesign/onTimeSale/endDate", "2001-01-01")),
        InLobby("for the poor", with("showIfVoraCoinsIsLessThen", 5)), InLobby("sound")})
    desk::AddSale(Prepare(), sale);
  for (const char* error : {"Download main image URL failed", "nowhere", "No IAP Prices available", "not available!!",
                            "SaleBlockGUI bind error"})
    Provoke(error);
  Start();
  WaitForSale("sound");
  CloseSale();
  EXPECT_THAT(Reports(), ElementsAre(IMPRESSION));
}

TEST_F(Sales, AnAbsentBlockButtonOrEnvelopeTakesNoOtherAlong) {
  auto addAbsent = [](std::initializer_list<const char*> lists) {
    return [lists = std::vector(lists)](Json& record, auto&) {
      for (auto* list : lists) {
        auto& elements = At(record, list).MakeList();
        elements.insert(elements.begin(), Json());
      }
    };
  };
  Prepare().OnLogin([](Json& answer, auto&) { At(answer, "user/isAlbumExist") = true; });
  auto ofDesign = addAbsent({"popupDesign/buttonBlocks", "popupDesign/defaultStyleEnvelopeList", "albumSetting"});
  desk::AddSale(Prepare(), InLobby("elements", ofDesign));
  desk::AddSale(Prepare(), InLobby("blocks", ofDesign, desk::SaleLook::Blocks));
  desk::AddSale(Prepare(),
                InLobby("older", addAbsent({"buttonAction", "defaultStyleEnvelopeList"}), desk::SaleLook::Older));
  Start();
  for (const char* key : {"elements", "blocks"}) {
    WaitForSale(key);
    EXPECT_TRUE(game.Shows("BuyButton0"));
    Tap("closePopupBtn");
    Run(1);
  }
  WaitFor("older/Wrapper/BuyButton0");
  Tap("older/Wrapper/CloseBtn");
}

TEST_F(Sales, OneIsSeenOnlyWithAllThatItPromises) {
  desk::AddSale(Prepare(), InLobby("late"));
  server.Misbehave("pictures/Desk/sale_more_100.svg", desk::Fault::Delay(1.5));
  Start();
  WaitFor("(SALE) - late/loaderObj");
  Run(1);
  EXPECT_FALSE(game.Shows("(SALE) - late/wrapperObj"));
  WaitForSale("late");
  EXPECT_TRUE(game.Shows("PercentageImage"));
  CloseSale();
}

TEST_F(Sales, WhoHasTappedForOneWhosePictureIsLostIsToldSo) {
  Provoke("StatusCode - 503");
  Provoke("Download main image URL failed");
  Start(Veteran({"hot_sale"}));
  for (auto fault : {desk::Fault::Silence(), desk::Fault::Refusal(503)}) {
    server.Misbehave("pictures/Desk/sale_red_3.svg", fault);
    Tap("HotSaleButton");
    WaitForPopup("network_error_popup");
    Tap("NetworkErrorPopup(Clone)/panel/answer");
    WaitForNoPopup();
  }
}

TEST_F(Sales, TheLobbysChainRunsAlsoWhenItsSalesCannotBeFetched) {
  desk::AddSale(Prepare(), InLobby("first"));
  for (const char* error : {"not today", "a step that fails"}) Provoke(error);
  Start();
  WaitForSale("first");
  CloseSale();
  int runs = 0;
  ServerPopups::SetLobbyStep(LobbyStep::Pets, [] { throw std::runtime_error("a step that fails"); });
  ServerPopups::SetLobbyStep(LobbyStep::Quests, [&runs] { ++runs; });
  server.On(Fetch, [](auto&, auto&) { return Json::Object{{"error", "not today"}}; });
  DynamicPopupTriggers::showLobbySales();
  WaitUntil("the next steps", [&] { return runs == 1; });
}

TEST_F(Sales, TheLobbysOffersComeThoughTheFirstQuestionForThemIsLost) {
  Provoke("cant reach host");
  Prepare(Veteran({"daily_deal"}));
  server.Misbehave(Fetch, desk::Fault::Silence().Times(1));
  Start();
  WaitForSale("daily_deal");
  Tap("closePopupBtn");
  Tap("areYouSurePopup/panel/closeBtn");
}

TEST_F(Sales, EveryCallerOfTheFetcherIsAnswered) {
  Start();
  std::vector<size_t> counts;
  for (const char* key : {"level_10", "level_25", "level_25", "level_50"})
    SaleService::Instance().GetSale(key, "here", [&counts](SalePtr sale) { counts.push_back(sale ? 1 : 0); });
  WaitUntil("all answers", [&] { return counts.size() == 4; });
  EXPECT_THAT(counts, testing::UnorderedElementsAre(1, 0, 1, 1));
}

TEST_F(Sales, AMilestoneIsOfferedOnceAndTriedAgainAfterAFailure) {
  Start(Veteran({"milestones"}));
  auto reach = [this](int level) {
    auto info = Shared<objectLogic::LevelInfo>::New(*GameState::user->levelInfo);
    info->levelNum = level;
    header::OnLevelUp(info);
    Run(1);
  };
  Provoke("not now");
  bool isFirst = true;
  server.On(Fetch, [&](auto&, auto&) -> Json::Object {
    if (std::exchange(isFirst, false)) return {{"error", "not now"}};
    return {{"popups", Json::List{desk::DescribePopup(*casino, "level_10")}}};
  });
  reach(10);
  WaitUntil("the refusal", [&] { return !errors.empty(); });
  Run(1);
  reach(11);
  WaitForSale("level_10");
  CloseSale();
  reach(10);
  EXPECT_EQ(server.Asked(Fetch).size(), 2u);
}

TEST_F(Sales, AMilestoneWithoutAValidSaleHoldsUpNoOther) {
  Start(Veteran({"milestones"}));
  server.On(Fetch, [this](const desk::Request& request, auto&) -> Json::Object {
    auto key = request.Record()["popupKeys"][0].Text();
    if (key == "level_10") return {{"popups", Json::List{}}};
    return {{"popups", Json::List{desk::DescribePopup(*casino, key)}}};
  });
  for (int level : {10, 25}) {
    auto info = Shared<objectLogic::LevelInfo>::New(*GameState::user->levelInfo);
    info->levelNum = level;
    header::OnLevelUp(info);
    Run(1);
  }
  WaitForSale("level_25");
  CloseSale();
}

TEST_F(Sales, AnAnniversaryIsNoticedInAGameThatWasOnlyPutAway) {
  Prepare(Veteran({"milestones"}));
  Player()["firstDay"] = desk::Now() / desk::Day - 6;
  Start();
  TakeBreak(24 * 3600);
  WaitForSale("days_7");
  CloseSale();
  TakeBreak(601);
  WaitForLobby();
  Run(5);
  EXPECT_FALSE(PopupManager::AnyPopupsLeft()) << "it is offered once";
}

TEST_F(Sales, ANewLevelsBannerSpeaksOfItAndItsSaleWaitsForTheEndOfTheSpin) {
  SpinForLevel25();
  WaitUntil("the new level", [] { return GameState::user->level->levelNumber == 25; });
  EXPECT_EQ(game.Read("LevelUp/Reward"), ToText(desk::LevelInfo(Player(), 25)["levelUpBonus"].Int(), "N0"));
  Run(1.5);
  EXPECT_THAT(NamesOfPopups(), ElementsAre());
  WaitForPopup("UNLOCKED_SLOTS");
  Tap(OnTop("_laterButton"));
  WaitForSale("level_25");
  CloseSale();
}

TEST_F(Sales, ANewLevelsSaleThatStillWaitsComesAfterALongBreak) {
  auto isStoredAsShown = [] {  // for a program that ends
    auto stored = Json::Parse(Preferences::GetText("MilestoneSales")).value_or(Json());
    return stored["MilestoneDatas"][0]["StatusType"] == Json(0);
  };
  SpinForLevel25();
  WaitForPopup("UNLOCKED_SLOTS");
  WaitUntil("the sale", [] { return PopupManager::CheckForPopupInQueueCountByName("COINS_MULTIPLE_POPUP") > 0; });
  EXPECT_FALSE(isStoredAsShown());
  TakeBreak(601);
  WaitForSale("level_25");
  EXPECT_TRUE(isStoredAsShown());
  CloseSale();
}

TEST_F(Sales, ANewVipRankBringsASaleAndItsCelebration) {
  Start(Veteran({"milestones", "vip"}));
  desk::AddVipPoints(*casino, 10'000);
  LeaveEach({{"COINS_MULTIPLE_POPUP", "closePopupBtn"},
             {"VIP_TIER_UP_POPUP", "_claimButton"},
             {"VIP_CHARTS_POPUP", "panel/close"},
             {"PREMIUM SUPPORT", "panel/close"}});
}

TEST_F(Sales, NewsLeadToAMachineAVideoPlaysAndAnAdvertIsOffered) {
  Prepare(Veteran({"machine_of_the_week", "trailer", "free_coins", "adverts"}));
  Start();
  WaitFor("ActionButton");
  Run(0.6);
  Look("news");
  Tap("closePopupBtn");
  WaitFor("frame");
  Run(0.6);
  Look("video");
  WaitUntil("its own sound alone", [] {
    return std::ranges::none_of(World::FindAll<SoundSource>(),
                                [](auto& source) { return source->group == "Music" && source->IsPlaying(); });
  });
  Tap("closeBtn");
  WaitForNoPopup();

  GameManager::DynamicPopup->changeOfShowBackToLobby = -1;
  DynamicPopupTriggers::ShowBackToLobbySale();
  WaitFor("_rewardAmountText");
  Run(1.2);
  Look("advert");
  EXPECT_EQ(game.Read("_rewardAmountText"), ToText(10 * desk::UsualBet(desk::LevelOf(Player())), "N0"));
  CloseSale();

  GameManager::DynamicPopup->backToLobby.clear();
  EnterMachine(1101);  // so that the device holds it
  LeaveMachine();
  auto news = objectLogic::convertFromJSON<objectLogic::GeneralPopupObject>(
      desk::DescribePopup(*casino, "machine_of_the_week").Write());
  DynamicPopupManager::RequestShowDynamicPopup(news, PopupManagerType::General, SHOW_POPUP_STATE::OPEN);
  Tap("ActionButton");
  Tap("SpinBtn");
  Run(8);
  Look("machine");
}

TEST_F(Sales, NewsOfAMachineAtTheEndOfTheRowLeadToItsTile) {
  Start();
  GeneralActionClickData machine;
  machine.gameId = std::stoi(GameState::managerSlots->slots.back()->id);
  GameUtils::OpenGameActionByType(BtnActionType::GO_TO_GAME, &machine);
  Run(1);
  Look("tile");
  WaitUntil("what PLAY promises, once it is fetched", &ShownScene::IsSlot);
  Run(4);
  LeaveMachine();

  Player()["level"] = 3;  // another account, for which it is locked
  TakeBreak(601);
  WaitForLobby();
  Run(3);  // its machines roll in
  GameUtils::OpenGameActionByType(BtnActionType::GO_TO_GAME, &machine);
  Run(1);
  EXPECT_NO_THROW(game.Tap(Format("SlotsContainer/{0}/SlotButton", machine.gameId)))
      << "it says from which level on it opens";
}

TEST_F(Sales, ANoticeWithoutADesignLeadsToTheRanks) {
  Start(Veteran({"vip_news"}));
  BackToLobbySale();
  WaitFor("button_PREFAB(Clone)");
  Run(0.6);
  Look("notice");
  Tap("button_PREFAB(Clone)");
  WaitForPopup("VIP_CHARTS_POPUP");
  Run(2.5);
  Tap("VipChartsPopup(Clone)/panel/close");
  WaitForNoPopup();
}

TEST_F(Sales, AGuestIsAskedToConnectOnceInAWhile) {
  Start(Veteran({"social benefits"}));
  WaitForPopup("FB_INCENTIVE_POPUP");
  Tap("_closeButton");
  WaitForNoPopup();
  DynamicPopupTriggers::showLobbySales();
  EXPECT_FALSE(PopupManager::AnyPopupsLeft());
}

TEST_F(Sales, WhoConnectsAsTheDailyBonusComesUpStillGetsIt) {
  Start(Veteran({"social benefits", "daily bonus"}));
  ConnectAccount();
  TakeDailyBonus();
  WaitForNoPopup();
}

TEST_F(Sales, WhoConnectsAtOnceIsGreetedAllTheSame) {
  Start(Veteran({"social benefits", "daily wheel", "daily bonus"}));
  ConnectAccount();
  TakeDaysGifts();
}

TEST_F(Sales, WhoConnectsBeforeTheDaysWheelHasBeenFetchedGetsItAllTheSame) {
  Prepare(Veteran({"social benefits", "daily wheel", "daily bonus"}));
  server.Misbehave("packages/DAILY_FORTUNE_WHEEL", desk::Fault::Delay(12).Times(1));
  Start();
  ConnectAccount();
  TakeDaysGifts();
}

TEST_F(Sales, WhoConnectsAsTheDaysWheelComesUpGetsItAfterwards) {
  Start(Veteran({"social benefits", "daily wheel"}));
  ConnectAccount();
  Run(3);
  TakeDaysWheel();
  WaitForNoPopup();
}

TEST_F(Sales, NewsForWhoeverHasConnectedHaveTheirButtonAtOnce) {
  auto isConnected = [](desk::Player& player) { return !player["facebookID"].Text().empty(); };
  desk::AddSale(Prepare(Veteran({"social benefits"})),
                {.key = "friends", .lists = {"salesFeed"}, .cents = {499}, .isOffered = isConnected});
  Start();
  WaitForPopup("FB_INCENTIVE_POPUP");
  Tap("_facebookConnectButton");
  WaitFor("NewsButton");
}

TEST_F(Sales, WhoConnectsAtOnceStillGetsWhatTheContestsPay) {
  Prepare(Veteran({"social benefits", "league", "high rollers"}));
  desk::Owe(Player(), "league", Json::Object{{"rank", 9}, {"uniqID", 3}}, {});
  Json reward = Json::Object{{"rank", 3}, {"totalWin", 5000}, {"dailyReward", true}};
  desk::Owe(Player(), "celebs", reward, {desk::CoinsPrize(5000)});
  desk::Owe(Player(), "tournament", Json::Object{{"rank", 2}, {"prize", 5000}}, {desk::CoinsPrize(5000)});
  Start();
  auto wait = [] {
    auto waits = [](auto* name) { return PopupManager::CheckForPopupCountByName(name) == 1; };
    return waits("LEAGUE_SCORE") && waits("CELEB_LEAGUE_WINNER") && waits("TOURNAMENT_SCORE");
  };
  ConnectAccount(wait);
  WaitUntil("all again", wait);
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(Sales, PushedResultsReachTheirScreens) {
  Start();
  auto promise = [this] { return desk::PromisePrize(Player(), 5000); };
  casino->Push("send_league_score", Json::Object{{"leagueName", "Gold"}, {"totalWin", 5000}, {"uniqID", promise()}});
  WaitForPopup("LEAGUE_SCORE");
  Tap("_confirmButton");
  WaitForNoPopup();
  for (int rank : {1, 2}) {
    casino->Push("send_tournament_score",
                 Json::Object{{"isTournamentRoyal", true}, {"rank", rank}, {"totalWin", 5000}, {"uniqID", promise()}});
    WaitForPopup(rank == 1 ? "TOURNAMENT_ROYAL_WIN" : "TOURNAMENT_ROYAL_LOSE");
    Tap(OnTop("_closeButton"));
    WaitForNoPopup();
  }
  casino->Push("update_user_segment", Json::Object{{"value", "whale"}});
  casino->Push("send_cotd_score", Json::Object{{"totalWin", 5000}, {"uniqID", promise()}});
  WaitForPopup("CHAMPION_OF_THE_DAY_SCORE");
  Tap("GetButton");
  WaitForNoPopup();
  EXPECT_EQ(GameState::user->segment->value, "whale");
}

}  // namespace

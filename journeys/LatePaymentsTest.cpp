// Payments that are approved late, told twice, or told to a new installation: each is delivered once, whoever waits is
// told so, and no screen goes on selling what was paid.
#include "desk/game/Purchases.h"
#include "desk/game/Sales.h"
#include "engine/platform/OutsideServices.h"
#include "engine/platform/Preferences.h"
#include "engine/text/Text.h"
#include "engine/widgets/ScrollView.h"
#include "journeys/Journey.h"
#include "records/User.h"
#include "records/slots/FortuneWheelRecords.h"
#include "records/store/Catalogue.h"
#include "records/store/StoreAnswers.h"
#include "screens/Neighbours.h"
#include "selling/purchase/Buy.h"
#include "selling/purchase/IAPManager.h"
#include "selling/purchase/NewStoreItem.h"
#include "selling/purchase/PurchasePopup.h"
#include "shell/startup/GameManager.h"
#include "ui/PopupManager.h"

namespace {

// The purchases here mostly start straight from the store's methods, so a test decides by itself
// whether a selling screen is open when the approval comes.
class LatePayments : public Journey {
 protected:
  LatePayments() {
    for (auto* error : {"for restore", "excute_recipt", "Purchase Failed"}) Provoke(error);
    mayLosePushes = true;
  }
  void BuyPackage(int index = 0) {
    auto package = GameManager::iAPManager->iAPstore->coinsPackage[index];
    // The package is captured by value, so the purchase keeps it after this method has returned.
    Buy({.start = [package](IAPManager& store) { return store.buyStoreCoins(package); }});
  }
  static void BuyWheel() {
    Buy({.start = [](IAPManager& store) {
      auto wheel = Shared<objectLogic::WOF>::New();
      wheel->wheelType = 1;
      return store.buyWOF(wheel);
    }});
  }
  // Leaves the purchase pending and only puts its message away. A test can then go on playing
  // until the approval arrives.
  void ReadThatItIsPending() {
    WaitFor("_troubleSign", 200);
    EXPECT_THAT(game.Read("ErrorText"), testing::StartsWith("Your Purchase is pending"));
    Tap("PurchasePopupObject/Button");
    // The message may take a moment to leave or be gone at once. As long as it stands, its text
    // must not turn into another one.
    if (auto text = World::Find("ErrorText")) EXPECT_THAT(text->Get<Text>()->Value(), testing::StartsWith("Your"));
    WaitUntil("the message has gone", [] { return !PurchasePopup::OnScreen(); });
  }
  // `seconds` has to cover what is left until the approval, so callers with a longer wait ahead
  // pass 90 or 120.
  void CollectSummary(double seconds = 60) {
    WaitFor("collect", seconds);
    Run(4.5);
    Tap("collect");
    WaitUntil("the summary has gone", [] { return !PurchasePopup::OnScreen(); });
  }
  void ComeBackLater() {
    // One second more than ten minutes. After such a break the game goes through its start to the
    // lobby again.
    TakeBreak(601);
    WaitForLobby();
    Run(8);
  }
  static bool IsAllConfirmed() {
    // A product keeps its receipt from the payment until the game confirms it, so one that is left
    // means a payment still open. An empty list of products passes as well.
    return std::ranges::all_of(StoreService::Get().Products(), &std::string::empty, &StoreProduct::receipt);
  }
};

// One place that sells something. An empty `way` means that the offer stands on a machine's screen
// and not behind a button in the lobby, and `price` is the button that buys.
struct Offer {
  const char* name;
  std::set<std::string> switches;
  const char *way, *price;
  std::function<void(desk::Player&)> prepare = [](auto&) {};
  // When false, the test does not try a second purchase while the first is pending.
  bool isSoldOnce = true;
  friend void PrintTo(const Offer& offer, std::ostream* out) { *out << offer.name; }
};

class LateOffer : public LatePayments, public testing::WithParamInterface<Offer> {
 protected:
  // Can be called at any point: it does nothing if the price is already on the screen. Without a
  // way it just waits for the price to appear.
  void Open() {
    if (game.Shows(GetParam().price)) return;
    if (*GetParam().way) TapUntil(GetParam().way, [&] { return game.Shows(GetParam().price); });
    WaitFor(GetParam().price);
    Run(2);
  }
};

TEST_P(LateOffer, IsSoldOnceThoughItsPaymentIsApprovedLate) {
  auto& offer = GetParam();
  desk::AddSale(Prepare(Veteran(offer.switches)),
                {.key = "once", .lists = {"salesFeed"}, .cents = {499}, .isOneTime = true});
  // Changes the player before the start, so the first login already carries the state that makes
  // the offer appear.
  offer.prepare(Player());
  Start();
  if (!*offer.way) EnterMachine(1101);
  Open();
  SetDeskPurchases(DeskPurchase::Pay, {.secondsToApprove = 60});
  Tap(offer.price);
  ReadThatItIsPending();
  // The second tap must end in the same message and not begin another purchase, which the count
  // further down confirms.
  if (offer.isSoldOnce) {
    Run(2);
    Open();
    Tap(offer.price);
    ReadThatItIsPending();
  }
  Run(2);
  if (*offer.way) PopupManager::removeAllPopupAndCloseCurrent();  // the screen that hears of it is another one
  Run(2);
  Open();
  // The approval comes 60 seconds after the tap, some of which have passed, so 90 leave room to
  // spare.
  WaitUntil(
      "it is delivered", [&] { return Player()["centsPaid"].Int() > 0; }, 90);
  Run(6);
  // Not every offer ends in a summary, as some show their goods on their own screen.
  if (game.Shows("collect")) CollectSummary();
  Run(8);
  Look("delivered");
  EXPECT_FALSE(game.Shows(offer.price));
  // Holds for each offer: those sold once were tapped twice, the others only once.
  EXPECT_EQ(Player()["purchasesBegun"].Int(), 1);
  PopupManager::removeAllPopupAndCloseCurrent();
}
INSTANTIATE_TEST_SUITE_P(
    All, LateOffer,
    testing::Values(
        Offer{"Piggy", {}, "PiggyButton", "_unlockButton"},
        Offer{
            "Card", {}, "ScratchCardsButton/btn", "BuyButton", [](auto& player) { player["scratchCards"] = 0; }, false},
        Offer{"Upgrade",
              {},
              "ScratchCardsButton/btn",
              "BuyUpgradeButton",
              [](auto& player) {
                // With a card in hand that was bought before, the same button leads to the upgrade
                // and not to the card's price.
                player["scratchCards"] = 1;
                player["hasBoughtScratchCard"] = true;
              }},
        Offer{"ClassicCard",
              {"classic scratch"},
              "ScratchCardsButton/btn",
              "BuyButton",
              [](auto& player) { player["scratchCards"] = 0; }},
        Offer{"EndlessSale",
              {"endless sale"},
              "EndlessSaleSideButton/Button",
              "stage 1/card/_greenButton",
              [](auto& player) {
                player["endlessRound"] = desk::Now() / (3 * desk::Day);
                player["endlessStage"] = 1;
              }},
        Offer{"StoresCard",
              {},
              "CoinStoreButton",
              "StoreBonusScratchCard(Clone)/buyButton",
              [](auto& player) {
                player["storeCard"] = Json::Object{
                    {"ends", desk::Now() + desk::Hour}, {"scratches", 0}, {"used", 2}, {"won", Json::List(6)}};
              }},
        Offer{"SaleInTheFeed", {}, "NewsButton", "BuyButton0"},
        Offer{"FlashSale", {"rapid sale"}, "", "saleDynamicBtn"}),
    testing::PrintToStringParamName());

TEST_F(LatePayments, OfACollectionsEnvelopeAreAskedForOnce) {
  Start(Veteran({"no glossy", "collection offer"}));
  TapUntil("AlbumButton/btn", [] { return PopupManager::IsPopupDisplaying("OPEN_STAMPS_ALBUM"); });
  Tap("StampCollection_1/Button");
  SetDeskPurchases(DeskPurchase::Pay, {.secondsToApprove = 60});
  // The second round taps while the first payment is pending and must get the same message, with
  // one purchase begun in all.
  for (int time = 0; time < 2; ++time) {
    Tap("_purchaseButton");
    ReadThatItIsPending();
    Run(2);
  }
  EXPECT_EQ(Player()["purchasesBegun"].Int(), 1);
  PopupManager::removeAllPopupAndCloseCurrent();
}

// Whoever has left its offer meanwhile rubs a better card; whose card has gone finds another.
TEST_F(LatePayments, AnUpgradeCountsForTheCardThatIsShownAndElseBringsOne) {
  Prepare();
  Player()["scratchCards"] = 1;
  Player()["hasBoughtScratchCard"] = true;
  constexpr int Winner = 4;
  // The card is fixed so that it wins: 4 stands three times, once in each row, while 3 comes twice
  // and the rest once.
  Player()["openScratchCard"] =
      Json::Object{{"uniqID", "card-0"},
                   {"state", 0},
                   {"oddIndex", Winner},
                   {"board", Json::List{Json::List{Winner, 0, 1}, Json::List{3, Winner, 2}, Json::List{5, 3, Winner}}}};
  Start();
  auto open = [this] { TapUntil("ScratchCardsButton/btn", [&] { return game.Shows("BuyUpgradeButton"); }); };
  auto buyUpgrade = [&] {
    open();
    Run(2);
    SetDeskPurchases(DeskPurchase::Pay, {.secondsToApprove = 60});
    Tap("BuyUpgradeButton");
    // Three seconds before the approval, counted from the tap. The first use waits until then, so
    // the payment arrives while the card is being rubbed.
    const double end = Clock::Time() + 57;
    ReadThatItIsPending();
    Run(3);
    open();
    return end;
  };
  Run(buyUpgrade() - Clock::Time());
  Tap("CloseUpgradeButton");
  // Read after the offer is closed and before the card pays, so the difference is what the card
  // has won.
  const std::int64_t before = desk::Coins(Player());
  WaitFor("again", 60);
  Run(1.5);
  EXPECT_EQ(game.Read("_coinsAmountText"), ToText(desk::Coins(Player()) - before, "N0"));
  Tap("leave");
  Run(4);

  Player()["scratchCards"] = 1;
  Player()["hasBoughtScratchCard"] = true;
  // This time the offer is closed at once and the card is finished and left before the approval.
  // The upgrade finds no card, so it has to bring one, and the badge shows 1.
  buyUpgrade();
  Tap("CloseUpgradeButton");
  WaitFor("again", 60);
  Tap("leave");
  CollectSummary(90);
  WaitForText("ScratchCardsButton/badge/count", "1");
}

// Both of one product. The first is approved after the second purchase, or while it is still running.
class TwoPayments : public LatePayments, public testing::WithParamInterface<std::tuple<bool, double>> {};

// With 0 seconds the second payment is approved at once and overtakes the first; with 60 it comes
// after it. Each order runs with and without the payload, which makes four cases.
TEST_P(TwoPayments, AreDeliveredBothWhicheverComesFirst) {
  auto [forgetsPayload, secondsOfSecond] = GetParam();
  Start();
  auto before = desk::Coins(Player());
  SetDeskPurchases(DeskPurchase::Pay, {.secondsToApprove = 30, .forgetsPayload = forgetsPayload});
  BuyPackage();
  ReadThatItIsPending();
  SetDeskPurchases(DeskPurchase::Pay, {.secondsToApprove = secondsOfSecond, .forgetsPayload = forgetsPayload});
  BuyPackage();
  if (secondsOfSecond > 0) ReadThatItIsPending();
  CollectSummary();
  CollectSummary(120);
  // Both are the same product at 199 cents, so 398 proves that neither was taken for a repetition
  // of the other.
  EXPECT_EQ(Player()["centsPaid"].Int(), 2 * 199);
  EXPECT_GT(desk::Coins(Player()), before);
  EXPECT_TRUE(IsAllConfirmed());
}
INSTANTIATE_TEST_SUITE_P(All, TwoPayments, testing::Combine(testing::Bool(), testing::Values(0.0, 60.0)));

TEST_F(LatePayments, AreToldToANewInstallationUntilTheServerHasHeardOfThem) {
  Start();
  // The server refuses the receipt, so the game must leave it unconfirmed. Were it confirmed now,
  // nobody would tell of the payment again.
  server.Misbehave("payment/excute_recipt", desk::Fault::Refusal(500));
  SetDeskPurchases(DeskPurchase::Pay, {.forgetsPayload = true});
  BuyPackage();
  ReadThatItIsPending();
  EXPECT_FALSE(IsAllConfirmed());
  // Removes what the device remembers of the purchase. From here on only the platform's own list
  // of products still knows the receipt.
  for (auto* file : {"protected", "preferences.json"}) Files::Delete(Files::DataFolder() + file);
  server.Behave();
  ComeBackLater();
  CollectSummary();
  EXPECT_EQ(Player()["centsPaid"].Int(), 199);
  EXPECT_TRUE(IsAllConfirmed());
}

TEST_F(LatePayments, ThatWereApprovedInALongBreakShowWhatTheyBringAfterIt) {
  Start();
  // 400 seconds fall inside the break of 601, so the approval comes while the game is away.
  SetDeskPurchases(DeskPurchase::Pay, {.secondsToApprove = 400});
  BuyPackage();
  ReadThatItIsPending();
  TakeBreak(601);
  WaitForLobby();
  CollectSummary();
}

TEST_F(LatePayments, OfAGameThatWasGivenUpComeToTheOneThatIsKept) {
  Start(Veteran({"two-profiles"}));
  SetDeskPurchases(DeskPurchase::Pay, {.secondsToApprove = 60});
  BuyPackage();
  ReadThatItIsPending();
  neighbours::logInWithSocialNetwork();
  WaitForPopup("CHOOSE_PROFILE");
  Tap("socialCard/apply");
  WaitUntil("the other game", [] { return GameState::user->guid == 2002; });
  WaitForLobby();
  // Read after the change of games, so it is the balance of the game that is kept. The change has
  // to be over before the 60 seconds are.
  const std::int64_t before = desk::Coins(Player());
  CollectSummary(90);
  EXPECT_GT(desk::Coins(Player()), before);
  EXPECT_EQ(Player()["centsPaid"].Int(), 199);
  EXPECT_TRUE(IsAllConfirmed());
}

TEST_F(LatePayments, ThatAreToldTwiceCountOnce) {
  Start();
  SetDeskPurchases(DeskPurchase::Pay, {.tellsTwice = true});
  std::vector<StoreProduct> told;
  StoreService::Get().OnPaid.Add([&](const StoreProduct& payment) { told.push_back(payment); });
  BuyPackage();
  CollectSummary();
  EXPECT_EQ(told.size(), 2u);
  // A copy is raised because the listener above adds to `told` during the call. A reference into
  // the vector could be left dangling when it grows.
  StoreService::Get().OnPaid.Raise(StoreProduct(told[0]));
  Run(40);
  ComeBackLater();
  EXPECT_FALSE(PurchasePopup::OnScreen());
  // Three tellings, one of them after the summary, and a new login must still lead to a single
  // receipt at the server.
  EXPECT_EQ(server.Asked("payment/excute_recipt").size(), 1u);
}

TEST_F(LatePayments, ShowWhatTheyBringThoughTheirSellerHasGone) {
  Prepare();
  Player()["storeCard"] =
      Json::Object{{"ends", desk::Now() + desk::Hour}, {"scratches", 0}, {"used", 2}, {"won", Json::List(6)}};
  Start();
  SetDeskPurchases(DeskPurchase::Pay, {.secondsToApprove = 60});
  // Neither purchase is begun on a screen, so what was bought must make itself known: the card by
  // the words in the lobby, the wheel by its own popup.
  Buy({.start = [](IAPManager& store) {
    store.SetProductId(-1, "vora_199");
    return store.verifyPurchase(Shared<objectLogic::ScratchCardSaleObject>::New());
  }});
  ReadThatItIsPending();
  WaitForText("_storeTextComp", "BONUS\nREADY", 90);
  BuyWheel();
  ReadThatItIsPending();
  WaitForPopup("WHEEL_OF_PAYMENTS", 90);
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(LatePayments, ListWhatTheEndlessSaleHasSoldOnceItIsClosed) {
  Prepare(Veteran({"endless sale"}));
  Player()["endlessRound"] = desk::Now() / (3 * desk::Day);
  Player()["endlessStage"] = 4;
  Start();
  const std::int64_t before = desk::Coins(Player());
  TapUntil("EndlessSaleSideButton/Button", [&] { return game.Shows("stage 4/card/_greenButton"); });
  SetDeskPurchases(DeskPurchase::Pay, {.secondsToApprove = 60});
  Tap("stage 4/card/_greenButton");
  ReadThatItIsPending();
  Tap("_closeButton");
  WaitFor("collect", 90);
  Run(4.5);
  Look("endless sale");
  // The coins must match the balance since before the purchase; the goods that are not coins are
  // listed as items of their own.
  EXPECT_EQ(game.Read("MainRewardAmountText"), ToText(desk::Coins(Player()) - before, "N0"));
  EXPECT_EQ(World::Find("parentObject")->GetAllInChildren<NewStoreItem>().size(), 3u) << "a card, a boost, VIP points";
  CollectSummary();
}

TEST_F(LatePayments, AWheelIsNotOfferedAgainWhenItsAnswerComesAfterItHasTurned) {
  Start();
  // The connection is cut, so the phone never hears the answer and keeps the receipt to send
  // again.
  server.Misbehave("payment/excute_recipt", desk::Fault::CutOff());
  BuyWheel();
  ReadThatItIsPending();
  Player().Forget("bigWinWheels");  // it has turned, on another phone
  server.Behave();
  ComeBackLater();
  Run(10);
  EXPECT_FALSE(GameState::user->wheelOfFortune);
  EXPECT_FALSE(PurchasePopup::OnScreen());
}

TEST_F(LatePayments, AWheelIsNotOfferedAgainWhenItHasTurnedWhileItsAnswerTravelled) {
  Provoke("Event spin_wheel");
  Start();
  server.Misbehave("payment/excute_recipt", desk::Fault::CutOff());
  BuyWheel();
  ReadThatItIsPending();
  TakeBreak(601);
  WaitForLobby();
  ReadThatItIsPending();
  WaitFor("TheStarsWheel(Clone)/SpinBtn");
  server.Behave();
  // The next answer alone takes 2.6 seconds, which leaves time to turn the wheel while it travels.
  server.Misbehave("payment/excute_recipt", desk::Fault::Delay(2.6).Times(1));
  // Counted beforehand, so that the wait sees a new request and not one of the earlier ones.
  auto asked = server.Asked("payment/excute_recipt").size();
  WaitUntil(
      "the receipt goes again", [&] { return server.Asked("payment/excute_recipt").size() > asked; }, 60);
  Tap("TheStarsWheel(Clone)/SpinBtn");
  Run(10);
  EXPECT_FALSE(Player().Has("bigWinWheel"));
  EXPECT_FALSE(GameState::user->wheelOfFortune);
  PopupManager::removeAllPopupAndCloseCurrent();
}

// The wait for a parent's approval ends with the platform's silence, too.
struct SilentPlatform : StoreService {
  void Start(std::vector<StoreProduct> wanted, Action<bool, const std::string&> ready) override {
    products = std::move(wanted);
    // The products are filled in before `ready` is called, because the game may ask for them from
    // then on.
    for (auto& product : products) product.isAvailable = true, product.priceText = "$9.99";
    ready(true, "");
  }
  std::vector<StoreProduct> Products() const override { return products; }
  void Buy(const std::string& id, const std::string& payload) override {
    orders.push_back({.id = id, .receipt = "desk-receipt " + id + " 1", .payload = payload});
  }
  void Confirm(const std::string& receipt) override { confirmed.push_back(receipt); }
  std::vector<StoreProduct> products, orders;
  std::vector<std::string> confirmed;
};

TEST_F(LatePayments, APassIsNotPaidTwiceWhileThePlatformIsSilent) {
  auto platform = std::make_shared<SilentPlatform>();
  // Has to happen before the start, when the game sets up its store.
  StoreService::Replace(platform);
  Start(Veteran({"season"}));
  auto buy = [] { Buy({.start = [](IAPManager& store) { return store.buyVoraPass(0); }, .isSoldOnce = true}); };
  for (int tap = 0; tap < 2; ++tap) {
    buy();
    ReadThatItIsPending();
  }
  // An assertion that stops the test, since the first order is used right below.
  ASSERT_EQ(platform->orders.size(), 1u);
  platform->OnPaid.Raise(StoreProduct(platform->orders[0]));
  WaitForPopup("MISSIONS_ROYALE_POPUP");  // where it shows that it has come
  EXPECT_TRUE(Player()["season"]["hasPass"].Bool());
  EXPECT_EQ(Player()["centsPaid"].Int(), 999);
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(LatePayments, APassOfAnEarlierLoginClosesTheOfferThatIsUpWhenItIsApproved) {
  constexpr const char* OfferOfPass = "MISSIONS_ROYALE_VORA_PASS_POPUP";
  Start(Veteran({"season"}));
  // 601 seconds of break and 8 more leave at most 111 until the approval, well within the 200 that
  // are allowed for it.
  SetDeskPurchases(DeskPurchase::Pay, {.secondsToApprove = 720});
  Buy({.start = [](IAPManager& store) { return store.buyVoraPass(0); }, .isSoldOnce = true});
  ReadThatItIsPending();
  ComeBackLater();
  Tap("SeasonButton/btn");
  Run(5);
  // Back to the beginning of the ladder, so that the third tier can be tapped.
  World::Find("ladder")->Get<ScrollView>()->SetHorizontal(0);
  Tap("Tier_3/RewardButton");
  WaitForPopup(OfferOfPass);
  WaitUntil(
      "it is delivered", [&] { return Player()["season"]["hasPass"].Bool(); }, 200);
  Run(5);
  EXPECT_FALSE(PopupManager::IsPopupDisplaying(OfferOfPass));
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(LatePayments, OfASistersPhoneAreRefusedOnceAndLeftToHer) {
  auto platform = std::make_shared<SilentPlatform>();
  StoreService::Replace(platform);
  Start();
  // The payload names a purchase of another player. The server refuses it, and the game has to
  // remember this receipt beyond the next login.
  const StoreProduct hers{.id = "vora_499", .receipt = "desk-receipt vora_499 hers", .payload = "purchase-777-1"};
  platform->OnPaid.Raise(StoreProduct(hers));
  WaitFor("_troubleSign");
  Tap("PurchasePopupObject/Button");
  ComeBackLater();
  platform->OnPaid.Raise(StoreProduct(hers));
  Run(5);
  EXPECT_FALSE(PurchasePopup::OnScreen());
  EXPECT_EQ(server.Asked("payment/excute_recipt").size(), 1u);
  // Confirming would settle the payment with the platform, and her own phone would then have
  // nothing left to claim.
  EXPECT_TRUE(platform->confirmed.empty());
}

TEST_F(LatePayments, WhoThinksLongInThePlatformsDialogAndCancelsMayBuyAgain) {
  auto platform = std::make_shared<SilentPlatform>();
  StoreService::Replace(platform);
  Start();
  // `isSoldOnce` holds back a second purchase while one is pending, so the cancellation has to
  // lift that again.
  auto buy = [] { Buy({.start = &IAPManager::buyDailyFortuneWheelPremium, .isSoldOnce = true}); };
  buy();
  WaitFor("_troubleSign", 200);
  // The sign is already up when the platform speaks at last, so the message on the screen must
  // change from pending to an error.
  platform->OnFailed.Raise("vora_499", PurchaseFailure::Cancelled);
  EXPECT_THAT(game.Read("ErrorText"), testing::StartsWith("An error"));
  Tap("PurchasePopupObject/Button");
  buy();
  WaitUntil("the platform is asked again", [&] { return platform->orders.size() == 2; });
  platform->OnFailed.Raise("vora_499", PurchaseFailure::Cancelled);
  Tap("PurchasePopupObject/Button");
}

}  // namespace

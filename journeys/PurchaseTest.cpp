/*
 * Plays purchases through the whole game against a desk server and checks pop-ups, balances and
 * questions asked, so that a payment ends in its prizes exactly once. The usual course is to open
 * with one offer on sale, spoil an answer of the server, buy, collect the summary and compare the
 * balance with the one noted before. Errors that a journey brings about are named to Provoke
 * beforehand, and a fault is set before the question it is meant to hit. Where a payment or the
 * start of the store has to come late, a platform written here takes the place of StoreService.
 */
#include <filesystem>

#include "desk/game/Prizes.h"
#include "desk/game/Purchases.h"
#include "desk/game/Store.h"
#include "desk/game/slots/Dealer.h"
#include "engine/basics/Format.h"
#include "engine/platform/Preferences.h"
#include "engine/text/Text.h"
#include "journeys/Journey.h"
#include "network/socketProvidor.h"
#include "player/prizes/IconsManager.h"
#include "records/User.h"
#include "records/design/AppDesign.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/prizes/TaskIcons.h"
#include "records/store/Catalogue.h"
#include "records/store/PiggyBank.h"
#include "records/store/StoreAnswers.h"
#include "selling/purchase/Buy.h"
#include "selling/purchase/FeatureStoreCommands.h"
#include "selling/purchase/IAPManager.h"
#include "selling/purchase/KeptReceipts.h"
#include "selling/purchase/NewStoreItem.h"
#include "selling/purchase/PurchasePopup.h"
#include "services/playerSettings.h"
#include "shell/startup/GameManager.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"

namespace {

using namespace Vora::FeatureStore;
using enum PaymentStatus;
using testing::_;
using testing::ElementsAre;
using testing::Pair;

// The first design may name no products, and leave it to the documents of the player.
class LateDocuments : public Journey, public testing::WithParamInterface<bool> {};
INSTANTIATE_TEST_SUITE_P(StartWaitsForStore, LateDocuments, testing::Bool(), testing::PrintToStringParamName());

TEST_P(LateDocuments, ReachTheStoreAndThePictures) {
  for (const char* complaint : {"social/economy", "LOGIN", "getting manager", "IconsManager"}) Provoke(complaint);
  Prepare().OnDesign([](Json& design) {
    // An empty value takes the products out of the first design, so the store can only be ready
    // once they have come from elsewhere. With the parameter set, the timeouts are missing as
    // well.
    desk::At(design, "managerIAP") = Json();
    if (GetParam()) desk::At(design, "managerSettingsUnity/timeoutSettings") = Json();
  });
  // The first three questions fail and the next one is answered, so the wait for the store below
  // has a long limit.
  server.Misbehave("social/economy", desk::Fault::Refusal(500).Times(3));
  Start();
  WaitUntil(
      "the store", [] { return IAPManager::isStoreReady; }, 60);
  auto& icons = GameState::AppDesign->managerUnityTaskIcons->icons;
  auto hasPicture = [](auto& icon) {
    return bool(IconsManager::Instance->GetMissionSpriteByIDLocally(icon.id, icon.iconVar));
  };
  WaitUntil("all pictures", [&] { return std::ranges::all_of(icons, hasPicture); });
}

// Common ground of the journeys that buy. Open puts one offer on sale and notes the balance,
// BuyOffer collects in ends what each command reports, and ExpectDeliveredOnce compares with the
// note. A journey that starts without Open leaves _before at 0 and has to compare balances itself.
class Purchases : public Journey {
 protected:
  static constexpr int Offer = 9001, Coins = 1'500'000;

  Purchases() { Provoke("which no screen has named"); }  // they buy without a button
  void Open(std::set<std::string> switches = {}) {
    desk::SellStoreItem(Prepare(Veteran(switches)),
                        {.id = Offer, .name = "chest", .cents = 1999, .prizes = {desk::CoinsPrize(Coins)}});
    Start();
    // Read after Start, so that whatever the start does to the balance is already in it and only
    // the purchase makes a difference.
    _before = desk::Coins(Player());
  }
  // Returns before the purchase is over: the callback fills ends whenever the command reports,
  // which may be within the call or much later, and more than once. An id that is not on sale,
  // such as Offer + 1, plays a purchase that must fail.
  void BuyOffer(int id = Offer) {
    auto offer = Shared<StoreObject>::New();
    offer->storeItemId = id;
    New<PurchaseStoreItemCommand>()->With(offer).With([this](PaymentStatus end) { ends.push_back(end); }).Execute();
  }
  // The seconds are for the button to appear; waiting for the pop-up to go has its own limit.
  // Without that second wait, the next step could still find the old pop-up.
  void Leave(const std::string& button, double seconds = 15) {
    Tap(button, seconds);
    WaitUntil("the pop-up has gone", [] { return !PurchasePopup::OnScreen(); });
  }
  void CollectSummary() {
    WaitFor("collect", 60);
    // Gives the summary time to play before its picture is taken.
    // WhoCollectsEarlyReadsTheWholeSumToo taps without this pause.
    Run(4.5);
    Look("summary");
    Leave("collect");
  }
  void ExpectDeliveredOnce() {
    // Equality catches both errors: a balance that has grown by 0 means a lost prize, one that has
    // grown by 3,000,000 a prize paid twice.
    EXPECT_EQ(desk::Coins(Player()), _before + Coins);
    // A receipt still kept after the delivery would be asked for again, and a pause that stays
    // blocked would outlast the purchase.
    EXPECT_TRUE(KeptReceipts::Of(GameState::user->guid).empty());
    EXPECT_FALSE(GameManager::BlockPauseTimeOut);
    Run(3);  // the VIP points count up
    EXPECT_EQ(game.Read("_vipPointsAmountLabel"), ToText(Player()["vipPoints"].Int(), "N0"));
  }

  // In the order in which the commands report, not in which they began: a second purchase that is
  // turned away stands before the first that succeeds.
  std::vector<PaymentStatus> ends;

 private:
  std::int64_t _before = 0;
};

TEST_F(Purchases, OneAtATimeAndEachHearsItsOwnEnd) {
  Open();
  BuyOffer();
  BuyOffer();
  // Nothing has run since the second call, so its refusal must come from within BuyOffer itself,
  // while the first purchase is still open.
  EXPECT_THAT(ends, ElementsAre(failed));
  Run(1);
  Look("paying");
  CollectSummary();
  EXPECT_THAT(ends, ElementsAre(failed, succeded));
  ExpectDeliveredOnce();
}

TEST_F(Purchases, AFirstAnswerThatTakesLongIsWaitedForInSight) {
  Open();
  // Only the first question stays without an answer. The loading screen must be up meanwhile, and
  // the summary can only come from a question asked again.
  server.Misbehave("payment/verify_purchase_request", desk::Fault::Silence().Times(1));
  BuyOffer();
  Run(1.5);
  EXPECT_TRUE(game.Shows("LoadingScreen"));
  CollectSummary();
  ExpectDeliveredOnce();
}

TEST_F(Purchases, PrizesThatOvertakeTheAnswerWaitForTheSummary) {
  Open({"envelopes"});
  // Holds the answer back for 3 seconds, so that the prizes pushed below reach the game before it
  // does.
  server.Misbehave("payment/excute_recipt", desk::Fault::Delay(3));
  BuyOffer();
  // The balance on show is read only now, when the payment has reached the server, and must stay
  // the same until the summary is collected.
  WaitUntil("the server has paid", [&] { return !server.Asked("payment/excute_recipt").empty(); });
  auto before = ShownBalance();
  desk::SendPrizes(*casino, {desk::EnvelopePrize(2), Json::Object{{"giftType", 17}, {"amountOfItems", 1}}}, "test");
  WaitForPushes();
  Run(2);
  EXPECT_EQ(ShownBalance(), before);
  CollectSummary();
  // The prizes that were held back open pop-ups of their own after the summary, and both have to
  // be closed before the balance is compared.
  for (auto* button : {"WildGeniePopup(Clone)/CloseButton", "CloseButton"}) Tap(button);
  ExpectDeliveredOnce();
}

TEST_F(Purchases, WhoCollectsEarlyReadsTheWholeSumToo) {
  Open();
  BuyOffer();
  // Taps as soon as the button is there, without the pause of CollectSummary; the text must then
  // show the full 1,500,000 and not a number on its way up.
  Tap("collect");
  EXPECT_EQ(game.Read("MainRewardAmountText"), "1,500,000");
}

TEST_F(Purchases, ManyKindsOfPrizesStandInTwoRows) {
  auto addPrizes = [](desk::Purchase& purchase, desk::Player&) {
    using enum AvailablePrizes;
    // Eleven kinds, each as an entry of its own in the answer. They are written into the answer
    // only, the player on the desk gets nothing, which is why this journey compares no balance.
    for (auto kind : {FREESPINS, COLLECTABLE, MINI_GAMES_KEY, SWAP_TOKEN, GENIE_STAMP, SECONDARY_BAR, MAIN_BAR,
                      LUCKY_CLAW, JUICE, COOKIE, QUEST_POINTS})
      desk::Append(desk::At(purchase.answer, "availablePrizesData"),
                   Json::Object{{"giftType", int(kind)}, {"amountOfItems", 3}});
  };
  desk::SellStoreItem(Prepare(), {.id = Offer, .name = "chest", .cents = 1999, .deliver = addPrizes});
  Start();
  BuyOffer();
  WaitFor("collect");
  std::map<float, int> rows;
  // Counts tiles by their exact height, so tiles share a row only if their y is the same to the
  // last bit. Twelve are expected in two rows of six, one more than the eleven kinds added above.
  for (auto& tile : World::FindAll<NewStoreItem>()) ++rows[tile->GetPlace().WorldPosition().y];
  EXPECT_THAT(rows, ElementsAre(Pair(_, 6), Pair(_, 6)));
  CollectSummary();
}

TEST_F(Purchases, EveryFailureEndsOnceWithAMessage) {
  for (auto* error : {"Purchase Failed", "for restore", "misses important data"}) Provoke(error);
  Open();
  // The causes pile up, as none is taken back: Pay in the third row lifts the refusal of the
  // second, the answer of the fourth stays on, and the blocked payment comes last because nothing
  // here lifts it.
  std::pair<std::function<void()>, int> failures[] = {
      {[] { SetDeskPurchases(DeskPurchase::Cancel); }, Offer},
      {[] { SetDeskPurchases(DeskPurchase::Decline); }, Offer},
      {[] { SetDeskPurchases(DeskPurchase::Pay); }, Offer + 1},
      {[&] { server.On("payment/excute_recipt", [](auto&, auto&) {
               return Json::Object{{"status", "Succeded"}};
             }); },
       Offer},
      {[] { GameState::user->blockPayment = true; }, Offer}};
  for (auto& [cause, id] : failures) {
    cause();
    // Emptied for each cause, so that one end is expected each time and a second report of the
    // same purchase would show.
    ends.clear();
    BuyOffer(id);
    WaitFor("_troubleSign");
    if (id != Offer) Run(0.5), Look("failure");
    Leave("PurchasePopupObject/Button");
    EXPECT_THAT(ends, ElementsAre(failed));
    EXPECT_FALSE(GameManager::BlockPauseTimeOut);
  }
  // Five tries but four questions: one of the causes has to end the purchase before the server is
  // asked at all.
  EXPECT_EQ(server.Asked("payment/verify_purchase_request").size(), 4u);
}

// The parameter chooses the road: over the socket the question is called "excute_recipt",
// otherwise "payment/excute_recipt". The fault must be set on the name that is in use, or it hits
// nothing.
struct ReceiptsRoad : Purchases, testing::WithParamInterface<bool> {};

TEST_P(ReceiptsRoad, WhatTheServerMissedGoesAgainOnceTheLineIsGood) {
  for (auto* error : {"Purchase Failed", "excute_recipt"}) Provoke(error);
  Open(GetParam() ? std::set<std::string>{"buy by socket"} : std::set<std::string>{});
  // Has no count, so it refuses every question until Behave below.
  server.Misbehave(GetParam() ? "excute_recipt" : "payment/excute_recipt", desk::Fault::Refusal(400));
  BuyOffer();
  WaitFor("_troubleSign", 60);
  EXPECT_THAT(game.Read("ErrorText"), testing::HasSubstr("You’ll receive the items"));
  Leave("PurchasePopupObject/Button");
  Run(60);
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());  // it has failed again, and bothers nobody
  server.Behave();
  // Nobody has tapped or bought again: the receipt that was kept is sent once more by the game
  // itself, and brings its summary.
  CollectSummary();
  // Both ends come from the single BuyOffer. Its command reports the failure first, and reports
  // again when the late delivery succeeds.
  EXPECT_THAT(ends, ElementsAre(failed, succeded));
  ExpectDeliveredOnce();
}

INSTANTIATE_TEST_SUITE_P(BySocket, ReceiptsRoad, testing::Bool());

TEST_F(Purchases, WhatIsDeliveredLateLetsTheSpinShowItsWinFirst) {
  for (auto* error : {"Purchase Failed", "excute_recipt"}) Provoke(error);
  Open();
  server.Misbehave("payment/excute_recipt", desk::Fault::Refusal(400));
  BuyOffer();
  Leave("PurchasePopupObject/Button", 60);
  EnterMachine(1101);
  server.Behave();
  // The delay leaves room to start the spin while the receipt is under way, so that its answer
  // arrives in the middle of the win.
  server.Misbehave("payment/excute_recipt", desk::Fault::Delay(1.5));
  // Without this the wait below would be content with the questions that were refused earlier.
  server.ForgetAsked();
  WaitUntil(
      "the receipt is on its way", [&] { return !server.Asked("payment/excute_recipt").empty(); }, 60);
  desk::AskFor(Player(), "big win");
  Tap("SpinBtn");
  WaitForPopup("BIG_WIN");
  TapUntil("collect", [] { return !PopupManager::IsPopupDisplaying("BIG_WIN"); });  // the first ends the count
  WaitUntil("the purchase", [] { return bool(PurchasePopup::OnScreen()); });
  // The pop-up of the purchase may come only when the spin is over, so the check belongs right
  // after it appears.
  EXPECT_FALSE(neighbours::isSpinOn());
  CollectSummary();
  EXPECT_THAT(ends, ElementsAre(failed, succeded));
}

TEST_F(Purchases, OneThatWasOvertakenStillPaysWhatItShowed) {
  for (auto* error : {"Purchase Failed", "excute_recipt"}) Provoke(error);
  Start();
  auto before = desk::Coins(Player());
  auto& packages = GameManager::iAPManager->iAPstore->coinsPackage;  // with the coupon of a first purchase
  auto buy = [&](int index) {
    // The package is copied into the command, so each purchase keeps its own whatever index the
    // next call uses.
    Buy({.start = [package = packages[index]](IAPManager& store) { return store.buyStoreCoins(package); }});
  };
  // One refusal is for the receipt of the first purchase, the other for the same receipt when the
  // second purchase asks for it again.
  server.Misbehave("payment/excute_recipt", desk::Fault::Refusal(500).Times(2));
  buy(1);
  Leave("PurchasePopupObject/Button", 60);
  buy(0);  // which asks for the first once more
  Leave("PurchasePopupObject/Button", 60);
  buy(0);
  // Two summaries, one for each package paid. The sum at the end holds both packages once, though
  // buy was called three times.
  CollectSummary();
  CollectSummary();
  EXPECT_EQ(desk::Coins(Player()), before + packages[0]->voraCoins + packages[1]->voraCoins);
}

TEST_F(Purchases, WhoBuysWhileAReceiptIsAskedForUnseenGetsThatFirst) {
  for (auto* error : {"Purchase Failed", "excute_recipt"}) Provoke(error);
  Open();
  server.Misbehave("payment/excute_recipt", desk::Fault::Refusal(400).Times(4));
  BuyOffer();
  Leave("PurchasePopupObject/Button", 60);
  server.Misbehave("payment/excute_recipt", desk::Fault::Delay(4));
  // A fifth question lies beyond the four that could be refused. Its answer takes 4 seconds, and
  // the second BuyOffer falls into that gap.
  WaitUntil(
      "the receipt is on its way", [&] { return server.Asked("payment/excute_recipt").size() > 4; }, 60);
  BuyOffer();
  CollectSummary();
  // The first purchase fails, the second is turned away because a receipt is still open, and then
  // the first succeeds after all. One payment, so the offer is delivered once.
  EXPECT_THAT(ends, ElementsAre(failed, failed, succeded));
  ExpectDeliveredOnce();
}

TEST_F(Purchases, WhoWasToldToWaitGetsWhatIsPaidBeforePayingAgain) {
  for (auto* error : {"Purchase Failed", "excute_recipt"}) Provoke(error);
  Open();
  server.Misbehave("payment/excute_recipt", desk::Fault::Silence().Times(4));
  BuyOffer();
  Leave("PurchasePopupObject/Button", 60);
  BuyOffer();
  CollectSummary();
  EXPECT_THAT(ends, ElementsAre(failed, failed, succeded));
  // One question for two calls of BuyOffer: the second fetched what was already paid and began no
  // new payment.
  EXPECT_EQ(server.Asked("payment/verify_purchase_request").size(), 1u);
  ExpectDeliveredOnce();
}

TEST_F(Purchases, WhatIsPaidAcrossANewLoginIsRestored) {
  Provoke("for restore");
  Open();
  BuyOffer();
  WaitFor("DeskStore(Clone)");
  // Sets the store up anew while the payment window is still open, as a new login does. The
  // command that was waiting ends with failed.
  IAPManager::InitStoreHttp(GameManager::iAPManager->iAPstore);
  EXPECT_THAT(ends, ElementsAre(failed));
  CollectSummary();
  // Still a single end: the delivery comes by way of the restored payment, and the command that
  // had begun it hears nothing more.
  EXPECT_THAT(ends, ElementsAre(failed));
  ExpectDeliveredOnce();
}

TEST_F(Purchases, ASummaryThatALongBreakHasClosedComesAgain) {
  Open();
  BuyOffer();
  WaitFor("collect");
  // The summary is on screen but not collected when the break begins. After the lobby is back it
  // must come once more, and the prizes must still count once.
  TakeBreak(601);
  WaitForLobby();
  CollectSummary();
  ExpectDeliveredOnce();
}

// Holds a payment of the last run, and hands it over at every start until it is confirmed.
struct PlatformWithPayment : StoreService {
  void Start(std::vector<StoreProduct> wanted, Action<bool, const std::string&> ready) override {
    products = std::move(wanted);
    for (auto& product : products) product.isAvailable = true;
    ready(true, "");
    // Raised after ready, so the products are known when the payment arrives. It carries no
    // payload, only a receipt that ends in the id of its purchase.
    if (!isConfirmed) OnPaid.Raise({.id = "vora_499", .isAvailable = true, .receipt = "desk-receipt vora_499 second"});
  }
  std::vector<StoreProduct> Products() const override { return products; }
  void Buy(const std::string&, const std::string&) override {}
  void Confirm(const std::string&) override { isConfirmed = true; }
  std::vector<StoreProduct> products;
  bool isConfirmed = false;
};

TEST_F(Purchases, WhatTheLastRunLeftIsDeliveredOnce) {
  Provoke("for restore");
  Prepare();
  Player()["piggy"] = 1'000'000;
  Player()["packagesBought"] = 1;  // no coupon any more
  Player()["scratchCards"] = 0;
  // The desk must know both purchases before the receipts arrive: "first" is a scratch card whose
  // receipt was kept by the game, "second" a piggy bank that the platform still holds.
  desk::At(Player()["purchases"], "first/item/type") = "scratchCardRedesign";
  desk::At(Player()["purchases"], "second/item/type") = "buyPiggy";
  KeptReceipts::Keep({int(Player()["guid"].Int()), "vora_199", "first", "desk-receipt vora_199 first"});
  // Belongs to player 7, so it must neither be sent nor removed; the last line finds it still
  // there.
  KeptReceipts::Keep({7, "vora_199", "of another player", "desk-receipt vora_199 theirs"});
  // The payment names its product only, so the id that goes with it is stored here. It has to be
  // gone once the purchase is delivered.
  config::playerSettings::saveUserProdcutIdForRestore("vora_499", "second");
  StoreService::Replace(std::make_shared<PlatformWithPayment>());
  // Noted before Start, unlike in Open, because the start itself already delivers. The second
  // purchase is worth the coins for 499 cents plus the 1,000,000 in the bank.
  auto before = desk::Coins(Player()), sold = desk::CoinsFor(Player(), 499) + 1'000'000;
  Start();
  CollectSummary();
  Run(5);
  EXPECT_EQ(GameState::user->newScratchCardAmount, 1);
  EXPECT_FALSE(GameState::user->piggyBank->isMaxOut);
  EXPECT_FALSE(config::playerSettings::IsUserUniqIdForRestore("vora_499", "second"));
  TakeBreak(3600);
  WaitForText("MainRewardAmountText", ToText(sold, "N0"));  // no bank is open to show its coins
  Leave("collect");
  // One question for each of the two receipts: the break in between must not send the first again.
  EXPECT_EQ(server.Asked("payment/excute_recipt").size(), 2u);
  EXPECT_EQ(desk::Coins(Player()), before + sold);
  EXPECT_EQ(KeptReceipts::Of(7).size(), 1u);
}

TEST_F(Purchases, AnAnswerThatIsLostPaysOnceAndNoReceiptIsEverReadable) {
  for (auto* error : {"Purchase Failed", "excute_recipt"}) Provoke(error);
  // The hook holds its own share of the text, so it can go on writing even after this test has
  // returned.
  auto log = std::make_shared<std::string>();
  Console::AddHook([log](const std::string& text, const std::string& more, LogLevel) { *log += text + more; });
  Open();
  server.Misbehave("payment/excute_recipt", desk::Fault::CutOff());
  BuyOffer();
  WaitFor("_troubleSign", 120);
  EXPECT_THAT(NamesOfPopups(), ElementsAre("RESOTRE_PURCHASE"));
  ASSERT_EQ(KeptReceipts::Of(GameState::user->guid).size(), 1u);
  // Writes out what is still in memory; otherwise the search through the files could miss a
  // receipt that reaches the disk later.
  Preferences::Flush();
  for (auto& file : std::filesystem::recursive_directory_iterator(Files::DataFolder()))
    if (file.is_regular_file()) EXPECT_EQ(Files::Read(file.path()).find("desk-receipt"), std::string::npos) << file;
  server.Behave();
  TakeBreak(3600);
  CollectSummary();
  ExpectDeliveredOnce();
  // Shows that the hook did hear of the failed question. Without it an empty log would pass the
  // next line and prove nothing.
  EXPECT_NE(log->find("excute_recipt"), std::string::npos);
  EXPECT_EQ(log->find("desk-receipt"), std::string::npos);
}

// Payments wait for a parent's approval.
struct PatientPlatform : StoreService {
  void Start(std::vector<StoreProduct> wanted, Action<bool, const std::string&> ready) override {
    products = std::move(wanted);
    for (auto& product : products) product.isAvailable = true;
    ready(true, "");
  }
  std::vector<StoreProduct> Products() const override { return products; }
  // Only notes the payload and raises nothing, so a purchase hangs until the test calls Approve or
  // raises OnFailed.
  void Buy(const std::string& id, const std::string& payload) override { payloads.push_back(payload); }
  void Confirm(const std::string&) override { ++confirmed; }
  // Pays for the try that the payload belongs to, which need not be the latest one. The product is
  // fixed and matches the 1999 cents of Offer.
  void Approve(const std::string& payload) {
    OnPaid.Raise({.id = "vora_1999", .receipt = "desk-receipt vora_1999 " + payload, .payload = payload});
  }
  std::vector<StoreProduct> products;
  std::vector<std::string> payloads;
  int confirmed = 0;
};

TEST_F(Purchases, APaymentThatIsApprovedLateCountsThoughTheProductWasTriedAgain) {
  for (auto* error : {"Purchase Failed", "for restore", "There is no UniqID"}) Provoke(error);
  auto platform = std::make_shared<PatientPlatform>();
  StoreService::Replace(platform);
  Open();
  BuyOffer();
  // The platform never answers this try, so the message comes only when the game itself gives up;
  // hence the long limit.
  Leave("PurchasePopupObject/Button", 200);
  BuyOffer();
  WaitUntil("the platform is asked again", [&] { return platform->payloads.size() == 2; });
  // Names the product and no payload. It ends the second try, and must not take the first one with
  // it, which is approved next.
  platform->OnFailed.Raise("vora_1999", PurchaseFailure::Cancelled);
  Leave("PurchasePopupObject/Button");
  platform->Approve(platform->payloads[0]);
  // The payment has arrived but the server has not yet answered, and until then the platform must
  // keep it. After the summary it is confirmed exactly once.
  EXPECT_EQ(platform->confirmed, 0);
  CollectSummary();
  EXPECT_EQ(platform->confirmed, 1);
  ExpectDeliveredOnce();
}

TEST_F(Purchases, APaymentThatIsApprovedWhileSomebodyElsePlaysWaitsForWhoPaid) {
  mayLosePushes = true;
  for (auto* error : {"Purchase Failed", "for restore"}) Provoke(error);
  auto platform = std::make_shared<PatientPlatform>();
  StoreService::Replace(platform);
  Open();
  BuyOffer();
  Leave("PurchasePopupObject/Button", 200);
  // A copy of the buyer as the desk knows them, put back below when it is their turn again. The
  // breaks make the game log in anew, and so notice who is playing.
  auto buyer = Player();
  casino->HandOver(Veteran());
  TakeBreak(601);
  WaitForLobby();
  platform->Approve(platform->payloads[0]);
  EXPECT_EQ(platform->confirmed, 0);
  Run(5);
  // While another player is logged in, the receipt may not even be asked for, or the prizes would
  // go to whoever plays.
  EXPECT_THAT(server.Asked("payment/excute_recipt"), testing::IsEmpty());
  Player() = buyer;
  TakeBreak(601);
  WaitForLobby();
  CollectSummary();
  ExpectDeliveredOnce();
}

TEST_F(Purchases, AReceiptIsConfirmedOnlyAfterTheServersVerdictThoughItCannotBeStored) {
  Provoke("protected");
  Open();
  for (std::string file : {"protected", "protected.copy"}) {
    std::filesystem::remove(Files::DataFolder() + file);
    // A folder where the file should be makes storing fail, and the one inside it keeps the first
    // from being removed as an empty folder.
    std::filesystem::create_directories(Files::DataFolder() + file + "/in the way");
  }
  server.Misbehave("payment/excute_recipt", desk::Fault::Delay(3));
  auto isConfirmed = [] {
    // A product holds its receipt until the payment is confirmed, so no receipt on any product
    // means that everything is confirmed.
    return std::ranges::all_of(StoreService::Get().Products(), &std::string::empty, &StoreProduct::receipt);
  };
  BuyOffer();
  WaitUntil("the receipt is on its way", [&] { return !server.Asked("payment/excute_recipt").empty(); });
  // The server has the question but holds its verdict for 3 seconds. Confirming now would leave
  // the receipt nowhere, as it could not be stored either.
  EXPECT_FALSE(isConfirmed());
  CollectSummary();
  EXPECT_TRUE(isConfirmed());
  ExpectDeliveredOnce();
}

TEST_F(Purchases, TheReportOfARefusedReceiptSaysWhatTheAnswerSays) {
  Provoke("Purchase Failed");
  Open();
  server.On("payment/excute_recipt", [](auto&, auto&) {
    return Json::Object{{"status", "failed"}, {"type", "buyCoins"}, {"price", 4.99}, {"currency", "EUR"}};
  });
  auto package = GameManager::iAPManager->iAPstore->coinsPackage.front();
  Buy({.start = [package](IAPManager& store) { return store.buyStoreCoins(package); }});
  Leave("PurchasePopupObject/Button", 60);
  // Stops here if there was no report, since the next line reads the first one.
  ASSERT_EQ(server.Asked("payment/user_cancel_payment").size(), 1u);
  const Json report = server.Asked("payment/user_cancel_payment")[0].Record()["store_object"];
  EXPECT_EQ(report["type"].Text(), "buyCoins");
  EXPECT_EQ(report["currency"].Text(), "EUR");
}

TEST_F(Purchases, VipPointsAreCountedWithoutASummaryToo) {
  Start();
  auto before = GameState::user->level->vipPoints;
  Buy({.start = [](IAPManager& store) {
    // Starts at the verification, for a kind of purchase that brings no summary to collect, so the
    // points have to be counted from the answer alone.
    store.SetProductId(-1, "vora_199");
    return store.verifyPurchase(Shared<objectLogic::ScratchCardSaleObject>::New());
  }});
  WaitUntil("they are counted", [&] { return GameState::user->level->vipPoints > before; });
  EXPECT_EQ(GameState::user->level->vipPoints, Player()["vipPoints"].Int());
}

TEST_F(Purchases, TheFirstPunchBringsTheCard) {
  Start(Veteran({"punch card"}));
  // The player begins without a card, so the purchase has to create one before it can count the
  // first punch.
  GameState::user->punches = nullptr;
  auto package = GameManager::iAPManager->iAPstore->coinsPackage.front();
  Buy({.start = [package](IAPManager& store) { return store.buyStoreCoins(package); }});
  CollectSummary();
  WaitForPopup("PURCHASE_POPUP");
  EXPECT_EQ(GameState::user->punches->counter, 1);
}

// Starts at the fourth try, and knows one product.
struct ReluctantPlatform : StoreService {
  // Tries 1 to 3 report "busy" and the fourth succeeds. The products can be read at any time, even
  // before that.
  void Start(std::vector<StoreProduct>, Action<bool, const std::string&> ready) override { ready(++tries > 3, "busy"); }
  std::vector<StoreProduct> Products() const override {
    return {{.id = product, .isAvailable = true, .priceText = "2 kr"}};
  }
  void Buy(const std::string&, const std::string&) override {}
  void Confirm(const std::string&) override {}
  // Can be changed, so that a journey may choose the one product that its own sale needs.
  std::string product = "vora_199";
  int tries = 0;
};

TEST_F(Purchases, ThePlatformIsTriedEverLessOftenAndWhatItLacksLeavesTheStore) {
  for (auto* error : {"Failed to initialize the store", "No product of the platform"}) Provoke(error);
  Start();
  auto platform = std::make_shared<ReluctantPlatform>();
  StoreService::Replace(platform);
  auto catalogue = GameManager::iAPManager->iAPstore;
  // Clears what the platform of the start had found, so that a package available afterwards owes
  // it to the new one.
  for (auto& package : catalogue->coinsPackage) package->IAP->Available = false;
  IAPManager::InitStoreHttp(catalogue);
  // Three tries fall within 29 seconds and the fourth within the 2 after them, which ties the
  // growing pauses down from both sides.
  Run(29);
  EXPECT_EQ(platform->tries, 3);
  Run(2);
  EXPECT_FALSE(IAPManager::isStoreInitFailed);
  // Only the package of the one product that the platform knows is left, with the price text of
  // the platform.
  ASSERT_EQ(catalogue->coinsPackage.size(), 1u);
  EXPECT_EQ(catalogue->coinsPackage[0]->IAP->localizedPriceString, "2 kr");
}

TEST_F(Purchases, AnOpenStoreFollowsThePlatformThatStartsLate) {
  for (auto* error : {"Failed to initialize the store", "No product of the platform", "no products in list",
                      "Could not find IAP data"})
    Provoke(error);
  Prepare();
  StoreService::Replace(std::make_shared<ReluctantPlatform>());
  Start();
  Tap("CoinStoreButton");
  WaitForText("buyCoins 0/buyButton/label", "NOT AVAILABLE");
  // The store stays open throughout. The limit of 40 seconds covers the three failed tries, after
  // which the label has to change by itself.
  WaitForText("buyCoins 0/buyButton/label", "2 kr", 40);
  Tap("CoinStore_Modular(Clone)/closeButton");
}

TEST_F(Purchases, TheOpenSeasonFollowsItToo) {
  for (auto* error : {"Failed to initialize the store", "No product of the platform", "Could not find IAP data"})
    Provoke(error);
  Prepare(Veteran({"season"}));
  auto platform = std::make_shared<ReluctantPlatform>();
  platform->product = "vora_999";
  StoreService::Replace(platform);
  Start();
  // Taps again as long as the price is not on screen, as one tap may come too early.
  TapUntil("SeasonButton/btn", [&] { return game.Shows("VoraPassPriceText"); });
  WaitForText("VoraPassPriceText", "NOT AVAILABLE");
  WaitForText("VoraPassPriceText", "2 kr", 40);
  Tap("MissionsRoyalePopup(Clone)/CloseButton");
}

TEST_F(Purchases, AnAnniversarysSaleComesOnceThePlatformHasItsPrice) {
  for (auto* error : {"Failed to initialize the store", "No product of the platform", "No IAP Prices available"})
    Provoke(error);
  Prepare(Veteran({"milestones"}));
  // Counted in days: if today is day 20,000, the first was 19,993, which makes it the anniversary
  // after 7 days.
  Player()["firstDay"] = desk::Now() / desk::Day - 7;
  auto platform = std::make_shared<ReluctantPlatform>();
  platform->product = "vora_299";
  StoreService::Replace(platform);
  Start();
  WaitFor("(SALE) - days_7/wrapperObj", 60);
  Tap("closePopupBtn");
}

TEST_F(Purchases, OverTheSocketLostQuestionsAreAskedAgainAndCountOnce) {
  Provoke("excute_recipt");
  Open({"buy by socket"});
  // The purchase must not begin before the socket is connected, or the questions counted below
  // would not be those that were lost.
  WaitUntil("the first connection", [] { return socketAPI::socketProvidor::isConnected; });
  server.Misbehave("unity_verify_purchase_request", desk::Fault::Silence().Times(2));
  server.Misbehave("excute_recipt", desk::Fault::Silence().Times(1));
  BuyOffer();
  WaitFor("collect", 60);
  CollectSummary();
  // Two questions lost and one answered make 3, one lost and one answered make 2. Despite the
  // repeats there is one end and one delivery.
  EXPECT_EQ(server.Asked("unity_verify_purchase_request").size(), 3u);
  EXPECT_EQ(server.Asked("excute_recipt").size(), 2u);
  EXPECT_THAT(ends, ElementsAre(succeded));
  ExpectDeliveredOnce();
}

TEST_F(Purchases, TheSummaryKeepsEveryPrizeAndRoundsCents) {
  Start();
  auto answer =
      objectLogic::convertFromJSON<objectLogic::BuyIAPCompleteResponse>(R"({"USDPrice": 19.99, "availablePrizesData": [
      {"giftType": 22, "amountOfItems": 1}, {"giftType": 22, "amountOfItems": 4}, {"giftType": 6, "envelopeTypeId": 4},
      {"giftType": 24, "clientWheelId": 3, "amountOfItems": 2}, {"giftType": 24, "clientWheelId": 4, "amountOfItems": 1},
      {"giftType": 24, "clientWheelId": 3, "amountOfItems": 5}, {"giftType": 14, "amountOfGameKeys": 10}]})");
  // Amounts of the same kind add up: 1 and 4 cookies give 5, and wheel 3 gets 2 + 5 = 7 beside the
  // 1 of wheel 4. The price becomes points in cents and has to be rounded: in doubles 19.99 * 100
  // lies just below 1999, and cutting it off would give 1998.
  EXPECT_EQ(CreateAvailablePrizesRewardsDictionary(*answer), (RewardSummary{{Rewards::SingleEnvelope, {4}},
                                                                            {Rewards::SpinOfFortuneWheel, {3, 7, 4, 1}},
                                                                            {Rewards::Cookies, {0, 5}},
                                                                            {Rewards::MiniGamesKey, {0, 10}},
                                                                            {Rewards::VipPoints, {1999}}}));
}

}  // namespace

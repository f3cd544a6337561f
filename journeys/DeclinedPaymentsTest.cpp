// Whoever's payment is cancelled, declined or refused is where they were: the offer, its price and its button are
// there.
#include "desk/game/Prizes.h"
#include "desk/game/Purchases.h"
#include "engine/platform/OutsideServices.h"
#include "features/offers/mystery_box/MystBox.h"
#include "journeys/Journey.h"
#include "kit/OpenPopupCommand.h"
#include "records/User.h"
#include "records/sales/DynamicPopup.h"
#include "records/slots/FortuneWheelRecords.h"
#include "selling/sales/DynamicPopupTriggers.h"
#include "shell/startup/GameManager.h"
#include "ui/PopupManager.h"

namespace {

// The using lines make these members public here, so the free functions and lambdas of the table
// below, which get nothing but a Declined&, can drive the journey.
struct Declined : Journey {
  using Journey::casino;
  using Journey::EnterMachine;
  using Journey::game;
  using Journey::Run;
  using Journey::Tap;
  using Journey::TapUntil;
  using Journey::WaitFor;
  using Journey::WaitForPopup;
  // Taps again and again until the popup is displayed, then gives it 3 more seconds to settle.
  // Both names are copied into the condition, which is asked anew after each tap.
  void Open(const char* way, const char* popup) {
    TapUntil(way, [=] { return PopupManager::IsPopupDisplaying(popup); });
    Run(3);
  }
};

// One way to sell something, as a row of the table at the end: how to get to the offer and where
// its price is. CanBeTriedAgain does the same with each row.
struct Seller {
  const char* name;
  std::set<std::string> switches;
  // The path of the button with the price. It is tapped to buy, and its text is read to see that
  // the price has stayed as it was.
  const char* price;
  std::function<void(Declined&)> open;
  // Changes the player's record before the game starts. The default does nothing, so that most
  // rows can leave it out.
  std::function<void(desk::Player&)> prepare = [](auto&) {};
  // GoogleTest finds this by the argument's type, and PrintToStringParamName makes the test's name
  // of what it prints. So each name must be unique and hold nothing but letters, digits and
  // underscores.
  friend void PrintTo(const Seller& seller, std::ostream* out) { *out << seller.name; }
};

void OpenCards(Declined& play) {
  play.TapUntil("ScratchCardsButton/btn", [&] { return play.game.Shows("BuyButton"); });
}

class DeclinedPayment : public Declined, public testing::WithParamInterface<Seller> {};

// Takes one offer through four failures, cancelled, declined, refused with 500 and answered with
// something broken, and then pays for it. The offer is opened just once, so each attempt starts
// from what the last one has left on the screen.
TEST_P(DeclinedPayment, CanBeTriedAgain) {
  for (auto* error : {"Purchase Failed", "for restore", "verify_purchase_request", "Error parsing JSON"})
    Provoke(error);
  auto& seller = GetParam();
  Prepare(Veteran(seller.switches));
  // This has to come between Prepare, which makes the player, and Start, so that the game's first
  // look at the record finds it changed.
  seller.prepare(Player());
  Start();
  seller.open(*this);
  WaitFor(seller.price);
  Run(1);
  // What is open and what it costs before the first attempt. Every failure is measured against
  // these two, not against the one before it, so that small losses can't add up unseen.
  auto popups = NamesOfPopups();
  auto price = game.Read(seller.price);
  // Makes one attempt and answers whatever ends it. Cancelling and declining are answered on the
  // purchase popup itself, the default; a payment that the server refuses is answered on the
  // network error.
  auto fail = [&](const char* how, const char* answer = "PurchasePopupObject/Button") {
    Tap(seller.price);
    Tap(answer);
    Run(2);
    Look(how);
    EXPECT_EQ(NamesOfPopups(), popups) << how;
    EXPECT_EQ(game.Read(seller.price), price) << how;
  };
  SetDeskPurchases(DeskPurchase::Cancel);
  fail("cancelled");
  SetDeskPurchases(DeskPurchase::Decline);
  fail("declined");
  SetDeskPurchases(DeskPurchase::Pay);
  // The payment itself succeeds here and its verification fails. Each fault is good for one
  // request, so the second attempt meets the broken answer alone and the purchase after the loop
  // meets none.
  for (auto fault : {desk::Fault::Refusal(500), desk::Fault::Broken()}) {
    server.Misbehave("payment/verify_purchase_request", fault.Times(1));
    fail("refused", "NetworkErrorPopup(Clone)/panel/answer");
  }
  Tap(seller.price);
  // The button must not merely look as before, it must still sell: the server's own record has to
  // show the money.
  WaitUntil("it is paid", [&] { return Player()["centsPaid"].Int() > 0; });
  Run(8);
  PopupManager::removeAllPopupAndCloseCurrent();
}

// The payment is approved 30 seconds late. Meanwhile the player is free to go on, and what was
// bought is handed over once the approval is there.
TEST_F(Declined, OneThatWaitsForApprovalIsNotPaidTwice) {
  for (auto* error : {"Purchase Failed", "for restore"}) Provoke(error);
  Start(Veteran({"hot_sale"}));
  Tap("HotSaleButton");
  SetDeskPurchases(DeskPurchase::Pay, {.secondsToApprove = 30});
  Tap("BuyButton0");
  Tap("PurchasePopupObject/Button");
  // The limit of 10 seconds is well below the 30 that approval takes, so the popups have to close
  // without waiting for it.
  WaitForNoPopup(10);
  // Nothing is tapped to buy a second time. The 60 seconds leave room for the rest of the 30 and
  // for the reward to appear.
  Tap("collect", 60);
}

// Each row gives its name, the switches that the veteran has on, the button with the price and the
// way to it. A way ends where that button can be seen or is about to be, since the test then waits
// for it.
INSTANTIATE_TEST_SUITE_P(
    All, DeclinedPayment,
    testing::Values(
        Seller{"Sale", {"hot_sale"}, "BuyButton0", [](auto& play) { play.Tap("HotSaleButton"); }},
        Seller{"OlderSale",
               {"lobby_special"},
               "BuyButton0",
               [](auto&) {
                 GameManager::DynamicPopup->changeOfShowBackToLobby = -1;
                 DynamicPopupTriggers::ShowBackToLobbySale();
               }},
        Seller{"SaleWithCards",
               {"top_up"},
               "BuyButton1",
               [](auto& play) {
                 // This offer is triggered from within a machine, so one has to be open first.
                 play.EnterMachine(1101);
                 DynamicPopupTriggers::ShowAlmostOutOfCoins();
               }},
        Seller{"SaleInTheFeed",
               {"news feed"},
               "BuyButton0",
               [](auto& play) { play.Open("NewsButton", "NEWS_FEED_POPUP"); }},
        Seller{"FlashSale", {"rapid sale"}, "saleDynamicBtn", [](auto& play) { play.EnterMachine(1101); }},
        Seller{"EndlessSale",
               {"endless sale"},
               "stage 1/card/_greenButton",
               [](auto& play) { play.Open("EndlessSaleSideButton/Button", "ENDLESS_SALE_POPUP"); },
               [](auto& player) {
                 // The number of whole three-day rounds so far, as a whole number: on day 10 it is
                 // 10 / 3 = 3. The record thus belongs to the round that is running now.
                 player["endlessRound"] = desk::Now() / (3 * desk::Day);
                 // It has to agree with the path above, whose button is on the card of stage 1.
                 player["endlessStage"] = 1;
               }},
        Seller{"Piggy", {}, "_unlockButton", [](auto& play) { play.Open("PiggyButton", "PIGGY_BANK"); }},
        Seller{"Card", {}, "BuyButton", &OpenCards, [](auto& player) { player["scratchCards"] = 0; }},
        Seller{"ClassicCard",
               {"classic scratch"},
               "BuyButton",
               &OpenCards,
               [](auto& player) { player["scratchCards"] = 0; }},
        Seller{"Pass",
               {"season"},
               "VoraPassButton",
               [](auto& play) { play.Open("SeasonButton/btn", "MISSIONS_ROYALE_POPUP"); }},
        Seller{"SwapTokens",
               {"season"},
               "PurchaseButton",
               [](auto& play) {
                 play.Open("SeasonButton/btn", "MISSIONS_ROYALE_POPUP");
                 // The button for this popup is on the one opened before it, so the order matters,
                 // and both are among the popups that must still be there after a failure.
                 play.Open("SwapTokensButton", "MISSIONS_ROYALE_SWAP_TOKENS_PURCHASE_POPUP");
               }},
        Seller{"Cookies",
               {"pets"},
               "_cookieShelf/mid/_purchaseButton",
               [](auto& play) {
                 play.Open("PetsSideButton/Button", "PETS_MAIN_SCREEN");
                 play.Open("_cookieSaleButton", "PETS_STORE_POPUP");
               }},
        Seller{"DailyWheel",
               {"daily wheel"},
               "SpinButtonAnimator/SpinButton",
               [](auto& play) {
                 // The free spin comes first: it is skipped, counted up and collected, and after
                 // that the same wheel offers a spin for money.
                 play.Tap("SkipButton");
                 play.WaitFor("TotalAmount");
                 play.Run(2.2);
                 play.Tap("board/CollectButton");
                 play.Run(4);
               }},
        Seller{"WonWheel",
               {},
               "SpinButtonAnimator/SpinButton",
               [](auto& play) {
                 desk::SendPrizes(*play.casino, {desk::WheelPrize(1)}, "gift");
                 play.WaitForPopup("SPIN_OF_FORTUNE_WHEEL_POPUP");
                 // This tap uses up the spin that was won. Fifteen seconds later the same button
                 // is the one with the price, which is why the row names it too.
                 play.Tap("SpinButtonAnimator/SpinButton");
                 play.Run(15);
               }},
        Seller{"OlderWheel",
               {},
               "SpinToWinBtn",
               [](auto&) {
                 // The popup is opened straight from its package, with a record made up here, so
                 // no offer from the server is needed.
                 auto wheel = std::make_shared<objectLogic::WOF>();
                 wheel->wheelType = 1;
                 OpenPopupFromPackage({.templateName = "prefab/WheelOfFortune/Prefabs/TheStarsWheel",
                                       .request = Popup::New()->WithName("WHEEL_OF_PAYMENTS")->WithData(wheel)});
               }},
        Seller{"Box",
               {},
               "MystBox_KingBox_1(Clone)/Button",
               [](auto&) {
                 MystBoxParent::Open(objectLogic::convertFromJSON<objectLogic::MystBoxItem>(
                     R"({"id": 1, "type": "buyMystBox", "enabled": true, "imgIndex": 2, "prizes": [0, 1, 2, 3]})"));
               }}),
    testing::PrintToStringParamName());

}  // namespace

/*
 * Plays the wheels from the player's side: a wheel comes up, is spun, stops where the server has
 * drawn, and tells its sum. Many tests break that path at one point, by a lost or late answer, a
 * refusal or a long absence, and check that the wheel returns and pays what it should. What the
 * player owns is changed on the server through Player(), and what the login is to find there must
 * be set between Prepare and Start. Sums are checked by comparing the server's coins with the text
 * on the screen. A break of 601 seconds brings a new login, while a visit to a machine brings the
 * player home within the same session.
 */
#include "desk/game/Prizes.h"
#include "desk/game/Purchases.h"
#include "desk/game/Wallet.h"
#include "engine/platform/OutsideServices.h"
#include "engine/widgets/Aim.h"
#include "features/wheels/WheelRings.h"
#include "journeys/Journey.h"
#include "kit/OpenPopupCommand.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/slots/FortuneWheelRecords.h"
#include "records/wheels/WheelRecords.h"
#include "selling/sales/SaleCommands.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

namespace {

// Holds the steps that the tests share. Each helper expects the screen that the one before it
// leaves: a spin is followed by its summary, and the summary of a free spin by the offer of a
// bought one.
class Wheels : public Journey {
 protected:
  void WinTheWheelOfPayments() {
    Start(Veteran({"hot_sale", "wheel of payments"}));
    BuyFromLargeSale();
  }
  // Ends with the tap that collects the purchase; the wheel of payments comes after that, so
  // callers go on with its button.
  void BuyFromLargeSale() {
    Tap("HotSaleButton");
    Tap("BuyButton2");
    WaitFor("collect");
    Run(4.5);
    Tap("collect");
  }

  // The wedges that stand upright are those that the server has drawn.
  void ExpectStopOnServersWedges() {
    Run(5.8);
    auto turn = [] { return World::Find("outer0")->place.WorldRotation(); };
    // Starts from a value that can't equal the present angle, so the loop runs at least once. It
    // notes the angle, waits 0.2 seconds and compares: 40 and then 65 goes on, 65 and 65 ends it.
    for (float seen = turn() + 1; turn() != seen; Run(0.2)) seen = turn();  // a late answer keeps it turning
    Look("stopped");
    const auto& won = Player()["lastWheelWin"].Elements();
    // A failed ASSERT leaves only this helper, not the test that called it.
    ASSERT_FALSE(won.empty());
    for (size_t ring = 0; ring < won.size(); ++ring) {
      // Ring 1 with index 4 gives the object "middle4". The rings come in the order from the
      // outside in, and there can be no more than three.
      auto wedge = World::Find(std::array{"outer", "middle", "inner"}[ring] +
                               std::to_string(won[ring]["wheelData"]["index"].Int()));
      // The remainder is taken to the nearest full turn, so 359.8 degrees counts as -0.2 and
      // passes, just as 0.2 does.
      EXPECT_NEAR(std::remainder(wedge->place.WorldRotation(), 360), 0, 0.5) << "ring " << ring;
    }
  }
  void CollectSummary() {
    WaitFor("TotalAmount");
    Run(2.2);
    Look("summary");
    Tap("board/CollectButton");
  }
  void BuyPremiumSpin() {
    Run(4);
    Tap("SpinButtonAnimator/SpinButton");
    Run(5);
    Look("bought");
  }
  // Another spin for money is on offer; the next wheel that was won shows once the player comes home.
  void LetOfferGoAndComeHome() {
    Tap("parentObj/CloseButton");
    Tap("panel/CancelButton");
    WaitForNoPopup();
    EnterMachine(1101);
    LeaveMachine();
    WaitForPopup("SPIN_OF_FORTUNE_WHEEL_POPUP");
  }
  void SpinAndCollectAfterALongBreak() {
    Tap("SpinButtonAnimator/SpinButton");
    Run(3);
    // Leaves while the wheel still turns. The server has its answer already, so the new session
    // must show the sum without another spin.
    TakeBreak(601);
    WaitForLobby();
    CollectSummary();
    WaitForNoPopup();
  }
};

// The second spin is paid for, but it must stop and be summed up in the same way as the free one.
TEST_F(Wheels, TheDailyWheelIsSpunFreeAndThenBought) {
  Start(Veteran({"daily wheel"}));
  WaitFor("SkipButton");
  Run(1.5);
  Look("free");
  Tap("SpinButtonAnimator/SpinButton");
  ExpectStopOnServersWedges();
  CollectSummary();
  BuyPremiumSpin();
  Tap("SpinButtonAnimator/SpinButton");
  ExpectStopOnServersWedges();
  CollectSummary();
  WaitForNoPopup();
}

TEST_F(Wheels, OnlyOneOfTwoOffersThePremiumSpin) {
  Start(Veteran({"daily wheel"}));
  Tap("SkipButton");
  CollectSummary();
  Tap("parentObj/CloseButton");
  Tap("panel/CancelButton");
  WaitForNoPopup();
  desk::SendPrizes(*casino, {desk::WheelPrize(1)}, "gift");
  Tap("SpinButtonAnimator/SpinButton");
  // The count on the wheel has gone down to 0, so the first gift is now being spun. The second
  // gift arrives during that turn.
  WaitUntil("its turn", [this] { return game.Read("amountOfSpins").ends_with("0"); });
  desk::SendPrizes(*casino, {desk::WheelPrize(1)}, "gift");  // the one that turns doesn't lead on to it
  WaitForNoPopup();
  Tap("WheelLeftBanner/_banner");
  Tap("SpinButtonAnimator/SpinButton");
  WaitForNoPopup();
  EXPECT_FALSE(game.Shows("WheelLeftBanner/_banner"));
}

TEST_F(Wheels, ASkipWaitsForTheAnswerAndLeavingIsAsked) {
  Start(Veteran({"daily wheel"}));
  // The skip is tapped before the server has answered, so the summary has to wait those 2 seconds
  // instead of showing an empty sum.
  server.Misbehave("vorastore/collect_daily_wheel", desk::Fault::Delay(2));
  Tap("SkipButton");
  CollectSummary();
  Tap("parentObj/CloseButton");
  Tap("panel/CancelButton");
  WaitForNoPopup();
}

TEST_F(Wheels, TheDailyWheelTellsItsSumAlsoAfterALongBreak) {
  Start(Veteran({"daily wheel"}));
  SpinAndCollectAfterALongBreak();
}

TEST_F(Wheels, ADailyWheelThatIsOnItsWayForLongCoversNothingButComes) {
  for (const char* loss : {"Error collecting DailyFortuneWheel -> ex: ", "ailed Downloading", "DAILY_FORTUNE_WHEEL"})
    Provoke(loss);
  Prepare(Veteran({"daily wheel"}));
  server.Misbehave("vorastore/get_daily_wheel", desk::Fault::Silence().Times(1));
  // The question is lost once and the package is refused nine times, so the game has to go on
  // trying for quite a while by itself.
  server.Misbehave("packages/DAILY_FORTUNE_WHEEL", desk::Fault::Refusal(500).Times(9));
  Start();
  auto hasCome = [] { return PopupManager::IsPopupDisplaying("DAILY_FORTUNE_WHEEL"); };
  for (int second = 0; !hasCome(); ++second) {
    Run(1);
    // Checked in each second until the wheel is there, for a cover that came only now and then
    // would escape a single look at the end.
    ASSERT_TRUE(TakesTouches() || hasCome()) << second;
  }
  Tap("SkipButton");
  CollectSummary();
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(Wheels, ABoughtDailySpinThatIsLeftWaitsOnTheWayHome) {
  Start(Veteran({"daily wheel"}));
  Tap("SkipButton");
  CollectSummary();
  BuyPremiumSpin();
  Tap("parentObj/CloseButton");
  Tap("panel/CancelButton");
  WaitForNoPopup();
  // The spin is already paid for. Coming home from a machine must bring the wheel back ready to
  // spin, with no second purchase.
  EnterMachine(1101);
  LeaveMachine();
  Tap("SpinButtonAnimator/SpinButton");
  CollectSummary();
  WaitForNoPopup();
}

TEST_F(Wheels, TheDayThatIsShownCountsAlsoAfterMidnight) {
  // Moves the clock to 14 seconds before midnight. At 20:00:00 there are 14,400 seconds left,
  // 14,386 of them pass, and it is 23:59:46.
  game.Time().Pass(static_cast<double>(desk::Day - desk::Now() % desk::Day) / desk::Second - 14);
  Prepare(Veteran({"daily wheel"}));
  // Yesterday's wheel was collected with day 4, which makes today's show DAY 6. Collected just
  // after midnight, it must still count as that day, so the next login shows DAY 7.
  Player()["dailyWheel"] =
      Json::Object{{"date", desk::Now() / desk::Day - 1}, {"day", 4}, {"isDailyWheelCollected", true}};
  Start();
  WaitForText("currentDayText", "DAY 6");
  // The time of day drops from almost a full day to nearly nothing, so being under an hour means
  // that midnight has passed.
  WaitUntil("midnight", [] { return desk::Now() % desk::Day < desk::Hour; });
  Tap("SkipButton");
  CollectSummary();
  Run(1);
  TakeBreak(601);
  WaitForText("currentDayText", "DAY 7");
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(Wheels, ASpinThatFailsIsOfferedAgainOnTheWayHome) {
  Start(Veteran({"daily wheel"}));
  Provoke("Error collecting DailyFortuneWheel -> ex: ");
  server.Misbehave("vorastore/collect_daily_wheel", desk::Fault::Refusal(500).Times(1));
  Tap("SpinButtonAnimator/SpinButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
  EnterMachine(1101);
  LeaveMachine();
  Tap("SkipButton");
  CollectSummary();
  Run(1);
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(Wheels, AFailedRequestCostsNoSpin) {
  Start(Veteran({"daily wheel"}));
  Provoke("Error collecting DailyFortuneWheel -> ex: not now");
  // An answer that carries an error, not a broken connection. The spin was refused, so the daily
  // wheel must remain uncollected on the player's side.
  casino->On("vorastore/collect_daily_wheel", [](auto&, auto&) { return Json::Object{{"error", "not now"}}; });
  Tap("SpinButtonAnimator/SpinButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
  EXPECT_FALSE(GameState::user->dailyWheel->isDailyWheelCollected);
}

TEST_F(Wheels, AWonWheelThatIsRefusedSaysSoToWhoHasTappedAndElseGoesUntilThePlayerIsHome) {
  Start();
  Provoke("SpinOfFortuneService: OnCollectResponseError");
  Provoke("collect_wheel_of_fortune");
  // Two refusals for two turns. The first was tapped for and brings up the error; the second was
  // not, and its wheel goes away without a word until the player comes home.
  server.Misbehave("vorastore/collect_wheel_of_fortune", desk::Fault::Refusal(500).Times(2));
  desk::SendPrizes(*casino, {desk::WheelPrize(1)}, "gift");
  Tap("SpinButtonAnimator/SpinButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Tap("parentObj/CloseButton");
  WaitForNoPopup();
  desk::SendPrizes(*casino, {desk::WheelPrize(1)}, "gift");
  WaitForPopup("SPIN_OF_FORTUNE_WHEEL_POPUP");
  WaitForNoPopup();
  EnterMachine(1101);
  LeaveMachine();
  WaitForPopup("SPIN_OF_FORTUNE_WHEEL_POPUP");
  Tap("parentObj/CloseButton");
}

TEST_F(Wheels, AWonWheelPaysWhenItHasStoppedAndOffersThePremiumOne) {
  Start();
  auto before = ShownBalance();
  desk::SendPrizes(*casino, {desk::WheelPrize(1)}, "gift");
  WaitForPopup("SPIN_OF_FORTUNE_WHEEL_POPUP");
  Tap("SpinButtonAnimator/SpinButton");
  ExpectStopOnServersWedges();
  // The wheel stands still, but the balance shown must not have grown yet; the coins are added to
  // it afterwards.
  EXPECT_EQ(ShownBalance(), before);
  Run(3);
  BuyPremiumSpin();
  Tap("collect");
  Tap("SpinButtonAnimator/SpinButton");
  ExpectStopOnServersWedges();
  CollectSummary();
  WaitForNoPopup();
}

TEST_F(Wheels, AWheelThatIsWonTakesThePlaceOfOneThatIsOnOffer) {
  Start();
  desk::SendPrizes(*casino, {desk::WheelPrize(1)}, "gift");
  Tap("SpinButtonAnimator/SpinButton");
  // Time enough for the free turn to end and for the premium spin to be offered in its place.
  Run(14);
  desk::SendPrizes(*casino, {desk::WheelPrize(1)}, "gift");
  // Shows is asked first because the count isn't always on the screen. A count that ends with 1
  // means that the new wheel has replaced the offer, and so the button may carry no price.
  WaitUntil("a free spin", [this] { return game.Shows("amountOfSpins") && game.Read("amountOfSpins").ends_with("1"); });
  Run(2);
  EXPECT_EQ(game.Read("SpinButtonText"), "");
  Tap("parentObj/CloseButton");
  WaitForNoPopup();
  EnterMachine(1101);
  LeaveMachine();
  Run(3);
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty()) << "who has closed it unspun isn't asked again";
  Look("left_wheel");
  Tap("WheelLeftBanner/_banner");
  Tap("SpinButtonAnimator/SpinButton");
  Tap("parentObj/CloseButton");
  Tap("panel/CancelButton");
  WaitForNoPopup();
  EXPECT_FALSE(game.Shows("WheelLeftBanner/_banner"));
}

TEST_F(Wheels, AWheelThatIsWonWhileAnotherFailsToBePaidTakesItsPlaceToo) {
  Provoke("Purchase Failed");
  Start();
  desk::SendPrizes(*casino, {desk::WheelPrize(1)}, "gift");
  Tap("SpinButtonAnimator/SpinButton");
  Run(14);
  SetDeskPurchases(DeskPurchase::Decline);
  Tap("SpinButtonAnimator/SpinButton");
  // Sent while the purchase is still open. When it is declined, the free spin has to take over the
  // wheel instead of the old offer returning.
  desk::SendPrizes(*casino, {desk::WheelPrize(1)}, "gift");
  Tap("PurchasePopupObject/Button");
  WaitUntil("a free spin", [this] { return game.Shows("amountOfSpins") && game.Read("amountOfSpins").ends_with("1"); });
  Tap("parentObj/CloseButton");
  WaitForNoPopup();
}

TEST_F(Wheels, AWonWheelComesThoughItsAnswerIsLostAndOnTheWayHomeWhenASpinWasPaidFor) {
  Start();
  Provoke("get_all_wheels_of_fortune");
  Provoke("OpenWheelCommand");
  // The faults are lined up for two questions: None lets the first through, and the second is
  // refused. The wheel has to come all the same.
  for (auto fault : {desk::Fault::None(), desk::Fault::Refusal(500)})
    server.Misbehave("vorastore/get_all_wheels_of_fortune", fault.Times(1));
  desk::SendPrizes(*casino, {desk::WheelPrize(1)}, "gift");
  WaitForPopup("SPIN_OF_FORTUNE_WHEEL_POPUP");
  Tap("SpinButtonAnimator/SpinButton");
  Run(12);
  BuyPremiumSpin();
  Tap("collect");
  LetOfferGoAndComeHome();
  Tap("SpinButtonAnimator/SpinButton");
  CollectSummary();
  WaitForNoPopup();
}

TEST_F(Wheels, AWonWheelThatWaitsIsNotClearedByATapAndTellsItsSumAfterALongBreak) {
  Start();
  Tap("CoinStoreButton");
  WaitForPopup("OPEN_STORE");
  desk::SendPrizes(*casino, {desk::WheelPrize(2)}, "gift");
  Run(4);
  // Clears the way as a tap on something else would. The wheel that was won and waits behind the
  // store must survive that.
  MakeWayForTapped();
  SpinAndCollectAfterALongBreak();
}

TEST_F(Wheels, AnEnvelopeThatAWonWheelPaysIsOpenedAfterIt) {
  auto hasEnvelope = [&] {
    // Before the first turn this list may be empty, and then no prize has an envelope, so the loop
    // below spins at least once.
    auto& won = Player()["lastWheelWin"].Elements();
    return std::ranges::any_of(won, [](auto& prize) { return prize["EnvelopeData"].IsObject(); });
  };
  Start(Veteran({"envelopes"}));
  desk::SendPrizes(*casino, {desk::WheelPrize(2, 99)}, "gift");
  WaitForPopup("SPIN_OF_FORTUNE_WHEEL_POPUP");
  // Which prize comes is drawn by the server, so the number of turns isn't known beforehand. The
  // envelope must stay closed until the wheel itself is left.
  while (!hasEnvelope()) {
    Tap("SpinButtonAnimator/SpinButton");
    Tap("board/CollectButton", 30);
    Run(2);
  }
  Tap("parentObj/CloseButton");
  Tap("panel/CancelButton");
  WaitForPopup("OPEN_STAMPS_ENVELOPE");
  Tap("parentObj/CloseButton");
}

TEST_F(Wheels, ALargeSaleBringsTheWheelOfPayments) {
  WinTheWheelOfPayments();
  Tap("parent/SpinButton");
  Tap("great");
  WaitForNoPopup();
}

TEST_F(Wheels, APackageOfTheStoreMayBringTheWheelOfPaymentsToo) {
  Prepare();
  desk::OnPurchase(*casino, "*", [](desk::Purchase& purchase, desk::Player& player) {
    // The coins just bought become the prize of the wheel, on the server and in the answer alike.
    // The eight equal percents fill all of its wedges.
    auto coins = player["wheelOfPayments"] = purchase.answer["buycoins"];
    desk::At(purchase.answer, "wheelOfPayment") = Json::Object{{"wopPrize", coins}, {"percents", Json::List(8, 10)}};
  });
  Start();
  Tap("CoinStoreButton");
  Tap("buyCoins 0/buyButton");
  Tap("collect", 30);
  Tap("parent/SpinButton");
  Tap("great");
  WaitForNoPopup();
}

TEST_F(Wheels, WhoPutsTheGameAwayWhileItIsAskedFindsTheWheelOfPaymentsAllTheSame) {
  WinTheWheelOfPayments();
  // Leaves only after the server was asked, so that the answer falls into the break. With 60
  // seconds away the wheel still has to be there.
  WaitUntil("the question", [&] { return !server.Asked("spin_wheel_of_payment").empty(); });
  TakeBreak(60);
  Tap("parent/SpinButton");
  Tap("great");
  WaitForNoPopup();
}

TEST_F(Wheels, TheWheelOfPaymentsTellsItsSumAlsoAfterALongBreak) {
  WinTheWheelOfPayments();
  Tap("parent/SpinButton");
  Run(2);
  TakeBreak(601);
  WaitForLobby();
  Tap("parent/SpinButton");
  Tap("great");
  WaitForNoPopup();
}

TEST_F(Wheels, AWheelOfPaymentsWhoseAnswerIsLostIsToldThoughAnotherComesBeforeIt) {
  Provoke("");
  Start(Veteran({"hot_sale", "wheel of payments"}));
  server.Misbehave("spin_wheel_of_payment", desk::Fault::Broken().Times(1));
  const std::int64_t before = desk::Coins(Player());
  BuyFromLargeSale();
  Run(6);
  // What the first purchase has brought on the server, measured before the second one adds to it.
  // The first wheel's answer was broken, so its sum is told only after the new login, and must be
  // this one.
  const std::int64_t bought = desk::Coins(Player()) - before;
  BuyFromLargeSale();
  Tap("parent/SpinButton");
  Tap("great");
  WaitForNoPopup();
  TakeBreak(601);
  WaitForLobby();
  Tap("parent/SpinButton");
  WaitFor("great");
  EXPECT_EQ(game.Read("finalCoinsText"), ToText(bought, "N0")) << "and not the other one's";
  Tap("great");
  WaitForNoPopup();
}

TEST_F(Wheels, AnotherWheelOfTheSameNameDoesNotTellTheSumOfPayments) {
  Prepare();
  Player()["wheelOfPayments"] = 5'000'000;
  Start();
  Tap("parent/SpinButton");
  Run(2);
  // The older wheel goes by the same pop-up name as the wheel of payments. It is left unspun over
  // a second login, then played first; the turn that was cut short must still tell its own sum
  // afterwards.
  Player()["bigWinWheel"] = Json::Object{{"wheelType", 1}, {"wofMaxPrize", 700'000}};
  TakeBreak(601);
  WaitForLobby();
  WaitFor("SpinBtn");
  Run(3);
  TakeBreak(601);
  WaitForLobby();
  Tap("SpinBtn");
  Tap("EndPopupCollectBtn");
  Tap("parent/SpinButton");
  Tap("great");
  WaitForNoPopup();
}

TEST_F(Wheels, TheWheelOfPaymentsNamesItsCoinsAlsoWhereALateReceiptHasBroughtThem) {
  WinTheWheelOfPayments();
  WaitForPopup("WHEEL_OF_PAYMENTS");
  WaitUntil("its answer", [] { return Aim::Find("parent/SpinButton").Get<Button>()->IsInteractable(); });
  // Gives the game the server's balance, prize included, before the wheel is spun. The spin then
  // adds nothing new to it, yet the coins must still be named.
  New<SetVoraCoinsCommand>()->WithTotalVoraCoins(desk::Coins(Player())).Execute();
  Tap("parent/SpinButton");
  Tap("great");
  WaitFor("_coinAddedLabel");
  WaitForNoPopup();
}

TEST_F(Wheels, AWheelOfPaymentsWhoseAnswerIsLostLeavesTheNextItsOwn) {
  Provoke("");
  WinTheWheelOfPayments();
  server.Misbehave("spin_wheel_of_payment", desk::Fault::Silence().Times(1));
  WaitForPopup("WHEEL_OF_PAYMENTS");
  New<CheckForWheelOfPaymentsCommand>()->Execute();
  // Outlasts the silence. The first question has failed by then, and its failure must not take
  // away the wheel that the second one brought.
  Run(40);
  Tap("parent/SpinButton");
  Tap("great");
  WaitForNoPopup();
}

TEST_F(Wheels, AWheelOfPaymentsThatLacksWedgesPaysUnseen) {
  Prepare();
  Player()["wheelOfPayments"] = 5'000'000;
  // Six wedges instead of eight can't be drawn as a wheel. The prize must be paid on the server
  // without it, and no wheel may stay with the user.
  casino->OnLogin([](Json& answer, desk::Player&) { desk::At(answer, "user/WOP/percents") = Json::List(6, 10); });
  auto before = desk::Coins(Player());
  Start();
  WaitUntil("its coins", [&] { return desk::Coins(Player()) > before; });
  EXPECT_FALSE(GameState::user->WOP);
}

TEST_F(Wheels, NoOtherStoreItemMayTakeThePremiumSpinsId) {
  Start();
  desk::SellStoreItem(*casino, {.id = 2402, .name = "twin", .cents = 499});
  Json answer;
  // Selling the item is accepted; the clash of ids is noticed when the login is put together.
  EXPECT_THROW(casino->AddToLogin(answer), std::logic_error);
}

// For the wheel whose turns go through spin_wheel_of_fortune. It can be offered for money, as
// Offer does, or wait in the player's bigWinWheel, and then it is spun without being bought.
class OlderWheel : public Wheels {
 protected:
  void Offer() {
    auto offer = std::make_shared<objectLogic::WOF>();
    offer->wheelType = 1;
    offer->wofMaxPrize = 700'000;
    // Opens the wheel directly from its package, without the server having offered it, under the
    // name that the wheel of payments has too.
    OpenPopupFromPackage({.templateName = "prefab/WheelOfFortune/Prefabs/TheStarsWheel",
                          .request = Popup::New()->WithName("WHEEL_OF_PAYMENTS")->WithData(offer)});
    Run(1.5);
  }
};

TEST_F(OlderWheel, IsBoughtAndSpun) {
  Start();
  Offer();
  Tap("SpinToWinBtn");
  Tap("SpinBtn");
  Tap("EndPopupCollectBtn");
  WaitForNoPopup();
}

TEST_F(OlderWheel, IsSoldAgainAfterATurnWhoseAnswerGotLost) {
  Provoke("wheel");
  Provoke("nothing to give");
  Provoke("0-error");
  Start();
  server.Misbehave("spin_wheel_of_fortune", desk::Fault::Broken().Times(1));
  Offer();
  Tap("SpinToWinBtn");
  // The turn was bought once. Its first answer is broken, so the next wheel is spun without paying
  // again; the server has nothing left to give for that one, and it ends in an error as well. Only
  // then must the wheel be bought anew.
  for (int turn = 0; turn < 2; ++turn) {
    Tap("SpinBtn");
    Tap("NetworkErrorPopup(Clone)/panel/answer", 30);
    WaitForNoPopup();
    Offer();
  }
  Tap("SpinToWinBtn");
  Tap("SpinBtn");
  Tap("EndPopupCollectBtn");
  WaitForNoPopup();
}

TEST_F(OlderWheel, TellsItsSumAlsoAfterALongBreak) {
  Prepare();
  Player()["bigWinWheel"] = Json::Object{{"wheelType", 2}, {"wofMaxPrize", 700'000}};
  Start();
  Tap("SpinBtn");
  Run(2);
  TakeBreak(601);
  WaitForLobby();
  Tap("SpinBtn");
  Tap("EndPopupCollectBtn");
  WaitForNoPopup();
}

TEST_F(OlderWheel, TellsItsSumThoughLoginsHaveOvertakenItsAnswer) {
  mayLosePushes = true;
  Prepare();
  Player()["bigWinWheel"] = Json::Object{{"wheelType", 2}, {"wofMaxPrize", 700'000}};
  // So late that two logins happen first. The wheel is then spun again and must tell what the
  // delayed turn has paid, not start another one.
  server.Misbehave("spin_wheel_of_fortune", desk::Fault::Delay(30).Times(1));
  Start();
  auto before = desk::Coins(Player());
  Tap("SpinBtn");
  for (int login = 0; login < 2; ++login) {
    Run(2);
    TakeBreak(601);
    WaitForLobby();
    WaitFor("SpinBtn");
  }
  Tap("SpinBtn");
  WaitFor("EndPopupCollectBtn");
  EXPECT_EQ(game.Read("EndPopupTotalAmount"), ToText(desk::Coins(Player()) - before, "N0"));
  Tap("EndPopupCollectBtn");
  WaitForNoPopup();
}

TEST_F(OlderWheel, IsBackOnTheWayHomeAfterATurnThatWasRefused) {
  Provoke("wheel");
  Provoke("500-error");
  Prepare();
  Player()["bigWinWheel"] = Json::Object{{"wheelType", 2}, {"wofMaxPrize", 700'000}};
  Start();
  // A refused turn has paid nothing, so the wheel must wait in the lobby and can be spun in full
  // after the next machine.
  server.Misbehave("spin_wheel_of_fortune", desk::Fault::Refusal(500).Times(1));
  Tap("SpinBtn");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
  EnterMachine(1101);
  LeaveMachine();
  Tap("SpinBtn");
  Tap("EndPopupCollectBtn");
  WaitForNoPopup();
}

// By the same id, the server tells of the turn that it has paid.
TEST_F(OlderWheel, TellsOnTheWayHomeOfATurnWhoseAnswerWasLost) {
  Provoke("wheel");
  Provoke("0-error");
  Prepare();
  Player()["bigWinWheel"] = Json::Object{{"wheelType", 2}, {"wofMaxPrize", 700'000}};
  server.Misbehave("spin_wheel_of_fortune", desk::Fault::Broken().Times(1));
  Start();
  auto before = desk::Coins(Player());
  Tap("SpinBtn");
  Tap("NetworkErrorPopup(Clone)/panel/answer", 30);
  WaitForNoPopup();
  EnterMachine(1101);
  LeaveMachine();
  Tap("SpinBtn");
  WaitFor("EndPopupCollectBtn");
  // The server paid during the turn whose answer broke, so its gain since the start is the sum
  // that has to be shown now.
  EXPECT_EQ(game.Read("EndPopupTotalAmount"), ToText(desk::Coins(Player()) - before, "N0"));
  Tap("EndPopupCollectBtn");
  WaitForNoPopup();
}

TEST_F(Wheels, TheWheelOfPaymentsTellsOnTheWayHomeOfATurnWhoseAnswerWasLost) {
  Provoke("wheel");
  Provoke("0-error");
  Prepare();
  Player()["wheelOfPayments"] = 5'000'000;
  server.Misbehave("spin_wheel_of_payment", desk::Fault::Broken().Times(1));
  auto before = desk::Coins(Player());
  Start();
  // The coins on the server show that the turn was paid, although its answer never reached the
  // game.
  WaitUntil("its turn", [&] { return desk::Coins(Player()) > before; });
  WaitForNoPopup();
  EnterMachine(1101);
  LeaveMachine();
  Tap("parent/SpinButton");
  WaitFor("great");
  // The text counts the coins of the purchase and the win together. No purchase was made here, so
  // the 5,000,000 are added by hand: a win of 500,000 has to read as 5,500,000.
  EXPECT_EQ(game.Read("finalCoinsText"), ToText(5'000'000 + desk::Coins(Player()) - before, "N0"));
  Tap("great");
  WaitForNoPopup();
}

TEST_F(Wheels, TheOlderWheelsWaitInTheLobby) {
  Prepare();
  Player()["wheelOfPayments"] = 5'000'000;
  Player()["bigWinWheel"] = Json::Object{{"wheelType", 2}, {"wofMaxPrize", 700'000}};
  Start();
  for (int wheel = 0; wheel < 2; ++wheel) {
    WaitFor("stand");
    // The test doesn't rely on which wheel comes first. The object wheelImg tells them apart, and
    // each has its own buttons.
    bool isOfPayments = bool(World::Find("wheelImg"));
    Tap(isOfPayments ? "parent/SpinButton" : "SpinBtn");
    Run(6.5);
    Look("stopped");
    Tap(isOfPayments ? "great" : "EndPopupCollectBtn");
    Run(1);
  }
  // Both have been played, so neither may be left with the user to come up again.
  EXPECT_FALSE(GameState::user->WOP || GameState::user->wheelOfFortune);
}

}  // namespace

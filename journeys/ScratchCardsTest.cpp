/*
 * Plays scratch cards from the lobby button to a card's end, in a running game against a server
 * the tests can steer. Coins() and Player() tell the server's side, while game.Read, game.Shows
 * and ShownBalance tell the screen's, so a test can separate the moment a card is paid from the
 * moment its prize is told. What a test changes in the player before Start is there for the login
 * to find, and faults are laid on a request's path ahead of the step that should meet them. Two
 * popups are covered: SCRATCH_CARD_REDESIGN is paid when rubbing begins, SCRATCH_CARD when the
 * card is dealt.
 */
#include "desk/game/Prizes.h"
#include "desk/game/Store.h"
#include "engine/platform/OutsideServices.h"
#include "engine/platform/Preferences.h"
#include "features/scratch/ScratchCardManager.h"
#include "journeys/Journey.h"
#include "kit/DownloadSign.h"
#include "selling/purchase/Buy.h"
#include "ui/PopupManager.h"

namespace {

using desk::Json;

// Both kinds of card share the lobby button, the auto scratch button and the "again" and "leave"
// ending, so these helpers serve both and only the popup's name is passed in.
class ScratchCards : public Journey {
 protected:
  // Leaves the popup open and settled. A package that isn't stored costs a tap of its own to fetch
  // it, and the tap after the wait is the one that opens the card. When the package is stored
  // already, only that second tap is made.
  void Open(const char* popup) {
    auto sign = World::Find("ScratchCardsButton")->GetInChildren<DownloadSign>();
    if (!sign->IsStored()) Tap("ScratchCardsButton/btn");
    WaitUntil("the package is there", [&] { return sign->IsStored(); });
    Tap("ScratchCardsButton/btn");
    WaitForPopup(popup);
    Run(0.6);
  }
  // Strokes across, from the top down to this share of the cover.
  void Rub(const Object& cover, float share, int strokes) {
    // Strokes are laid out in the cover's own space and turned into screen places through a
    // throwaway object under BgImage, so they land on the cover wherever it is placed or scaled.
    Box box = cover.place.LocalBox();
    auto mark = Object::Make("finger", World::Find("BgImage"));
    auto onScreen = [&](float x, float y) {
      mark->place.SetWorldPosition(cover.place.LocalToWorld({x, y}));
      return game.ScreenPlaceOf(*mark);
    };
    for (int i = 0; i < strokes; ++i) {
      // Each stroke runs along the middle of its own band. A share of 0.3 in 2 strokes gives
      // heights 7.5% and 22.5% below the top, and 0.7 in 4 gives 8.75%, 26.25%, 43.75% and 61.25%.
      float y = box.max.y - box.Height() * share * (static_cast<float>(i) + 0.5f) / static_cast<float>(strokes);
      // The 45 at either side keeps the finger inside the cover's edges, so a cover has to be
      // wider than 90 for a stroke to run left to right.
      game.Drag(onScreen(box.min.x + 45, y), onScreen(box.max.x - 45, y));
    }
    mark->Destroy();
  }
  // The "again" button marks a finished card, whether it was rubbed by hand or scratched itself.
  // The pause lets the ending settle before amounts are read or buttons tapped.
  void WaitForEnd() {
    WaitFor("again");
    Run(1.2);
    Look("end");
  }
  // The server's balance, not the one on screen. It is an int64, so it suits balances up to about
  // 9.2e18.
  std::int64_t Coins() { return desk::Coins(Player()); }
};

TEST_F(ScratchCards, HeldOnesAreRubbedAndABoughtOneIsUpgraded) {
  Start();
  WaitFor("ScratchCardsButton/badge");
  EXPECT_EQ(game.Read("ScratchCardsButton/badge/count"), "2");
  // Taken before any rubbing, since the first strokes already get the card paid.
  auto before = Coins();
  Open("SCRATCH_CARD_REDESIGN");
  EXPECT_FALSE(game.Shows("CloseButton"));
  // Enough to start the card and have it paid, but too little to reveal it, which is what the next
  // checks rely on.
  Rub(*World::Find("ScratchEffect"), 0.3f, 2);
  WaitUntil("the first rub is paid", [&] { return Coins() > before; });
  Run(8);
  Look("rubbed");
  EXPECT_TRUE(game.Shows("AutoScratchBtn")) << "a rubbed card waits for the player";
  EXPECT_EQ(ShownBalance(), std::to_string(before)) << "the prize is a secret still";
  Rub(*World::Find("ScratchEffect"), 0.7f, 4);
  Run(1);
  Look("revealed");
  WaitForEnd();
  // The prize shown must be exactly what the server added, so a card paid twice would fail here.
  EXPECT_EQ(game.Read("_coinsAmountText"), ToText(Coins() - before, "N0"));
  EXPECT_EQ(game.Read("cardsLeft/count"), "1 LEFT");

  Tap("again");
  WaitForEnd();  // the second scratches itself
  EXPECT_FALSE(game.Shows("cardsLeft/count"));
  // Both held cards are used up by now, so this leads to the offer instead of a third card.
  Tap("again");
  WaitFor("BuyButton");
  Run(0.6);
  Look("offer");
  Tap("BuyButton");
  WaitFor("BuyUpgradeButton");
  Run(2);
  Look("upgrade");
  EXPECT_FALSE(game.Shows("AutoScratchBtn"));
  // Has to be read before the upgrade is paid, because the paid upgrade changes this very row.
  auto topPrize = game.Read("row1/_coinsText");
  Provoke("Purchase Failed");
  SetDeskPurchases(DeskPurchase::Decline);
  Tap("BuyUpgradeButton");
  Tap("PurchasePopupObject/Button");
  SetDeskPurchases(DeskPurchase::Pay);
  Tap("BuyUpgradeButton");  // it is still there, as is the card
  Tap("AutoScratchBtn");
  WaitForEnd();
  EXPECT_NE(game.Read("row1/_coinsText"), topPrize);
  Tap("leave");
  Run(4);
  EXPECT_EQ(Player()["scratchCards"].Int(), 0);
}

TEST_F(ScratchCards, WhoOwnsOneScratchesItThoughNoneAreSold) {
  // Rewrites the login's answer so that the list of redesigned cards for sale is empty. It must be
  // in place before Start, which is when the login happens.
  Prepare().OnLogin(
      [](Json& answer, desk::Player&) { desk::At(answer, "IAPManager/scratchCardRedesign") = Json::List(); });
  Provoke("can't buy scratch card");
  Player()["scratchCards"] = 1;
  Start();
  Open("SCRATCH_CARD_REDESIGN");
  Tap("AutoScratchBtn");
  WaitForEnd();
  // With the only card used and none for sale there is nothing to go on to, so an error popup
  // comes, and answering it must leave no popup behind.
  Tap("again");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
}

TEST_F(ScratchCards, RefusedReportsAndFetchesLeaveAWayOn) {
  Provoke("not now");
  Start();
  // A refusal inside a normal answer, unlike the failed or silent requests that Misbehave makes
  // elsewhere.
  auto refuse = [](const desk::Request&, desk::Player&) { return Json::Object{{"error", "not now"}}; };
  casino->On("scratchcard/collect_scratch_card", refuse);
  auto before = Coins();
  Open("SCRATCH_CARD_REDESIGN");
  Tap("AutoScratchBtn");
  WaitForEnd();
  EXPECT_GT(Coins(), before) << "the second report was sent all the same";
  // Laid only now, so that the first card could be fetched and the refusal meets the fetch for the
  // next one.
  casino->On("scratchcard/get_scratch_card_lobby", refuse);
  Tap("again");
  Tap("CloseButton");
  Run(4);
}

TEST_F(ScratchCards, ACardThatWasSeenIsNotDealtAgainThoughItsFirstReportIsLate) {
  Start();
  // Laid on the collect report alone, so the card plays to its end while the answers are still on
  // their way.
  server.Misbehave("scratchcard/collect_scratch_card", desk::Fault::Delay(14).Times(4));
  Open("SCRATCH_CARD_REDESIGN");
  auto before = Coins();
  Tap("AutoScratchBtn");
  WaitForEnd();
  EXPECT_FALSE(game.Shows("WaitingSign(Clone)")) << "nobody waits for a report";
  // The server has paid the first card though the screen doesn't know yet. The sum is kept to
  // recognise the moment the screen catches up, which must come before the second card is played.
  auto first = Coins() - before;
  Tap("again");
  Run(2);
  EXPECT_TRUE(game.Shows("LoadingScreen")) << "the next card can't be rubbed yet";
  WaitUntil("its coins have come", [&] { return ShownBalance() == std::to_string(before + first); });
  WaitForEnd();
  EXPECT_FALSE(game.Shows("cardsLeft/count"));
  Tap("leave");
  Run(4);
  EXPECT_EQ(Player()["scratchCards"].Int(), 0);
}

TEST_F(ScratchCards, ACardWhoseReportsAreLostIsPaidOnceTheLineIsGoodAgain) {
  Provoke("scratchcard/");
  Provoke("scratch card lobby data");
  Start();
  auto before = Coins();
  Open("SCRATCH_CARD_REDESIGN");
  // Silenced after the popup is open, so the card itself arrives and only the reports about it are
  // lost.
  for (auto* report : {"scratchcard/collect_scratch_card", "scratchcard/scratch_card_displayed"})
    server.Misbehave(report, desk::Fault::Silence());
  Tap("AutoScratchBtn");
  WaitForEnd();
  Tap("leave");
  Run(60);
  // A minute of lost reports pays nothing. The card is over and left by then, so the coins awaited
  // below can only come from a report that was kept and sent again.
  EXPECT_EQ(Coins(), before);
  server.Behave();
  WaitUntil(
      "its coins", [&] { return Coins() > before; }, 60);
}

TEST_F(ScratchCards, ACardWhoseReportsAreLostTakesNoneFromThePhonesNextPlayer) {
  Provoke("scratchcard/");
  Provoke("scratch card lobby data");
  Start();
  Open("SCRATCH_CARD_REDESIGN");
  for (auto* report : {"scratchcard/collect_scratch_card", "scratchcard/scratch_card_displayed"})
    server.Misbehave(report, desk::Fault::Silence());
  Tap("AutoScratchBtn");
  WaitForEnd();
  Tap("leave");
  // Another player takes over while the first one's report is still unsent. The line is mended
  // only after the new lobby is up, so a report sent late would fall into the new player's
  // session.
  casino->HandOver(Veteran());
  TakeBreak(601);
  WaitForLobby();
  server.Behave();
  Run(20);
  // Still two, as a leftover report charged to the new player would have used up a card.
  EXPECT_EQ(Player()["scratchCards"].Int(), 2);
}

TEST_F(ScratchCards, ACardWhoseAnswerIsLateKeepsItsSecretThoughTheGameIsPutAway) {
  Start();
  auto before = Coins();
  Open("SCRATCH_CARD_REDESIGN");
  server.Misbehave("scratchcard/collect_scratch_card", desk::Fault::Delay(4).Times(1));
  Tap("AutoScratchBtn");
  // The payment shows on the server while its answer is held back, and the game is put away in
  // that gap.
  WaitUntil("it is paid", [&] { return Coins() > before; });
  Game::Pause(true);
  EXPECT_FALSE(Preferences::Has(fmt::format("UntoldPrizes_{}", Player()["guid"].Int()))) << "the card itself tells it";
  Game::Pause(false);
  WaitForEnd();
  Tap("leave");
  WaitForNoPopup();
}

TEST_F(ScratchCards, ACardThatIsHalfRubbedWaitsForWhoComesBackAfterALongBreak) {
  Start();
  auto before = Coins();
  Open("SCRATCH_CARD_REDESIGN");
  Rub(*World::Find("ScratchEffect"), 0.3f, 2);
  WaitUntil("the first rub is paid", [&] { return Coins() > before; });
  // Gives a record of untold prizes the time to be written. Checked at once, its absence would
  // prove little.
  WaitForPushes();
  Run(1);
  EXPECT_FALSE(Preferences::Has(fmt::format("UntoldPrizes_{}", Player()["guid"].Int()))) << "the card itself tells it";
  // A break of 601 is long enough to bring a new login, as the second finish_login below confirms.
  TakeBreak(601);
  WaitUntil("the next login", [&] { return server.Asked("login/finish_login").size() == 2; });
  WaitForLobby();
  Open("SCRATCH_CARD_REDESIGN");
  Tap("AutoScratchBtn");
  WaitForEnd();
  // The balance from before the first rub still fits, so the card that came back is the same one
  // and wasn't paid again.
  EXPECT_EQ(game.Read("_coinsAmountText"), ToText(Coins() - before, "N0"));
  EXPECT_EQ(game.Read("cardsLeft/count"), "1 LEFT");
  Tap("leave");
  Run(4);
}

TEST_F(ScratchCards, WhatWasBoughtIsFetchedUntilItComes) {
  Provoke("scratch card lobby data");
  Prepare();
  Player()["scratchCards"] = 0;
  Start();
  Open("SCRATCH_CARD_REDESIGN");
  for (auto* button : {"BuyButton", "BuyUpgradeButton"}) {
    // Armed anew for both purchases. Two fetches fail and the third brings the card, so the next
    // button shows up only if the game keeps asking, and the 30 leaves room for that.
    server.Misbehave("scratchcard/get_scratch_card_lobby", desk::Fault::Refusal(500).Times(2));
    Tap(button, 30);
  }
  Tap("AutoScratchBtn", 30);
  WaitForEnd();
  Tap("leave");
  Run(4);
}

TEST_F(ScratchCards, TheBadgeCountsABoughtOneThoughItsFetchWasRefused) {
  Provoke("scratch card lobby data");
  Start();
  server.Misbehave("scratchcard/get_scratch_card_lobby", desk::Fault::Refusal(500).Times(1));
  // Bought straight through the store, with no card popup open to fetch the card, so the badge
  // must go from 2 to 3 by itself.
  Buy({.start = [](IAPManager& store) { return store.BuyNewScratchCard(1); }});
  Tap("collect", 60);
  WaitForText("ScratchCardsButton/badge/count", "3");
}

TEST_F(ScratchCards, AWonEnvelopeOpensWhenThePlayerLeaves) {
  Prepare(Veteran({"envelopes"}));
  constexpr int Envelope = 2;
  Player()["openScratchCard"] = Json::Object{
      {"uniqID", "card-0"},
      {"state", 0},
      {"oddIndex", Envelope},
      {"board", Json::List{Json::List{Envelope, 0, 1}, Json::List{3, Envelope, 4}, Json::List{5, 3, Envelope}}}};
  Start();
  Open("SCRATCH_CARD_REDESIGN");
  Tap("AutoScratchBtn");
  WaitForEnd();
  Tap("leave");
  WaitForPopup("OPEN_STAMPS_ENVELOPE");
  Tap("CloseButton", 30);
  WaitForNoPopup();
}

TEST_F(ScratchCards, ItsEndCanBeLeftThoughAGenieHasAskedItToGo) {
  Prepare(Veteran({}));
  Start();
  Open("SCRATCH_CARD_REDESIGN");
  Tap("AutoScratchBtn");
  WaitForEnd();
  // Asks the popup to close while its ending is on show. The "leave" button must still be there
  // and work afterwards.
  PopupManager::CloseChildPopups();
  Run(1);
  Tap("leave");
  WaitForNoPopup();
  ExpectServersBalance();
}

TEST_F(ScratchCards, OneThatIsWonTakesThePlaceOfTheOffer) {
  Prepare();
  Player()["scratchCards"] = 0;
  Start();
  Open("SCRATCH_CARD_REDESIGN");
  EXPECT_TRUE(game.Shows("BuyButton"));
  desk::SendPrizes(*casino, {desk::ScratchCardPrize(1)}, "test");
  // Nothing is tapped after the prize is sent: the won card has to replace the offer and scratch
  // itself.
  WaitForEnd();
  Tap("leave");
  Run(4);
}

TEST_F(ScratchCards, NoneScratchesItselfUnderAnotherPopup) {
  Start();
  Open("SCRATCH_CARD_REDESIGN");
  auto before = Coins();
  auto other = Popup::New()->WithName("OTHER")->WithPrefabResourcePath("Prefab/popups/AllowNotificationPopup");
  PopupManager::OpenPopup(other->WithNotification(PopupShowNotification::All));
  // Long enough for a card to start by itself. A started card would be paid, so an unchanged
  // balance shows it has waited.
  Run(10);
  EXPECT_EQ(Coins(), before);
  other->script->DestroyPopup();

  desk::SendPrizes(*casino, {desk::VoucherPrize(desk::VoucherKind::Store, 30)},
                   "test");  // whose claim would clear the card away
  Tap("AutoScratchBtn");
  WaitForPushes();
  Run(0.1);
  // Makes sure the voucher arrived in the middle of the scratching. Were the cover cleared by now,
  // the check for a held back voucher would prove nothing.
  EXPECT_LT(World::Find("ScratchEffect")->Get<ScratchMask>()->ClearedShare(), 0.9f) << "the coin is still at it";
  WaitForEnd();
  EXPECT_FALSE(PopupManager::IsPopupDisplaying("VOUCHER"));
  Tap("leave");
  Tap("_claimButton");
  WaitForPopup("OPEN_STORE");
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(ScratchCards, AClassicCardIsDealtLastAndCountsFromThenOn) {
  Provoke("OpenScratchCardPopupCommand");
  Prepare(Veteran({"classic scratch"}));
  Player()["scratchCards"] = 1;
  // Beyond an unsigned 64-bit integer, which ends near 1.8e19, and its last digit is finer than a
  // double can keep. Coins() can't hold it either, so this test goes without it.
  desk::SetBalance(Player(), *engine::Decimal::Parse("40000000000000000007"));  // the card's answer can't tell it
  Start();
  server.Misbehave("scratchcard/get_scratch_card_data", desk::Fault::Refusal(500).Times(1));
  auto sign = World::Find("ScratchCardsButton")->GetInChildren<DownloadSign>();
  // The steps of Open are spelled out because the refused fetch brings an error instead of the
  // popup that Open waits for. The later Open finds the package stored and taps once.
  Tap("ScratchCardsButton/btn");
  WaitUntil("the package is there", [&] { return sign->IsStored(); });
  Tap("ScratchCardsButton/btn");
  Tap("answer");  // to the news of a bad connection
  Open("SCRATCH_CARD");
  TakeBreak(700);
  WaitForLobby();
  WaitForPopup("SCRATCH_CARD");
  desk::SendPrizes(*casino, {Json::Object{{"giftType", 10}, {"amountOfItems", 1}}}, "test");
  WaitForPushes();
  Run(1);
  Tap("AutoScratchBtn");
  WaitForEnd();
  // One card held and one given, less the one just scratched.
  EXPECT_EQ(game.Read("cardsLeft/count"), "1 LEFT");
  // The game still counts one card while the server has none. After three refusals the fetch gets
  // through, and the game must believe the server and show the offer.
  Player()["scratchCards"] = 0;  // dealt elsewhere
  server.Misbehave("scratchcard/get_scratch_card_data", desk::Fault::Refusal(500).Times(3));
  Tap("again");
  WaitFor("WaitingSign(Clone)");
  WaitFor("BuyButton");
  Tap("CloseButton");
  Run(2);
}

TEST_F(ScratchCards, AClassicOneThatIsWonAcrossALoginCountsOnce) {
  mayLosePushes = true;
  Start(Veteran({"classic scratch"}));
  WaitForText("ScratchCardsButton/badge/count", "2");
  // The gift may reach the game as a push and again within the login's answer. Two and one must
  // make 3, not 4, and the wait leaves time for a late second count.
  desk::SendPrizes(*casino, {desk::ScratchCardPrize()}, "gift");
  TakeBreak(601);
  WaitForLobby();
  Run(12);
  EXPECT_EQ(game.Read("ScratchCardsButton/badge/count"), "3");
}

TEST_F(ScratchCards, AClassicOneThatIsHeldNeedsNoStore) {
  // A store that reports failure as soon as it starts and sells nothing. It is put in before
  // Start, so the game never meets a working one.
  struct NoStore : StoreService {
    void Start(std::vector<StoreProduct>, Action<bool, const std::string&> ready) override {
      ready(false, "none here");
    }
    std::vector<StoreProduct> Products() const override { return {}; }
    void Buy(const std::string&, const std::string&) override {}
    void Confirm(const std::string&) override {}
  };
  Provoke("none here");
  StoreService::Replace(std::make_shared<NoStore>());
  Start(Veteran({"classic scratch"}));
  EXPECT_EQ(game.Read("ScratchCardsButton/badge/count"), "2");
  auto before = Coins();
  Open("SCRATCH_CARD");
  WaitUntil("it is dealt", [&] { return Coins() > before; });
  Tap("AutoScratchBtn");
  WaitForEnd();
  Tap("leave");
}

TEST_F(ScratchCards, TheClassicOneEndsWithItsThirdWinnerAndIsMultiplied) {
  Provoke("OnScratchCardDataReceived");
  Prepare(Veteran({"classic scratch"}));
  Player()["scratchCards"] = 0;
  Start();
  Open("SCRATCH_CARD");
  Look("offer");
  Tap("BuyButton");
  auto before = Coins();
  // The first request for a card gets no answer, so the card can only come from a further one,
  // hence the longer wait for the multiplier.
  server.Misbehave("check_for_scratch_card", desk::Fault::Silence().Times(1));
  Tap("multiply");
  WaitFor("MultiplierText", 60);
  WaitUntil("the purchase has gone", [] { return !PopupManager::IsPopupDisplaying("RESOTRE_PURCHASE"); });
  EXPECT_EQ(game.Read("MultiplierText"), "ALL WINS x2");
  for (auto& cell : World::FindAll<ScratchCard>()) {
    // Only winning cells are rubbed. The auto button must still be there before each of them, so
    // the card can't have ended before its last winner.
    if (!cell->IsWinner) continue;
    EXPECT_TRUE(game.Shows("AutoScratchBtn"));
    Look("rubbed");
    Rub(cell->GetObject(), 1, 2);
  }
  Run(1);
  Look("revealed");
  WaitForEnd();
  EXPECT_EQ(game.Read("WinAmountText"), ToText(Coins() - before, "N0"));
  // The total already holds the doubling. With 3000 gained, the first text tells 3000 and this one
  // 1500 with x2.
  EXPECT_EQ(game.Read("MultipliedAmount"), ToText((Coins() - before) / 2, "N0") + " x2");
  desk::SendPrizes(*casino, {desk::ScratchCardPrize()}, "test");
  WaitForPushes();
  Run(1);
  Tap("again");
  Tap("AutoScratchBtn");
  WaitForEnd();
  // The multiplier was spent on the first card, so the second must end without one.
  EXPECT_FALSE(game.Shows("MultipliedAmount"));
  Tap("leave");
  Run(2);
}

TEST_F(ScratchCards, AClassicOneWhoseAnswerALoginHasOvertakenIsToldAfterIt) {
  mayLosePushes = true;
  Prepare(Veteran({"classic scratch"}));
  Player()["scratchMultipliers"] = 1;
  Start();
  auto sign = World::Find("ScratchCardsButton")->GetInChildren<DownloadSign>();
  Tap("ScratchCardsButton/btn");
  WaitUntil("the package is there", [&] { return sign->IsStored(); });
  auto before = Coins();
  server.line = desk::PhoneLine(1, {.slowOneIn = 1, .bytesPerSecond = 500'000});
  // The card may have been asked for already once the package came. Tapping only when no request
  // was made keeps a second card from being dealt.
  if (server.Asked("check_for_scratch_card").empty()) Tap("ScratchCardsButton/btn");
  WaitUntil("it is dealt", [&] { return Coins() > before; });
  // Kept before the break, so that nothing the login might add is mixed into the prize.
  auto after = Coins();
  TakeBreak(601);
  server.line = {};
  WaitForLobby();
  WaitForPopup("SCRATCH_CARD");
  Run(1);
  EXPECT_EQ(game.Read("MultiplierText"), "ALL WINS x2");
  Tap("AutoScratchBtn");
  WaitForEnd();
  EXPECT_EQ(game.Read("WinAmountText"), ToText(after - before, "N0"));
  EXPECT_EQ(game.Read("cardsLeft/count"), "1 LEFT");
  // Screen and server agree on one card left, so the deal whose answer came late was neither lost
  // nor repeated.
  EXPECT_EQ(Player()["scratchCards"].Int(), 1);
  Tap("leave");
  WaitForNoPopup();
}

}  // namespace

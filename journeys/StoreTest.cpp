/*
 * Plays the coin store from the player's side, in its modular and its classic form, against a desk
 * server whose record of the player the journeys write and read back. What is set between Prepare
 * and Start is there at the login, while what is set after Start changes the server behind the
 * client's back. Server faults are laid on just before the step they should hit. Most journeys end
 * by comparing the server's balance with a sum worked out from the package's price in cents, and
 * close what they opened. The last test checks the choice of a price without a store.
 */
#include "core/NumberText.h"
#include "desk/game/Documents.h"
#include "desk/game/Prizes.h"
#include "desk/game/Sales.h"
#include "desk/game/Store.h"
#include "engine/platform/OutsideServices.h"
#include "engine/widgets/Aim.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/ScrollView.h"
#include "features/store/classic/CoinsStoreController.h"
#include "features/store/modular/CoinStore_Modular.h"
#include "journeys/PromisedPrize.h"
#include "journeys/machines/MachineJourney.h"
#include "network/HttpProvider.h"
#include "network/httpAPICommand.h"
#include "network/socketProvidor.h"
#include "player/balance/StoreBonusService.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/store/PiggyBank.h"
#include "selling/purchase/IAPManager.h"
#include "shell/startup/GameManager.h"
#include "ui/PopupManager.h"

namespace {

using namespace std::chrono_literals;
using engine::Json;
using testing::ElementsAre;
using testing::HasSubstr;
using UIlogic::CoinsStoreController;

// Fixture with the steps that the store's journeys share. They find things by the names of the
// scene's objects, so renaming one there breaks the journeys here.
class Store : public Journey {
 protected:
  void OpenStore() {
    Tap("CoinStoreButton");
    WaitUntilOpen();
  }
  // Apart from OpenStore, because a claimed voucher or an empty purse opens the store without a
  // tap on its button.
  void WaitUntilOpen() {
    WaitFor("_screen");
    Run(3);
    Look("store");
  }
  // The banner may stand first in its row or behind other modules. An index above 0 means it came
  // behind them, so the row is scrolled to its right end before the tap, otherwise to its left.
  void TapBanner() {
    WaitFor("announcementImage");
    bool isLate = World::Find("StoreAnnouncement(Clone)")->Index() > 0;
    CoinStore_Modular::Instance->GetInChildren<ScrollView>()->SetHorizontal(isLate ? 1 : 0);
    Tap("announcementImage");
  }
  void CollectSummary() {
    WaitFor("collect");
    Run(4.5);
    Look("summary");
    Tap("collect");
  }
  // Writes a card with no scratches left, one used and six places for prizes. The client then has
  // to wait until the given end for the next card. It must be called before Start if the login is
  // to bring it.
  void ScratchCardUntil(std::int64_t end) {
    Player()["storeCard"] = Json::Object{{"ends", end}, {"scratches", 0}, {"used", 1}, {"won", Json::List(6)}};
  }
  // Reads the server's balance. What the top bar shows may lag behind it, which
  // ABoughtRankIsPaidWithItsClaimAndTheQuestionToConnectComesLast relies on.
  std::int64_t Coins() { return desk::Coins(Player()); }
};

TEST_F(Store, AVoucherLeadsToTheStoreAndIsUsedUpByAPackage) {
  Provoke("Purchase Failed");
  Start(Veteran({"punch card"}));
  // The worth of the largest package is taken before anything is bought, so that the later sum
  // doesn't depend on what the purchase changes in the player's record.
  auto before = Coins(), largest = desk::CoinsFor(Player(), 9999);
  OpenStore();  // it shows prices without the voucher, and opens anew
  desk::SendPrizes(*casino, {desk::VoucherPrize(desk::VoucherKind::Store, 30)}, "test");
  WaitForPopup("VOUCHER");
  Run(2);
  Look("voucher");
  Tap("_claimButton");
  WaitUntilOpen();
  // 80 is the voucher's 30 and the 50 that a first purchase brings.
  WaitForText("buyCoins 0/_ribbons/couponRibbonParent/couponRighRibbonAmountText", "80%");
  EXPECT_TRUE(game.Shows("_onceHint"));

  // A declined purchase must use up neither the voucher nor the first purchase's extra, or the one
  // that is paid afterwards would bring less than 180 of 100.
  SetDeskPurchases(DeskPurchase::Decline);
  Tap("buyCoins 0/buyButton");
  Tap("PurchasePopupObject/Button");
  SetDeskPurchases(DeskPurchase::Pay);
  // The large packages stand at the right end of the row, so it is scrolled there before the tap.
  CoinStore_Modular::Instance->GetInChildren<ScrollView>()->SetHorizontal(1);
  Tap("buyCoins 5/offerTabButton");
  Tap("vipButton");
  Run(1);
  Look("large packages");
  Tap("buyCoins 5/buyButton");
  CollectSummary();
  WaitForPopup("PURCHASE_POPUP");
  WaitForNoPopup();
  // The hundredth is taken first and its remainder dropped: 12,345 coins would give 123 * 180 =
  // 22,140 and not 22,221. The expected sum has to keep this order.
  EXPECT_EQ(Coins(), before + largest / 100 * 180);
  EXPECT_TRUE(GameState::user->vouchers.empty());
  EXPECT_EQ(GameState::user->punches->counter, 1);
  OpenStore();
  EXPECT_FALSE(game.Shows("_onceHint")) << "nothing is left of them";
  Tap("CoinStore_Modular(Clone)/closeButton");
  WaitForNoPopup();
}

TEST_F(Store, APrizeThatWaitsBehindAVoucherComesAfterTheStore) {
  Start();
  desk::SendPrizes(*casino, {desk::VoucherPrize(desk::VoucherKind::Store, 30)}, "test");
  WaitForPopup("VOUCHER");
  // The prize is pushed while the voucher's pop-up is still open. Its id comes from PromisePrize,
  // which notes the 5000 for the player.
  casino->Push("send_tournament_score",
               Json::Object{{"rank", 2}, {"prize", 5000}, {"uniqID", desk::PromisePrize(Player(), 5000)}});
  Tap("_claimButton");
  WaitUntilOpen();
  Tap("CoinStore_Modular(Clone)/closeButton");
  // This button belongs to the prize's pop-up. That it can be tapped here shows that the prize
  // came once the store was closed.
  Tap("_amazingButton");
  WaitForNoPopup();
}

TEST_F(Store, SoDoesOneThatIsToComeAtOnce) {
  Start();
  desk::SendPrizes(*casino, {desk::VoucherPrize(desk::VoucherKind::Store, 30)}, "test");
  WaitForPopup("VOUCHER");
  casino->Push("send_sales_promo_collect_to_client",
               Json::Object{{"promoyType", 1}, {"totalWin", 5000}, {"uniqID", desk::PromisePrize(Player(), 5000)}});
  // Makes sure that the sale's prize has arrived before the voucher is claimed. Otherwise it might
  // come after the store has opened, which would be another case.
  WaitForPushes();
  Tap("_claimButton");
  WaitUntilOpen();
  Tap("CoinStore_Modular(Clone)/closeButton");
  Tap("GetButton");
  WaitForNoPopup();
}

TEST_F(Store, AnEndedPunchCardIsEmpty) {
  Prepare();
  Player()["punches"] = 4;
  // One minute is long enough to open the store and read 4/5, and short enough to wait for the
  // end.
  Player()["punchesEnd"] = desk::Now() + desk::Minute;
  Start();
  OpenStore();
  EXPECT_EQ(game.Read("punchesText"), "PURCHASE CARD 4/5");
  Tap("purchaseCardButton");
  Run(1);
  Look("punch card");
  // Of the 60 seconds at least four have gone by with opening and looking, so hours and minutes
  // both read zero although the card still runs.
  EXPECT_THAT(game.Read("punchHint/words"), HasSubstr("\n00h 00m"));
  WaitForText("punchesText", "PURCHASE CARD 0/5", 60);
  CoinStore_Modular::Instance->ClosePopup();
  WaitForNoPopup();
}

TEST_F(Store, InTheClassicStoreAnEndedPunchCardIsEmptyToo) {
  // The mark within a punch, which shows only while that punch counts. The same path is asked
  // before and after the end.
  constexpr const char* Punch = "PunchesObjects/Punch(Clone)/mark";
  Prepare(Veteran({"classic store"}));
  Player()["punches"] = 4;
  Player()["punchesEnd"] = desk::Now() + desk::Minute;
  Start();
  OpenStore();
  EXPECT_TRUE(game.Shows(Punch));
  WaitUntil(
      "its end", [&] { return !game.Shows(Punch); }, 60);
  Tap("CloseButton");
  WaitForNoPopup();
}

TEST_F(Store, ItIsNeitherLeftNorBoughtFromByATapThatWasOnItsWay) {
  Start();
  // The places are noted while the lobby's buttons are in sight, because the taps later go to bare
  // coordinates that the store has covered by then.
  std::vector meantFor{Aim::At("SettingsButton"), Aim::At("TournamentsButton")};
  OpenStore();
  for (Vec2 place : meantFor) {
    CoinStore_Modular::Instance->ClosePopup();
    WaitForNoPopup();
    Tap("CoinStoreButton");
    // WaitUntilOpen would let three more seconds pass. The tap has to fall just as the store
    // appears, as that of a player who meant the lobby's button does.
    WaitUntil("the store", [] { return PopupManager::IsPopupDisplaying("OPEN_STORE"); });
    game.TapAt(place);
    Run(3);
    // One pop-up, the store, rules out three mishaps at once: that the tap closed it, that it
    // bought something and that it reached the button beneath.
    EXPECT_THAT(NamesOfPopups(), ElementsAre("OPEN_STORE"));
  }
  CoinStore_Modular::Instance->ClosePopup();
  WaitForNoPopup();
}

TEST_F(Store, AnOfferPaysWhatItShowsWhenItsVoucherHasEndedMeanwhile) {
  Prepare();
  desk::GrantPrize(*casino, desk::VoucherPrize(desk::VoucherKind::Store, 30), "test");
  // The voucher is granted before the login and cut to a minute, so the store opens with it and
  // shows its price.
  desk::At(Player()["vouchers"].MakeList()[0], "ends") = desk::Now() + desk::Minute;
  Start();
  auto before = Coins();
  OpenStore();
  // Seventy seconds outlast the voucher's sixty while the store stays open with the offer as it
  // was drawn.
  Run(70);
  Tap("buyCoins 0/buyButton");
  CollectSummary();
  WaitForNoPopup();
  // 180 is 100 for the package, 50 for a first purchase and 30 for the voucher, which counts
  // although it has ended.
  EXPECT_EQ(Coins(), before + desk::CoinsFor(Player(), 199) / 100 * 180);
}

TEST_F(Store, OpensForWhoHasTappedWhileTheLineWasLost) {
  for (auto* error : {"failed Downloading", "OnFailedDownloading", "Lost Connection"}) Provoke(error);
  Start();
  // Without a line that stands first, there would be none to lose, and the journey would test a
  // slow start instead.
  WaitUntil("the line that will be lost", [] { return socketAPI::socketProvidor::isConnected; });
  server.SetOnline(false);  // a moment before the tap, so that nobody knows yet
  Tap("CoinStoreButton");
  Run(6);
  EXPECT_FALSE(TakesTouches()) << "nothing shows that it is on its way";
  server.SetOnline(true);
  // No second tap is made. The first one must still lead to the store once the line is back.
  WaitUntilOpen();
  Tap("CoinStore_Modular(Clone)/closeButton");
}

TEST_F(Store, EveryKindOfModuleSellsItsPackage) {
  using enum CoinStore_Modular::OfferVisualType;
  Start();
  OpenStore();
  auto store = CoinStore_Modular::Instance;
  // The store's own modules are hidden so that the names looked up below belong to the three that
  // are built here.
  for (auto& module : store->GetObject().FindDeep("offersContainer")->Children()) module->SetActive(false);
  auto& catalogue = *GameManager::iAPManager->iAPstore;
  // Pairs a kind of module with a place in the catalogue. The same index picks the price and the
  // package, so the two lists must run side by side.
  for (auto [kind, index] : {std::pair{Single, 3}, {Vertical, 2}, {FirstTimePurchase, 4}})
    store->InitOffers({{catalogue.tabs->android[0].prices[index], catalogue.coinsPackage[index]}}, kind);
  Run(0.5);
  Look("modules");
  // The package at index 3 costs 1999 cents and brings a VIP point for each cent.
  EXPECT_EQ(game.Read("vipText"), "+1,999");
  auto before = Coins();
  Tap("StoreSingleOffers(Clone)/buyCoins 3/buyButton");
  CollectSummary();
  EXPECT_EQ(Coins(), before + desk::CoinsFor(Player(), 1999) / 100 * 150);
}

TEST_F(Store, ABoughtRankIsPaidWithItsClaimAndTheQuestionToConnectComesLast) {
  Prepare(Veteran({"vip", "save progress"}));
  // The next rank begins at 20,000 points and the package brings 199, so 19,900 + 199 = 20,099 is
  // just past it.
  Player()["vipPoints"] = 19'900;
  auto withPackage = Coins() + desk::CoinsFor(Player(), 199) / 100 * 150;
  Start();
  OpenStore();
  Tap("buyCoins 0/buyButton");
  // The rank's page has to be in the queue before the summary is collected. This way it is certain
  // that the summary holds it back.
  WaitUntil("the rank's page", [] { return PopupManager::CheckForPopupCountByName("VIP_TIER_UP_POPUP") > 0; });
  CollectSummary();
  WaitForPopup("VIP_TIER_UP_POPUP");
  Run(3);
  // The server has paid the rank's reward already, but the player sees the balance with the
  // package alone until the reward is claimed.
  EXPECT_EQ(ShownBalance(), std::to_string(withPackage));
  EXPECT_GT(Coins(), withPackage);
  Tap("_claimButton");
  WaitForPopup("VIP_CHARTS_POPUP");
  Tap("VipChartsPopup(Clone)/panel/close");
  for (int page = 0; page < 2; ++page) {  // either may be there first
    WaitUntil("the next page", [] { return bool(PopupManager::currentShownPopup); });
    Run(1);
    Tap(PopupManager::IsPopupDisplaying("PREMIUM SUPPORT") ? "_emailButton"
                                                           : "SaveProgressionPostPurchasePopup(Clone)/panel/close");
    // The page that is open now is captured by value. Asking for the current pop-up would compare
    // with the next one as soon as that came up.
    WaitUntil("it to close", [popup = PopupManager::popupGO] { return !popup; });
  }
  ExpectServersBalance("with the reward");
}

TEST_F(Store, ARankThatIsStillToBeToldCountsAlready) {
  Start();
  // Changed after the login, so the client still believes in the old rank when it opens the store.
  Player()["isAtMachine"] = true;
  Player()["vipRank"] = 1;
  Player()["vipPoints"] = 5'000;
  Provoke("Error getting VIP response");
  // The first question about the ranks gets no answer. The label below can be right only if the
  // client manages without it or asks again.
  server.Misbehave("get_vip_ranks", desk::Fault::Silence().Times(1));
  OpenStore();
  // The next rank begins at 20,000, which leaves 15,000 for who has 5,000.
  WaitForText("vipButton/progress/label", "15,000 VIP Pts. LEFT");
  Tap("CoinStore_Modular(Clone)/closeButton");
}

// The spin's pop-ups wait behind the store, and the balance of the purchase has their coins already.
class StoreOverASpin : public MachineJourney, public testing::WithParamInterface<std::string> {};

TEST_P(StoreOverASpin, BothAreShownOnce) {
  // The jackpot is played in a machine of its own, the other three spins in 1101.
  StartAt(GetParam() == "jackpot" ? 1119 : 1101);
  if (GetParam() == "nothing") Player()["experience"] = 1'000'000'000'000'000;  // a new level
  Spin(GetParam());
  // The store is asked for right after the spin, without waiting for its pop-ups, so that both
  // compete for the screen.
  Tap("CoinStoreButton");
  Tap("buyCoins 0/buyButton");
  Tap("collect");
  Run(3);
  PlayToTheEnd();
  // A purchase that was told twice would show here as 2.
  EXPECT_EQ(Player()["packagesBought"].Int(), 1);
}
INSTANTIATE_TEST_SUITE_P(Spins, StoreOverASpin, testing::Values("nothing", "big win", "free spins", "jackpot"));

TEST_F(Store, ItsBalanceGivesWayToTheTopBarsWhileCoinsFlyIn) {
  Start();
  OpenStore();
  auto alpha = [](const Ref<Object>& balance) { return balance->Get<FadeGroup>()->Alpha(); };
  // Two separate balances: the one that lies over the pop-ups and the store's own, which it
  // covers.
  auto copy = World::Find("BalanceOnTop"), own = CoinStore_Modular::Instance->GetObject().FindDeep("balance");
  desk::SendPrizes(*casino, {desk::CoinsPrize(2'500'000)}, "test");
  for (int shown : {1, 0}) {
    WaitUntil("the top bar's balance to come and go", [&] { return alpha(copy) == shown; });
    Run(0.1);
    // The two take turns: with the copy at 1 the store's own is at 0, and the other way round. The
    // tenth of a second before gives the second one time to follow.
    EXPECT_EQ(alpha(own), 1 - shown);
  }
  Tap("CoinStore_Modular(Clone)/closeButton");
}

TEST_F(Store, TheBonusCardIsRubbedBoughtAndScratchedByItself) {
  Provoke("use_store_scratch_bonus");
  Start();
  OpenStore();
  // Four seconds without an answer leave time to see the waiting sign below.
  server.Misbehave("vorastore/use_store_scratch_bonus", desk::Fault::Delay(4).Times(1));
  Vec2 middle = game.ScreenPlaceOf(*CoinStore_Modular::Instance->GetObject().FindDeep("tile4"));
  game.Drag(middle, middle - Vec2{200, 0});
  EXPECT_EQ(game.Read("_hintText"), "Pick a tile!") << "the store was only scrolled";
  // Dragging back brings the tile under its old place again, since the rubs below use the
  // coordinates that were taken before the scrolling.
  game.Drag(middle - Vec2{200, 0}, middle);
  Run(1);
  auto rub = [&] { game.Drag(middle - Vec2{30, 20}, middle + Vec2{30, 20}); };
  rub();
  EXPECT_EQ(game.Read("_hintText"), "Now scratch it!") << "the first rub chooses, as a tap does";
  Run(0.3);
  rub();
  Look("rubbed");
  WaitFor("WaitingSign(Clone)");
  WaitFor("StoreBonusScratchCard(Clone)/buyButton");
  // The tile named tile4 fills the place with index 4 in the card's list, counted from zero.
  EXPECT_FALSE(Player()["storeCard"]["won"][4].IsNull());

  Tap("StoreBonusScratchCard(Clone)/buyButton");
  Run(4);
  // The points show that the purchase of the second scratch has been counted before the next fault
  // is laid on.
  WaitForText("vipButton/progress/label", "7,501 VIP Pts. LEFT");
  server.Misbehave("vorastore/use_store_scratch_bonus", desk::Fault::Refusal(400));
  Tap("autoScratchButton");
  // A refused scratch makes the client ask for the card again. This is the fourth such question
  // since the start, so an added request elsewhere would change the number.
  WaitUntil(
      "it has asked anew", [&] { return server.Asked("vorastore/get_store_scratch_bonus").size() == 4; }, 60);
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  server.Behave();
  Tap("autoScratchButton");
  WaitFor("StoreBonusScratchCard(Clone)/buyButton");
  Run(2);
  Look("scratched");

  // A tile that is chosen counts when the store closes.
  Tap("StoreBonusScratchCard(Clone)/buyButton");
  Tap("autoScratchButton");
  Tap("CoinStore_Modular(Clone)/closeButton");
  // Three scratches have been used: the rubbed one, the one that worked after the refusal and this
  // one, which the closing store sent. The refused try doesn't count.
  WaitUntil("it is paid", [&] { return Player()["storeCard"]["used"].Int() == 3; });
}

TEST_F(Store, ATileThatIsOnlyChosenWaitsForWhoComesBackAfterALongBreak) {
  Start();
  OpenStore();
  Tap("tile4");
  Run(0.5);
  TakeBreak(3600);
  WaitForLobby(60);
  Run(3);
  // Unlike closing the store, a break doesn't send the chosen tile, so the scratch is still the
  // player's.
  EXPECT_EQ(Player()["storeCard"]["used"].Int(), 0);
}

TEST_F(Store, TheTopBarTellsOfTheNextBonusCard) {
  Prepare();
  // Thirty seconds leave time to read the plain label before the next card falls due.
  ScratchCardUntil(desk::Now() + 30 * desk::Second);
  Start();
  EXPECT_EQ(game.Read("_storeTextComp"), "COIN\nSTORE");
  WaitUntil("the next card", [&] { return game.Read("_storeTextComp") == "BONUS\nREADY"; });
}

TEST_F(Store, OpensThoughTheNextBonusCardComesUnderTheFinger) {
  Start();
  WaitForText("_storeTextComp", "BONUS\nREADY");
  // Puts the sign back by hand after the real bonus has set it, so that the change can be made to
  // fall between press and release.
  StoreBonusService::Instance().SetBonusStore(false);
  const Vec2 place = game.ScreenPlaceOf(*World::Find("CoinStoreButton"));
  Input::Press(0, place);
  Run(0.05);
  // The button changes while the finger is down. A button that was rebuilt or reset here would
  // lose the press, and the store wouldn't open.
  StoreBonusService::Instance().SetBonusStore(true);
  Run(0.05);
  Input::Release(0, place);
  WaitForText("_storeTextComp", "BONUS\nREADY");
  WaitForPopup("OPEN_STORE");
  Tap("CoinStore_Modular(Clone)/closeButton");
}

// The parameter tells whether the store is open while the next card falls due. If not, the sign in
// the top bar is enough.
class StoreAhead : public Store, public testing::WithParamInterface<bool> {};
INSTANTIATE_TEST_SUITE_P(IsOpen, StoreAhead, testing::Bool(), testing::PrintToStringParamName());

TEST_P(StoreAhead, TheNextBonusCardComesThoughThePhonesClockIsAhead) {
  Provoke("get_store_scratch_bonus");
  // The phone believes the card has ended three seconds before the server does, so its first
  // question may come too early and has to be repeated.
  desk::PhoneIsAhead = 3 * desk::Second;
  Prepare();
  ScratchCardUntil(desk::Now() + 20 * desk::Second);
  Start();
  if (!GetParam()) return WaitUntil("its sign", [&] { return game.Read("_storeTextComp") == "BONUS\nREADY"; });
  OpenStore();
  // Three refusals on top of the early question. The card must still come within the 30 seconds
  // below.
  server.Misbehave("vorastore/get_store_scratch_bonus", desk::Fault::Refusal(500).Times(3));
  WaitFor("autoScratchButton", 30);
  Tap("CoinStore_Modular(Clone)/closeButton");
}

TEST_F(Store, OpensWithoutABonusCardThatNeverComes) {
  Provoke("get_store_scratch_bonus");
  Start();
  // Laid on after the start, without an end, so no repeated question helps either.
  server.Misbehave("vorastore/get_store_scratch_bonus", desk::Fault::Silence());
  Tap("CoinStoreButton");
  WaitForPopup("OPEN_STORE");
  WaitFor("_screen", 10);  // it gives the card up before its question ends
  Run(25);
  Tap("CoinStore_Modular(Clone)/closeButton");
}

TEST_F(Store, ABannerThatComesLateMovesNothingUnderTheFinger) {
  Start();
  server.Misbehave("pictures/Desk/store_announcement.svg", desk::Fault::Delay(8));
  OpenStore();
  // Measures where the scratch button stands on the screen. The banner's arrival must not shift
  // it, or a finger about to tap would hit something else.
  auto place = [this] { return game.ScreenPlaceOf(*World::Find("autoScratchButton")).x; };
  const float before = place();
  EXPECT_FALSE(game.Shows("announcementImage"));
  WaitFor("announcementImage");
  Run(2);
  EXPECT_EQ(place(), before);
  TapBanner();
  WaitForPopup("PIGGY_BANK");
  Tap("Piggy(Clone)/board/_closeButton");
  WaitForNoPopup();
}

TEST_F(Store, ABonusCardWhoseFirstAnswerGotLostComesLate) {
  Provoke("get_store_scratch_bonus");
  Start();
  // One lost answer, after which the server behaves. The store opens without the card and adds it
  // when the repeated question succeeds.
  server.Misbehave("vorastore/get_store_scratch_bonus", desk::Fault::Silence().Times(1));
  Tap("CoinStoreButton");
  WaitFor("_screen");
  WaitUntil(
      "the card", [] { return World::Find("StoreBonusScratchCard(Clone)") != nullptr; }, 20);
  CoinStore_Modular::Instance->GetInChildren<ScrollView>()->SetHorizontal(1);
  Run(1);
  Look("late card");
  Tap("CoinStore_Modular(Clone)/closeButton");
}

TEST_F(Store, ABoughtScratchIsNotOfferedAgainWhileTheCardIsStillToCome) {
  Provoke("get_store_scratch_bonus");
  Start();
  OpenStore();
  Tap("autoScratchButton");
  // The scratch is paid for, but two questions for the renewed card fail. In that gap the client
  // knows of no scratch and might offer to sell another.
  server.Misbehave("vorastore/get_store_scratch_bonus", desk::Fault::Refusal(500).Times(2));
  Tap("StoreBonusScratchCard(Clone)/buyButton");
  WaitUntil("it is asked for", [&] { return server.Asked("vorastore/get_store_scratch_bonus").size() == 3; });
  Run(0.2);
  EXPECT_FALSE(game.Shows("StoreBonusScratchCard(Clone)/buyButton"));
  Look("on its way");
  // The tap can succeed only when the card has come, and it uses the scratch that was bought.
  // After that the offer to buy is right again.
  Tap("autoScratchButton");
  WaitFor("StoreBonusScratchCard(Clone)/buyButton");
  Tap("CoinStore_Modular(Clone)/closeButton");
}

TEST_F(Store, TheClassicStorePaysItsBonusAndFillsThePunchCard) {
  Prepare(Veteran({"classic store", "punch card"}));
  Player()["punches"] = 4;
  Player()["punchedCents"] = 4 * 499;
  // Over 26 hours, with a minute to spare for the seconds that the journey takes. The store counts
  // it as 26H, the full card as 01d, since 26 hours are one day and two hours.
  Player()["punchesEnd"] = desk::Now() + 26 * desk::Hour + desk::Minute;
  Player()["vipPoints"] = 2'000'000;
  Start();
  OpenStore();
  EXPECT_THAT(game.Read("punchesTimeLeft"), HasSubstr("26H"));
  auto before = Coins();
  Tap("BonusButton");
  WaitUntil("the bonus is paid", [&] { return Coins() > before; });
  Tap("VipClickableArea");
  WaitForText("vipHint/words", "You have the highest rank. Nobody gets more coins!");
  Run(0.6);
  Look("highest rank");
  Tap("PurchaseCardInfoButton");
  Run(0.6);
  Look("information");
  Tap("PurchaseCardPanelCloseButton");
  Tap("STAMPS");
  Run(1.6);
  Look("stamps");
  Provoke("Error parsing JSON");
  Provoke("CollectLoyaltyPunchCardCommand");
  // The two faults are met one after the other: the first answer to the collection can't be
  // parsed, the second comes two seconds late. One tap on the claim must be enough nevertheless.
  server.Misbehave("vorastore/collect_loyalty_card_amount", desk::Fault::Broken().Times(1));
  server.Misbehave("vorastore/collect_loyalty_card_amount", desk::Fault::Delay(2).Times(1));
  // The fifth purchase, which fills the card that stood at 4.
  Tap("buyEnvelopes 1/BuyButton");
  CollectSummary();

  WaitFor("ClaimButton");
  Run(5);
  Look("full card");
  EXPECT_THAT(game.Read("timerText"), HasSubstr("01d"));
  Tap("ClaimButton");
  WaitForNoPopup();
  EXPECT_EQ(Player()["punches"].Int(), 0);
}

TEST_F(Store, AFullPunchCardThatALongBreakHasClosedComesAgain) {
  Prepare();
  Player()["punches"] = 5;
  Player()["punchesEnd"] = desk::Now() + desk::Hour;
  Start();
  WaitFor("ClaimButton");
  // A break of a little over ten minutes makes the game load anew, and the card, still full on the
  // server, must be offered again.
  TakeBreak(601);
  WaitForLobby();
  Tap("ClaimButton");
  WaitForNoPopup();
}

TEST_F(Store, AFullPunchCardThatWasRefusedTwiceSaysSoAndComesAgainAfterTheStore) {
  Provoke("collect_loyalty_card_amount");
  Prepare();
  Player()["punches"] = 5;
  Player()["punchesEnd"] = desk::Now() + desk::Hour;
  // Both tries of the first claim are refused, while the third, after the store, gets through.
  server.Misbehave("vorastore/collect_loyalty_card_amount", desk::Fault::Refusal(500).Times(2));
  Start();
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
  OpenStore();
  Tap("CoinStore_Modular(Clone)/closeButton");
  Tap("ClaimButton");
  WaitForNoPopup();
  EXPECT_EQ(Player()["punches"].Int(), 0);
}

TEST_F(Store, EnvelopesBringTheCoinsShownThoughANewLevelHasCome) {
  Start(Veteran({"classic store"}));
  Player()["level"] = 150;
  OpenStore();
  Tap("STAMPS");
  Run(1.6);
  // The amount is read from the client's own price list, because that is what the player saw. The
  // server's level has been raised since the login and might give another sum.
  auto before = Coins(), shown = GameManager::iAPManager->iAPstore->envelopePriceList[1]->voraCoins;
  Tap("buyEnvelopes 1/BuyButton");
  CollectSummary();
  WaitForNoPopup();
  EXPECT_EQ(Coins(), before + shown);
}

TEST_F(Store, TheClassicStoreLeadsWithTheServersSaleAndPaysItWithTheVoucherShown) {
  Start(Veteran({"classic store", "store sale"}));
  auto before = Coins();
  desk::SendPrizes(*casino, {desk::VoucherPrize(desk::VoucherKind::Store, 30)}, "test");
  Tap("_claimButton");
  WaitUntilOpen();
  EXPECT_EQ(game.Read("HighlightedOfferItem(Clone)/RightRibbon/percent"), "30%");
  Provoke("Purchase Failed");
  SetDeskPurchases(DeskPurchase::Decline);
  Tap("HighlightedOfferItem(Clone)/BuyButton");
  Tap("PurchasePopupObject/Button");
  SetDeskPurchases(DeskPurchase::Pay);
  Tap("HighlightedOfferItem(Clone)/BuyButton");
  CollectSummary();
  WaitForNoPopup();
  // The sale's coins are worked out first and the voucher's 30 come on top. The 50 of a first
  // purchase isn't in this factor.
  EXPECT_EQ(Coins(), before + desk::CoinsOfSale(Player(), 699, 150) / 100 * 130);
  EXPECT_TRUE(GameState::user->IsVoraPower()) << "its tile says 24h";
}

TEST_F(Store, AVoucherThatEndsUnderThePlayersEyesIsNoLongerShown) {
  Start(Veteran({"classic store", "store sale"}));
  desk::SendPrizes(*casino, {desk::VoucherPrize(desk::VoucherKind::Store, 30)}, "test");
  Tap("_claimButton");
  WaitUntilOpen();
  EXPECT_TRUE(game.Shows("HighlightedOfferItem(Clone)/RightRibbon/percent"));
  // Moves the clock a whole day ahead instead of waiting for the voucher's end. The store stays
  // open meanwhile.
  game.Time().SetUtc(Clock::Utc() + std::chrono::hours(24));
  Run(2);
  EXPECT_FALSE(game.Shows("HighlightedOfferItem(Clone)/RightRibbon/percent"));
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(Store, WithoutTabsTheClassicStoreShowsItsSaleAlone) {
  // The login's answer is changed on its way out, so the client finds null where its tabs should
  // be.
  Prepare(Veteran({"classic store", "store sale"})).OnLogin([](Json& answer, desk::Player&) {
    desk::At(answer, "IAPManager/tabs") = Json();
  });
  Start();
  OpenStore();
  Tap("CoinsStoreController(Clone)/CloseButton");
}

TEST_F(Store, WhoRunsOutOfCoinsWithoutASaleBuysInTheMachine) {
  Prepare(Newcomer({"out_of_coins"}));
  desk::SetBalance(Player(), 1);
  Start();
  EnterMachine(1101);
  Tap("SpinBtn");
  WaitUntilOpen();
  Tap("buyCoins 0/buyButton");
  CollectSummary();
  WaitForNoPopup();
  // The purchase has to name the machine that the store was opened in, although the store itself
  // is the lobby's.
  EXPECT_EQ(server.Asked("payment/verify_purchase_request").at(0).Record()["store_object"]["slotsID"].Int(), 1101);
}

TEST_F(Store, WithoutItsPackagesItClosesAgain) {
  Provoke("request_for_iap_store");
  Provoke("Error getting IAP store data");
  Start();
  // Replaces the answer after the login, so the game starts as usual and only the store's question
  // for its packages fails.
  server.On("vorastore/request_for_iap_store", [](auto&, auto&) { return Json::Object{{"error", "closed"}}; });
  Tap("CoinStoreButton");
  WaitForPopup("REFUSAL_POPUP");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
}

TEST_F(Store, ThePiggyBankIsBrokenWithACoupon) {
  Prepare(Veteran({"piggy coupon"}));
  Player()["piggy"] = 1'000'000;
  Player()["piggyEnds"] = desk::Now() + 30 * desk::Hour;
  Player()["packagesBought"] = 1;  // the first would bring half as much again
  Start();
  // The coupon makes half as much again out of the package and the savings together.
  auto before = Coins(), sold = (desk::CoinsFor(Player(), 499) + 1'000'000) * 3 / 2;
  OpenStore();
  TapBanner();
  WaitForPopup("PIGGY_BANK");
  Run(2.2);
  Look("piggy");
  EXPECT_EQ(game.Read("_newCoinsText"), ToText(sold, "N0"));
  // Thirty hours are told in whole days, which makes one.
  EXPECT_EQ(game.Read("_maxOutText"), "1 DAY LEFT");
  Tap("board/_infoButton");
  Run(0.5);
  Look("information");
  Tap("_infoCloseButton");
  Player()["piggy"] = 11'000'000;  // by a spin that was still turning
  Tap("_unlockButton");
  // The ten million that the late spin added are worth fifteen with the coupon. The label is
  // compared in its short form, so the exact sum is checked below.
  const auto named = Utils::ToNumberFormatted(sold + 15'000'000, 2, 100);
  WaitUntil("all of it to set out", [&] { return game.Read("_coinAddedLabel") == named; });
  WaitForNoPopup();
  EXPECT_EQ(Coins(), before + sold + 15'000'000);
  EXPECT_FALSE(GameState::user->piggyBank->isMaxOut);
}

TEST_F(Store, SavingsThatEndWhileTheyArePaidForAreStillThePlayers) {
  Prepare();
  Player()["piggy"] = 1'000'000;
  Player()["piggyEnds"] = desk::Now() + 30 * desk::Minute;
  Player()["packagesBought"] = 1;  // the first would bring half as much again
  Start();
  auto before = Coins(), sold = desk::CoinsFor(Player(), 499) + 1'000'000;
  OpenStore();
  TapBanner();
  Tap("_unlockButton");
  // The payment sheet is open now: the player has agreed to the price, but nothing has been paid
  // yet.
  WaitFor("DeskStore(Clone)");
  Player()["piggyEnds"] = desk::Now();
  // Makes the client learn of the empty bank in the middle of the purchase. The sum agreed on must
  // be paid all the same.
  HttpProvider::PostData<objectLogic::PiggyBank>(httpAPICommand::GET_PIGGY_DATA, nullptr)->Send();  // it is empty now
  WaitForNoPopup();
  EXPECT_EQ(Coins(), before + sold);
}

// The cases bear out these rules: the prices may come in any order; the nearest one is chosen, and
// of two equally near the higher, so 30 between 20 and 40 gives 40. There is no choice for 9.5,
// nor when the value lies outside the prices, as 70 does for 20 and 40 or for 80 alone.
TEST(ClassicStore, PointsAtThePriceThatSuitsThePlayer) {
  struct {
    float enp;
    std::vector<int> prices;
    std::optional<int> chosen;
  } cases[] = {{9.5, {5, 10, 20}, {}}, {10, {20, 5, 10}, 10}, {30, {20, 40}, 40}, {70, {60, 80}, 80},
               {65, {60, 80}, 60},     {70, {20, 40}, {}},    {70, {80}, {}}};
  for (auto& each : cases) EXPECT_EQ(CoinsStoreController::PriceForENP(each.prices, each.enp), each.chosen) << each.enp;
}

}  // namespace

/*
 * Takes a player through the shop's offers: the endless sale, the news feed, rewards, mystery
 * boxes, the rapid sale, the video and the lobby carousel. Sales and player data are normally put
 * on the scripted server before Start, so that the login delivers them; changes made later reach
 * the client when it fetches again. Results are checked twice over, on the screen and in the
 * server's record, where centsPaid adds up real purchases. Short runs between steps give popups
 * time to open or close before the next tap.
 */
#include "core/StartState.h"
#include "desk/game/Purchases.h"
#include "desk/game/Sales.h"
#include "engine/platform/OutsideServices.h"
#include "features/offers/DynamicVideoPopup.h"
#include "features/offers/RapidSale.h"
#include "features/offers/endless/EndlessSalePopup.h"
#include "features/offers/mystery_box/MystBox.h"
#include "journeys/Journey.h"
#include "records/GameState.h"
#include "records/User.h"
#include "services/GameUtils.h"
#include "ui/PopupManager.h"
#include "ui/widgets/ModifyedSlider.h"

namespace {

using namespace std::chrono_literals;
using testing::HasSubstr;

class Offers : public Journey {
 protected:
  void LookAfter(double seconds, const std::string& screen) {
    Run(seconds);
    Look(screen);
  }
  // The refusal is an ordinary answer with an error field, not a failed connection, so it
  // exercises the client's handling of the content.
  void Refuse(const std::string& endpoint) {
    Provoke("not now");
    casino->On(endpoint, [](const desk::Request&, desk::Player&) { return Json::Object{{"error", "not now"}}; });
  }
  // The doubled braces stand for single ones in the formatted text; {0} is replaced by the design,
  // which becomes imgIndex and decides which box object appears.
  static Shared<objectLogic::MystBoxItem> PricedBox(int design) {
    return objectLogic::convertFromJSON<objectLogic::MystBoxItem>(Format(
        R"({{"id": 1, "type": "buyMystBox", "enabled": true, "imgIndex": {0}, "prizes": [0, 1, 2, 3], "scratchNum": 2, "coinsAndScratchPackage": 0}})",
        design));
  }
  std::int64_t Coins() { return desk::Coins(Player()); }
};

// From a day on, only whole days are shown, so 25 hours give "1 DAYS LEFT" with the plural kept.
// Below that, hours, minutes and seconds are padded to two digits.
TEST(EndlessSaleClock, CountsDaysAndThenSeconds) {
  using Features::EndlessSale::EndlessSalePopup;
  EXPECT_EQ(EndlessSalePopup::TimeLeftText(25h), "1 DAYS LEFT");
  EXPECT_EQ(EndlessSalePopup::TimeLeftText(3h + 5min + 9s), "03h 05m 09s");
}

TEST_F(Offers, TheEndlessSaleIsWorkedThroughToItsEnd) {
  Provoke("Purchase Failed");
  Start(Veteran({"endless sale"}));
  Tap("EndlessSaleSideButton/Button");
  WaitFor("stage 0");
  LookAfter(1.2, "stages");
  Tap("stage 0/card/_greenButton");
  // The first attempt at stage 1 is declined. The server must still stand at stage 1, that is,
  // stage 0 was taken and nothing more, and the loop then starts with the same stage again.
  SetDeskPurchases(DeskPurchase::Decline);
  Tap("stage 1/card/_greenButton");
  Tap("PurchasePopupObject/Button");
  SetDeskPurchases(DeskPurchase::Pay);
  EXPECT_EQ(Player()["endlessStage"].Int(), 1);
  for (int stage = 1; stage < 8; ++stage) {
    Tap(Format("stage {0}/card/_greenButton", stage));
    if (stage == 5) LookAfter(2, "finish");
  }
  WaitForNoPopup();
  Run(4);
  // Three purchases make 1697 cents; the remaining stages cost nothing, and the declined attempt
  // must not be counted.
  EXPECT_EQ(Player()["centsPaid"].Int(), 199 + 499 + 999);
  EXPECT_FALSE(game.Shows("EndlessSaleSideButton"));
}

// The badge counts 3 unseen pages. The collect button stays hidden while a page is still unseen
// and appears once the last, the reward, has been opened.
TEST_F(Offers, TheFeedPaysWhoHasSeenEveryPage) {
  Start(Veteran({"news feed", "endless sale", "reward"}));
  WaitFor("NewsButton");
  EXPECT_EQ(game.Read("notifcationText"), "3");
  auto before = Coins();
  Tap("NewsButton");
  WaitFor("stage 0");
  LookAfter(1.2, "endless");
  Tap("Reader's Deal");
  LookAfter(2, "sale");
  EXPECT_FALSE(game.Shows("closePopupBtn"));
  EXPECT_FALSE(game.Shows("collectBtn"));
  Tap("ExpandBtn");
  LookAfter(0.6, "expanded");
  Tap("ExpandBtn");
  Tap("Reward!");
  LookAfter(1.5, "reward");
  Tap("collectBtn");
  WaitFor("newsFeedBonus/timerText");
  LookAfter(1, "collected");
  // The next bonus is a little under 8 hours away right after collecting, so the hour shown is 07.
  EXPECT_THAT(game.Read("newsFeedBonus/timerText"), HasSubstr("Bonus In 07h"));
  EXPECT_GT(Coins(), before);

  Tap("_backgroundImage/_collectButton");  // the reward's end is that of the feed
  WaitForNoPopup();
  EXPECT_FALSE(game.Shows("notifcationObj"));
  Tap("NewsButton");
  WaitFor("Reader's Deal");
  EXPECT_FALSE(game.Shows("Reward!"));
  Run(0.6);
  Tap("closeBtn");
  WaitForNoPopup();
  Tap("EndlessSaleSideButton/Button");
  WaitForPopup("ENDLESS_SALE_POPUP");
  Run(0.6);
  Tap("_closeButton");
  Run(4);
}

TEST_F(Offers, TheFeedShowsASaleAsItIsNowAndMovesItOn) {
  std::string title = "OLD";
  // The title is captured by reference, so changing the variable later changes what the server
  // sends. The login delivers "OLD"; seeing "FRESH" afterwards proves that the feed fetched the
  // sale again when it was opened.
  auto describe = [&title](Json& record, auto&) {
    desk::At(record, "progressiveSale") = "step_2";
    desk::At(desk::At(record, "popupDesign/texts").MakeList()[0], "txt") = title;
  };
  desk::AddSale(Prepare(Veteran({"machine_news"})),
                {.key = "step_1", .lists = {"salesFeed"}, .cents = {499}, .isOneTime = true, .adjust = describe});
  desk::AddSale(Prepare(), {.key = "step_2", .title = "NEXT", .cents = {999}});
  Start();
  WaitFor("NewsButton");
  title = "FRESH";
  Tap("NewsButton");
  Tap("Hot Sale!");
  WaitFor("FRESH");
  Run(1);
  Tap("BuyButton0");
  Tap("collect", 30);
  // Buying step_1 has to open the sale that its progressiveSale names, step_2. As step_1 is a
  // one-time sale, it must be missing from the feed afterwards.
  WaitFor("(SALE) - step_2/wrapperObj");
  Run(0.6);
  Tap("closePopupBtn");
  WaitForNoPopup();

  Tap("NewsButton");
  WaitFor("ActionButton");
  LookAfter(1, "news");
  EXPECT_FALSE(game.Shows("Hot Sale!"));
  Tap("ActionButton");
  WaitForNoPopup();
  Run(6);
}

// Closing with the X hands the reward to the inbox through a request of its own. The balance must
// stay as it was, since nothing has been collected yet.
TEST_F(Offers, ARewardThatIsClosedIsLeftToTheInbox) {
  Start(Veteran({"reward"}));
  auto before = Coins();
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_REWARD);
  WaitForPopup("REWARD_POPUP");
  Tap("_xButton");
  WaitForNoPopup();
  EXPECT_EQ(server.Asked("popup/collect_reward_popup_inbox").size(), 1u);
  EXPECT_EQ(Coins(), before);
}

TEST_F(Offers, ARewardIsPaidOnce) {
  Start(Veteran({"reward"}));
  auto before = Coins();
  for (int time = 0; time < 2; ++time) {
    GameUtils::OpenGameActionByType(BtnActionType::OPEN_REWARD);
    Run(1);
    Tap("_backgroundImage/_collectButton");
    WaitForNoPopup();
    Run(4);
    EXPECT_GT(Coins(), before);
    // The reward is opened and collected twice. Comparing the shown balance with the server's
    // after each round reveals a client that adds coins the server did not pay.
    EXPECT_EQ(ShownBalance(), std::to_string(Coins()));
  }
}

TEST_F(Offers, ABoxOfTheLoginOpensByItselfAndLeadsToItsCards) {
  Prepare(Veteran({"mystery box"}));
  Player()["mysteryBoxes"] = 1;
  // Selects the prize the server will hand out, here the scratch cards; the wheel test uses 0.
  // Both values are set before Start because the login brings the box.
  Player()["nextBoxPrize"] = 3;
  Start();
  WaitFor("PrizeSprite");
  LookAfter(1, "open");
  WaitFor("collectPrize");
  LookAfter(0.6, "prize");
  EXPECT_THAT(game.Read("PrizeDescription"), HasSubstr("x2 Scratch Card\n"));
  Tap("collectPrize");
  Tap("AutoScratchBtn");
  WaitFor("again");
  EXPECT_EQ(game.Read("cardsLeft/count"), "3 LEFT");
  Tap("leave");
  Run(4);
}

TEST_F(Offers, ABoxLeadsToItsWheel) {
  Prepare(Veteran({"mystery box"}));
  Player()["mysteryBoxes"] = 1;
  Player()["nextBoxPrize"] = 0;
  auto before = Coins();
  Start();
  WaitFor("collectPrize");
  Run(0.6);
  Tap("collectPrize");
  WaitFor("stand");
  Run(1);
  Tap("SpinBtn");
  // The wheel needs these seconds to come to rest before its prize can be collected.
  Run(6.5);
  Tap("EndPopupCollectBtn");
  WaitForNoPopup();
  EXPECT_GT(Coins(), before);
}

TEST_F(Offers, ABoxIsBoughtOrOnTheHouseAndClosesWhenRefused) {
  Start();
  Player()["nextBoxPrize"] = 1;
  MystBoxParent::Open(PricedBox(2), true);
  WaitFor("exitBtn");
  LookAfter(1, "priced");
  Tap("MystBox_KingBox_1(Clone)/Button");
  Tap("collectPrize", 30);
  WaitForNoPopup();

  // The entry gift has the same text as the type of the box, "buyMystBox", which makes this box
  // free. The server then refuses to open it, and the popup has to close by itself. The total
  // stays at the 299 cents of the first box.
  GameState::user->entryGifts = {"buyMystBox"};
  Refuse("vorastore/open_mysterious_box");
  MystBoxParent::Open(PricedBox(3), true);
  WaitFor("OnTheHouseText");
  LookAfter(1, "free");
  Tap("MystBox_JesterBox_2(Clone)/Button");
  WaitForNoPopup();
  EXPECT_EQ(Player()["centsPaid"].Int(), 299);
  Run(3);
}

// In a machine the sale opens in full; closing it leaves a badge, and leaving the machine hides
// that too. The price is changed on the server meanwhile, and the next visit has to show it.
TEST_F(Offers, TheRapidSaleStartsInAMachineAndIsBoughtOnce) {
  Start(Veteran({"rapid sale", "news feed"}));
  EnterMachine(1101);
  WaitFor("saleDynamicBtn");
  LookAfter(1, "full");
  EXPECT_THAT(game.Read("largeClock/time"), testing::StartsWith("04"));
  Tap("closeRapidSale");
  LookAfter(1, "badge");
  EXPECT_FALSE(game.Shows("saleDynamicBtn"));
  LeaveMachine();
  Run(1);
  EXPECT_FALSE(game.Shows("closeRapidSale"));
  // Rewrites the sale's record as it is served, so the client learns of the 299 cents only when it
  // fetches the sale again.
  casino->OnDocument("popup rapidsale_flash", [](Json& record, auto&) {
    desk::At(desk::At(record, "coinsMultiplePrice").MakeList()[0], "IAPArray") = Json::List{desk::Product(299)};
  });
  Tap("NewsButton");  // its sales fetch the prices of all others too
  WaitFor("BuyButton0");
  Tap("closeBtn");
  WaitForNoPopup();
  EnterMachine(1101);
  WaitFor("saleDynamicBtn");
  Run(0.6);
  EXPECT_EQ(game.Read("saleDynamicBtn"), "$2.99");
  Tap("saleDynamicBtn");
  Tap("collect", 30);
  WaitUntil("the sale has gone", [] { return !World::FindFirst<Features::RapidSale::RapidSale>(true); });
  EXPECT_TRUE(Features::RapidSale::RapidSaleListener::IsPurchased("RapidSale_Flash"));
  EXPECT_EQ(Player()["centsPaid"].Int(), 299);
  Run(4);
}

TEST_F(Offers, TheVideoCountsPlayingTimeAndItsShowings) {
  Start(Veteran({"video"}));
  Tap("_pauseButton");
  // Five seconds pass while the video is paused. The action button depends on the time played, so
  // it must still be hidden after them.
  Run(5);
  EXPECT_FALSE(game.Shows("_actionButton"));
  Tap("_playButton");
  WaitFor("_actionButton");
  Look("playing");
  Tap("_pauseButton");
  Tap("_playButton");
  WaitFor("_replayButton", 5);  // what was played before the pause counts
  Tap("_closeButton");
  WaitForNoPopup();
  New<OpenDynamicVideoPopupCommand>()->Execute();
  Run(0.6);
  Tap("_closeButton");
  WaitForNoPopup();
  Run(0.1);
  // The first showing came with the start and the second from the command above, so this third
  // request must open nothing.
  New<OpenDynamicVideoPopupCommand>()->Execute();
  EXPECT_FALSE(PopupManager::AnyPopupsLeft()) << "twice is its limit";
}

TEST_F(Offers, TheCarouselSlidesRewindsAndLosesAnEndedPage) {
  Start(Veteran({"carousel", "news feed", "endless sale"}));
  WaitFor("trToSpawnLotAt");
  auto slider = World::Find("trToSpawnLotAt")->GetInParents<ModifyedSlider>();
  // The four pages turn by themselves, and after page 3 the carousel returns to page 0.
  for (int page : {1, 2, 3, 0}) {
    WaitUntil(
        "it has slid", [&] { return slider->GetCurrentPage() == page; }, 5);
    LookAfter(1, "lobby");
  }

  Json carousel = casino->Manager("managerCarousel");
  // One of the four pages ends in 3 seconds. The new login fetches this copy, and the carousel is
  // expected to drop to 3 pages when the time is up.
  desk::At(desk::At(carousel, "lots").MakeList()[1], "endDate") = desk::DateText(desk::Now() + 3 * desk::Second);
  casino->OnManager("managerCarousel", [carousel] { return carousel; });
  StartState::OnUserReLogin();
  WaitUntil("a page has ended", [] {
    // The object is looked up afresh on each check, because rebuilding replaces it and it may be
    // absent for a moment. The slider found earlier belonged to the old one and therefore has to
    // read as gone at the end.
    auto pages = World::Find("trToSpawnLotAt");
    return pages && pages->IsActive() && pages->ChildCount() == 3;
  });
  EXPECT_FALSE(slider) << "it was built anew";
}

}  // namespace

/*
 * These tests play through the VIP ranks: badge, charts, the celebration of a new rank, its coins
 * and premium support. Points are set on the player before Start or added while the game runs,
 * answers and packages are delayed or refused, and pages and labels must follow. Where premium
 * support comes after a claim, the charts are closed first, so the order of the taps matters.
 */
#include "desk/game/Vip.h"
#include "desk/game/slots/Levels.h"
#include "records/User.h"

#include "engine/platform/Preferences.h"
#include "journeys/Journey.h"
#include "journeys/TopPopup.h"
#include "player/balance/header.h"
#include "player/settings/PremiumSupportPopup.h"
#include "records/BtnActionType.h"
#include "screens/InfoPopup.h"
#include "services/GameUtils.h"

namespace {

using Vip = Journey;

TEST_F(Vip, TheBadgeOpensTheCharts) {
  Start();
  EXPECT_EQ(World::Find("_vipImage")->Get<Image>()->sprite->name, "badge_3");
  TapUntil("VipButton", [] { return PopupManager::IsPopupDisplaying("VIP_CHARTS_POPUP"); });
  // This wait comes first, because the loader checked below may still show until the ranks have
  // arrived.
  WaitForText(OnTop("panel/progress/label"), "7,600 pts. Left");
  Look("charts");
  EXPECT_FALSE(game.Shows(OnTop("panel/_loader")));
  EXPECT_EQ(World::Find("_scrollRect")->Find("content")->ChildCount(), 8);
  Tap("_informationButton");
  Run(1);
  Look("information");
  EXPECT_TRUE(World::Find("VipInformation(Clone)")->Get<InfoPopup>()->IsLastPage()) << "a swipe would turn it";
  Tap("VipInformation(Clone)/panel/close");
  Tap("VipChartsPopup(Clone)/panel/close");
}

TEST_F(Vip, TheHighestRankHasNothingLeftAndChartsWithoutAnAnswerClose) {
  Prepare();
  // Set between Prepare and Start, so that the game begins with these points.
  Player()["vipPoints"] = 2'000'000;
  Start();
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_VIP_CHARTS);
  WaitForPopup("VIP_CHARTS_POPUP");
  WaitForText(OnTop("panel/progress/label"), "Master Level!");
  EXPECT_FALSE(game.Shows("_rightBadgeIcon"));
  Tap(OnTop("panel/close"));
  WaitForNoPopup();

  // The refusal applies once, the delay has no such limit; it leaves time to see the loader before
  // the label appears.
  server.Misbehave("player/get_vip_ranks", desk::Fault::Refusal(500).Times(1));
  server.Misbehave("player/get_vip_ranks", desk::Fault::Delay(3));
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_VIP_CHARTS);
  WaitForPopup("VIP_CHARTS_POPUP");
  EXPECT_TRUE(game.Shows(OnTop("panel/_loader")));
  Look("waiting");
  WaitForText(OnTop("panel/progress/label"), "Master Level!");
  Tap(OnTop("panel/close"));
}

TEST_F(Vip, TheHourlyBonusKnowsOfANewRankThoughAnOlderAnswerIsLate) {
  Prepare(Veteran({"vip"}));
  // Only the first answer is late. It arrives during the Run(12) below, after the new rank, and
  // must not put the older amount back.
  server.Misbehave("vorastore/check_user_bonus", desk::Fault::Delay(9).Times(1));
  Start();
  desk::AddVipPoints(*casino, 10'000);
  WaitForPopup("VIP_TIER_UP_POPUP");
  PopupManager::removeAllPopupAndCloseCurrent();
  Run(12);
  EXPECT_EQ(game.Read("CollectHourlyAmountText"), "40,000,000");
}

TEST_F(Vip, ANewRankIsCelebratedAndTheFifthBringsPremiumSupport) {
  Start(Veteran({"vip"}));
  auto before = ShownBalance();
  desk::AddVipPoints(*casino, 10'000);
  WaitForPopup("VIP_TIER_UP_POPUP");
  EXPECT_EQ(game.Read("_mainText"), "$25 WORTH OF COINS");
  EXPECT_EQ(World::Find("_vipImage")->Get<Image>()->sprite->name, "badge_4");
  Run(61);  // somebody reads slowly
  // Shows the balance afresh, so that coins credited too early would appear; before the claim it
  // must still equal the one from the start.
  header::ShowBalance();
  Run(1);
  EXPECT_EQ(ShownBalance(), before);
  Tap("_claimButton");
  ExpectServersBalance("the coins come with the claim");
  WaitForPopup("VIP_CHARTS_POPUP");
  Tap(OnTop("panel/close"));
  WaitForPopup("PREMIUM SUPPORT");
  Tap("_emailButton");
  WaitForNoPopup();
  auto bonus = desk::LevelInfo(Player(), desk::LevelOf(Player()))["HourlyBonus"].Int();
  EXPECT_EQ(game.Read("CollectHourlyAmountText"), ToText(bonus, "N0")) << "as it is enhanced now";

  desk::AddVipPoints(*casino, 60'000);
  WaitForPopup("VIP_TIER_UP_POPUP");
  Run(1);
  Tap("_claimButton");
  WaitForPopup("VIP_CHARTS_POPUP");
  Tap(OnTop("panel/close"));
}

TEST_F(Vip, TheCoinsOfANewRankWaitForItsPageHoweverLongItsPackageTakes) {
  Start(Veteran({"vip"}));
  auto before = ShownBalance();
  // After the Run(10) below, the package with its delay of 12 is still on its way: the rank is
  // won, yet its coins must not show.
  server.Misbehave("packages/VIP", desk::Fault::Delay(12));
  desk::AddVipPoints(*casino, 10'000);
  Run(10);
  EXPECT_EQ(ShownBalance(), before);
  WaitForPopup("VIP_TIER_UP_POPUP");
  Tap("_claimButton");
  WaitForPopup("VIP_CHARTS_POPUP");
  Tap(OnTop("panel/close"));
  WaitForPopup("PREMIUM SUPPORT");
  Tap("_emailButton");
}

TEST_F(Vip, ANewRankAndClubAreCelebratedAfterALongBreakAtTheirPurchase) {
  Prepare(Veteran({"vip", "clubs"}));
  // Close enough to the next rank for the one purchase below to reach it.
  Player()["vipPoints"] = 19'950;
  Player()["club"] = 1;
  Preferences::SetInt("CLUBS_TUTORIAL", 1);
  Start();
  Tap("CoinStoreButton");
  Tap("buyCoins 0/buyButton");
  WaitFor("collect");
  TakeBreak(601);
  WaitForPopup("WELCOME_CLUB_BONUS");
  Tap("collect", 30);  // the summary comes again, too
  auto isUp = &PopupManager::IsPopupDisplaying;
  WaitUntil("whichever package comes first", [=] { return isUp("VIP_TIER_UP_POPUP") || isUp("WELCOME_CLUB"); });
  // Kept before anything is closed, since it decides whether the club page is closed now or only
  // after the charts.
  bool isClubFirst = isUp("WELCOME_CLUB");
  if (isClubFirst) Tap("_main/close");
  WaitForPopup("VIP_TIER_UP_POPUP");
  ExpectServersBalance("as the login has told it");
  Tap("_claimButton");
  WaitForPopup("VIP_CHARTS_POPUP");
  Tap(OnTop("panel/close"));
  if (!isClubFirst) Tap("_main/close");
  WaitForPopup("PREMIUM SUPPORT");
  Tap(OnTop("panel/close"));
  WaitForNoPopup();
  // Another return after a long break must not bring the celebrations again.
  TakeBreak(601);
  WaitForLobby();
  Run(6);
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty()) << "once";
}

TEST_F(Vip, ANewLevelBringsPoints) {
  Prepare();
  // Enough that a single spin brings the new level.
  Player()["experience"] = 1'000'000'000'000'000;
  Start();
  EnterMachine(1101);
  Tap("SpinBtn");
  WaitForText("_vipPointsAmountLabel", "12,405");
  Run(4);
}

TEST_F(Vip, PremiumSupportOpensAfterAFailedDownload) {
  Start();
  Provoke("PREMIUM_SUPPORT");
  server.Misbehave("packages/PREMIUM_SUPPORT", desk::Fault::Refusal(404));
  New<OpenPremiumSupportPopupCommand>()->Execute();
  Run(31);
  // An ASSERT, because with the page already open the second try would prove nothing.
  ASSERT_FALSE(PopupManager::IsPopupDisplaying("PREMIUM SUPPORT"));
  // Lifts the refusal, so that the second command can fetch the package: one failure must not
  // last.
  server.Behave();
  New<OpenPremiumSupportPopupCommand>()->Execute();
  WaitForPopup("PREMIUM SUPPORT");
  Tap(OnTop("panel/close"));
}

}  // namespace

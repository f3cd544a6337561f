// The season pass, from its first tour to its last prize.
#include "desk/game/Documents.h"
#include "desk/game/Prizes.h"
#include "desk/game/Store.h"
#include "engine/platform/OutsideServices.h"
#include "engine/platform/Preferences.h"
#include "engine/widgets/ScrollView.h"
#include "features/season/MissionsRoyaleListener.h"
#include "features/season/missions/MissionsRoyaleMission.h"
#include "features/season/offers/OpenVoraPassPromoPopupCommand.h"
#include "journeys/TopPopup.h"
#include "journeys/machines/MachineJourney.h"
#include "kit/PlayerWaits.h"
#include "records/AssetBundleControllerType.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"
#include "slots/engine/Slot.h"

namespace {

using desk::At;
using desk::Json;

constexpr const char* MainPopup = "MISSIONS_ROYALE_POPUP";
constexpr const char* ScorePopup = "MISSIONS_ROYALE_SEASON_SCORE_POPUP";

// The tests prepare the server's account through State and Daily, drive the game with taps, and
// compare what the screen shows with what the server holds. A change to State reaches the game
// with a later answer or push, so tests that want it seen at once make it before Open. Faults are
// set right before the tap whose request they should hit.
class Season : public MachineJourney {
 protected:
  // The call names Journey because a plain Start here would call itself. Tests that need Prepare
  // call it before this.
  void Start(desk::CasinoSettings settings = Veteran({"season"})) { Journey::Start(std::move(settings)); }
  // It returns a reference into the player's document, so assigning to the result changes what the
  // server answers from then on.
  Json& State(const char* path) { return At(Player()["season"], path); }
  // The mission is looked up anew for each use instead of being kept, because collecting, swapping
  // and a new day can change the list.
  Json& Daily(size_t index) { return State("daily").MakeList().at(index); }

  // The package has to be there before the tap. It is separate from Open because the tap may lead
  // to something other than the main popup, such as an error or the score of a past season.
  void TapButton() {
    WaitForPackage(AssetBundleControllerType::MISSIONS_ROYALE);
    Tap("SeasonButton/btn");
  }
  void Open() {
    TapButton();
    WaitForPopup(MainPopup);
  }
  // The rewards can be collected for two days after the season.
  void ComeBackBeforeItsEnd(int seconds) {
    // The end is set so that the break uses up nearly all of the two days: with 40 seconds, ends +
    // 2 days is now + 640, and after the break of 601 seconds 39 are left. The break also makes
    // the game fetch the changed season.
    constexpr int Away = 601;
    State("ends") = desk::Now() - 2 * desk::Day + (Away - 1 + seconds) * desk::Second;
    TakeBreak(Away);
    WaitForLobby();
  }
  // The five seconds let the ladder finish rolling in, so that later taps and readings of its
  // position meet a ladder at rest.
  void OpenLadder() {
    Open();
    Run(5);
  }
  // It includes Start and stops with the bonus screen open and its claim button untouched, so a
  // test can decide how that screen goes away.
  void OpenBonusChests() {
    Start();
    State("crowns") = 3450;
    OpenLadder();
    Tap("RewardSection/_collectButton");
    WaitFor("_claimButton");
    Run(0.5);
  }
  // It waits for an empty screen, so it suits only a main popup that nothing follows. Where an
  // envelope or the inbox comes next, the tests tap the button themselves.
  void Close() {
    Tap("CloseButton");
    WaitForNoPopup();
  }
  // OnTop is needed because an offer and the main popup below it can have buttons of the same
  // name. The wait ends when one popup is left, the main one. If the button is in the main popup
  // itself, that may hold from the start, and the test needs a wait of its own.
  void Pay(const std::string& button) {
    Tap(OnTop(button));
    WaitUntil("the offer has closed", [] { return PopupManager::CheckForExitingPopupsCount() == 1; });
  }
};

TEST_F(Season, TheLadderRollsInUntilAFingerTakesIt) {
  Start();
  Open();
  auto ladder = World::Find("ladder")->Get<ScrollView>();
  // Both bounds are strict, so the drag starts while the ladder is really on its way, neither
  // before its start nor at its end.
  WaitUntil("the ladder to roll in", [&] { return ladder->Position().x > 0 && ladder->Position().x < 0.9f; });
  Vec2 middle = game.ScreenPlaceOf(ladder->GetObject());
  game.Drag(middle, middle - Vec2{60, 0}, 0.5);
  Run(2);
  float place = ladder->Position().x;
  // The place is read two seconds after the drag, when the ladder's own momentum is spent. If the
  // roll went on after the finger had gone, these five seconds would show it.
  Run(5);
  EXPECT_NEAR(ladder->Position().x, place, 0.001f);
  Close();
}

TEST_F(Season, TheOpenLadderShowsWhatANewDayPays) {
  // The key is what the tour leaves behind when it is done, so setting it beforehand makes the
  // tour count as seen.
  Preferences::SetInt("MISSIONS_ROYALE_TUTORIAL", 1);
  Start();
  State("dailyEnds") = desk::Now() + 20 * desk::Second;
  OpenLadder();
  auto reward = [this] { return game.Read("Tier_0/FreePickUpContainer/PrizeCell(Clone)"); };
  const std::string before = reward();
  // The level changes at the server alone, so the prize shown can only follow once the game
  // fetches the new day's state. The day ends 20 seconds after it was set and OpenLadder uses some
  // of them, which the limit of 30 covers.
  Player()["level"] = 400;
  WaitUntil(
      "other coins", [&] { return reward() != before; }, 30);
  Close();
}

TEST_F(Season, WhoClosesItAtOnceMayOpenItAgain) {
  Start();
  // Closing right after opening cuts the roll-in short. Several rounds show that nothing of a
  // half-finished opening blocks the next one.
  for (int visit = 0; visit < 3; ++visit) {
    Open();
    Close();
  }
}

TEST_F(Season, WhoseTapGotLostMayTapAgainAtOnce) {
  // Provoke announces an error text that the test brings about on purpose.
  Provoke("cant reach host");
  Start();
  // Times(1) is used up by the next request to that address, whoever sends it. The pause lets
  // requests from the start go by, so the fault hits the one behind the tap.
  Run(3);
  server.Misbehave("season/get_season_challenges_data", desk::Fault::CutOff().Times(1));
  TapButton();
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Run(0.3);
  Open();
  Close();
}

TEST_F(Season, TheTourLeadsThroughAllTabsOnce) {
  Start(Newcomer({"season"}));
  Look("lobby");
  Open();
  // The even steps of the tour have a button to go on, while the odd ones wait for the real thing:
  // the claim is step 1, the missions tab step 3 and the leaderboard tab step 5.
  Tap("step0/next");
  Run(1);
  Look("first_claim");
  Tap("Tier_0/ClaimButton");
  Tap("step2/next");
  Tap("MissionsTab");
  Tap("step4/next");
  Tap("LeaderboardTab");
  Tap("step6/next");
  Run(2);
  EXPECT_TRUE(Preferences::Has("MISSIONS_ROYALE_TUTORIAL"));
  EXPECT_EQ(game.Read("LevelText"), "Unranked");
  EXPECT_TRUE(game.Shows("LocalPlayerContainer/PlayerNameText"));
  Look("leaderboard");
  Tap("MissionsTab");
  Tap("InfoButton");
  Run(1);
  Look("information");
  Tap("_closeButton");
  Close();
}

TEST_F(Season, AVoucherLiesOverItsTourWhichComesAgain) {
  Start(Newcomer({"season"}));
  Open();
  // The voucher arrives while the tour is at its first step. Following it to the store leaves the
  // tour unfinished, so the next Open has to show it again, which the skip button proves.
  desk::SendPrizes(*casino, {desk::VoucherPrize(desk::VoucherKind::Store, 25)}, "test");
  Tap("_claimButton");
  Tap("CoinStore_Modular(Clone)/closeButton");
  WaitForNoPopup();
  Open();
  Tap("skipButton");
  Close();

  OpenLadder();
  Run(2);
  // Position 0 is the left end of the ladder, and the first reward would be cut off at anything
  // noticeably greater.
  EXPECT_NEAR(World::Find("ladder")->Get<ScrollView>()->Position().x, 0, 0.001) << "the first reward shows whole";
  Close();
}

TEST_F(Season, ATapWhileTheMachineOpensItByItselfShowsThatItWaits) {
  // The delay opens a gap between the machine asking for the popup and its appearance. The tap
  // falls into that gap, and the sign has to show before the popup does.
  server.Misbehave("packages/MISSIONS_ROYALE", desk::Fault::Delay(8).Times(3));
  StartAt(1101, Veteran({"season"}));
  Tap("MissionsRoyaleButton");
  WaitUntil("a sign", &PlayerWaits::DoesAny);
  WaitForPopup(MainPopup);
  Close();
}

TEST_F(Season, SpinsCompleteAMissionThatIsCollectedAfterAFailure) {
  Start();
  // One spin is enough now: the mission's goal is ten, so it goes from 9 to the "10 / 10" read
  // below.
  At(Daily(0), "numLeft") = 1;
  machine = 1101;
  TapUntil("1101/SlotButton", [] { return PopupManager::IsPopupDisplaying(MainPopup); });
  WaitForPopup(MainPopup);
  Close();
  Play("nothing");
  WaitFor("MissionsRoyaleNotificationText");
  EXPECT_EQ(game.Read("MissionsRoyaleMissionProgressText"), "10 / 10");
  EXPECT_EQ(game.Read("MissionsRoyaleNotificationText"), "1");
  Look("tooltip");

  Tap("MissionsRoyaleButton");
  WaitFor("CollectButton");
  Run(1);
  Look("missions");
  // Only the first collection is refused. The mission must still be there after the error is
  // answered, so that the second tap can collect it.
  server.Misbehave("season/complete_season_task", desk::Fault::Refusal(500).Times(1));
  Provoke("Network Error");
  Tap("CollectButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  // The second mission is completed at the server while the first is still uncollected, so the two
  // taps that follow collect one mission each.
  At(Daily(1), "isComplete") = true;
  Tap("CollectButton");
  Run(1);
  Tap("CollectButton");
  WaitForText("LevelText", "LEVEL 4");
  Run(3);
  // The level is the game's own display and the crowns are the server's number, so checking both
  // shows that the two agree.
  EXPECT_EQ(State("crowns").Int(), 620);
  EXPECT_FALSE(game.Shows("Daily/locked"));
  Look("collected");
  Tap("RewardsTab");
  Close();
}

TEST_F(Season, AMissionThatIsCompletedBehindThePopupIsNoLongerSwapped) {
  Start();
  Open();
  Tap("MissionsTab");
  Tap("SwapButton");
  WaitFor("ReplaceButton");
  At(Daily(0), "numLeft") = 0;
  At(Daily(0), "isComplete") = true;
  // The push carries a copy of the mission as it stands, so its fields have to be set before the
  // list is built.
  Json push;
  At(push, "dailySeasonChallenges/completedTaskList") = Json::List{Daily(0)};
  casino->Push("update_season_challenges_data", push);
  WaitUntilGone("ReplaceButton");
  auto countRows = [] { return World::FindAll<MissionsRoyaleMission>().size(); };
  // The expected number is taken before the tap, because the row may be gone before a later count.
  // It covers the rows of all categories, not just the daily ones.
  size_t rows = countRows() - 1;
  Tap("Daily/CollectButton");
  WaitUntil("its row goes", [&] { return countRows() == rows; });

  // The next such news doesn't bring the collected one back.
  At(Daily(0), "isComplete") = true;
  At(push, "dailySeasonChallenges/completedTaskList") = Json::List{Daily(0)};
  casino->Push("update_season_challenges_data", push);
  WaitForPushes();
  // Nothing is supposed to change here, so there is no event to wait for. The pause gives a
  // wrongly returning row time to appear.
  Run(2);
  EXPECT_EQ(countRows(), rows);
  Close();
}

TEST_F(Season, AMissionIsSwappedForATokenAndThenForABoughtOne) {
  Start();
  Open();
  Tap("MissionsTab");
  Tap("SwapButton");
  Run(1);
  Look("replace");
  // The answer takes two seconds and the check comes after one and a half, while the row has to
  // show its waiting sign. The swap and cancel taps then meet a request that can't be taken back.
  server.Misbehave("season/replace_season_task", desk::Fault::Delay(2).Times(1));
  Tap("ReplaceButton");
  Run(1.5);
  EXPECT_TRUE(game.Shows("Daily/WaitingSign(Clone)"));
  Tap("SwapButton");  // thinks again, too late
  Tap("CancelButton");
  WaitUntil("the token to go", [&] { return game.Read("SwapTokensAmountText") == "x0"; });
  // The tap goes straight to the game, since it has to land during the turning. Afterwards no
  // question about a replacement may be left open.
  game.Tap("SwapButton");  // while the row turns over
  WaitUntil("the new mission", [&] { return game.Read("Daily/MissionText").starts_with("Bet"); });
  Run(0.5);
  EXPECT_FALSE(game.Shows("ReplaceButton"));
  Run(1);

  // The only token is spent, so the same button now leads to the purchase. Three are bought and
  // one goes to the waiting swap: 0 + 3 - 1 leaves the x2 below.
  Tap("SwapButton");
  WaitForPopup("MISSIONS_ROYALE_SWAP_TOKENS_PURCHASE_POPUP");
  Run(1);
  EXPECT_EQ(game.Read("SwapTokensPopup(Clone)/board/title"), "3 swap tokens");
  Pay("PurchaseButton");
  WaitUntil("the next mission", [&] { return game.Read("Daily/MissionText") == "Spin 3 times"; });
  EXPECT_EQ(game.Read("SwapTokensAmountText"), "x2") << "one is used at once";
  // The new mission has to replace its predecessor; a row added beside it would make four.
  EXPECT_EQ(World::Find("Daily")->Find("MissionsContainer")->ChildCount(), 3);
  Close();
}

TEST_F(Season, AFreeRewardLeadsToThePassWhichOpensTheOthers) {
  Start();
  OpenLadder();
  Look("ladder");
  // The roll-in may have moved the first tiers out of sight, and the taps below need them.
  World::Find("ladder")->Get<ScrollView>()->SetHorizontal(0);
  // With no crowns at the server the claim is refused, while the game still shows the tier as
  // reached from the state it has.
  State("crowns") = 0;
  Provoke("nothing to claim");
  Tap("Tier_3/FreePickUpContainer/ClaimButton");
  State("crowns") = 520;  // the server has refused already, though the game doesn't know yet
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  server.Misbehave("season/collect_season_inbox_reward", desk::Fault::Delay(2).Times(1));
  Tap("Tier_2/FreePickUpContainer/ClaimButton");
  // A veteran starts with one token, and this reward adds the second.
  WaitUntil("the token", [&] { return game.Read("SwapTokensAmountText") == "x2"; });

  Tap("Tier_3/RewardButton");
  WaitForPopup("MISSIONS_ROYALE_VORA_PASS_POPUP");
  Run(1);
  Tap(OnTop("CloseButton"));
  // A locked reward led to one pass popup above. Claiming a free reward leads to another, the
  // score popup, which offers the pass along with what has been reached.
  Tap("Tier_3/FreePickUpContainer/ClaimButton");
  WaitForPopup(ScorePopup);
  Run(1);
  Pay("VoraPassButton");
  // The balance is read after the pass has been paid for, so the increase can only come from the
  // premium reward.
  auto before = desk::Coins(Player());
  Tap("Tier_3/PremiumPickUpContainer/ClaimButton");
  Run(2);
  EXPECT_GT(desk::Coins(Player()), before);
  EXPECT_FALSE(game.Shows("VoraPassButton"));
  Look("pass");
  Close();
}

TEST_F(Season, ThePassIsNotOfferedToWhoHasBoughtItMeanwhile) {
  Start();
  OpenLadder();
  Tap("Tier_3/FreePickUpContainer/ClaimButton");
  Run(0.3);  // the offer would come after a second
  Pay("VoraPassButton");
  WaitUntilGone("VoraPassButton");
  // The main popup is the only one at the start of this payment, so the wait inside Pay can end
  // too early.
  WaitUntil("the payment is over", [] { return PopupManager::CheckForExitingPopupsCount() == 1; });
  // Two seconds reach well past the moment when the offer would have come.
  Run(2);
  EXPECT_THAT(NamesOfPopups(), testing::ElementsAre(MainPopup));
  Close();
}

TEST_F(Season, ThePassIsBoughtAfterACancelledTryWhileOlderNewsIsOnItsWay) {
  Start();
  OpenLadder();
  Provoke("vora_999");
  SetDeskPurchases(DeskPurchase::Cancel);
  Tap("VoraPassButton");
  Tap("PurchasePopupObject/Button");
  Run(1);
  EXPECT_FALSE(State("hasPass").Bool());

  SetDeskPurchases(DeskPurchase::Pay);
  // The question is sent before the purchase and its answer is held back for four seconds, so it
  // is still on its way while the pass is bought. Such an answer mustn't keep the game from
  // showing the pass.
  server.Misbehave("season/get_season_challenges_data", desk::Fault::Delay(4).Times(1));
  MissionsRoyaleListener::Instance->RequestUpdatedData();
  Tap("VoraPassButton");
  WaitUntil("the pass shows", [&] { return !game.Shows("VoraPassButton"); });
  Close();
}

TEST_F(Season, TheBoughtPassIsNotOfferedAgainWhileItsStateIsStillToCome) {
  Provoke("MissionsRoyaleListener: Fetch");
  Start();
  OpenLadder();
  World::Find("ladder")->Get<ScrollView>()->SetHorizontal(0);
  // The first two attempts to fetch the state after the payment fail. Until one succeeds, the game
  // has to know from the purchase alone that the pass is there.
  server.Misbehave("season/get_season_challenges_data", desk::Fault::Refusal(500).Times(2));
  Tap("Tier_3/RewardButton");
  WaitForPopup("MISSIONS_ROYALE_VORA_PASS_POPUP");
  Run(1);
  Pay("VoraPassButton");
  EXPECT_FALSE(game.Shows("VoraPassButton"));
  // The premium rewards may or may not have opened by now. If this one is still locked, tapping it
  // mustn't bring the offer back.
  if (game.Shows("Tier_3/RewardButton")) Tap("Tier_3/RewardButton");
  Run(0.3);
  EXPECT_THAT(NamesOfPopups(), testing::ElementsAre(MainPopup));
  WaitUntil("the pass's rewards are open", [&] { return !game.Shows("Tier_3/RewardButton"); });
  Close();
}

TEST_F(Season, ItStaysClosedThoughATokenIsOnItsWay) {
  Start();
  State("crowns") = 520;
  Open();
  Run(5);
  // The popup is closed before the token arrives after a second and a half. The six seconds below
  // outlast the answer and whatever it might open.
  server.Misbehave("season/collect_season_inbox_reward", desk::Fault::Delay(1.5).Times(1));
  Tap("Tier_2/FreePickUpContainer/ClaimButton");
  Tap("CloseButton");
  WaitForNoPopup();
  Run(6);
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
}

TEST_F(Season, BoughtTokensCountThoughTheReplacementGetsLost) {
  Provoke("replace_season_task");
  Start();
  // Without a token the swap button leads straight to the purchase.
  State("tokens") = 0;
  Open();
  Tap("MissionsTab");
  Tap("SwapButton");
  WaitForPopup("MISSIONS_ROYALE_SWAP_TOKENS_PURCHASE_POPUP");
  Run(1);
  // There is no Times here, so each answer is cut off until Behave. The server still acts on what
  // it is asked, so 0 + 3 - 1 = 2 tokens have to show in the end although the answer to the swap
  // doesn't arrive.
  server.Misbehave("season/replace_season_task", desk::Fault::CutOff());
  Pay("PurchaseButton");
  WaitUntil(
      "the server has replaced it", [&] { return game.Read("SwapTokensAmountText") == "x2"; }, 60);
  server.Behave();
  EXPECT_EQ(World::Find("Daily")->Find("MissionsContainer")->ChildCount(), 3);
  // With tokens left, the button asks about a replacement instead of opening the purchase again.
  Tap("SwapButton");
  WaitFor("ReplaceButton");
  Close();
}

TEST_F(Season, TokensThatComeAfterTheirOfferHasClosedAreCounted) {
  for (auto* error : {"Purchase Failed", "excute_recipt"}) Provoke(error);
  Start();
  Open();
  Tap("SwapTokensButton");
  WaitForPopup("MISSIONS_ROYALE_SWAP_TOKENS_PURCHASE_POPUP");
  Run(1);
  // The name is taken while the offer is on top. Once the payment has started something else may
  // lie above it, and OnTop would mean a different popup.
  std::string close = OnTop("CloseButton");
  server.Misbehave("payment/excute_recipt", desk::Fault::CutOff());
  // Pay can't be used here, as it waits for the offer to close, and without an answer to the
  // receipt the offer stays.
  Tap(OnTop("PurchaseButton"));
  Tap("PurchasePopupObject/Button", 120);
  server.Behave();
  Tap(close);
  // One token was there and three are bought. They have to be added although the offer that sold
  // them is gone.
  WaitForText("SwapTokensAmountText", "x4", 120);
  Close();
}

TEST_F(Season, AMissionWhoseAnswerGotLostIsNotOfferedAgain) {
  Provoke("complete_season_task");
  Provoke("Error parsing JSON");
  Start();
  At(Daily(0), "isComplete") = true;
  Open();
  Tap("MissionsTab");
  Run(1);
  // The server pays the mission, but its answer can't be read. The game mustn't take that for a
  // refusal and leave the button there.
  server.Misbehave("season/complete_season_task", desk::Fault::Broken().Times(1));
  Tap("CollectButton");
  Run(1);
  WaitUntil("the mission goes", [this] { return !game.Shows("CollectButton"); });
  Close();
}

TEST_F(Season, ARewardWhoseAnswerGotLostIsNotOfferedAgain) {
  Provoke("collect_season_inbox_reward");
  Start();
  OpenLadder();
  server.Misbehave("season/collect_season_inbox_reward", desk::Fault::CutOff().Times(1));
  Tap("Tier_3/ClaimButton");
  WaitUntil("the reward", [this] {
    // The check stands inside the condition, so it runs each time the condition is tried and
    // catches an error popup that shows only briefly. HasFailure then ends the wait at once.
    EXPECT_FALSE(World::Find("NetworkErrorPopup(Clone)")) << "the next question is answered";
    return game.Shows("Tier_3/claimed") || HasFailure();
  });
  // The neighbouring reward is still unclaimed, so the repeated request has claimed only its own
  // tier.
  EXPECT_TRUE(game.Shows("Tier_2/ClaimButton"));
  Close();
}

TEST_F(Season, WhatWasPaidOnceThePopupWasOpenedAnewIsNotOfferedAgain) {
  Start();
  server.line = {};  // the seconds are counted
  At(Daily(0), "isComplete") = true;
  State("crowns") = 3450;
  for (auto [tab, button, endpoint] :
       {std::tuple{"MissionsTab", "Daily/CollectButton", "season/complete_season_task"},
        {"RewardsTab", "RewardSection/_collectButton", "season/collect_season_infi_reward"}}) {
    server.Misbehave(endpoint, desk::Fault::Silence().Times(1));
    // The first visit taps, gets no answer and leaves. The second finds the button still there and
    // breaks off with the popup open, so the button has to vanish without another tap when the
    // repeated request is paid.
    for (int visit = 0; visit < 2; ++visit) {
      Open();
      Tap(tab);
      WaitFor(button);
      if (visit > 0) break;
      Tap(button);
      Run(0.3);
      Close();
    }
    WaitUntil("it is paid", [&] { return !game.Shows(button); });
    Close();
  }
}

TEST_F(Season, AMissionThatIsPaidWhileThePopupComesUpAnewIsNotInIt) {
  Start();
  At(Daily(0), "isComplete") = true;
  server.Misbehave("season/complete_season_task", desk::Fault::Silence().Times(1));
  Open();
  Tap("MissionsTab");
  Tap("Daily/CollectButton");
  Run(0.3);
  Close();
  Run(3);  // the lost question is soon asked again
  // The popup comes up while its state is held back for four seconds. The earlier collection can
  // be paid in that time, and the mission has to be missing even so.
  server.Misbehave("season/get_season_challenges_data", desk::Fault::Delay(4).Times(1));
  Open();
  Tap("MissionsTab");
  Run(1);
  EXPECT_FALSE(game.Shows("Daily/CollectButton"));
  Close();
}

TEST_F(Season, CoinsBesideAMissionsRewardCountOnce) {
  Start();
  At(Daily(0), "isComplete") = true;
  At(Daily(0), "availablePrizesData") = Json::List{desk::CoinsPrize(7'000'000)};
  // The answer puts 4,000,000 in totalWin but gives a balance that already includes the mission's
  // prize of 7,000,000, so 11,000,000 in all. A game that added the prize to that balance would
  // show 7,000,000 too much.
  casino->On("season/complete_season_task", [](const desk::Request&, desk::Player& player) {
    auto coins = desk::Pay(player, 4'000'000 + 7'000'000);
    return Json::Object{{"totalWin", 4'000'000}, {"voraCoins", coins}, {"voraCoinsStr", desk::CoinsText(player)}};
  });
  Open();
  Tap("MissionsTab");
  Tap("Daily/CollectButton");
  Run(6);
  ExpectServersBalance();
  Close();
}

TEST_F(Season, ADayGoesWithItsLastMission) {
  Start();
  // The list is cut to one mission before that one is marked, so collecting it empties the day.
  State("daily").MakeList().resize(1);
  At(Daily(0), "isComplete") = true;
  Open();
  Tap("MissionsTab");
  Tap("Daily/CollectButton");
  WaitUntil("its row goes", [this] { return !game.Shows("Daily/MissionText"); });
  // The heading has to go together with its last row, so only a moment is allowed.
  Run(0.1);
  EXPECT_FALSE(game.Shows("Daily/CategoryNameText")) << "the next heading takes its place";
  EXPECT_EQ(World::Find("CategoriesContainer")->Child(0)->name, "Extra Missions");
  EXPECT_FALSE(game.Shows("_allDone"));
  Close();
  // The daily list is already empty from the collection, so with these two nothing is left in any
  // category and the sign for that may show.
  for (auto* kind : {"extra", "missions"}) State(kind) = Json::List{};
  Run(2);
  Open();
  Tap("MissionsTab");
  WaitFor("_allDone");
  Run(1);
  Look("all_done");
  Close();
}

TEST_F(Season, ANewDayBringsBackWhatHadGoneWithItsLastMission) {
  Start();
  State("daily") = Json::List{};
  State("dailyEnds") = desk::Now() + 15 * desk::Second;
  Open();
  Tap("MissionsTab");
  WaitFor("Daily/MissionText", 40);
  // The heading has to come back in first place, not at the end behind the categories that stayed.
  EXPECT_EQ(World::Find("CategoriesContainer")->Child(0)->name, "Daily");
  Close();
}

TEST_F(Season, YesterdaysLastMissionDoesNotWaitForTodaysEasyOnes) {
  Start();
  At(Daily(2), "isComplete") = true;
  // The day is over as the popup opens, so yesterday's completed mission and today's new ones
  // meet. The collection has to go through in spite of the change.
  State("dailyEnds") = desk::Now();
  Open();
  Tap("MissionsTab");
  auto before = desk::Coins(Player());
  Tap("Daily/CollectButton");
  WaitUntil("it is paid", [&] { return desk::Coins(Player()) > before; });
  Run(4);
  Close();
}

TEST_F(Season, NewMissionsTakeThePlaceOfTheOldOnes) {
  Start();
  State("dailyEnds") = desk::Now() + 10 * desk::Second;
  Open();
  Tap("MissionsTab");
  // The fault is set after the popup has its state, so it hits the request at the end of the day.
  // The new missions can then only come from a second attempt.
  server.Misbehave("season/get_season_challenges_data", desk::Fault::Refusal(500).Times(1));  // it is asked again
  Provoke("MissionsRoyaleListener: Fetch");
  WaitUntil("a new day", [this] { return game.Read("Daily/CategoryTimerText").find("19h") != std::string::npos; });
  // Three rows mean that the old missions were replaced and not joined by the new ones.
  EXPECT_EQ(World::Find("Daily")->Find("MissionsContainer")->ChildCount(), 3);
  Close();
}

TEST_F(Season, APushOpensTheMissionsInARestingMachine) {
  Start();
  machine = 1101;
  EnterMachine(machine);
  WaitForPopup(MainPopup);
  Close();
  Run(5);  // closing asks for the state, too
  Provoke("season/get_season_challenges_data");
  Provoke("cant reach host");
  // The push makes the game fetch the state, and that answer is lost. Since nobody tapped for it,
  // neither the popup nor an error may show; the second push then works as usual.
  server.Misbehave("season/get_season_challenges_data", desk::Fault::CutOff().Times(1));
  casino->Push("get_season_challenges_data", Json::Object{{"tierLevel", 3}});
  Run(5);
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty()) << "nobody has asked";
  casino->Push("get_season_challenges_data", Json::Object{{"tierLevel", 3}});
  WaitForPopup(MainPopup, 6);
  WaitFor("Daily/MissionText");
  Close();
}

TEST_F(Season, ItsGreetingGivesWayToWhatThePlayerHasTappedFor) {
  Start();
  EnterMachine(1101);
  {
    // The player counts as waiting for as long as this object lives. The braces end that before
    // the machine is left, so the next machine can greet as usual.
    PlayerWaits forAnotherPage;
    Run(8);
    EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
  }
  LeaveMachine();
  EnterMachine(1126);
  WaitForPopup(MainPopup);
  Close();
}

TEST_F(Season, ATapBringsAtOnceWhatWaitsForTheEndOfTheFreeSpins) {
  Start();
  EnterMachine(machine = 1101);
  WaitForPopup(MainPopup);
  Close();
  Run(5);
  Spin("free spins");
  // The push has to arrive during a free spin with no popup on screen, or the popup wouldn't have
  // to queue.
  PlayUntil("a free spin", [] { return Slot::instance->IsInFreeSpinsMode() && !PopupManager::currentShownPopup; });
  casino->Push("get_season_challenges_data", Json::Object{{"tierLevel", 3}});
  WaitUntil("it waits", [] { return PopupManager::CheckForPopupInQueueCountByName(MainPopup) == 1; });
  Tap("MissionsRoyaleButton");
  WaitForPopup(MainPopup, 5);
  WaitFor("Daily/MissionText");
  Close();
  // The tap has to use up the queued popup. If it had opened a second one, the queued one would
  // come when the free spins end.
  PlayToTheEnd();
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty()) << "it comes once";
}

TEST_F(Season, WhoUsesItKeepsItThoughTheMachineSpinsByItself) {
  Start();
  EnterMachine(machine = 1101);
  WaitForPopup(MainPopup);
  Close();
  Run(5);
  // The machine now spins by itself. The tap on the tab shows that the popup is in use, and it has
  // to outlast the ten seconds of spinning.
  HoldSpinButton();
  casino->Push("get_season_challenges_data", Json::Object{{"tierLevel", 3}});
  WaitForPopup(MainPopup);
  Tap("MissionsTab");
  Run(10);
  EXPECT_TRUE(PopupManager::IsPopupDisplaying(MainPopup));
  Tap("CloseButton");
}

TEST_F(Season, WhatOpensByItselfAndGetsLostTurnsNobodyOutOfTheMachine) {
  Start();
  Provoke("season/get_season_challenges_data");
  Provoke("cant reach host");
  server.Misbehave("season/get_season_challenges_data", desk::Fault::CutOff().Times(1));
  EnterMachine(1101);
  Run(5);
  // The number is exact, so asking once more or once less on the way in fails here too.
  EXPECT_EQ(server.Asked("season/get_season_challenges_data").size(), 2u);
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
  LeaveMachine();
}

TEST_F(Season, ItOpensWithTheServersBackgroundAndWithoutIt) {
  Start();
  server.On("hall.svg", [](auto&, auto&) {
    return R"(<svg xmlns="http://www.w3.org/2000/svg" width="2560" height="1440">
        <rect width="2560" height="1440" fill="#064"/></svg>)";
  });
  // The address is put together when the request comes and points back to this server, so the
  // count of requests for the picture is under the test's control.
  server.On("season/get_season_challenges_data", [this](auto&, auto&) {
    return Json::Object{{"clientData", Json::Object{{"mobileMainBg", server.Address() + "hall.svg"}}}};
  });
  Open();
  Run(2);
  EXPECT_EQ(server.Asked("hall.svg").size(), 1u);
  Look("background");
  Close();

  Provoke("hall.svg");
  // One round leaves the picture without an answer and the other gets a 404. The popup has to open
  // and its tabs have to work in both.
  for (auto fault : {desk::Fault::Silence(), desk::Fault::Refusal(404)}) {
    server.Misbehave("hall.svg", fault.Times(1));
    Open();
    Tap("LeaderboardTab");
    Close();
  }
}

TEST_F(Season, TheGrandPrizeIsPaidToWhoLeavesAtOnce) {
  Start();
  State("crowns") = 3450;
  State("hasPass") = true;
  OpenLadder();
  auto before = desk::Coins(Player());
  Tap("FinalTierPickUp/ClaimButton");
  // The popup is closed before the claim can be answered. The payment and the envelopes from the
  // prize must come without it.
  Tap("CloseButton");
  WaitUntil("the prize", [&] { return desk::Coins(Player()) > before; });
  PlayUntil(
      "its envelopes are opened", [] { return !PopupManager::AnyPopupsLeft() && NamesOfPopups().empty(); }, 60);
}

TEST_F(Season, AtTheTopTheBonusIsPaidAndThePassRenewed) {
  Start();
  State("crowns") = 3450;
  State("hasPass") = true;
  // A free reward is recorded as 1 + its tier and a premium one as 100 + its tier. These loops
  // give 1 to 21 and 101 to 119, so 120, the premium reward of tier 20, is the only one left to
  // claim.
  for (int tier = 0; tier <= 20; ++tier) desk::Append(State("claimed"), 1 + tier);
  for (int tier = 1; tier < 20; ++tier) desk::Append(State("claimed"), 100 + tier);
  OpenLadder();
  Look("top");
  Tap("RewardSection/_collectButton");
  Run(1);
  Look("bonus");
  // The server has paid the bonus by now, but the shown balance has to hold back until the player
  // claims it.
  EXPECT_NE(ShownBalance(), std::to_string(desk::Coins(Player())));
  Tap("_claimButton");
  WaitUntil("the bonus is paid", [&] { return ShownBalance() == std::to_string(desk::Coins(Player())); });

  Tap("FinalTierPickUp/ClaimButton");
  WaitForPopup("MISION_ROYALE_RENEW_PASS");
  Run(1);
  // The final prize can bring popups of its own. Two left means the main popup and the question
  // about the renewal.
  PlayUntil(
      "the question is on top", [] { return PopupManager::CheckForExitingPopupsCount() == 2; }, 60);
  server.Misbehave("season/get_season_challenges_data", desk::Fault::Delay(1).Times(1));
  MissionsRoyaleListener::Instance->RequestUpdatedData();  // told before the renewal, heard before its answer
  server.Misbehave("season/restart_vora_pass", desk::Fault::Delay(2).Times(1));
  Tap("renewButton");
  Tap("Tier_0/ClaimButton");
  EXPECT_EQ(game.Read("LevelText"), "Unranked");
  Close();
}

TEST_F(Season, TheBonusAndANewPassAreSeenThoughTheirAnswersGetLost) {
  for (const char* error : {"infi_reward", "restart_vora_pass", "Error parsing JSON"}) Provoke(error);
  Start();
  State("crowns") = 3450;
  State("hasPass") = true;
  for (int tier = 0; tier <= 20; ++tier) desk::Append(State("claimed"), 1 + tier);
  // Here the loop runs to 120, so nothing is left to claim and the question about the renewal
  // comes as soon as the popup opens.
  for (int tier = 1; tier <= 20; ++tier) desk::Append(State("claimed"), 100 + tier);
  Open();
  WaitForPopup("MISION_ROYALE_RENEW_PASS");
  Tap(OnTop("closeButton"));
  server.Misbehave("season/collect_season_infi_reward", desk::Fault::Broken().Times(1));
  Tap("RewardSection/_collectButton");
  WaitUntil("the bonus is paid", [&] { return ShownBalance() == std::to_string(desk::Coins(Player())); });
  // The amount lies beyond 2,147,483,647, the largest signed 32-bit number, so the balance has to
  // pass through wider types on its whole way to the screen.
  EXPECT_GT(desk::Coins(Player()), 2'500'000'000);

  server.Misbehave("season/restart_vora_pass", desk::Fault::Broken().Times(1));
  Tap("renewButton");  // each new state asks again
  WaitForText("LevelText", "Unranked");
  EXPECT_TRUE(game.Shows("VoraPassButton"));
  Close();
}

TEST_F(Season, FullChestsArePaidWhenThePassIsRenewed) {
  Start();
  State("crowns") = 3450;
  State("hasPass") = true;
  for (int tier = 0; tier <= 20; ++tier) desk::Append(State("claimed"), 1 + tier);
  for (int tier = 1; tier <= 20; ++tier) desk::Append(State("claimed"), 100 + tier);
  // The bonus is left uncollected on purpose. The renewal starts the ladder anew, so what was
  // earned on the old one has to be paid along with it.
  auto before = desk::Coins(Player());
  Open();
  Tap("renewButton");
  WaitForText("LevelText", "Unranked");
  EXPECT_GT(desk::Coins(Player()), before);
  Close();
}

TEST_F(Season, AChestThatFillsOnANewLadderIsInSight) {
  Start();
  State("crowns") = 3950;
  // The new ladder starts at 3450 crowns, so the first round stands 500 above its start and the
  // second, with 4050, at 600. The chest fills between the two.
  State("crownsAtStart") = 3450;
  State("bonuses") = 4;
  for (bool isFull : {false, true}) {
    OpenLadder();
    Look(isFull ? "a full chest" : "no chest");
    EXPECT_EQ(game.Shows("RewardSection/_collectButton"), isFull);
    // The ladder rolls to its far end, where the chest is, only when the chest is full.
    EXPECT_EQ(World::Find("ladder")->Get<ScrollView>()->Position().x > 0.99f, isFull);
    if (isFull) Tap("RewardSection/_collectButton"), Tap("_claimButton"), Run(3);
    Close();
    State("crowns") = 4050;
  }
}

TEST_F(Season, ThePassIsNotOfferedToWhoLeaves) {
  Start();
  OpenLadder();
  Tap("Tier_3/FreePickUpContainer/ClaimButton");
  Run(0.75);  // it would come after a second
  Close();
  Run(2);
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
}

TEST_F(Season, AnEnvelopeOpensOverTheLadder) {
  Start(Veteran({"season", "envelopes"}));
  State("crowns") = 620;
  OpenLadder();
  Tap("Tier_4/ClaimButton");
  WaitUntil(
      "the envelope", [] { return PopupManager::CheckForExitingPopupsCount() == 2; }, 10);
  Run(1);
  Look("envelope");
  PlayUntil(
      "all is closed", [] { return PopupManager::CheckForExitingPopupsCount() == 1; }, 60);
  Close();
}

TEST_F(Season, ABonusIsNotLostWithItsScreen) {
  OpenBonusChests();
  // The screen is closed from outside, past its claim button, as can happen when something else
  // clears the popups.
  PopupManager::CloseCurrentlyOpenedPopup();
  Run(3);
}

TEST_F(Season, NoCoinsFlyOverTheCurtainAfterABreak) {
  OpenBonusChests();
  TakeBreak(601);
  // The coins must be gone shortly after the return, so this is checked before the lobby is there.
  Run(0.5);
  EXPECT_FALSE(World::Find("CoinAnim(Clone)"));
  WaitForLobby();
}

TEST_F(Season, ARankingThatFailsIsAskedForAgain) {
  Provoke("get_season_rankings");
  Start();
  Open();
  // Only the first request is refused and nothing is tapped afterwards, so the names can only come
  // from a repeat by the game itself.
  server.Misbehave("season/get_season_rankings", desk::Fault::Refusal(500).Times(1));
  Tap("LeaderboardTab");
  WaitFor("PlayerNameText");
  Close();
}

TEST_F(Season, ItEndsAndPaysItsRanking) {
  Start();
  State("crowns") = 9000;
  // One hour after the end the rewards can still be collected, so the popup opens in its "over"
  // state.
  State("ends") = desk::Now() - desk::Hour;
  TakeBreak(3600);
  WaitForLobby();
  Open();
  EXPECT_EQ(game.Read("VoraPassStateText"), "SEASON OVER") << "nobody has a pass";
  Tap("MissionsTab");
  WaitFor("AnnouncementsContainer");
  Run(1);
  Look("over");
  Close();

  // Three days are past the two for collecting, so now the ranking comes first and the main popup
  // follows when it is closed.
  State("ends") = desk::Now() - 3 * desk::Day;
  TakeBreak(3600);
  WaitForLobby();
  Preferences::SetInt("MISSIONS_ROYALE_TUTORIAL", 1);
  TapButton();
  WaitForPopup(ScorePopup);
  Run(1);
  EXPECT_EQ(game.Read("_rankText"), "You finished at #1");
  Provoke("collect_season_ranking_rewards");
  server.Misbehave("season/collect_season_ranking_rewards", desk::Fault::Refusal(500).Times(1));
  auto before = desk::Coins(Player());
  Tap("_closeButton");
  WaitForPopup(MainPopup);
  Run(1);
  PlayUntil(
      "the prizes are paid and seen",
      [&] { return desk::Coins(Player()) > before && PopupManager::CheckForExitingPopupsCount() <= 1; }, 60);
  Tap("CloseButton");
  PlayUntil(
      "the envelope is opened", [&] { return !server.Asked("delete_peding_envlope").empty(); }, 60);
  Run(8);  // the letters with what nobody has claimed may yet open the inbox
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(Season, WhatNobodyHasClaimedComesByLetterAfterItsEnd) {
  Start(Veteran({"season", "envelopes"}));
  State("crowns") = 2000;
  State("ends") = desk::Now() - 3 * desk::Day;
  auto before = desk::Coins(Player());
  TakeBreak(601);
  WaitForPopup("NEW_INBOX", 60);
  WaitForPushes();  // each letter opens it
  WaitForText("_titleText", "The season has ended");
  EXPECT_EQ(Player()["messages"].Size(), 6u) << "coins, tokens, two claws, and envelopes of two kinds";
  Tap("_readButton");
  WaitUntil("the coins", [&] { return desk::Coins(Player()) > before; });
  Tap("panel/close");
  WaitForNoPopup();
}

TEST_F(Season, AGuestWithoutANameIsGreetedToo) {
  Preferences::SetInt("MISSIONS_ROYALE_TUTORIAL", 1);
  // The login's answer is changed before Start. A name of null has to be replaced by "Player" in
  // the greeting.
  Prepare(Veteran({"season"})).OnLogin([](Json& answer, desk::Player&) { At(answer, "user/fname") = Json(); });
  desk::Append(Player()["seasonScores"], Json::Object{{"seasonCounter", 7}, {"totalWin", 1000}});
  Start();
  TapButton();
  WaitForText("_nameText", "Well played, Player!");
  Tap("_closeButton");
  WaitForPopup(MainPopup);
  Close();
}

TEST_F(Season, ARankingThatWaitsIsPaidAfterWhatThePlayerHasTappedFor) {
  Preferences::SetInt("MISSIONS_ROYALE_TUTORIAL", 1);
  Prepare(Veteran({"season"}));
  for (int season : {7, 8})
    desk::Append(Player()["seasonScores"], Json::Object{{"seasonCounter", season}, {"totalWin", 1000 * season}});
  Start();
  auto before = desk::Coins(Player());
  TapButton();
  WaitForPopup(ScorePopup);
  WaitForPackage(AssetBundleControllerType::PIGGYBANK);
  // Another page is opened over the ranking, as if by a tap. The ranking and the one after it have
  // to wait and still be paid.
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_PIGGY);
  WaitForPopup("PIGGY_BANK");
  Run(2);
  PopupManager::currentShownPopup->script->ClosePopup();
  server.Misbehave("season/collect_season_ranking_rewards", desk::Fault::Delay(3).Times(1));
  Tap("_closeButton");
  // The match is exact: 8 x 1000 is the win of season 8, without the 7000 of season 7.
  WaitUntil("the second is paid", [&] { return desk::Coins(Player()) == before + 8000; });
  WaitForNoPopup();
}

TEST_F(Season, TheDailyMissionsGoOnAfterItsEndButWinNoCrowns) {
  Preferences::SetInt("MISSIONS_ROYALE_TUTORIAL", 1);
  Start();
  At(Daily(0), "numLeft") = 1;
  State("ends") = desk::Now() - desk::Hour;
  TakeBreak(3600);
  WaitForLobby();
  EnterMachine(machine = 1101);
  WaitForPopup(MainPopup);
  Close();
  Play("nothing");
  Tap("MissionsRoyaleButton");
  // Both are read before the collection. The coins have to rise while the crowns stay as they are.
  auto before = desk::Coins(Player()), crowns = State("crowns").Int();
  Tap("Daily/CollectButton");
  WaitUntil("it is paid", [&] { return desk::Coins(Player()) > before; });
  EXPECT_EQ(State("crowns").Int(), crowns);
  Run(4);
  Close();
}

TEST_F(Season, TheNextOneBeginsUnderThePlayersEyes) {
  Preferences::SetInt("MISSIONS_ROYALE_TUTORIAL", 1);
  Start();
  State("tokens") = 5;
  ComeBackBeforeItsEnd(40);
  OpenLadder();
  EXPECT_TRUE(game.Shows("Tier_3/ClaimButton"));
  Tap("MissionsTab");
  // The first headline belongs to the days for collecting and the second to the running season, so
  // the change between them marks the start of the next one. About 39 seconds remain after the
  // break, less what the steps in between use.
  WaitForText("Season/TimerHeadlineText", "Rewards Expire In: ");

  WaitForText("Season/TimerHeadlineText", "Ends in: ", 40);
  EXPECT_EQ(State("number").Int(), 2);
  // The five tokens are kept and the new season adds one.
  EXPECT_EQ(State("tokens").Int(), 6) << "those of before may have been bought";
  Look("missions");
  Tap("RewardsTab");
  Run(5);
  Look("ladder");
  EXPECT_TRUE(game.Shows("Tier_0/ClaimButton"));
  EXPECT_FALSE(game.Shows("Tier_3/ClaimButton"));
  Tap("CloseButton");
  WaitForPopup("NEW_INBOX");  // with what was reached, and not claimed
  Tap("panel/close");
  WaitForNoPopup();
}

TEST_F(Season, TheNextOneTakesAnOpenBonusChestWithItAndPaysIt) {
  Preferences::SetInt("MISSIONS_ROYALE_TUTORIAL", 1);
  Start();
  State("crowns") = 3450;
  // These are the free rewards of tiers 0 to 20. Without a pass, only the bonus is left to
  // collect.
  for (int reward = 1; reward <= 21; ++reward) desk::Append(State("claimed"), reward);
  ComeBackBeforeItsEnd(40);
  OpenLadder();
  Tap("RewardSection/_collectButton");
  WaitFor("_claimButton");
  // Nobody taps the button; the change of season has to take the screen away.
  WaitUntil(
      "the next season", [this] { return !game.Shows("_claimButton"); }, 40);
  Close();
}

TEST_F(Season, ThePassIsNoLongerSoldWhenOnlyThePastRewardsAreLeft) {
  Preferences::SetInt("MISSIONS_ROYALE_TUTORIAL", 1);
  Start();
  ComeBackBeforeItsEnd(40);
  OpenLadder();
  Tap("Tier_3/FreePickUpContainer/ClaimButton");
  // During a running season the offer comes a second after such a claim, so five seconds are
  // enough to show that it stays away.
  Run(5);
  EXPECT_THAT(NamesOfPopups(), testing::ElementsAre(MainPopup));
  Close();
}

TEST_F(Season, TheOfferOfReachedRewardsGoesWithTheSeason) {
  Preferences::SetInt("MISSIONS_ROYALE_TUTORIAL", 1);
  Start();
  // After the break of 601 seconds, 29 are left: enough to open the offer and see it go when the
  // season ends.
  State("ends") = desk::Now() + 630 * desk::Second;
  TakeBreak(601);
  WaitForLobby();
  OpenLadder();
  Tap("Tier_3/FreePickUpContainer/ClaimButton");
  WaitForPopup(ScorePopup);
  WaitUntil(
      "its end", [] { return !PopupManager::IsPopupDisplaying(ScorePopup); }, 40);
  Close();
}

TEST_F(Season, TheNextOnesMissionsShowToWhoWasAtTheRewardsThoughThePhonesClockIsAhead) {
  Preferences::SetInt("MISSIONS_ROYALE_TUTORIAL", 1);
  // The phone believes the season has ended three seconds before the server does, so its first
  // question can come too early and still get the old state.
  desk::PhoneIsAhead = 3 * desk::Second;
  Start();
  ComeBackBeforeItsEnd(20);
  Open();
  // The tab isn't tapped, so the popup itself has to change from the rewards to the missions.
  WaitFor("Season/MissionText", 40);
  Close();
}

TEST_F(Season, ItsMissionsEndUnderThePlayersEyesThoughThePhonesClockIsBehind) {
  Preferences::SetInt("MISSIONS_ROYALE_TUTORIAL", 1);
  // The phone is five seconds late, so the server's season is over while the phone still counts it
  // as running.
  desk::PhoneIsAhead = -5 * desk::Second;
  Start();
  State("ends") = desk::Now() + 630 * desk::Second;
  TakeBreak(601);
  WaitForLobby();
  OpenLadder();
  Tap("Tier_4/PremiumPickUpContainer/RewardButton");
  WaitForPopup("MISSIONS_ROYALE_VORA_PASS_POPUP");
  WaitUntil(
      "the offer goes with the season", [] { return PopupManager::CheckForExitingPopupsCount() == 1; }, 60);
  Tap("MissionsTab");
  WaitFor("Season/AnnouncementsContainer", 10);
  Close();
}

TEST_F(Season, WhatWasCompletedInTimeIsCollectedAfterItsEnd) {
  Preferences::SetInt("MISSIONS_ROYALE_TUTORIAL", 1);
  Start();
  At(State("missions").MakeList().front(), "isComplete") = true;
  State("ends") = desk::Now() + 630 * desk::Second;
  TakeBreak(601);
  WaitForLobby();
  // The season now ends in seconds, so a text in days would still come from before the break.
  // Opening too early would show that older state.
  WaitUntil(
      "the new login's time on its button", [&] { return !game.Read("SeasonButton/timeLeft").ends_with("Days"); }, 5);
  Open();
  Tap("MissionsTab");
  WaitFor("Season/CollectButton");
  // The mission is under the season at first and moves to the extra missions at the end, where it
  // must still be collectable.
  WaitFor("Extra Missions/CollectButton", 40);
  Look("over");
  auto before = desk::Coins(Player());
  Tap("Extra Missions/CollectButton");
  WaitUntil("it is paid", [&] { return desk::Coins(Player()) > before; });
  Run(4);
  Close();
}

TEST_F(Season, NoCrownsFlyForAMissionThatIsCollectedAfterItsEnd) {
  Preferences::SetInt("MISSIONS_ROYALE_TUTORIAL", 1);
  Start();
  At(Daily(0), "isComplete") = true;
  // After the break 39 seconds are left, and the 40 below pass the end before the popup opens.
  State("ends") = desk::Now() + 640 * desk::Second;
  TakeBreak(601);
  WaitForLobby();
  Run(40);
  Open();
  Tap("MissionsTab");
  WaitFor("Daily/CollectButton");
  EXPECT_FALSE(game.Shows("Daily/CrownsRewardContainer"));
  Close();
}

// It needs no game, only the parsed data. With a limit of 500, the reward at 100 is left out as
// collected and the one at 600 as not reached, so the coins are 50 + 7 = 57, and both kinds of
// coin prize count.
TEST(SeasonPromo, AddsUpWhatThePassWouldGiveAtOnce) {
  auto state = objectLogic::convertFromJSON<objectLogic::MissionsRoyaleData>(R"({"premiumRewardsByPointsReward": [
      {"pointsReward": 100, "isCollected": true, "availablePrizesData": [{"giftType": 8, "voraCoins": 1}]},
      {"pointsReward": 200, "availablePrizesData": [{"giftType": 8, "voraCoins": 50}, {"giftType": 20, "clawId": 2},
          {"giftType": 6, "envelopeId": 12}, {"giftType": 24, "clientWheelId": 3, "amountOfItems": 2}]},
      {"pointsReward": 500, "availablePrizesData": [{"giftType": 1, "voraCoins": 7}, {"giftType": 20, "clawId": 2},
          {"giftType": 6, "envelopeId": 12}, {"giftType": 24, "clientWheelId": 3, "amountOfItems": 1}, {"giftType": 5}]},
      {"pointsReward": 600, "availablePrizesData": [{"giftType": 8, "voraCoins": 1000}]}]})");
  auto& rewards = state->premiumRewardsByPointsReward;
  auto summary = OpenVoraPassPromoPopupCommand::CheckForPremiumRewards(rewards, 500);
  EXPECT_EQ(summary.coins, 57);
  EXPECT_EQ(summary.envelopesDictionary[12], 2);
  EXPECT_EQ(summary.luckyClawDictionary[2], 2);
  // Prizes for the same wheel are merged: 2 + 1 = 3.
  EXPECT_EQ(summary.wheelPrizesDictionary[3].amountOfItems, 3);
  EXPECT_EQ(summary.rewardsDictionary.size(), 1u);
  // The original prize still says 2, so the merging has to work on a copy. Otherwise each new
  // summary would raise the amounts in the season's state.
  EXPECT_EQ(rewards[1]->availablePrizesData[3]->amountOfItems, 2);
}

}  // namespace

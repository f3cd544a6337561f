// The top bar in the running game: the road of coins and prizes to it, and what it shows and opens.
#include "desk/game/Prizes.h"
#include "desk/game/Store.h"
#include "engine/basics/Format.h"
#include "engine/content/Resources.h"
#include "features/inbox/Neighbours.h"
#include "journeys/Journey.h"
#include "player/balance/HeaderCoinBalance.h"
#include "player/balance/Neighbours.h"
#include "player/balance/PickUpObject.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "player/balance/StockLedger.h"
#include "player/balance/StoreBonusService.h"
#include "player/balance/UpdateVipPointsCommand.h"
#include "player/balance/header.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/slots/SpinRecords.h"
#include "screens/Neighbours.h"
#include "shell/scenes/VoraSceneManager.h"
#include "shell/startup/InitScript.h"
#include "ui/PopupManager.h"

using desk::At;
using testing::ElementsAre;

namespace {

// The tests drive the same player from two ends: calls under desk:: change what the casino holds,
// while commands and header:: calls change what the client holds. Because the two are changed
// apart, a test can let an answer overtake a flight, or let a flight bring a sum that no answer
// has told.
struct TopBar : Journey {
  // This reads the balance in the client's record, which may run ahead of the label: while the
  // label counts up, the record already has the full sum. ShownBalance is the one to ask for the
  // label.
  static std::int64_t Stored() { return GameState::user->winnings->voraCoins; }
  // The result refers to the command and does not own it. Where the caller passes a fresh pointer,
  // it is sure to live until the end of that statement, so the chain up to Execute has to stay in
  // one statement.
  static SetVoraCoinsCommand& WithFlight(const std::shared_ptr<SetVoraCoinsCommand>& command, Action<> done = {}) {
    return command->WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithDoneCallback(done));
  }
  // The argument is the balance after the change, not the coins added. It is mostly given what
  // desk::Pay returns, so client and casino agree once the coins have landed.
  void Fly(std::int64_t total, Action<> done = {}) {
    WithFlight(New<SetVoraCoinsCommand>(), done).WithTotalVoraCoins(total).Execute();
  }
  // The change is hooked in before Start, since the login answer is made during it. The lambda
  // copies path and value, for it runs when both parameters may be gone.
  void StartWith(const std::string& path, Json value) {
    Prepare().OnLogin([=](Json& answer, desk::Player&) { At(answer, path) = value; });
    Start();
  }
};

TEST_F(TopBar, PushedPrizesFlyInAndCountUp) {
  StartWith("user/club/id", 2);
  EXPECT_EQ(game.Read("levelNumber"), "LVL 120");
  EXPECT_TRUE(game.Shows("clubBanner"));
  Run(2);
  Look("lobby");
  auto before = Stored();
  desk::SendPrizes(*casino, {desk::CoinsPrize(2'500'000), desk::MultiXPPrize(2, 1)}, "gift");
  // The label of the added coins marks the start of the flight, and the times below count from
  // here: after 0.8 seconds nothing is stored, after 1.6 seconds all of it is. A fixed wait from
  // the push would also measure the way of the message.
  WaitUntil("the coins to set out", [&] { return game.Read("_coinAddedLabel") == "2.5M"; });
  Run(0.8);
  EXPECT_EQ(Stored(), before) << "no coin has arrived yet";
  Run(0.8);
  Look("flight");
  EXPECT_EQ(Stored(), before + 2'500'000);
  // The record has jumped to the full sum, but the label is still between the old and the new one.
  // ShownBalance has to come without separators, as stoll stops at the first character that is not
  // a digit.
  EXPECT_THAT(std::stoll(ShownBalance()), testing::AllOf(testing::Gt(before), testing::Lt(Stored())));
  EXPECT_TRUE(game.Shows("_doubleXPIndicator"));
  Run(5);
  EXPECT_FALSE(World::Find("CoinAnim(Clone)"));
}

TEST_F(TopBar, NoCoinIsLostWhenChangesOverlap) {
  Start();
  auto start = Stored();
  std::vector<std::int64_t> written;
  // Noting the distance from the first balance keeps the expected values small and independent of
  // what the player starts with.
  header::VoraCoinsValueChanged.Add([&](auto, auto now) { written.push_back(now - start); });

  Fly(desk::Pay(Player(), 100));
  Run(0.5);
  desk::Pay(Player(), 20);
  // The change of 20 decides here and not the total of 20, which is far from the real balance. The
  // first 100 are still flying after half a second, so the expected write is 100 + 20 = 120, in
  // one go.
  WithFlight(New<SetVoraCoinsCommand>()).WithTotalVoraCoins(20).WithDeltaVoraCoins(20).Execute();
  Run(1.2);
  EXPECT_THAT(written, ElementsAre(120)) << "only the latest writes, and a change counts the coins in the air";

  Fly(desk::Pay(Player(), 80));
  // The flight carries start + 200, from 120 + 80. The charge then leaves start + 150, which is
  // told directly, so 150 has to be written and the landing coins must not put 200 over it.
  desk::Charge(Player(), 50);
  header::UpdateVoraCoins(desk::Coins(Player()));
  Run(1.2);
  EXPECT_THAT(written, ElementsAre(120, 150)) << "coins that arrive late bring no old balance back";

  bool isDone = false;
  Fly(5);  // which no answer has told
  // This total is below the 150 already counted, so it must not be written. Its done callback
  // still has to run, as whatever waits for the end of a flight would otherwise hang.
  Fly(start + 100, [&] { isDone = true; });
  WaitUntil("the coins of a prize that was counted long ago", [&] { return isDone; });

  Provoke("we got a 0 sum");
  header::UpdateVoraCoins(0);
  // Neither the two outdated flights nor the zero has been written, so the list still holds 120
  // and 150 alone.
  EXPECT_EQ(written.size(), 2u);
}

TEST_F(TopBar, ABalanceBeyondTheNumberIsShownAsTheServersText) {
  StartWith("user/enableBySwitch/voraCoinsQuintillion", true);
  Fly(desk::Pay(Player(), 1000));
  Run(1.5);
  // The product is 4 * 10^19, while a signed 64-bit number ends near 9.22 * 10^18. The first
  // factor still fits as a literal, and the multiplication has to happen in Decimal, or it would
  // overflow.
  desk::SetBalance(Player(), Decimal(4'000'000'000'000'000'000) * Decimal(10));
  desk::SendPrizes(*casino, {desk::CoinsPrize(7)}, "gift");
  ExpectServersBalance();
  EXPECT_EQ(ShownBalance(), "40000000000000000007");
  desk::SendPrizes(*casino, {desk::CoinsPrize(2'500'000)}, "gift");
  WaitUntil("the coins to set out", [&] { return game.Read("_coinAddedLabel") == "2.5M"; });
  Run(1);
  Look("huge");
  Run(3);
  // A small number told on the plain road must not replace the server's text. The label stays at 4
  // * 10^19 plus the prizes of 7 and 2,500,000.
  header::UpdateVoraCoins(5);
  Run(1);
  EXPECT_EQ(ShownBalance(), "40000000000002500007");

  // Once the balance fits into the number again, the record has to follow it again. Three thousand
  // million is also more than 32 bits hold, so a narrower type on the way would show here.
  desk::SetBalance(Player(), 3'000'000'000);
  New<SetVoraCoinsCommand>()->WithTotalVoraCoins(3'000'000'000).Execute();
  EXPECT_EQ(Stored(), 3'000'000'000);
}

TEST_F(TopBar, TheLevelNeverGoesDownAndExplainsItself) {
  Start();
  // After 1200 come two lower levels, as from answers that arrive late, and the label has to keep
  // the highest.
  for (auto [level, shown] : {std::pair{1200, "LVL 1,200"}, {3, "LVL 1,200"}, {4, "LVL 1,200"}}) {
    auto record = Shared<objectLogic::UserLevel>::New();
    record->levelNumber = level;
    record->experiencePercent = 62;
    header::instance->UpdateLevel(record);
    EXPECT_EQ(game.Read("levelNumber"), shown);
  }
  Tap("XPButton");
  Run(1.1);
  EXPECT_FLOAT_EQ(World::Find("levelFill")->Get<Image>()->Fill(), 0.62f);
  EXPECT_EQ(game.Read("XPTooltip/words"), "Every bet earns XP.\nEach level pays coins!");
  Look("tooltip");
  Tap("XPButton");
  Run(5);
  EXPECT_FALSE(game.Shows("XPTooltip"));
  // The reference reaches into the level record of the user, so that record must not be replaced
  // until the old value is put back below. Setting the points equal to xpToNextLevel is what makes
  // the client treat the player as being at the top.
  auto& experience = GameState::user->level->experiencePoints;
  const auto before = std::exchange(experience, GameState::user->levelInfo->xpToNextLevel);
  Tap("XPButton");
  Run(1.1);
  EXPECT_FALSE(game.Shows("XPTooltip/words"));
  EXPECT_EQ(game.Read("XPTooltip/wordsAtTheTop"), "You have reached\nthe highest level!");
  Look("tooltip_at_the_top");
  // The tooltip has to be gone before the hint is asked for. They share a place, so an open
  // tooltip could be the reason for a missing hint, and the check would prove nothing about the
  // highest level.
  Run(6);
  header::instance->SetMaxBetSaga(true);
  Run(1.5);
  EXPECT_FALSE(game.Shows("MaxBetSagaHint")) << "there is no more to win";

  // With the old points back, the same call has to show the hint, which proves that its absence
  // above came from the highest level.
  experience = before;
  header::instance->SetMaxBetSaga(true);
  Run(1.5);
  EXPECT_EQ(game.Read("MaxBetSagaHintText"), "Play at MAX BET\nfor 50% more XP!");
  Look("max-bet");
  Tap("XPButton");
  EXPECT_FALSE(game.Shows("MaxBetSagaHint")) << "the two hang at the same place";
  header::instance->SetMaxBetSaga(true);
  // The banner is called right after the hint, before any time has passed, so the hint has to give
  // way although it was asked for first.
  header::instance->ShowLevelUp();
  Run(1.5);
  EXPECT_FALSE(game.Shows("MaxBetSagaHint")) << "the banner would lie over it";
  Run(4);
  EXPECT_FALSE(game.Shows("TopBar/LevelUp"));
}

TEST_F(TopBar, MoreExperienceAtTheHighestBetIsPromisedOnlyWhileItIsGiven) {
  Prepare().OnLogin(
      [](Json& answer, desk::Player&) { At(answer, "dynamicPopup/managerBoosters/maxBetRush/enabled") = false; });
  Start();
  header::instance->SetMaxBetSaga(true);
  Run(1.5);
  EXPECT_FALSE(game.Shows("MaxBetSagaHint"));
}

TEST_F(TopBar, TheMarkOfTheHighestBetComesWithItsLevel) {
  Prepare();
  Player()["level"] = 9;
  Start();
  EXPECT_FALSE(game.Shows("MaxBetSagaAnimator"));
  // OnLevelUp is handed levelInfo, so the new number is put into the level record first. Going
  // from 9 to 10 crosses the level at which the mark appears, without a new login.
  GameState::user->level->levelNumber = 10;
  header::OnLevelUp(GameState::user->levelInfo);
  WaitFor("MaxBetSagaAnimator");
}

TEST_F(TopBar, VipPointsItemsAndPickUpsArrive) {
  Start();
  auto from = Object::Make("source", World::Find("Lobby")), target = World::Find("SettingsButton");
  auto before = GameState::user->level->vipPoints;
  // This command gets no source for its flight, so nothing may fly. Its 5 points still count, as
  // the sum further down shows.
  New<UpdateVipPointsCommand>()
      ->WithDeltaVipPoints(5)
      .WithFlyEffectCommand(New<PlayVipPointsFlyEffectCommand>())
      .Execute();
  EXPECT_FALSE(World::FindFirst<IncomingVipPointsExperience>()) << "from nowhere";
  for (int added : {120, 25})
    New<UpdateVipPointsCommand>()
        ->WithDeltaVipPoints(added)
        .WithFlyEffectCommand(New<PlayVipPointsFlyEffectCommand>()->WithSourceTransform(from))
        .Execute();
  int reached = 0, done = 0;
  New<PlayItemFlyEffectCommand>()
      ->WithOriginTransform(from)
      .WithTargetTransform(World::Find("Profile"))
      .WithDeltaAmount(30)
      .WithItemReachedTargetCallback([&] { ++reached; })
      .WithDoneCallback([&] { ++done; })
      .Execute();
  // Two groups of 10 set out, one with a target and one without. After about four seconds 10 of
  // the 20 objects are left.
  header::instance->CreatePickUpObject(from, nullptr, target, 10, true);
  Run(1.2);
  header::instance->CreatePickUpObject(from, nullptr, nullptr, 10, false);
  Run(0.4);
  Look("flights");
  Run(2.5);
  EXPECT_EQ(World::FindAll<PickUpObject>(true).size(), 10u);
  // All three changes are in the label: 5 + 120 + 25 = 150, whether their points flew or not.
  EXPECT_EQ(game.Read("_vipPointsAmountLabel"), ToText(before + 150, "N0"));
  // An amount of 30 calls back for 20 arriving items, so the callback must not be used to count
  // the amount. The done callback comes once for the whole flight.
  EXPECT_EQ(std::pair(reached, done), std::pair(20, 1));
  EXPECT_FALSE(World::Find("ArrivalPoint"));

  auto level = Shared<objectLogic::UserLevel>::New();  // a spin tells that some were counted twice
  // Parts in braces are evaluated from left to right, so the first number is drawn before the
  // second. Being freshly drawn, they place this answer after the ones before it.
  objectLogic::AnswerOrder now{objectLogic::AnswerOrder::Next(), objectLogic::AnswerOrder::Next()};
  objectLogic::OnMoney({.stocks = {{objectLogic::Stock::VipPoints, before + 120}}}, now, objectLogic::Road::Http);
  header::instance->UpdateLevel(level);
  WaitForText("_vipPointsAmountLabel", ToText(before + 120, "N0"));
}

TEST_F(TopBar, TheSaleButtonLeadsToTheStoreOnceTheSaleIsOver) {
  int stores = 0;
  Prepare(Veteran({"classic store", "hot_sale"})).OnLogin([&](Json& answer, desk::Player&) {
    At(answer, "user/storeBonus") = Json::Object{{"totalWin", 5000}, {"timeLeftInterval", 20'000}};
    Json& timer = At(answer, "dynamicPopup/salePopup/object/popupDesign/onTimeSale");
    At(timer, "endDate") = "2020-01-01T00:00:00.000Z";  // it has passed, so the minutes count
    At(timer, "TTL") = 1;
    // Opening the store is replaced by a counter, so the three taps at the end can be counted
    // without a pop-up covering the next button.
    neighbours::openCoinStore.Plug([&] { ++stores; });
  });
  Start();
  EXPECT_EQ(game.Read("_storeTextComp"), "COIN\nSTORE");
  Tap("HotSaleButton");
  WaitFor("(SALE) - hot_sale/wrapperObj");
  Run(0.6);
  Tap("closePopupBtn");
  WaitForNoPopup();
  WaitUntil("the bonus is ready", [&] { return game.Read("_storeTextComp") == "BONUS\nREADY"; });
  EXPECT_TRUE(StoreBonusService::Instance().StoreBonusReady());
  EXPECT_GT(neighbours::secondsLeftOfSale(), 0);
  Look("sale");
  // The one minute of the sale has been running since the login, so 60 seconds from here are
  // enough to see its end.
  WaitUntil(
      "the sale is over", [] { return !neighbours::secondsLeftOfSale(); }, 60);
  Tap("HotSaleButton");
  WaitFor("(SALE) - hot_sale/wrapperObj");  // the next one
  Run(0.6);
  Tap("closePopupBtn");
  WaitForNoPopup();
  // The answer holds one empty entry, so there is no sale left to show. From now on each of the
  // three buttons has to lead to the store, which gives the count of 3.
  casino->On("popup/get_multi_popup", [] { return Json::Object{{"popups", Json::List{Json()}}}; });
  for (auto button : {"HotSaleButton", "CoinStoreButton", "CoinsBalanceClickableArea"}) Tap(button);
  EXPECT_EQ(stores, 3);
}

TEST_F(TopBar, PushedMessagesReachTheInbox) {
  Start();
  int opened = 0, told = 0;
  // The expression is true at every call, since the counter is raised before it is compared. It
  // serves as the answer and the count at once.
  neighbours::isAlbumOverInbox.Plug([&] { return ++opened > 0; });
  header::OnUpdateMessagesEvent.Add([&] { ++told; });
  auto before = GameState::user->messages.size();
  auto message = [](const char* id, int type) { return Json::Object{{"id", id}, {"giftType", type}}; };
  server.Push("send_direct_message", message("a", 1));
  server.Push("send_multi_messages", Json::Object{{"messageArray", Json::List{message("b", 8), message("c", 8)}}});
  WaitUntil("the messages", [&] { return told == 2; });
  EXPECT_EQ(GameState::user->messages.size(), before + 3);
  // The event comes once for each push and the question about the album once for each message: two
  // pushes with 1 + 2 messages give 2 and 3.
  EXPECT_EQ(std::pair(told, opened), std::pair(2, 3));
}

TEST_F(TopBar, WhatHasRunOutIsPromisedNoMore) {
  Prepare();
  Player()["piggy"] = 1'000'000;
  // Both ends lie 20 seconds ahead, so the login still shows the signs. They then have to go by
  // the client's own clock, as nothing is pushed.
  for (auto* end : {"piggyEnds", "powerEnds"}) Player()[end] = desk::Now() + 20 * desk::Second;
  Start();
  EXPECT_TRUE(game.Shows("_piggyBankMaxedParent") && game.Shows("powerIcon"));
  WaitUntil("both to go", [&] { return !game.Shows("_piggyBankMaxedParent") && !game.Shows("powerIcon"); });
}

TEST_F(TopBar, OfTwoButtonsPressedAtOnceTheSecondOpens) {
  Start();
  for (auto* first : {"PiggyButton", "VipButton"}) {
    // No time passes between the two taps, so the first pop-up is still on its way when the second
    // button is pressed.
    game.Tap(first);
    game.Tap("SettingsButton");
    WaitForPopup("SETTINGS");
    Tap("SettingsPopup(Clone)/panel/close");
    WaitForNoPopup();
    // The pause gives the first pop-up time to turn up late, which it must not do once the second
    // is closed.
    Run(2);
    EXPECT_THAT(NamesOfPopups(), testing::IsEmpty()) << first;
  }
}

TEST_F(TopBar, ThePiggyBankOpensOnceUnlockedAndWhenItIsFull) {
  // The login says that the bank is not full, so it is the push further down that fills it and
  // brings the pop-up.
  Prepare(Newcomer()).OnLogin([](Json& answer, desk::Player&) { At(answer, "user/piggyBank/isMaxOut") = false; });
  Start();
  Tap("PiggyButton");
  Run(1);
  EXPECT_EQ(game.Read("PiggyLock/LockSmallPopup"), "Unlocks at level 5");
  Look("locked");

  Player()["level"] = 30;
  InitScript::Instance->ReLogin();
  WaitUntil("the lock has broken", [&] { return !game.Shows("PiggyLock/LockIcon"); });
  Tap("PiggyButton");
  WaitForPopup("PIGGY_BANK");
  Tap("_closeButton");
  WaitForNoPopup();

  // The bank is told to be full before its prize arrives, and the two together have to open the
  // pop-up without a tap.
  server.Push("update_piggy_data", Json::Object{{"isMaxOut", true}});
  desk::SendPrizes(*casino, {Json::Object{{"giftType", 7}, {"voraCoins", 90'000}}}, "piggy");
  WaitForPopup("PIGGY_BANK");  // by itself
  Run(0.8);
  Look("full");
  EXPECT_TRUE(game.Shows("_piggyBankMaxedParent"));
  Tap("_closeButton");
  WaitForNoPopup();
}

TEST_F(TopBar, ItGoesAlongIntoAMachineAndCoinsOutliveTheWayHome) {
  Prepare();
  Player()["isDev"] = true;
  Start();
  EnterMachine(1101);
  EXPECT_FALSE(game.Shows("_profileImage") || game.Shows("_vipImage"));
  Tap("ScriptedScriptsUIPanel/_toggleButton");
  // The client adds 500 by itself and the casino pays the same 500, so both agree again after the
  // flight. The machine is left after 0.7 seconds, while in the first test no coin had arrived
  // even after 0.8.
  WithFlight(New<SetVoraCoinsCommand>()).WithDeltaVoraCoins(500).Execute();
  desk::Pay(Player(), 500);
  Run(0.7);
  Look("machine");
  EXPECT_EQ(server.Asked("admin_scripted_spin").back().Record()["selectedId"].Text(), "-1");
  LeaveMachine();
  EXPECT_FALSE(game.Shows("_backButton") || game.Shows("ScriptedScriptsUIPanel") || game.Shows("MaxBetSagaHint"));
  EXPECT_TRUE(game.Shows("_profileImage") && game.Shows("_vipImage"));

  Run(2);
  // This gift leads into its machine without a tap, and the loading screen has to be gone
  // afterwards.
  desk::SendPrizes(*casino, {Json::Object{{"giftType", 4}, {"freeSpins", Json::Object{{"gameId", 1134}}}}}, "gift");
  WaitFor("_backButton");
  Run(5);
  EXPECT_FALSE(game.Shows("LoadingScreen"));
  Look("free-spins");
  LeaveMachine();
}

TEST_F(TopBar, AVoucherThatComesOnTheWayWaitsForTheCurtain) {
  Start();
  auto isOnTheWay = [] { return VoraSceneManager::Instance->IsLoadingScreenActive(); };
  // The voucher comes at two different moments. In the first round the package is held back for 4
  // seconds, so it arrives during the fetching. In the second the package is already there, and it
  // arrives behind the curtain.
  for (bool isStored : {false, true}) {
    if (!isStored) server.Misbehave("packages/machines/1101", desk::Fault::Delay(4).Times(1));
    VoraSceneManager::MoveToSlot("1101");
    if (isStored) WaitUntil("the curtain", isOnTheWay);
    desk::SendPrizes(*casino, {desk::VoucherPrize(desk::VoucherKind::Store, 50)}, "gift");
    WaitForPopup("VOUCHER");
    EXPECT_FALSE(isOnTheWay()) << "its number would count up unseen";
    EXPECT_TRUE(ShownScene::IsSlot()) << "while the machine is fetched, the player is on the way, too";
    PopupManager::removeAllPopupAndCloseCurrent();
    LeaveMachine();
  }
}

// With true the player takes the social profile, with false the one in use.
struct TwoProfiles : TopBar, testing::WithParamInterface<bool> {};

TEST_P(TwoProfiles, TheChosenOneGoesOn) {
  Start(Veteran({"two-profiles"}));
  neighbours::logInWithSocialNetwork();
  WaitForPopup("CHOOSE_PROFILE");
  EXPECT_EQ(game.Read("socialCard/coins"), "84,250,000");
  desk::SendPrizes(*casino, {desk::CoinsPrize(40'000)}, "gift");
  WaitFor("BalanceOnTop");  // over the pop-up
  Run(0.5);
  Look("coins");
  // Each choice takes its own road at login, so both are slowed by 3 seconds. That leaves time to
  // see after one second that the covered screen takes no touches.
  for (auto* way : {"connect_facebook_to_guest", "connect_guest_to_facebook_when_facebook_exist_unity"})
    server.Misbehave(std::string("login/") + way, desk::Fault::Delay(3).Times(1));
  Tap(GetParam() ? "socialCard/apply" : "currentCard/apply");
  Run(1);
  EXPECT_FALSE(TakesTouches()) << "the screen is covered until the other game is there";
  WaitUntil("the account is connected", [] { return !GameState::user->facebookID.empty(); });
  Run(1);
  // The account is connected in both cases, so the level tells which game went on: 57 belongs to
  // the social profile, 120 to the one played so far.
  EXPECT_EQ(game.Read("levelNumber"), GetParam() ? "LVL 57" : "LVL 120");
}
INSTANTIATE_TEST_SUITE_P(TopBar, TwoProfiles, testing::Bool());

}  // namespace

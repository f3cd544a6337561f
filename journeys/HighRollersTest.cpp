// The high rollers' lounge and its celebrity league.
#include <gmock/gmock.h>

#include "core/ConstPlayerPrefs.h"
#include "desk/game/Documents.h"
#include "desk/game/Openings.h"
#include "desk/game/People.h"
#include "desk/game/Prizes.h"
#include "desk/game/Promises.h"
#include "desk/game/Rewards.h"
#include "desk/game/Store.h"
#include "desk/game/Wallet.h"
#include "engine/platform/OutsideServices.h"
#include "engine/platform/Preferences.h"
#include "features/high_rollers/HighRollersInMachine.h"
#include "journeys/machines/MachineJourney.h"
#include "player/prizes/ProfileButton.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "slots/engine/Slot.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "slots/tiles/LobbySlotIcons.h"
#include "ui/PopupBase.h"
#include "ui/PopupManager.h"

namespace {

using desk::At;
using engine::Json;
using testing::AnyOf;
using testing::HasSubstr;
using Listener = HighRollersLoungeListener;

constexpr const char *DailyState = "celebleague/send_celeb_league_state_daily",
                     *Privilege = "celebleague/collect_celeb_extra_challenges_task_reward";

class HighRollers : public MachineJourney {
 protected:
  // Leads a veteran from the lobby towards the lounge, tapping until hasLed is true. The caller
  // thus chooses whether to stop on the way in or once the lounge is open.
  void GoToLounge(const std::function<bool()>& hasLed) {
    Start(Veteran({"high rollers"}));
    // These two say that the tour was seen and the welcome given today, so neither gets in the
    // way. Tests about them go in without this method.
    Preferences::SetInt(ConstPlayerPrefs::HIGH_ROLLERS_LOUNGE_TUTORIAL, 1);
    Preferences::SetText(ConstPlayerPrefs::HIGH_ROLLERS_WELCOME_POPUP_DATETIME, desk::DateText(desk::Now()));
    TapUntil("HighRollersButton/btn", hasLed);
  }
  void StartInLounge() {
    GoToLounge(&Listener::IsHighRollersLoungeOpen);
    WaitForCurtains();
  }
  // Serves for the first visit as well as for the way back from a machine. The extra second lets
  // the lounge come to rest before it is tapped.
  void WaitForCurtains() {
    WaitUntil("the curtains are open", &Listener::IsHighRollersLoungeOpen);
    Run(1);
  }
  void Visit(const std::string& button, const std::string& shows) {
    Tap(button);
    WaitFor(shows);
    Run(1);
    Look(button);
  }
  // Each step is the name of a part of the tour. Its button is waited for, so a step that is left
  // out or comes in another order stops the test here.
  void TapThrough(const std::vector<std::string>& steps) {
    for (auto& step : steps) {
      WaitFor(step + "/next");
      Run(0.5);
      Look(step);
      Tap(step + "/next");
    }
  }
  void Close(const std::string& popup) {
    Run(0.5);
    Tap(popup + "(Clone)/CloseButton");
    WaitForNoPopup();
  }
  // The refusal has no count and holds for all later requests to this endpoint, unlike the faults
  // with Times(1) elsewhere in these tests.
  void Refuse(const std::string& endpoint) {
    casino->On(endpoint, [](auto&, auto&) { return desk::Refusal("closed today"); });
    Provoke("closed today");
  }
  void AskHowToPlay() {
    auto list = World::Find("SlotsScrollRect")->Get<ScrollView>();
    // Scrolls by as much as the tile is away from x = 0, which brings it there. With the content
    // at -300 and the tile at 850, the content goes to -1150.
    list->content->place.SetLocalX(list->content->place.LocalPosition().x -
                                   World::Find("1117")->place.WorldBox().Center().x);
    TapUntil("1117/SlotButton", [] { return PopupManager::IsPopupDisplaying("HIGH_ROLLERS_LOUNGE_POPUP"); });
  }
  // Completes the privilege in the server's record while the lounge is open. The lounge learns of
  // it by being left and entered again, so both ways are part of this.
  void CollectPrivilege() {
    At(Player()["celebs"], "privilege/isComplete") = true;
    Tap("_backButton");
    WaitForLobby();
    TapUntil("HighRollersButton/btn", [this] { return game.Shows("CelebPrivilegesCollectButton"); });
    WaitForCurtains();
    Tap("CelebPrivilegesCollectButton");
  }
  // What the last spin told the server about its room. At least one spin must have been sent; the
  // text is empty if the bet did not qualify.
  std::string RoomOfLastSpin() { return server.Asked("slot/spin").back().Record()["slotsFeatureKey"].Text(); }
};

TEST_F(HighRollers, PlayersMayChooseAnotherFaceInTheLounge) {
  StartInLounge();
  Listener::Instance->OnPlayerClickedHandler(GameState::user->guid);
  WaitForPopup("PROFILE_POPUP");
  Run(1);
  Tap("profileBtnRaycast");
  WaitForPopup("VIP_SCREEN");
  Run(1);
  PopupManager::removeAllPopupAndCloseCurrent();
}

// Goes in by hand instead of with GoToLounge, because the welcome and the tour are to appear. Then
// it opens everything the lounge has, and leaves.
TEST_F(HighRollers, AGuestIsWelcomedAndShownAround) {
  Start(Veteran({"high rollers"}));
  WaitUntil("the prize pool", [this] { return !game.Read("PrizePoolText").empty(); });
  Look("lobby");
  TapUntil("HighRollersButton/btn", &Listener::IsInHighRollersLounge);
  Tap("HighRollersWelcomePopup(Clone)/CollectButton");
  TapThrough({"machines", "board", "buttons", "privilege"});
  WaitForNoPopup();
  Look("lounge");
  EXPECT_TRUE(Preferences::Has(ConstPlayerPrefs::HIGH_ROLLERS_LOUNGE_TUTORIAL));

  Visit("PrizesButton", "PrizesScrollRect/RankText");
  // The button now offers the way back, since prizes and ranking share one place.
  EXPECT_EQ(game.Read("PrizesButton/label"), "RANKING");
  Visit("InfoButton", "climb");
  Close("HighRollers_Info_Popup");
  Visit("DailyMissionsButton", "DailyCollectedText");
  Close("DailyCelebMissionsPopup");
  Visit("HallOfFameButton", "MaxCPLeader");
  EXPECT_EQ(game.Read("TotalWinsLeader/_score"), "17");
  Close("HallOfFamePopup");
  Visit("CelebLeagueButton", "podium");
  // Read before the tap, because the list is gone once the profile is open.
  std::string tapped = game.Read("ranks/PlayerNameText");
  Tap("ranks/PlayerImage");
  WaitForPopup("PROFILE_POPUP");
  EXPECT_FALSE(game.Shows("podium"));
  WaitForText("userNameInputField/text", tapped);
  Run(1);
  // The league has made way for the profile, and must not be left open behind it when that closes.
  PopupManager::popupGO->Get<PopupBase>()->DestroyPopup();
  WaitForNoPopup();

  Tap("HighRollersLounge/CloseButton");
  WaitUntilGone("HighRollersLounge/CloseButton");
  WaitForLobby();
  // Whoever has left the lounge should no longer ask for the league. The number of requests is
  // held against the number 31 seconds later.
  auto asked = server.Asked(DailyState).size();
  Run(31);
  EXPECT_EQ(server.Asked(DailyState).size(), asked);
  EXPECT_FALSE(Listener::IsInHighRollersLounge());
}

TEST_F(HighRollers, WhoBreaksARecordHangsInTheHallOfFameWithTheirOwnFaceAndCard) {
  Prepare(Veteran({"high rollers"}));
  // Set before the lounge is opened, so that the player already leads the hall of fame when it is
  // asked for.
  At(At(Player()["celebs"], "fame"), "points") = 61'000;
  StartInLounge();
  auto face = Resources::Load<Sprite>("Avatars/5");
  ProfileButton::Instance->ChangedProfileImage(face);
  Visit("HallOfFameButton", "MaxCPLeader");
  // Compares the sprite itself: the leader's card must show the very picture just chosen, not one
  // fetched from the server.
  EXPECT_EQ(World::Find("MaxCPLeader")->Find("_profileButton")->Get<Image>()->sprite, face);
  Tap("MaxCPLeader/_profileButton");
  WaitForPopup("PROFILE_POPUP");
  WaitForText("userNameInputField/text", "Lucky");
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(HighRollers, SpinsEarnARankAndThePrivilegeAndTheWayBackLeadsToTheLounge) {
  StartInLounge();
  // The first mission and the privilege both lack one spin, so the single spin below completes the
  // two of them.
  At(At(Player()["celebs"], "missions").MakeList().front(), "numLeft") = 1;
  At(Player()["celebs"], "privilege/numLeft") = 1;
  TapUntil("tiles/SlotButton", &ShownScene::IsSlot);
  WaitUntil("the machine is ready", &IsAtRest);
  WaitFor("BetQualificationContainer");
  Run(1);
  Look("machine");
  EXPECT_EQ(game.Read("Headline"), "BET IS QUALIFIED!");
  Run(5);

  // Spin does not wait for the end as Play does in other tests, so the mission's reward can be
  // seen while the machine is still busy. PlayToTheEnd finishes the round.
  Spin("nothing");
  WaitFor("MissionRewardText");
  // A spin that counts for the league names the room. The test of the low bet expects an empty
  // text in the same place.
  EXPECT_EQ(RoomOfLastSpin(), "highRollerRoom");
  EXPECT_EQ(game.Read("MissionRewardText"), "52");
  EXPECT_GT(HighRollersGameplayPanel::Instance->GetLocalPlayerRank(), 0);
  Run(1);
  Look("points");
  PlayToTheEnd();
  Tap("HighRollersTournamentSideButton/Button");
  Run(1.5);
  Look("panel");
  Tap("DailyMissionsButton");
  WaitFor("DailyCollectedText");
  EXPECT_THAT(game.Read("first/MissionRepetitionText"), HasSubstr("1"));
  Close("DailyCelebMissionsPopup");
  Tap("ClosePanelButton");

  Provoke("get_celeb_extra_challenges_data");
  // The first request for the privilege on the way back fails. The button to collect it has to
  // appear all the same.
  server.Misbehave("celebleague/get_celeb_extra_challenges_data", desk::Fault::Refusal(500).Times(1));
  Tap("_backButton");
  WaitForCurtains();
  Run(1);
  Look("privilege");
  // Taken from the server's record just before the tap, so that the gain can't come from the spin.
  auto before = desk::Coins(Player());
  Tap("CelebPrivilegesCollectButton");
  WaitFor("CelebPrivilegesTimerText");
  Run(3);
  Look("collected");
  EXPECT_GT(desk::Coins(Player()), before);
  Tap("_backButton");
  WaitForLobby();
}

// Here the server says no, and means it: the player is told once and then stands in the lobby.
TEST_F(HighRollers, APrivilegeThatIsRefusedLeadsBackWithAWord) {
  StartInLounge();
  Refuse(Privilege);
  CollectPrivilege();
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForLobby();
}

// A broken answer differs from a refusal: the game can't know whether the privilege was paid, so
// it asks again by itself and shows no error.
TEST_F(HighRollers, APrivilegeWhoseAnswerIsLostIsAskedForAgain) {
  StartInLounge();
  Provoke(Privilege);
  Provoke("Error parsing JSON");
  server.Misbehave(Privilege, desk::Fault::Broken().Times(1));
  CollectPrivilege();
  WaitForLobby();
  // The first request was answered with something broken, the second properly.
  WaitUntil("the answer", [this] { return server.Asked(Privilege).size() == 2; });
  Run(3);
  EXPECT_FALSE(game.Shows("NetworkErrorPopup(Clone)"));
}

TEST_F(HighRollers, ALowBetDoesNotCountAndAPlayerBelowTheListIsPinned) {
  // The change is made to the document that the server hands out, so the game learns of the high
  // bar as it would of the real one. No bet made here reaches it.
  Prepare(Veteran({"high rollers"})).OnDocument("game data", [](Json& data, desk::Player&) {
    At(data, "celebLeagueQulifiedBet") = 900'000'000;
  });
  StartInLounge();
  // Without points there is no row for the player. The one point given next puts them far below
  // the list and makes the pinned row appear.
  EXPECT_FALSE(game.Shows("_mainUserFixedFrame/PointsText"));
  At(Player()["celebs"], "daily/points") = 1;
  TapUntil("tiles/SlotButton", &ShownScene::IsSlot);
  WaitUntil("the machine is ready", &IsAtRest);
  Play("nothing");
  EXPECT_EQ(game.Read("Headline"), "MIN. BET TO QUALIFY");
  // The bet did not qualify, so the spin is sent like one from any ordinary machine.
  EXPECT_EQ(RoomOfLastSpin(), "");
  EXPECT_TRUE(game.Shows("HighRollersTournamentSideButton/raiseYourBet"));
  Look("too_low");
  Tap("HighRollersTournamentSideButton/Button");
  WaitFor("_mainUserFixedFrame/PointsText");
  Run(1);
  Look("pinned");
  EXPECT_EQ(game.Read("_mainUserFixedFrame/PointsText"), "1");
  Tap("_mainUserFixedFrame/PlayerImage");
  WaitForPopup("PROFILE_POPUP");
  Tap("UserProfile(Clone)/parent/close");
}

// Counts requests for pictures: one that stays unanswered, then fifteen, then the rest after
// scrolling. The 30 players have 30 different addresses, but these differ only behind the question
// mark, so the server counts them under one path.
TEST_F(HighRollers, PicturesComeInTurnFifteenUntilTheListIsScrolledAndALostOneHoldsNobodyUp) {
  Prepare(Veteran({"high rollers"}));
  Json state = Json::Object{{"code", 0}};
  At(state, "dailyCelebLeague/info/endTime") = desk::Hour;
  At(state, "weeklyCelebLeague/info/isSpecialCelebLeagueUnlock") = true;
  for (int rank = 1; rank <= 30; ++rank) {
    std::string picture = desk::ServePicture(*casino, "Desk/sale_red")() + "?of=" + std::to_string(rank);
    desk::Append(At(state, "dailyCelebLeague/top100"), Json::Object{{"guid", rank}, {"rank", rank}, {"img", picture}});
  }
  // The handler has its own copy of the state, and every request gets the same list.
  casino->On(DailyState, [state](auto&, auto&) { return state; });
  constexpr const char* Picture = "pictures/Desk/sale_red.svg";
  server.Misbehave(Picture, desk::Fault::Silence().Times(1));
  GoToLounge([&] { return !server.Asked(Picture).empty(); });
  Run(2);
  // Two seconds later the silent request is still the only one, so the pictures wait their turn
  // instead of all setting out together.
  EXPECT_EQ(server.Asked(Picture).size(), 1u);
  WaitForCurtains();
  WaitUntil("fifteen are asked for", [&] { return server.Asked(Picture).size() >= 1 + 15; });
  Run(12);
  // The lost picture is asked for a second time. That may fall within the fifteen, giving 16
  // requests, or come on top of them, giving 17.
  EXPECT_THAT(server.Asked(Picture).size(), AnyOf(1u + 15, 1u + 15 + 1)) << "the lost one came among them, or after";
  World::Find("PlayersScrollRect")->Get<ScrollView>()->SetVertical(0.5);
  // Each of the 30 once, and the lost one a second time: 31.
  WaitUntil("all are asked for", [&] { return server.Asked(Picture).size() == 30 + 1; });
}

// The player's level is too low for the lounge. They may look in, get a shorter tour that ends
// with an invitation, and are back in the lobby.
TEST_F(HighRollers, WhoMayNotStayIsToldSoAndLedBack) {
  Prepare(Veteran({"high rollers"}));
  Player()["level"] = 30;
  Start();
  auto list = World::Find("SlotsScrollRect")->Get<ScrollView>();
  // Brings the lounge's own tile, found by its prize pool, to x = 0, as AskHowToPlay does with a
  // machine.
  list->content->place.SetLocalX(list->content->place.LocalPosition().x -
                                 World::Find("PrizePoolText")->place.WorldBox().Center().x);
  Run(0.5);
  Look("tile");
  TapUntil("HighRollersLoungeLobbyIcon(Clone)/button", &Listener::IsInHighRollersLounge);
  TapThrough({"members"});
  WaitFor("invitation/words");
  // The level is taken from the server's own rule. The comma ends the number, so that 6 would not
  // pass for 60.
  EXPECT_THAT(game.Read("invitation/words"), HasSubstr(fmt::format("at level {},", desk::OpensAt("high rollers"))));
  TapThrough({"invitation"});
  WaitForLobby();
  EXPECT_FALSE(Preferences::Has(ConstPlayerPrefs::HIGH_ROLLERS_WELCOME_POPUP_DATETIME)) << "nobody has come in";
}

TEST_F(HighRollers, EachLeagueThatHasEndedPaysOnce) {
  Prepare(Veteran({"high rollers"}));
  for (auto* league : {"daily", "weekly"})
    At(Player()["celebs"], league) = Json::Object{{"number", 1}, {"ends", 1}, {"points", 99'000}};
  constexpr const char* CollectScore = "celebleague/collect_celeb_league_score";
  // The first attempt to collect fails, once. That must neither lose a reward nor pay one twice.
  server.Misbehave(CollectScore, desk::Fault::Refusal(500).Times(1));
  Provoke(CollectScore);
  Start();
  for (auto* league : {"Daily", "Weekly"}) {
    WaitUntil(league,
              [&] { return game.Shows("DescriptionText") && game.Read("DescriptionText").starts_with(league); });
    Run(4.5);
    Look(league);
    Tap("parentObj/CollectButton");
  }
  WaitForNoPopup();
  EXPECT_EQ(desk::Owed(Player(), "celebs").size(), 0u);
  // Three requests for two rewards: the refused one and the two that were paid.
  EXPECT_EQ(server.Asked(CollectScore).size(), 3u);
}

// One answer is refused and another does not come at all. StartInLounge is the actual check, since
// it waits until the curtains are open.
TEST_F(HighRollers, ALostAnswerHoldsTheCurtainsForAMomentOnly) {
  Prepare(Veteran({"high rollers"}));
  constexpr const char* Machines = "celebleague/get_celeb_lounge_lobby_data";
  server.Misbehave(DailyState, desk::Fault::Refusal(500).Times(1));
  server.Misbehave(Machines, desk::Fault::Silence().Times(1));
  Provoke("send_celeb_league_state_daily");
  Provoke(Machines);
  StartInLounge();
  Tap("HighRollersLounge/CloseButton");
  WaitForLobby();
}

// Looks at the pool all the while until the third answer. The shown amount may stand still or
// rise, but not jump back when an answer brings a new one.
TEST_F(HighRollers, ItsPrizePoolDoesNotFallWithTheNextAnswer) {
  StartInLounge();
  std::string pool;
  WaitUntil(
      "the next answer but one",
      [&] {
        // These are texts, which sort like the numbers in them as long as their length is the
        // same. The first round compares with an empty text and passes.
        EXPECT_GE(game.Read("LobbyJackpotObject"), pool);
        pool = game.Read("LobbyJackpotObject");
        return server.Asked(DailyState).size() == 3;
      },
      70);
}

// Waits for the player to be in the lounge, not for it to be open, since the league's answer is
// refused each time. The way out has to work even so.
TEST_F(HighRollers, WhoseLeagueIsRefusedIsNotTakenForAStranger) {
  Prepare(Veteran({"high rollers"}));
  Refuse(DailyState);
  GoToLounge(&Listener::IsInHighRollersLounge);
  Run(5);
  Tap("HighRollersLounge/CloseButton");
  WaitForLobby();
}

TEST_F(HighRollers, ALeagueEndsDuringTheStay) {
  StartInLounge();
  At(Player()["celebs"], "daily") = Json::Object{{"number", 1}, {"ends", 1}, {"points", 99'000}};
  Preferences::SetText(ConstPlayerPrefs::HIGH_ROLLERS_LOUNGE_WEEKLY_TOURNAMENT_END_DATE, "2150-01-01");
  WaitFor("RewardCoinsText", 40);
  // Refused only now that a reward is on the screen, so it is the collecting that fails and not
  // the showing.
  Refuse("celebleague/collect_celeb_league_score");
  std::set<std::string> met;
  // Remembers which of the two popups has been seen, in either order, and ends when both have been
  // and neither is open. Counting only open ones would stop too early, in the gap between them.
  PlayUntil("both to be collected", [&] {  // whichever has come first
    size_t open = 0;
    for (auto* popup : {"CelebLeagueEndedPopup(Clone)", "CelebLeagueWinnerPopup(Clone)"})
      if (World::Find(popup)) met.insert(popup), ++open;
    return met.size() == 2 && open == 0;
  });
  // The reward could not be collected, so the server still owes it.
  EXPECT_EQ(desk::Owed(Player(), "celebs").size(), 1u);  // for the next login
}

TEST_F(HighRollers, WhoHasGoneElsewhereIsPaidAtMidnight) {
  // Moves the clock to 90 seconds before midnight. At 20:00 there are 14400 seconds left, so 14310
  // pass.
  game.Time().Pass(static_cast<double>(desk::Day - desk::Now() % desk::Day) / desk::Second - 90);
  StartInLounge();
  TapUntil("tiles/SlotButton", &ShownScene::IsSlot);
  WaitUntil("the machine is ready", &IsAtRest);
  Play("nothing");
  // Given after the spin and before midnight, so that the day ends with a place worth a reward.
  At(Player()["celebs"], "daily/points") = 99'000;
  Tap("_backButton");
  WaitForCurtains();
  Tap("HighRollersLounge/CloseButton");
  // The limit of 120 seconds covers the 90 until midnight and some time for the answer. The player
  // is in the lobby by then, not in the lounge.
  WaitFor("RewardCoinsText", 120);
  EXPECT_TRUE(ShownScene::IsLobby());
  Tap("parentObj/CollectButton");
}

TEST_F(HighRollers, ARewardThatWaitsBehindAVoucherComesAfterTheStore) {
  Start(Veteran({"high rollers"}));
  desk::SendPrizes(*casino, {desk::VoucherPrize(desk::VoucherKind::Store, 30)}, "test");
  WaitForPopup("VOUCHER");
  Json reward = Json::Object{{"rank", 3}, {"totalWin", 5000}, {"dailyReward", true}};
  // Owe writes the reward into the player's record and gives back the message to send, so that
  // collecting it later finds something to pay.
  reward = desk::Owe(Player(), "celebs", reward, {desk::CoinsPrize(5000)});
  // The same reward arrives twice, but the test collects once and then expects no popup: the
  // second must be recognised as the first.
  for (int time = 0; time < 2; ++time) casino->Push("send_celeb_league_score", reward);  // as after an early login
  Tap("_claimButton");
  Tap("CoinStore_Modular(Clone)/closeButton");
  Tap("parentObj/CollectButton");
  WaitForNoPopup();
}

// The reward has to wait for the free spins to end, but a profile that the player asks for must
// not queue up behind it.
TEST_F(HighRollers, WhileARewardWaitsForTheEndOfFreeSpinsAProfileOpens) {
  StartAt(1101);
  Spin("free spins");
  WaitForPopup("FREE_SPINS");
  Json reward = Json::Object{{"rank", 3}, {"totalWin", 5000}, {"dailyReward", true}};
  casino->Push("send_celeb_league_score", desk::Owe(Player(), "celebs", reward, {desk::CoinsPrize(5000)}));
  // Waits for a moment in the midst of the free spins with nothing open, when the reward has come
  // but can't be shown yet.
  PlayUntil("a free spin", [] { return Slot::instance->mode != SlotMode::none && NamesOfPopups().empty(); });
  Run(1);
  ProfileButton::Instance->OnProfileClick(desk::FirstGuest);
  WaitForPackage(AssetBundleControllerType::AVATARSELECTIONANDUSERPROFILE);
  WaitForPopup("PROFILE_POPUP", 5);
  PlayToTheEnd();
}

TEST_F(HighRollers, TheWelcomeWaitsForAPrizeThatHasComeBefore) {
  Prepare(Veteran({"high rollers"}));
  Start();
  TapUntil("HighRollersButton/btn", &Listener::IsInHighRollersLounge);
  // Sent while the curtains are still closed. It is not entered with Owe, so it carries no id, and
  // collecting it brings the error named below.
  casino->Push("send_celeb_league_score", Json::Object{{"rank", 3}, {"totalWin", 5000}, {"dailyReward", true}});
  WaitForCurtains();
  Run(3);
  Provoke("'uniqID' is NULL or EMPTY!");
  // The order of these taps is the test: first the prize, then the welcome, then the tour.
  Tap("parentObj/CollectButton");
  Tap("HighRollersWelcomePopup(Clone)/CollectButton");
  Tap("skipTutorialButton");
}

// After a break of 601 seconds the game logs in again and leads to the lobby before the welcome
// was seen. Its date must stay unset, or the next visit would go without it.
TEST_F(HighRollers, ALoginThatOvertakesTheWelcomeLeavesItForTheNextVisit) {
  Start(Veteran({"high rollers"}));
  TapUntil("HighRollersButton/btn", &Listener::IsInHighRollersLounge);
  TakeBreak(601);
  WaitUntil("the next login", [this] { return server.Asked("login/finish_login").size() == 2; });
  EXPECT_FALSE(Preferences::Has(ConstPlayerPrefs::HIGH_ROLLERS_WELCOME_POPUP_DATETIME));
  WaitForLobby();
}

TEST_F(HighRollers, TheNextDaysMissionsTakeThePlaceOfTheLast) {
  StartInLounge();
  int day = 0;
  // The first answer ends after 4 seconds and has an empty entry before its two missions; later
  // ones have one mission and last a day. The counter rises before it is compared, so the first
  // answer is day 1.
  casino->On("celebleague/get_celeb_challenges_data", [&day](auto&, auto&) {
    Json task = Json::Object{{"id", 1}, {"text", "Mission of day " + std::to_string(++day)}, {"num", 1}};
    return Json::Object{{"tasksList", day == 1 ? Json::List{Json(), task, task} : Json::List{task}},
                        {"endTime", day == 1 ? 4 * desk::Second : desk::Day}};
  });
  Visit("DailyMissionsButton", "DailyCollectedText");
  EXPECT_EQ(game.Read("first/MissionText"), "Mission of day 1");
  Provoke("cant reach host");
  // The first request for the new day is cut off before it gets to the handler, so the counter
  // stays at 1 and the next attempt brings day 2.
  server.Misbehave("celebleague/get_celeb_challenges_data", desk::Fault::CutOff().Times(1));
  WaitForText("first/MissionText", "Mission of day 2");
  // The new day has one mission, so the second row of the old one must be gone.
  EXPECT_FALSE(game.Shows("second/MissionText"));
  EXPECT_FALSE(PopupManager::IsPopupDisplaying("network_error_popup")) << "nobody has asked";
  EXPECT_THAT(game.Read("DailyCelebMissionsPopup(Clone)/TimerText"), HasSubstr("23h"));
  Close("DailyCelebMissionsPopup");
}

TEST_F(HighRollers, TheOpenLeagueShowsTheNextWeekOnceItBegins) {
  StartInLounge();
  int week = 0;
  // The points tell the weeks apart: 100 in the first answer, which ends after 4 seconds, and 200
  // in the second.
  casino->On("celebleague/send_celeb_league_state_weekly", [&week](auto&, auto&) {
    Json leader = Json::Object{{"guid", desk::FirstCeleb}, {"rank", 1}, {"points", ++week * 100}};
    Json info = Json::Object{{"endTime", week == 1 ? 4 * desk::Second : desk::Day}};
    return Json::Object{{"weeklyCelebLeague", Json::Object{{"top100", Json::List(1, leader)}, {"info", info}}}};
  });
  Visit("CelebLeagueButton", "CelebLeaguePopup(Clone)");
  // Searches within the popup, because the lounge behind it has texts of the same name.
  auto points = [] { return World::Find("CelebLeaguePopup(Clone)")->FindDeep("PointsText")->Get<Text>()->Value(); };
  WaitUntil("this week", [&] { return points() == "100"; });
  WaitUntil("the next week", [&] { return points() == "200"; });
  Close("CelebLeaguePopup");
}

TEST_F(HighRollers, BesideTheReelsTheNextDayIsCountedDownToo) {
  StartInLounge();
  const auto midnight = desk::Now() + 20 * desk::Second;
  casino->On("celebleague/get_celeb_challenges_data", [=](auto&, auto&) {
    // The answer holds the time that is left, not a date: at most 20 seconds before the made-up
    // midnight, a full day after it.
    return Json::Object{{"endTime", desk::Now() < midnight ? midnight - desk::Now() : desk::Day}};
  });
  const std::string countdown = "HighRollersTournamentSideButton/TimerTextTMP";
  TapUntil("tiles/SlotButton", &ShownScene::IsSlot);
  WaitFor(countdown);
  // The countdown has to be seen before the day ends, or the rest would prove nothing about the
  // change.
  EXPECT_LT(desk::Now(), midnight);
  // Gives the player a rank by hand, so that there is one to be forgotten when the day changes.
  HighRollersGameplayPanel::Instance->updateUserData(24, 100);
  WaitUntil("the next day", [&] { return game.Shows(countdown) && game.Read(countdown).starts_with("23h"); });
  EXPECT_EQ(HighRollersGameplayPanel::Instance->GetLocalPlayerRank(), -1) << "that was yesterday's";
}

// Three buttons lead to a refusal. After each, one answer must clear the screen, or the next
// button would lie behind what is left.
TEST_F(HighRollers, RefusalsAreToldAndLeaveNothingOpenAndALoginEndsTheStay) {
  StartInLounge();
  Refuse("celebleague/get_celeb_challenges_data");
  Refuse("celebleague/send_celeb_league_state_weekly");
  for (auto* button : {"DailyMissionsButton", "HallOfFameButton", "CelebLeagueButton"}) {
    Tap(button);
    Tap("NetworkErrorPopup(Clone)/panel/answer");
    WaitForNoPopup();
  }
  Visit("InfoButton", "climb");
  // The login after this break has to close the open page as well as the lounge.
  TakeBreak(601);
  WaitForLobby();
  EXPECT_FALSE(Listener::IsInHighRollersLounge() || game.Shows("climb"));
}

// Goes the whole way from the locked machine to a spin in the high rollers' room: the offer fails,
// then opens, is bought, lifts the player into club 3, and the machine they had tapped opens.
TEST_F(HighRollers, ABillionaireIsOfferedTheWayUpAndThenPlaysAsAHighRoller) {
  Preferences::SetInt("CLUBS_TUTORIAL", 1);
  Start(Veteran({"high roller play", "clubs"}));
  AskHowToPlay();
  Run(1);
  Provoke("popup error");
  Provoke("get the multi popup");
  // This refusal has no count and lasts until Behave, so the game can't get past it by asking
  // again. The second tap on the same button then works.
  server.Misbehave("popup/get_multi_popup", desk::Fault::Refusal(500));
  Tap("_unlockContainerButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  server.Behave();
  Run(1);
  Tap("_unlockContainerButton");
  WaitForPopup("COINS_MULTIPLE_POPUP");
  Tap("BuyButton0");
  Tap("collect");
  WaitFor("_playHighRollerContainerButton");
  EXPECT_EQ(GameState::user->club->id, 3);
  Tap("_playHighRollerContainerButton");
  WaitFor("_main/_timeLeft", 40);
  EXPECT_THAT(game.Read("_main/_timeLeft"), testing::StartsWith("Trillionaire for another 06d 23h"));
  Run(1);
  Look("week");
  Tap("_main/close");
  // The popup itself leads into the machine, without EnterMachine, so the journey has to be told
  // which one it is in before it plays.
  machine = 1117;
  WaitUntil("the machine is ready", [] { return ShownScene::IsSlot() && IsAtRest(); });
  Play("nothing");
  EXPECT_EQ(RoomOfLastSpin(), "highRollerRoom");
  EXPECT_TRUE(HighRollersGameplayPanel::Instance);
  LeaveMachine();
}

TEST_F(HighRollers, WhoTapsForAWayUpThatIsNotOnSaleIsToldSo) {
  Preferences::SetInt("CLUBS_TUTORIAL", 1);
  Start(Veteran({"high roller play", "clubs"}));
  AskHowToPlay();
  Run(1);
  // The server answers properly, but has nothing to sell. The player gets a message instead of
  // silence, and can still play the machine in the ordinary way.
  server.On("popup/get_multi_popup", [](auto&, auto&) { return Json::Object{{"popups", Json::List{}}}; });
  Tap("_unlockContainerButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Run(1);
  Tap("_playRegularContainerButton");
  WaitUntil("the machine is ready", [] { return ShownScene::IsSlot() && IsAtRest(); });
}

// The purchase is approved late while the popup with the machine is open. Its button has to change
// by itself, without the player going back to the lobby.
TEST_F(HighRollers, TheWayUpOpensOnceItsLatePaymentIsApproved) {
  Preferences::SetInt("CLUBS_TUTORIAL", 1);
  Start(Veteran({"high roller play", "clubs"}));
  AskHowToPlay();
  Provoke("for restore");
  SetDeskPurchases(DeskPurchase::Pay, {.secondsToApprove = 30});
  Tap("_unlockContainerButton");
  Tap("BuyButton0");
  WaitFor("_troubleSign", 200);
  Tap("PurchasePopupObject/Button");
  WaitFor("_playHighRollerContainerButton", 60);
  Run(5);  // until the club's welcome waits, too
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(HighRollers, NobodyIsToPayForWhatTheLoungeGivesAnyway) {
  Prepare(Veteran({"high rollers", "high roller play", "clubs"}));
  // Two levels too low for the lounge. In club 2 the paid way up is not on, though its switch is;
  // in club 3, from the next login, it is.
  Player()["level"] = 58;  // it opens at 60
  Start();
  EXPECT_FALSE(GameState::user->enableBySwitch->highRollersLoungePopup);
  EXPECT_EQ(GameState::user->club->id, 2);  // from the first login on
  Player()["club"] = 3;
  TakeBreak(3600);
  WaitUntil("the next login", [] { return GameState::user->enableBySwitch->highRollersLoungePopup; });
}

TEST_F(HighRollers, OfTwoMachinesTappedAtOnceTheLaterCounts) {
  Preferences::SetInt("CLUBS_TUTORIAL", 1);
  Prepare(Veteran({"high roller play", "clubs"})).OnDesign([](Json& design) {
    // With this at 0 the popup comes at each tap on such a machine.
    At(design, "managerDesignUnity/highRollerLoungePopupDesign/globalMaxClickCounter") = 0;  // each time
  });
  Start();
  auto other = LobbySlotIcons::Instance->GetSlotIcon(1119);
  // The first tap fetches the package. It has to be stored beforehand, so that the second one can
  // open the machine without a download in between.
  other->ClickOnGame();
  WaitUntil("the other machine's package", [&] { return other->IsStored(); });
  AskHowToPlay();
  // Comes while the popup for 1117 is open. Machine 1119 must win, and the popup must not be left
  // over it.
  other->ClickOnGame();  // with another finger
  machine = 1119;
  WaitUntil("the other machine", [] { return ShownScene::currentSceneName == "slotGame_1119" && IsAtRest(); });
  EXPECT_FALSE(PopupManager::IsPopupDisplaying("HIGH_ROLLERS_LOUNGE_POPUP"));
}

}  // namespace

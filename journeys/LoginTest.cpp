// Logins that follow each other: what the last one has brought, begun and asked for is gone.
#include "core/ConstPlayerPrefs.h"
#include "core/StartState.h"
#include "engine/drawing/Graphic.h"
#include "engine/platform/Preferences.h"
#include "engine/text/Text.h"
#include "features/lounge/LoungeDataManager.h"
#include "journeys/Journey.h"
#include "kit/PlayerWaits.h"
#include "kit/ShowUntilSeen.h"
#include "kit/TourOfTheDay.h"
#include "player/buttons/SideButtonBase.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/PlayState.h"
#include "services/GameUtils.h"
#include "services/playerSettings.h"
#include "shell/scenes/VoraSceneManager.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

using engine::Json;

namespace {

// Logs one player in after another and compares what shows after each login. A casino->HandOver,
// or a change to Player(), goes before LogInAgain and settles what the next login brings. Describe
// turns the active objects under MainCanvas into a set of lines, so two screens can be compared as
// wholes, and SideButtons does the same for the button types. Pop-ups are cleared before a screen
// is read, or they would count as part of it. Other tests have a request refused with 401 and
// follow the player through NETWORK_ERROR_POPUP back to the lobby, or watch what may open while
// the loading screen is still up.
class Login : public Journey {
 protected:
  // Closing one pop-up can make room for the next, so this runs the game a little and closes
  // again, 30 times over. It doesn't stop early when nothing is open, since a pop-up may still be
  // on its way.
  void ClearScreen() {
    for (int i = 0; i < 30; ++i) {
      Run(1);
      PopupManager::removeAllPopupAndCloseCurrent();
    }
  }
  // Whoever is to log in must be handed over before this call. It returns in the lobby with the
  // pop-ups closed, so that Screen and SideButtons can be read at once.
  void LogInAgain() {
    TakeBreak(601);
    WaitForLobby();
    ClearScreen();
  }

  // All that shows, with its words and pictures, but for the jackpots that count on and the signs on what is not
  // stored.
  static void Describe(const Ref<Object>& object, const std::string& parent, std::set<std::string>& all) {
    // Leaving here drops the whole branch, so an active child of an inactive object or of a
    // jackpot isn't listed either.
    if (!object->IsActive() || object->name.starts_with("Jackpot") || object->name.starts_with("DownloadObject"))
      return;
    // With an empty parent, MainCanvas becomes "/MainCanvas" and a child named "go" becomes
    // "/MainCanvas/go".
    std::string path = parent + "/" + object->name;
    auto text = object->Get<Text>();
    auto image = object->Get<Image>();
    // Words and sprite name follow the path after a space, so a changed text or picture makes a
    // different line even where the objects are the same. Siblings alike in name, words and
    // picture fall together into one line.
    all.insert(path + " " + (text ? text->Value() : "") + (image && image->sprite ? image->sprite->name : ""));
    for (auto& child : object->Children()) Describe(child, path, all);
  }
  static std::set<std::string> Screen() {
    std::set<std::string> all;
    Describe(World::Find("MainCanvas"), "", all);
    return all;
  }
  // The set sorts the names and keeps each once, so the result doesn't depend on the order in
  // which the buttons are found. Expected lists in the tests must therefore be in alphabetical
  // order with single spaces.
  static std::string SideButtons() {
    std::set<std::string> names;
    for (auto& button : World::FindAll<SideButtonBase>()) names.insert(NameOf(button->Type));
    return fmt::format("{}", fmt::join(names, " "));
  }
  // Call it from the lobby. It takes the picture before leaving the machine, and the second
  // clearing removes what opens on the way back, so the caller has a clear lobby again.
  std::set<std::string> MachineScreen() {
    EnterMachine(1101);
    ClearScreen();
    auto screen = Screen();
    LeaveMachine();
    ClearScreen();
    return screen;
  }
};

// The newcomer's lobby and machine are recorded first as the measure. A veteran then fills the
// game with more, and the second newcomer must find exactly the recorded lines: a leftover would
// show as one line too many.
TEST_F(Login, WhoHasNothingFindsNothingOfTheVeteranBefore) {
  mayLosePushes = true;
  Provoke("invalid login token");  // in a question that was still on its way
  Start(Newcomer());
  ClearScreen();
  // The two are initialised from left to right, so the lobby is read before MachineScreen leaves
  // it.
  auto ofNewcomer = Screen(), inMachine = MachineScreen();
  casino->HandOver({.player = desk::PlayerKind::Veteran});
  // Set before the login that is to bring it, with an hour still to go.
  Player()["multiXP"] = desk::Json::Object{{"multiplier", 2}, {"ends", desk::Now() + desk::Hour}};
  LogInAgain();
  // Makes sure that the veteran really had more on the screen. Otherwise the comparison below
  // could hold without anything having been removed.
  EXPECT_GT(World::FindAll<SideButtonBase>().size(), 5u);
  // The veteran is left sitting in a machine with a bet chosen, so the next login has both to
  // forget: the checks below want a negative index instead of 12 and an empty scene.
  EnterMachine(1101);
  playerSettings::BetIndex = 12;
  casino->HandOver(Newcomer());
  LogInAgain();
  EXPECT_EQ(Screen(), ofNewcomer);
  EXPECT_LT(playerSettings::BetIndex, 0) << "a veteran's bet is soon too high";
  EXPECT_EQ(GameState::RecentSlotSceneID, "") << "and the machine may be locked";
  EXPECT_TRUE(LoungeDataManager::Instance->GetAllCollectionRoomData().empty()) << "the lounge's rooms were a veteran's";
  EXPECT_EQ(MachineScreen(), inMachine);
}

// As after a fresh start.
TEST_F(Login, WhoComesAfterANewcomerMissesNothing) {
  mayLosePushes = true;
  Provoke("invalid login token");  // as above
  Start({.player = desk::PlayerKind::New});
  ClearScreen();
  // Kept until the last line, where a newcomer who follows the veteran must get the same list.
  auto ofNewcomer = SideButtons();
  EXPECT_TRUE(World::Find("WelcomeMissionsPanel(Clone)"));
  // The spin leaves a tutorial running when the account changes. That it runs is checked first, as
  // its absence later would otherwise prove nothing.
  EnterMachine(1128);
  Tap("SpinBtn");
  Run(5);
  EXPECT_TRUE(PlayState::isTutorialRunning);
  casino->HandOver({.player = desk::PlayerKind::Veteran});
  LogInAgain();
  EXPECT_FALSE(World::Find("WelcomeMissionsPanel(Clone)")) << "they are the newcomer's";
  EXPECT_FALSE(PlayState::isTutorialRunning);
  EXPECT_EQ(SideButtons(),
            "ChampionOfTheDay EndlessSale LeagueOfStars Lounge MiniGame Pets QuestChallengesLobby Squads VoraChase "
            "WatchAd");
  EnterMachine(1101);
  ClearScreen();
  // Inside a machine QuestChallengesLobby is gone, and MissionsRoyale, SlotHunt,
  // StampAlbum_Glossy, Teams and Tournament have joined, which makes 14 names out of 10.
  EXPECT_EQ(SideButtons(),
            "ChampionOfTheDay EndlessSale LeagueOfStars Lounge MiniGame MissionsRoyale Pets SlotHunt Squads "
            "StampAlbum_Glossy Teams Tournament VoraChase WatchAd");
  casino->HandOver({.player = desk::PlayerKind::New});
  LogInAgain();
  EXPECT_EQ(SideButtons(), ofNewcomer);
}

TEST_F(Login, ALobbyWithoutWordOfTheLevelHasItsMachines) {
  Provoke("level");
  // Must be in place before Start, which brings the first login. Only the level is emptied, the
  // rest of the answer stays as it was.
  Prepare().OnLogin([](Json& answer, desk::Player&) { desk::At(answer, "user/level") = Json(); });
  Start();
  EnterMachine(1101);
}

TEST_F(Login, WhoSpinsAfterPlayingElsewhereIsToldOfThatAlone) {
  Start();
  EnterMachine(1101);
  server.Misbehave("slot/spin", desk::Fault::Refusal(401).Times(1));
  Tap("SpinBtn");
  WaitForPopup("NETWORK_ERROR_POPUP");
  // Gives a second pop-up the time to turn up, since the next line accepts exactly one.
  Run(1);
  EXPECT_THAT(NamesOfPopups(), testing::ElementsAre("NETWORK_ERROR_POPUP"));
  Tap("answer");
  WaitForNoPopup();
  WaitForLobby();
}

TEST_F(Login, WhatWasTappedJustBeforeDoesNotHideThatTheAccountIsPlayedElsewhere) {
  Start();
  server.Misbehave("vorastore/collect_user_bonus", desk::Fault::Refusal(401).Times(1));
  Tap("LobbyHourlyBonus/_collectButton");
  WaitForPopup("NETWORK_ERROR_POPUP");
  // Asks for the store while the error is already up, as a tap made a moment earlier would. The
  // store must neither cover the error nor join it in the list.
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_STORE);
  MakeWayForTapped();
  Run(3);
  EXPECT_THAT(NamesOfPopups(), testing::ElementsAre("NETWORK_ERROR_POPUP"));
  Tap("answer");
  WaitForNoPopup();
  WaitForLobby();
}

TEST_F(Login, NewsThatWaitedForItComeOnceTheCurtainHasRisenWhateverThePlayerWaitsFor) {
  Start();
  ShowAfterLogin("FEEDBACK", [] {
    PopupManager::AddAndShowPopup(
        Popup::New()->WithName("FEEDBACK")->WithPrefabResourcePath("Prefab/popups/Feedback")->WithData(2));
  });
  // Optional, so that the wait can begin inside the login's callback and end at a chosen moment
  // with reset().
  std::optional<PlayerWaits> wait;
  StartState::OnUserReLogin.Add([&] { wait.emplace(); });
  TakeBreak(601);
  WaitUntil("the login", [&] { return wait.has_value(); });
  // The game moves on in the loop's last clause, 0.1 at a time, so that a pop-up showing just
  // briefly behind the curtain is caught too.
  for (; VoraSceneManager::Instance->IsLoadingScreenActive(); Run(0.1))
    EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
  wait.reset();
  WaitForPopup("FEEDBACK");
  PopupManager::currentShownPopup->script->ClosePopup();
  WaitForNoPopup();
}

TEST_F(Login, WhatComesAfterItComesOnceTheCurtainIsOpen) {
  Start();
  ShowAfterLogin("FEEDBACK", [] {
    PopupManager::AddAndShowPopup(
        Popup::New()->WithName("FEEDBACK")->WithPrefabResourcePath("Prefab/popups/Feedback")->WithData(2));
  });
  TakeBreak(601);
  // The wait ends as soon as the pop-up is displayed and the game doesn't run on before the next
  // check, so the splash screen must be gone by that very moment.
  WaitUntil("it", [] { return PopupManager::IsPopupDisplaying("FEEDBACK"); });
  EXPECT_FALSE(World::Find("SplashScreenPrefab(Clone)"));
  PopupManager::currentShownPopup->script->ClosePopup();
  WaitForNoPopup();
}

// The first tap after playing on another device is the one that is refused.
TEST_F(Login, WhatWasRefusedCanBeDoneAgain) {
  mayLosePushes = true;
  Prepare(Veteran({"mini game"}));
  Player()["keyGame"] = Json::Object{{"round", 0}, {"stage", 0}, {"keys", 2}, {"captain", "anna"}, {"isWon", true}};
  Preferences::SetInt(ConstPlayerPrefs::MINI_GAME_PROGRESSION_MAP_TUTORIAL, 1);
  Preferences::SetInt(ConstPlayerPrefs::MINI_GAME_ENCOUNTER_FIRST_TIME_POPUP, 1);
  Preferences::SetInt("MINI_GAME_ROUNDS_POPUP_FIRST_TIME_1", 1);
  Start();
  // The first act meets the refusal and ends in the lobby, the second must succeed. So act has to
  // start from the lobby and be fit to run twice. The coins are counted between the two, so that
  // just the second one's gain ends the wait.
  auto doTwice = [this](const char* endpoint, const std::function<void()>& act) {
    server.Misbehave(endpoint, desk::Fault::Refusal(401).Times(1));
    act();
    WaitForPopup("NETWORK_ERROR_POPUP");
    Tap("answer");
    WaitForNoPopup();
    WaitForLobby();
    auto before = desk::Coins(Player());
    act();
    WaitUntil("the coins", [&] { return desk::Coins(Player()) > before; });
  };
  doTwice("vorastore/collect_user_bonus", [this] { Tap("LobbyHourlyBonus/_collectButton"); });
  doTwice("payment/verify_purchase_request", [this] {
    Tap("CoinStoreButton");
    Tap("buyCoins 0/buyButton");
  });
  Tap("collect");
  Run(5);
  PopupManager::removeAllPopupAndCloseCurrent();
  doTwice("lounge/mini_game_advance_next_stage", [this] {
    TapUntil("miniGameWidgetLobby/Button", [&] { return game.Shows("exploreBtn"); });
    Tap("exploreBtn");
    Tap("MgCompletedStage_Popup(Clone)/board/go");
    Run(4);
    Tap("MgCompletedStage_Popup(Clone)/board/go");
  });
  WaitUntilGone("MgCompletedStage_Popup(Clone)");
  PopupManager::removeAllPopupAndCloseCurrent();
}

// Asking IsTourOfTheDay also claims the day for that name, so the order of the calls is what is
// tested. UNSEEN_TOUR gets the day but doesn't come up, and after a login TOUR may have it.
TEST_F(Login, ATourThatWasTakenAwayUnseenGivesItsDayToAnotherOnlyOnce) {
  IsTourOfTheDay("TOUR_OF_AN_EARLIER_RUN");  // which ended before it was up
  Start();
  EXPECT_TRUE(IsTourOfTheDay("UNSEEN_TOUR"));
  LogInAgain();
  EXPECT_TRUE(IsTourOfTheDay("TOUR"));
  // This time the tour is really shown under its name, so the day is spent and the login that
  // follows doesn't free it again.
  PopupManager::AddAndShowPopup(
      Popup::New()->WithName("TOUR")->WithPrefabResourcePath("Prefab/popups/FacebookBenefitsPopup"));
  Run(3);
  LogInAgain();
  EXPECT_FALSE(IsTourOfTheDay("UNSEEN_TOUR"));
}

}  // namespace

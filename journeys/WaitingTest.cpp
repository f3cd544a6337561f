// What the player asks for may take a while to come. The screen says so at once, and nothing opens once the player has
// gone on.
#include <filesystem>

#include "core/ConstPlayerPrefs.h"
#include "engine/platform/Preferences.h"
#include "engine/records/NewValue.h"
#include "engine/widgets/Aim.h"
#include "journeys/Journey.h"
#include "kit/OpenPopupCommand.h"
#include "kit/PlayerWaits.h"
#include "network/ConnectionState.h"
#include "network/ConnectionWarnings.h"
#include "network/socketProvidor.h"
#include "records/AssetBundleControllerType.h"
#include "records/BtnActionType.h"
#include "records/ShownScene.h"
#include "screens/ConnectionPopups.h"
#include "services/DeviceHelperService.h"
#include "services/GameUtils.h"
#include "shell/scenes/DownloadObjectManager.h"
#include "shell/scenes/VoraSceneManager.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "slots/tiles/LobbySlotIcons.h"
#include "ui/PopupManager.h"

namespace {

using enum BtnActionType;
using testing::Contains, testing::Not;

// One thing that a player may ask for. The switches go to Veteran() and decide what the game
// offers in that test; a way in without switches, such as OPEN_PIGGY, is open to the plain
// veteran.
struct WayIn {
  BtnActionType action;
  std::string popup;  // none: a scene
  std::set<std::string> switches;
};

// GoogleTest finds this by the type of its argument, and PrintToStringParamName makes the test's
// name from what it writes. Such names may hold only letters, digits and underscores and must
// differ within a suite, so an action can stand only once in the list below.
void PrintTo(const WayIn& way, std::ostream* out) {
  *out << engine::NameOf(way.action);
}

// Serves both kinds of tests. Those under TEST_P run once for each WayIn; those under TEST_F run
// once and have no parameter, so they must not call GetParam().
class Waiting : public Journey, public testing::WithParamInterface<WayIn> {
 protected:
  // Leaves the test at the moment when a page that nobody has tapped for is still opening and the
  // cover is up. The answer is held back for 8 seconds, so a caller that waits for the page itself
  // needs a limit above that.
  void StartWithTheQuestOnItsWay() {
    Prepare(Veteran({"quests"}));
    // Set between Prepare and Start, since the game asks for the quests by itself as it starts.
    // With Times(1) a later question is answered as usual.
    server.Misbehave("quest_challenges/get_lobby", desk::Fault::Delay(8).Times(1));
    Start();
    WaitUntil("the quest on its way", [] { return PopupOpener::IsOpening("QUEST_CHALLENGES_MAIN_SCREEN"); });
    EXPECT_FALSE(TakesTouches());
  }

  // A cover, or the progress on a button.
  static bool IsWaitShown() {
    auto isFetching = [](auto& sign) { return sign->GetCurrentState() == DownloadObjectManager::State::Downloading; };
    // Refused touches mean a cover, and then the signs need no look. Only where touches are taken
    // must at least one button be downloading.
    return !TakesTouches() || std::ranges::any_of(World::FindAll<DownloadObjectManager>(), isFetching);
  }
};

// Sixteen ways in and two TEST_P bodies make 32 tests. The popup must be the very name that
// PopupManager knows, because the tests compare it with the names of the pop-ups that are up.
INSTANTIATE_TEST_SUITE_P(
    All, Waiting,
    testing::Values(WayIn{OPEN_ALBUM, "OPEN_STAMPS_ALBUM", {"no glossy"}},
                    WayIn{OPEN_CHANPION_OF_THE_DAY, "TOURNAMENTS_AND_CHAMPIONSHALL", {"tournaments"}},
                    WayIn{OPEN_ENDLESS_SALE, "ENDLESS_SALE_POPUP", {"endless sale"}},
                    WayIn{OPEN_HIGH_ROLLERS, "", {"high rollers"}}, WayIn{OPEN_INBOX, "NEW_INBOX", {"inbox"}},
                    WayIn{OPEN_LEAGUE_OF_STARS, "SHOW_LEAGUE_MAIN_POPUP", {"league"}},
                    WayIn{OPEN_LOUNGE, "LOUNGE", {"lounge"}}, WayIn{OPEN_PETS_LOUNGE, "PETS_MAIN_SCREEN", {"pets"}},
                    WayIn{OPEN_PIGGY, "PIGGY_BANK"}, WayIn{OPEN_PLATINUM_CLUB, "PLATINUM_MAIN", {"clubs", "platinum"}},
                    WayIn{OPEN_PROFILE, "PROFILE_POPUP"},
                    WayIn{OPEN_QUESTS, "QUEST_CHALLENGES_MAIN_SCREEN", {"quests"}}, WayIn{OPEN_STORE, "OPEN_STORE"},
                    WayIn{OPEN_TEAMS, "TEAM_MAIN_SCREEN_POPUP", {"teams"}},
                    WayIn{OPEN_TOURNAMENT_ROYAL_SURVIVOR, "TOURNAMENT_ROYAL_WELCOME", {"survivor"}},
                    WayIn{SHOW_SCRATCH_CARD, "SCRATCH_CARD_REDESIGN"}),
    testing::PrintToStringParamName());

// An action and the one endpoint whose answer is spoiled for it. The switches matter for the
// choice of endpoint too: the league asks send_league_state under "old league", but
// lounge/get_league_challenges_data under "league".
struct Question {
  BtnActionType action;
  std::string endpoint;
  std::set<std::string> switches;
};

void PrintTo(const Question& question, std::ostream* out) {
  *out << engine::NameOf(question.action);
}

// Has a suite of its own, apart from RefusedQuestion, because an instantiated list applies to each
// TEST_P of its fixture, and the two lists name different questions.
class LostQuestion : public Journey, public testing::WithParamInterface<Question> {};
INSTANTIATE_TEST_SUITE_P(All, LostQuestion,
                         testing::Values(Question{OPEN_ALBUM, "album/get_active_album", {"no glossy"}},
                                         Question{OPEN_LEAGUE_OF_STARS, "send_league_state", {"old league"}},
                                         Question{OPEN_VORASTORY, "get_all_stories"}),
                         testing::PrintToStringParamName());

// Here the server does answer, but with an error. The player then reads REFUSAL_POPUP instead of
// the network_error_popup that a LostQuestion ends in.
class RefusedQuestion : public Journey, public testing::WithParamInterface<Question> {};
INSTANTIATE_TEST_SUITE_P(All, RefusedQuestion,
                         testing::Values(Question{OPEN_ALBUM, "album/get_active_album", {"no glossy"}},
                                         Question{OPEN_INBOX, "coupon/get_inbox", {"inbox"}},
                                         Question{
                                             OPEN_LEAGUE_OF_STARS, "lounge/get_league_challenges_data", {"league"}},
                                         Question{OPEN_MISSION_ROYALE, "season/get_season_challenges_data", {"season"}},
                                         Question{OPEN_QUESTS, "quest_challenges/get_lobby", {"quests"}},
                                         Question{OPEN_SQUADS, "squads/get_squad_rankings", {"squads"}},
                                         Question{OPEN_TEAMS, "teams/get_team", {"teams"}},
                                         Question{SHOW_SCRATCH_CARD, "scratchcard/get_scratch_card_lobby"}),
                         testing::PrintToStringParamName());

// The action is asked for while its package is late, then the player moves on to a machine. When
// the package has come at last, it must neither pull the player out of the machine nor open its
// pop-up there, nor leave a cover behind.
TEST_P(Waiting, ItsPackageComesWhenThePlayerIsElsewhere) {
  Prepare(Veteran(GetParam().switches));
  // Delays each package that the enum names, so the test needn't know which of them an action
  // fetches. It has to happen before Start, or some could already have come.
  for (auto& package : AllNamesOf<AssetBundleControllerType>())
    server.Misbehave("packages/" + std::string(package.name), desk::Fault::Delay(35));
  Start();
  auto tile = LobbySlotIcons::Instance->GetSlotIcon(1101);
  // The machine is brought in beforehand. Otherwise the move to it further down might itself wait
  // for a download, and the test would no longer tell whose wait it sees.
  if (!tile->IsStoredElseFetch()) WaitUntil("a machine", [&] { return tile->IsStored(); });

  GameUtils::OpenGameActionByType(GetParam().action);
  // A tenth of a second is all that the game gets to show that it has heard the tap.
  Run(0.1);
  EXPECT_TRUE(IsWaitShown());
  VoraSceneManager::MoveToSlot("1101");
  server.Behave();
  // Longer than the delay of 35, so whatever was asked for under the fault has had time to arrive
  // before the checks.
  Run(40);
  EXPECT_EQ(ShownScene::currentSceneName, "slotGame_1101");
  // For a way in that leads to a scene the name is empty and this says little; there the check of
  // the current scene does the work.
  EXPECT_THAT(NamesOfPopups(), Not(Contains(GetParam().popup)));
  EXPECT_TRUE(TakesTouches());
  PopupManager::removeAllPopupAndCloseCurrent();  // others come by themselves
}

// While the player waits behind a cover, news of a tournament is pushed. The page that was asked
// for must come up first, and the news has to wait its turn.
TEST_P(Waiting, ComesBeforeTheNewsThatArriveMeanwhile) {
  Start(Veteran(GetParam().switches));
  GameUtils::OpenGameActionByType(GetParam().action);
  Run(0.1);
  if (!TakesTouches()) {  // else it is there, or only shows the progress of its download
    casino->Push("send_tournament_score", Json::Object{{"rank", 3}, {"prize", 500}});
    WaitUntil("a pop-up", [] { return !NamesOfPopups().empty(); });
    // With OPEN_STORE the name isn't empty, so the score must not be the pop-up that is up. With
    // OPEN_HIGH_ROLLERS it is empty: a scene opens, no pop-up competes, and the score is expected.
    EXPECT_EQ(PopupManager::IsPopupDisplaying("TOURNAMENT_SCORE"), GetParam().popup.empty());
    WaitForPushes();
  }
  Run(1);
  PopupManager::removeAllPopupAndCloseCurrent();
}

// Asks twice. The first time fetches the packages and is cleared away, so that on the second time
// the silent endpoint is what fails, and not a download.
TEST_P(LostQuestion, IsToldToWhoHasTapped) {
  Start(Veteran(GetParam().switches));
  GameUtils::OpenGameActionByType(GetParam().action);
  Run(4);  // its packages have come
  PopupManager::removeAllPopupAndCloseCurrent();
  Run(1);
  for (auto* loss : {"rror", "fail", "socket out"}) Provoke(loss);
  // Without Times the silence holds for each further try, so a repeated question can't rescue the
  // page.
  server.Misbehave(GetParam().endpoint, desk::Fault::Silence());
  GameUtils::OpenGameActionByType(GetParam().action);
  WaitForPopup("network_error_popup");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
}

TEST_P(RefusedQuestion, IsToldToWhoHasTapped) {
  for (auto* refusal : {"rror", "busy"}) Provoke(refusal);
  Start(Veteran(GetParam().switches));
  Run(4);
  PopupManager::removeAllPopupAndCloseCurrent();  // others have come by themselves
  Run(1);
  // Set only now, so that whatever the game asked during its start was still answered properly.
  casino->On(GetParam().endpoint, [] { return desk::Json::Object{{"error", "busy"}}; });
  GameUtils::OpenGameActionByType(GetParam().action);
  WaitForPopup("REFUSAL_POPUP");
  // REFUSAL_POPUP and network_error_popup differ in the name that PopupManager knows, but both are
  // shown by the object NetworkErrorPopup(Clone), so the same path closes either.
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
}

TEST_F(Waiting, WhoTapsForWhatIsOverReadsSo) {
  // The plain start gives none of the switches for these features, so each action meets something
  // that isn't running and has to say so instead of keeping silent.
  Start();
  for (auto action : {OPEN_ENDLESS_SALE, OPEN_LOUNGE, OPEN_MINIGAME, OPEN_PLATINUM_CLUB, OPEN_SQUADS, OPEN_TEAMS,
                      OPEN_TOURNAMENT_ROYAL_SURVIVOR}) {
    SCOPED_TRACE(NameOf(action));
    GameUtils::OpenGameActionByType(action);
    WaitForPopup("REFUSAL_POPUP");
    Tap("NetworkErrorPopup(Clone)/panel/answer");
    WaitForNoPopup();
  }
}

// All pages that a button may open: twice at once, again as soon as it may be there, and over the one before it. On the
// second round each answer is late.
TEST_F(Waiting, WhateverIsAskedForTwiceAndOverAnotherPageLeavesTheWayFree) {
  Start(Veteran({"no glossy", "tournaments", "endless sale", "inbox", "league", "pets", "clubs", "platinum", "quests",
                 "teams", "survivor", "season", "squads", "maze"}));
  Run(5);
  // Carried on from one action to the next, and from the first round into the second, so the first
  // action of the late round comes on top of the last one of the quick round.
  auto before = NONE;
  for (bool isLate : {false, true}) {
    server.line = isLate ? desk::PhoneLine(1, {.slowOneIn = 1, .bytesPerSecond = 500'000}) : desk::PhoneLine();
    // Goes through the enum itself, so a new action is tried here without being added to a list.
    // One that can't be opened alone has to join the exceptions below.
    for (auto& [name, value] : AllNamesOf<BtnActionType>()) {
      auto action = static_cast<BtnActionType>(value);
      if (action == BUY_SCRATCH_CARD || action == OPEN_CLAW_REDEEM || action == OPEN_AD) continue;  // not by themselves
      SCOPED_TRACE(Format("{0} after {1}{2}", name, NameOf(before), isLate ? ", late" : ""));
      // For an action A after B this asks A, A, B, A. The pauses are 0.4, 0.4, 0.1 and 0.4
      // seconds, so the last A falls into the moment when B has only just been asked for.
      for (auto next : {action, action, before, action}) {
        GameUtils::OpenGameActionByType(next);
        Run(next == before ? 0.1 : 0.4);
      }
      Run(isLate ? 8 : 4);
      // After 4 seconds, or 8 on the slow line, no wait and no opening may be left over. One that
      // stayed would keep its cover up and spoil the turns of all later actions.
      EXPECT_FALSE(PlayerWaits::DoesAny());
      EXPECT_FALSE(PopupOpener::IsAnyOpening());
      for (auto& popup : World::FindAll<PopupBase>())
        if (popup->popupName == "REFUSAL_POPUP") popup->DestroyPopup();  // one for each time
      PopupManager::removeAllPopupAndCloseCurrent();
      Run(1.2);
      EXPECT_TRUE(TakesTouches()) << testing::PrintToString(NamesOfPopups());
      before = action;
    }
  }
}

// The refusal is told first and the lost connection after it, once a second later and once without
// a pause. In both cases a single pop-up may remain, and it must be the one about the connection.
TEST_F(Waiting, ALossThatIsKnownLateIsToldOnce) {
  Start();
  for (double later : {1, 0}) {
    UIlogic::TellOfRefusal();
    Run(later);
    http::TellOfLostConnection();
    WaitForPopup("network_error_popup");
    EXPECT_THAT(NamesOfPopups(), testing::ElementsAre("network_error_popup"));
    Tap("NetworkErrorPopup(Clone)/panel/answer");
    WaitForNoPopup();
  }
}

TEST_F(Waiting, WhatTheDeviceHasNoMemoryForSaysSo) {
  Start(Veteran({"no glossy"}));
  // Switched on after Start, so that the start itself runs without it and it is the tap on the
  // album that meets it.
  DeviceHelperService::Instance->ToggleDebugMode(true);
  TapUntil("AlbumButton", [] { return PopupManager::IsPopupDisplaying("REFUSAL_POPUP"); });
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
}

// Each of these questions goes unanswered once, but none was tapped for. The game may ask again or
// go without, yet it must not bother the player with a connection error.
TEST_F(Waiting, NobodyHearsOfALostConnectionForWhatTheGameAsksByItself) {
  Prepare(Veteran({"chase", "infinite challenges", "league", "lounge", "maze", "pets", "season", "squads", "teams"}));
  for (auto* endpoint :
       {"challenges/get_chase_challenges_data", "infi_challenges/get_challenges", "lounge/get_league_challenges_data",
        "lounge/get_model_collections_items", "lounge/mini_game_get_state", "pets/get_all_pets",
        "scratchcard/get_scratch_card_lobby", "season/is_season_challenges_active", "vorastore/get_ads_item"})
    server.Misbehave(endpoint, desk::Fault::Silence().Times(1));
  Provoke("cant reach host");
  Start();
  bool isTold = false;
  for (int second = 0; second < 25; ++second) {
    Run(1);
    // Looks once a second and remembers. A pop-up that was up at second 7 and gone by second 10
    // still fails the test, which a single look at the end would not notice.
    isTold |= PopupManager::IsPopupDisplaying("network_error_popup");
  }
  EXPECT_FALSE(isTold);
  PopupManager::removeAllPopupAndCloseCurrent();  // others come by themselves
}

TEST_F(Waiting, WhoWaitsInVainForAPackageIsToldOfTheLostConnection) {
  for (const char* loss : {"Lost Connection", "failed Downloading", "OnFailedDownloading", "Timed out opening",
                           "Couldn't load prefab", "get_lobby_announcement"})
    Provoke(loss);
  mayLosePushes = true;
  Start();
  // The line must be there before it can be lost; cutting it earlier would test a failed start
  // instead.
  WaitUntil("the line that will be lost", [] { return socketProvidor::isConnected; });
  server.SetOnline(false);
  // The store is asked for only once the game knows of the loss, so the tap starts in a game that
  // is already cut off.
  WaitUntil("the loss to be known", [] { return ConnectionState::LostConnection; });
  GameUtils::OpenGameActionByType(OPEN_STORE);
  WaitForPopup("network_error_popup", 40);
  // Back online before the answer is tapped, because the way on leads through the lobby, which has
  // to load.
  server.SetOnline(true);
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
  WaitForLobby();
}

// The button wears its progress meanwhile, and nothing else waits.
TEST_F(Waiting, WhoseTapFetchesThePackageOfAButtonInVainIsToldWhy) {
  for (const char* loss : {"Lost Connection", "ailed Downloading", "trying every 5 seconds"}) Provoke(loss);
  mayLosePushes = true;
  Start();
  // The server refuses here, which the player reads as REFUSAL_POPUP. Further down the line is cut
  // for the same tap, and that has to read as network_error_popup.
  server.Misbehave("packages/TOURNAMENTS", desk::Fault::Refusal(500));
  Tap("TournamentsButton/btn");
  WaitForPopup("REFUSAL_POPUP", 20);
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
  server.Behave();
  server.SetOnline(false);
  Tap("TournamentsButton/btn");
  WaitForPopup("network_error_popup", 20);
  server.SetOnline(true);
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForLobby();
  // After two vain downloads the button must still work. TapUntil allows for a tap that only
  // starts the fetching.
  TapUntil("TournamentsButton/btn", [] { return PopupManager::IsPopupDisplaying("TOURNAMENTS_AND_CHAMPIONSHALL"); });
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(Waiting, WhoHasTappedForAPageThatNeverComesIsToldOfIt) {
  for (const char* loss : {"ailed Downloading", "OnFailedDownloading", "Couldn't load prefab"}) Provoke(loss);
  // Marks the first part of the pets' tutorial as seen, before the start, so that the page comes
  // up without it.
  Preferences::SetInt(ConstPlayerPrefs::PETS_MAIN_POPUP_TUTORIAL_FIRST_PART, 1);
  Start(Veteran({"pets"}));
  GameUtils::OpenGameActionByType(OPEN_PETS_LOUNGE);
  WaitForPopup("PETS_MAIN_SCREEN");
  for (auto fault : {desk::Fault::Refusal(500), desk::Fault::Silence()}) {
    // Clears the fault of the turn before, or the refusal would still apply when silence is meant
    // to be tried.
    server.Behave();
    server.Misbehave("packages/PETS_MAIN_SCREEN_INFORMATION", fault);
    Tap("_informationButton");
    WaitForPopup("network_error_popup", 32);
    Tap("NetworkErrorPopup(Clone)/panel/answer");
  }
  Run(1);
  // Aim::At throws when it can't find its target ready, so this shows that the failed fetches have
  // not blocked the button for good.
  EXPECT_NO_THROW(Aim::At("_informationButton")) << "it can be tapped again";
  Tap("_closeButton");
  WaitForNoPopup();
}

TEST_F(Waiting, WhoIsSentIntoADamagedMachineIsToldOfAFailureAndWaitsBehindACover) {
  Provoke("Failed downloading slot bundle");
  Start();
  EnterMachine(1101);
  LeaveMachine();
  // The visit to the machine has put its package into the cache. Each cached file is overwritten
  // with a few bytes, whichever holds the machine, so the package can't be read and must be
  // fetched anew.
  for (auto& machine : std::filesystem::directory_iterator(Files::DataFolder() + "PackageCache"))
    Files::WriteSafely(machine.path(), "half");
  server.Misbehave("packages/machines/1101", desk::Fault::Refusal(500).Times(1));
  VoraSceneManager::MoveToRecentSlot();
  WaitForPopup("network_error_popup");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
  WaitForLobby();

  // The second try is delayed rather than refused. After 1 of the 3 seconds the cover must be up,
  // and the machine opens when its package has come.
  server.Misbehave("packages/machines/1101", desk::Fault::Delay(3));
  VoraSceneManager::MoveToRecentSlot();
  Run(1);
  EXPECT_FALSE(TakesTouches());
  WaitUntil("the machine", &ShownScene::IsSlot);
}

TEST_F(Waiting, TheCoverStaysThoughAMachineThatIsFetchedBehindItArrives) {
  Start(Veteran({"no glossy"}));
  server.Misbehave("packages/machines/1101", desk::Fault::Delay(3));
  LobbySlotIcons::Instance->GetSlotIcon(1101)->ClickOnGame();
  server.Misbehave("album/get_active_album", desk::Fault::Delay(8));
  GameUtils::OpenGameActionByType(OPEN_ALBUM);
  Run(1);
  // Time on the way to the check: 1 + 2 + 1 = 4 seconds. The machine, late by 3, has arrived by
  // then; the album, late by 8, has not. The cover belongs to the album and must outlive the
  // machine's arrival.
  TakeBreak(2);
  Run(1);
  EXPECT_FALSE(TakesTouches());
  WaitForPopup("OPEN_STAMPS_ALBUM");
  Tap("parentObject/CloseButton");
}

TEST_F(Waiting, TheCoverStaysThoughTheLobbysCatalogueComesBeforeTheMachine) {
  Start();
  EnterMachine(1101);
  server.Misbehave("slot/request_for_manager_slots", desk::Fault::Delay(2).Times(1));
  LeaveMachine();
  server.Misbehave("packages/machines/1119", desk::Fault::Delay(5).Times(1));
  VoraSceneManager::MoveToSlot("1119");
  // Falls between the two answers: the catalogue is there after 2 seconds, the machine only after
  // 5. The catalogue must not take away the cover that the machine still needs.
  Run(4);
  EXPECT_FALSE(TakesTouches());
  WaitUntil("the machine", &ShownScene::IsSlot);
}

TEST_F(Waiting, WhoWaitsTooLongForAMachineIsToldOfIt) {
  Provoke("Timed out for waiting on loading screen");
  Start();
  // With 25 seconds for each and one after the other, the fourth would need about 100, far more
  // than the game waits.
  for (const char* machine : {"1101", "1119", "1121", "1124"}) {  // each waits for those before it
    server.Misbehave("packages/machines/" + std::string(machine), desk::Fault::Delay(25));
    VoraSceneManager::MoveToSlot(machine);
  }
  WaitForPopup("network_error_popup", 32);
  // The packages go on arriving after the player was told. None of them may open a machine any
  // more, not even behind the error.
  Run(15);
  EXPECT_FALSE(ShownScene::IsSlot());
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
}

TEST_F(Waiting, WhoLeavesTheGameMeanwhileFindsTheMachineAllTheSame) {
  Start();
  for (const char* machine : {"1101", "1119", "1121"}) {  // the last one waits for the others
    server.Misbehave("packages/machines/" + std::string(machine), desk::Fault::Delay(2).Times(1));
    VoraSceneManager::MoveToSlot(machine);
  }
  Run(1);
  // Three machines at 2 seconds each take about 6, so the downloads end while the player is away.
  // On the return the machine that was asked for last opens, not the one that came first.
  TakeBreak(10);
  WaitUntil("the machine", &ShownScene::IsSlot, 10);
  EXPECT_EQ(ShownScene::currentSceneName, "slotGame_1121");
}

TEST_F(Waiting, NobodyWaitsAfterANewLoginForTheMachineFromBefore) {
  Start();
  server.Misbehave("packages/machines/1121", desk::Fault::Delay(15));
  VoraSceneManager::MoveToSlot("1121");
  Run(1);
  // So long a break ends in a new login and the lobby. The machine's delay of 15 is long over by
  // then, but the wish for it belonged to the old session and must leave no cover.
  TakeBreak(601);
  WaitForLobby();
  Run(1);
  EXPECT_TRUE(TakesTouches());
}

TEST_F(Waiting, WhoseWayToALoungeEndsInTheLobbyIsToldWhy) {
  for (const char* complaint :
       {"ailed Downloading", "OnFailedDownloading", "loading screen was not", "Could not load Scene"})
    Provoke(complaint);
  Start(Veteran({"lounge", "high rollers"}));
  Run(1);
  server.Misbehave("packages/LOUNGE_MAIN", desk::Fault::Refusal(500));
  server.Misbehave("packages/HIGH_ROLLERS_LOUNGE_SCENE", desk::Fault::Silence());
  // The two scenes fail in different ways, one by a refusal and one by silence, and both have to
  // bring the player back to a lobby that works.
  for (auto lounge : {MainScene::Lounge, MainScene::HighRollersLounge}) {
    VoraSceneManager::SwitchScene(lounge);
    WaitForPopup("network_error_popup", 20);
    Tap("NetworkErrorPopup(Clone)/panel/answer");
    WaitForNoPopup();
    WaitForLobby();
  }
}

TEST_F(Waiting, ALateAnswerIsWaitedForBehindACover) {
  Start(Veteran({"teams"}));
  server.Misbehave("teams/get_team", desk::Fault::Delay(6).Times(1));
  Run(1);
  Tap("TeamsButton/btn");
  Run(0.1);
  EXPECT_TRUE(IsWaitShown());
  WaitForPopup("TEAM_MAIN_SCREEN_POPUP", 12);
  WaitUntil("its buttons", &TakesTouches);  // a second answer may be late, too
  PopupManager::CloseCurrentlyOpenedPopup();
  WaitForNoPopup();
}

TEST_F(Waiting, WhatHadToBeFetchedIsUncoveredAtOnce) {
  Start(Veteran({"lounge"}));
  GameUtils::OpenGameActionByType(OPEN_LOUNGE);
  WaitForPopup("LOUNGE");
  Run(1);
  // The page had to be fetched and so was covered; a second after it shows, that cover must be
  // gone.
  EXPECT_TRUE(TakesTouches());
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(Waiting, AScreenThatComesUpEmptyShowsThatMoreIsOnItsWay) {
  Start(Veteran({"endless sale"}));
  for (auto* endpoint : {"popup/get_endless_popup", "coupon/get_friends_invite_rewards"})
    server.Misbehave(endpoint, desk::Fault::Delay(6).Times(1));
  Tap("EndlessSaleSideButton/Button");
  // The sign is looked for inside the window: the page opens before its answer and shows there
  // that more is coming. Once "stage 0" stands, the sign must have gone.
  WaitFor("window/WaitingSign(Clone)");
  WaitFor("stage 0");
  EXPECT_FALSE(game.Shows("WaitingSign(Clone)"));
  Tap("_closeButton");
  WaitForNoPopup();

  TapUntil("InboxButton/btn", [] { return PopupManager::IsPopupDisplaying("NEW_INBOX"); });
  Tap("inviteTab");
  WaitFor("inviteWaits");
  WaitFor("inviteFriendsParent");
  EXPECT_FALSE(game.Shows("inviteWaits"));
  PopupManager::CloseCurrentlyOpenedPopup();
  WaitForNoPopup();
}

// A pop-up arrives while the quest still covers the lobby. It must be usable at once, the quest
// must go on opening unseen, and it comes up when the pop-up has been closed.
TEST_F(Waiting, WhatComesByItselfCoversNoPopupThatIsUp) {
  StartWithTheQuestOnItsWay();
  PopupManager::AddAndShowPopup(
      Popup::New()->WithName("FB_BENEFITS")->WithPrefabResourcePath("Prefab/popups/FacebookBenefitsPopup"));
  Run(0.5);
  EXPECT_TRUE(TakesTouches());
  EXPECT_TRUE(PopupOpener::IsOpening("QUEST_CHALLENGES_MAIN_SCREEN"));
  Tap("_closeButton");
  WaitForPopup("QUEST_CHALLENGES_MAIN_SCREEN", 10);
  PopupManager::CloseCurrentlyOpenedPopup();
  WaitForNoPopup();
}

TEST_F(Waiting, TheSeasonThatTheFirstMachineOpensHoldsNobodyUp) {
  Start(Veteran({"season"}));
  // The answer is held for 6 seconds, yet a second after entering, the machine takes touches; the
  // season's page comes once the player has spun.
  server.Misbehave("season/get_season_challenges_data", desk::Fault::Delay(6).Times(1));
  EnterMachine(1101);
  Run(1);
  EXPECT_TRUE(TakesTouches());
  Tap("SpinBtn");
  WaitForPopup("MISSIONS_ROYALE_POPUP");
  PopupManager::CloseCurrentlyOpenedPopup();
  WaitForNoPopup();
}

TEST_F(Waiting, WhatComesByItselfCoversNoMachine) {
  Start();
  EnterMachine(1101);
  WaitUntil("the curtains open", &TakesTouches);
  // The delay keeps the rank's pop-up on its way long enough to see that the machine stays free
  // meanwhile.
  server.Misbehave("packages/VIP", desk::Fault::Delay(5).Times(1));
  casino->Push("update_vip_info", Json::Object{{"id", 3}, {"name", "Gold"}});
  WaitUntil("the new rank on its way", [] { return PopupOpener::IsOpening("VIP_TIER_UP_POPUP"); });
  Run(0.5);
  EXPECT_TRUE(TakesTouches());
  WaitForPopup("VIP_TIER_UP_POPUP");
  PopupManager::removeAllPopupAndCloseCurrent();
  WaitForNoPopup();
}

TEST_F(Waiting, WhatWasTappedForInAMachineDoesNotCoverTheWayHome) {
  auto benefits = [](const char* name) {
    return Popup::New()->WithName(name)->WithPrefabResourcePath("Prefab/popups/FacebookBenefitsPopup");
  };
  Start();
  EnterMachine(1101);
  // Keeps the reels turning, so the player leaves for the lobby while a spin is still unanswered.
  server.Misbehave("slot/spin", desk::Fault::Delay(6));
  Tap("SpinBtn");
  auto first = benefits("FIRST");
  PopupManager::OpenSystemPopup(first);
  {
    // Lives only as long as SECOND is handed over, which marks that one as tapped for by the
    // player. FIRST was opened outside such a scope.
    PlayerWaits wait;
    PopupManager::AddAndShowPopup(benefits("SECOND"));
  }
  Run(1.5);
  VoraSceneManager::SwitchScene(MainScene::lobby);
  // FIRST goes only when the way home has begun, so the turn passes to SECOND between two scenes.
  // It must show in the lobby and may not hold up the change.
  first->script->DestroyPopup();  // an intruder is told
  WaitForPopup("SECOND");
  EXPECT_TRUE(IsInLobby());
  Tap("_closeButton");
  WaitForNoPopup();
}

// The failed spin leads back to the lobby once its error is closed. The page that the player had
// asked for meanwhile must not open in the machine that is being left.
TEST_F(Waiting, WhoIsLedHomeByAFailedSpinMeetsThereWhatHeHadTappedFor) {
  Start();
  EnterMachine(1101);
  server.Misbehave("slot/spin", desk::Fault::Refusal(500));
  Tap("SpinBtn");
  WaitForPopup("slots_error_popup");
  {
    PlayerWaits wait;
    PopupManager::AddAndShowPopup(
        Popup::New()->WithName("PAGE")->WithPrefabResourcePath("Prefab/popups/FacebookBenefitsPopup"));
  }
  Tap("NetworkErrorPopup(Clone)/panel/close");  // an intruder is told
  WaitForPopup("PAGE");
  EXPECT_TRUE(ShownScene::IsLobby());
  Tap("_closeButton");
  WaitForNoPopup();
}

TEST_F(Waiting, WhatWaitsForTheReelsDoesNotCoverTheWayHomeThoughTheyLandOnIt) {
  Start();
  EnterMachine(1101);
  server.Misbehave("slot/spin", desk::Fault::Refusal(500));
  Tap("SpinBtn");
  WaitForPopup("slots_error_popup");
  // No PlayerWaits here, unlike the test before: this page is merely queued behind the error. It
  // too has to wait until the lobby is there.
  PopupManager::AddAndShowPopup(
      Popup::New()->WithName("PAGE")->WithPrefabResourcePath("Prefab/popups/FacebookBenefitsPopup"));
  World::Find("NetworkErrorPopup(Clone)")->Get<PopupBase>()->DestroyPopup();
  WaitForPopup("PAGE");
  EXPECT_TRUE(ShownScene::IsLobby());
  Tap("_closeButton");
  WaitForNoPopup();
}

TEST_F(Waiting, WhatComesByItselfCoversTheLobbyForAMomentOnly) {
  StartWithTheQuestOnItsWay();
  // After 4 of the 8 seconds the cover that nobody asked for has lifted, though the page hasn't
  // come. It still opens when its answer arrives.
  Run(4);
  EXPECT_TRUE(TakesTouches());
  WaitForPopup("QUEST_CHALLENGES_MAIN_SCREEN", 10);
  PopupManager::CloseCurrentlyOpenedPopup();
  WaitForNoPopup();
}

}  // namespace

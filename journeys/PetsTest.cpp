/*
 * Plays the life of a pet in the running game: hatching and naming, the lessons and missions, food
 * and juice, levels and forms, the store, and the tricks at a machine. A test usually writes the
 * server's record through Player() first, starts the game, taps its way and then compares what is
 * shown with Service(), Missions() or that record. What is written to the record later reaches the
 * game only with a later answer, push or login. Faults are set just before the tap whose question
 * they are meant for. The last test needs no game and checks the energy bar's arithmetic alone.
 */
#include "desk/game/Pets.h"

#include "core/ConstPlayerPrefs.h"
#include "desk/game/Prizes.h"
#include "engine/platform/Preferences.h"
#include "engine/widgets/Aim.h"
#include "engine/widgets/TextField.h"
#include "features/pets/PetAssets.h"
#include "features/pets/PetsService.h"
#include "features/pets/first_time/PetsFTUeService.h"
#include "journeys/machines/MachineJourney.h"
#include "kit/TourOfTheDay.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/pets/PetsMissionRecords.h"
#include "screens/VideoPopup.h"
#include "services/GameUtils.h"
#include "slots/engine/Slot.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

namespace {

using namespace Vora::Pets;
using enum PetEnergyState;

// The helpers whose names begin with Prepare only write the server's record, while those beginning
// with Start also bring the game up. Several of them count on the first form of the dragon, so
// tests with a grown one take these steps themselves.
class PetsJourney : public MachineJourney {
 protected:
  // A figure's name is made of its kind, its form and its place: dragon2_LOBBY is the dragon's
  // second form in the lobby. Waiting for it makes sure that the pet has been fetched and loaded.
  void StartWithPet(const std::string& figure = "dragon1_LOBBY") {
    Start(Veteran({"pets"}));
    WaitFor(figure);
  }

  void OpenMainScreen() {
    Tap("PetsSideButton/Button");
    WaitForPopup("PETS_MAIN_SCREEN");
    WaitFor("dragon1_POPUP");
  }

  void OpenStore() {
    // The tap is repeated until the popup is there, because the store may still have to be loaded.
    // The extra second lets it settle before the next tap.
    TapUntil("_cookieSaleButton", [] { return PopupManager::IsPopupDisplaying("PETS_STORE_POPUP"); });
    Run(1);
  }

  void FeedInMachine() {
    StartWithPet();
    // The assignment in the call keeps the number in the fixture's own field and passes it on at
    // once.
    EnterMachine(machine = 1101);
    Tap("_togglePanelButton");
    Tap("_petsRoomController/_cookieButton");
    WaitUntil("the pet is energized", [] { return Service().SelectedPetState() == Energized; });
  }

  void CollectMission() {
    // The popup appears while a round is being played, so the game is played on until it shows.
    // Waiting for it to go makes sure that a following check does not see this same popup.
    PlayUntil("a mission is complete", [this] { return Shows("PETS_FTUE_MISSION_COMPLETED_POPUP"); });
    Run(0.8);
    Tap("_collectButton");
    WaitUntil("it is collected", [this] { return !Shows("PETS_FTUE_MISSION_COMPLETED_POPUP"); });
  }

  // A pet at its very beginning: three cookies to feed, no juice and no experience. Tests count
  // down from these three, and the empty stock of juice makes its button lead to the store.
  void PrepareYoungPet() {
    Prepare(Veteran({"pets"}));
    Player()["pets"] =
        desk::Json::Object{{"name", "Ember"}, {"cookies", 3}, {"juice", 0}, {"level", 1}, {"experience", 0}};
  }

  void StartBeforeLevelUp() {
    // The first part of the lesson counts as seen, so the player goes straight on to the one about
    // levelling up, which the single open mission calls for at the machine.
    Preferences::SetInt(ConstPlayerPrefs::PETS_MAIN_POPUP_TUTORIAL_FIRST_PART, 1);
    PrepareYoungPet();
    constexpr int LevelUp = 58;
    Player()["petMissions"] = desk::Json::Object{
        {"ends", desk::Now() + desk::Hour},
        {"tasks", desk::Json::List{desk::Json::Object{
                      {"id", LevelUp}, {"num", 1}, {"numLeft", 1}, {"enable", true}, {"uniqueId", 2}}}}};
    StartAt(1101);
  }

  // Leaves one mission with one step to go, so a single spin can complete it and all missions with
  // it. The argument chooses which mission that is, as its kind decides what completes it.
  void StartBeforeMissionsEnd(int lastMission = 1) {
    PrepareYoungPet();
    Player()["petMissions"] = desk::Json::Object{
        {"ends", desk::Now() + desk::Hour},
        {"tasks",
         desk::Json::List{desk::Json::Object{{"id", lastMission},
                                             {"num", 1},
                                             {"numLeft", 1},
                                             {"enable", true},
                                             {"activityLogID", "first"},
                                             {"availablePrizesData", desk::Json::List{desk::CoinsPrize(500'000)}}}}}};
    StartAt(1101);
  }

  // Reads the label's letters directly from the object. It must exist and carry a Text, since
  // neither step is checked here.
  static std::string Words(const std::string& label) { return World::Find(label)->Get<Text>()->Letters(); }
};

TEST_F(PetsJourney, AnEggHatchesAndItsOwnerIsLedThroughTheMissions) {
  Start(Veteran({"pets", "pet egg"}));
  WaitForPopup("PETS_HATCH_POPUP");
  Run(1);
  for (int tap = 0; tap < 5; ++tap) {
    // Three taps have been made by now, so the shell shows its cracks; the fifth one ends the
    // loop.
    if (tap == 3) Look("cracked");
    Tap("shell");
    Run(0.6);
  }
  WaitFor("_acceptButton", 4);
  Run(0.5);
  Look("hatched");
  Tap("_acceptButton");
  WaitFor("_inputField");
  Run(1);
  auto name = World::Find("_inputField")->Get<TextField>();
  name->Focus();
  // A name of nothing but blanks must not stay when the editing ends. The field is then tapped and
  // typed into again, and the new name has to replace the whole of the old one.
  name->SetValue("  ");
  TextField::EndFocusedEdit();
  EXPECT_NE(name->Value(), "  ");
  Tap("_inputField");
  Run(0.1);
  Look("naming");
  game.Type("Momo");
  Run(0.1);
  TextField::EndFocusedEdit();
  EXPECT_EQ(name->Value(), "Momo") << "and nothing is left of the name that stood there";
  Provoke("Error parsing JSON");
  // The first answer to each of these questions is unreadable, and the later ones are good.
  // Choosing the name and feeding the pet must still lead on to the next slide.
  for (const char* lost : {"pets/select_pet", "pets/get_all_pets", "pets/use_cookie"}) {  // the lessons go on
    server.Misbehave(lost, desk::Fault::Broken().Times(1));
    Provoke(lost);
  }
  Tap("accept");

  Tap("hello/next");
  Run(1.2);
  Look("feed");
  Tap("PetsMainScreen(Clone)/_cookieButton");
  Tap("active/next");
  WaitUntil("the missions run", [] { return Missions().ShouldAskServerForBigWin(); });
  WaitForNoPopup();
  Run(3);
  WaitUntil("the machine of the first", [] { return bool(Slot::instance); });
  // The game has entered this machine by itself, without EnterMachine, so the fixture has to be
  // told its number before the first spin.
  machine = 1128;
  WaitFor("_dynamicTextBubbleText");
  Run(5);
  Look("mission");

  // The first mission needs a big win for the trick, the second one takes a plain spin. After the
  // big win the round is played to its end, so that its show is over before the next spin.
  for (int mission = 0; mission < 2; ++mission) {  // a trick, and a perk
    Spin(mission == 0 ? "big win" : "nothing");
    CollectMission();
    if (mission == 0) PlayToTheEnd();
  }
  PlayUntil("the tutorial comes", [this] { return Shows("levelUp"); });
  Run(1);
  Look("pointer");
  Tap("levelUp/next");
  WaitFor("drink");
  Run(1);
  Tap("_juiceButton");
  WaitFor("_petLevelUpTextExperience");
  Run(1);
  Look("in_the_light");
  // The dark backdrop of the lesson must have faded out completely, or the level text would lie
  // behind it.
  EXPECT_EQ(World::Find("blackBG")->Get<FadeGroup>()->Alpha(), 0);
  Tap("ready/next");
  CollectMission();
  // Four whole rounds and a fifth spin lead to the last popup. The fifth is not played out, since
  // the popup comes during its round.
  for (int spin = 0; spin < 4; ++spin) Play("nothing");
  Spin("nothing");
  CollectMission();
  EXPECT_TRUE(Missions().HasCompletedAllMissions);
  EXPECT_EQ(Service().SelectedPet->level, 2);
  Run(2);

  Player()["petMissions"] = desk::Json::Object{
      {"ends", desk::Now() + desk::Hour}, {"tasks", desk::Json::List{desk::Json::Object{{"num", 1}, {"numLeft", 1}}}}};
  // All missions were completed a moment ago, and that state must not keep the new ones from
  // starting.
  Missions().Initialize(false);  // as another player's login does
  WaitUntil("the missions run again", [] { return Missions().ArePetsFTUeMissionsActive(); });
}

TEST_F(PetsJourney, WhoFeedsThePetTwiceMissesNothingOfTheLesson) {
  PrepareYoungPet();
  StartWithPet();
  OpenMainScreen();
  Tap("hello/next");
  WaitFor("feed");
  Tap("PetsMainScreen(Clone)/_cookieButton");
  WaitUntil("the pet has its cookie", [] { return Service().Cookies == 2; });
  // The first cookie takes the stock from three to two. The second one's answer is four seconds
  // late, so the slide that follows the first is already up when the stock falls to one, and the
  // lesson must still be at that slide.
  server.Misbehave("pets/use_cookie", desk::Fault::Delay(4).Times(1));
  Tap("PetsMainScreen(Clone)/_cookieButton");
  WaitFor("active");
  WaitUntil("it has the second one, too", [] { return Service().Cookies == 1; });
  Run(1);
  Tap("active/next");
  WaitUntil("the missions run", [] { return Missions().ArePetsFTUeMissionsActive(); });
  EXPECT_TRUE(Preferences::Has(ConstPlayerPrefs::PETS_MAIN_POPUP_TUTORIAL_FIRST_PART));
}

TEST_F(PetsJourney, ThePetOfAPhonesSecondPlayerHasItsMissionsToo) {
  // These marks belong to the phone and not to the player, so an earlier player may have set them.
  // No lesson comes then, and closing the screen has to start the missions instead.
  for (auto* seen :
       {ConstPlayerPrefs::PETS_MAIN_POPUP_TUTORIAL_FIRST_PART, ConstPlayerPrefs::PETS_MAIN_POPUP_TUTORIAL_SECOND_PART})
    Preferences::SetInt(seen, 1);
  PrepareYoungPet();
  StartWithPet();
  OpenMainScreen();
  Tap("stage/_closeButton");
  WaitUntil("the missions run", [] { return Missions().ArePetsFTUeMissionsActive(); });
}

TEST_F(PetsJourney, ADateWithoutATimeZoneCutsNoMissionsShort) {
  Prepare(Veteran({"pets"})).OnLogin([](desk::Json& answer, desk::Player&) {
    // A time that ends in 10:30:00Z loses its last letter, and with it the sign that it is UTC.
    // Only half an hour is left, so reading it as local time would end the missions too early in a
    // zone an hour or more ahead. A text without the letter stays whole.
    desk::Json& date = desk::At(answer, "user/petChallengesData/endDate");
    date = date.Text().substr(0, date.Text().find('Z'));
  });
  Player()["petMissions"] =
      desk::Json::Object{{"ends", desk::Now() + desk::Hour / 2},
                         {"tasks", desk::Json::List{desk::Json::Object{{"num", 1}, {"numLeft", 1}}}}};
  Start();
  WaitUntil("the missions run", [] { return Missions().ArePetsFTUeMissionsActive(); });
}

TEST_F(PetsJourney, TheNextPlayerDoesNotInheritThePet) {
  Start(Veteran({"pets"}));
  WaitFor("dragon1_LOBBY");
  // The same server record stands for another player from here on: a level of 1 is below the one
  // that pets need, so the new login must show the locked egg and no trace of the dragon.
  Player()["level"] = 1;
  TakeBreak(601);
  WaitForLobby();
  WaitFor("_unlocksAtLevelText");
  EXPECT_FALSE(game.Shows("dragon1_LOBBY"));
}

TEST_F(PetsJourney, AnEggWhosePackagesComeLateIsNotOfferedToTheNextPlayer) {
  // All three kinds are held back for 25 seconds, so the egg is still waiting for its package when
  // the break begins. The next player already has a pet, and the late package must not open the
  // egg for him.
  for (const char* package : {"DRAGON", "FOX", "PANDA"})
    server.Misbehave(std::string("packages/") + package, desk::Fault::Delay(25).Times(1));
  Start(Veteran({"pets", "pet egg"}));
  Run(2);
  Player()["pets"] =
      desk::Json::Object{{"name", "Ember"}, {"cookies", 5}, {"juice", 5}, {"level", 2}, {"experience", 0}};
  TakeBreak(601);
  WaitForLobby();
  WaitFor("dragon1_LOBBY");
  Run(5);
  EXPECT_THAT(NamesOfPopups(), testing::IsEmpty());
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(PetsJourney, JuiceLevelsThePetUpAndEvolvesIt) {
  StartWithPet();
  Run(1);
  Look("podium");
  OpenMainScreen();
  Run(1);
  Tap("_juiceButton");
  // The stock starts at five, so four means that the first juice was answered. The second one
  // brings the evolution.
  WaitUntil("it has drunk", [] { return Service().Juice == 4; });
  Tap("_juiceButton");
  WaitUntil("it has evolved", [] { return Service().SelectedPet->evolution == 2; });
  // The game knows of the new form before its popup is up. Closing must be impossible in between,
  // or the show would be cut off.
  EXPECT_FALSE(Aim::Find("stage/_closeButton").Get<VoraButton>()->IsInteractable());
  WaitForPopup("PETS_EVOLUTION_POPUP");
  Run(7);
  Look("evolved");
  EXPECT_EQ(Words("_evolutionActivationTimeText"), "Activation Time +30 Min. (90 Min. Total)");
  Tap("_confirmButton");
  Tap("_tutorialButton");
  WaitFor("dragon2_POPUP");
  Tap("_cookieButton");
  Run(1);
  Look("eating");
  Tap("_informationButton");
  WaitFor("_pages");
  Run(1);
  Look("information");
  Tap("panel/_closeButton");
  Tap("stage/_closeButton");
  WaitFor("dragon2_LOBBY");
}

TEST_F(PetsJourney, AnEvolutionThatIsAnsweredAfterClosingIsSeenAtTheNextVisit) {
  StartWithPet();
  OpenMainScreen();
  Tap("_juiceButton");
  WaitUntil("it has drunk", [] { return Service().Juice == 4; });
  // The answer comes two seconds after the tap, when the screen has already been closed. The
  // evolution then has no place to be shown, and is owed until the screen opens again, even after
  // a new login.
  server.Misbehave("pets/use_juice", desk::Fault::Delay(2).Times(1));
  Tap("_juiceButton");
  Tap("stage/_closeButton");
  WaitUntil("it has evolved", [] { return Service().SelectedPet->evolution == 2; });
  WaitForNoPopup();
  TakeBreak(601);
  WaitForLobby();
  WaitFor("dragon2_LOBBY");
  Tap("PetsSideButton/Button");
  WaitForPopup("PETS_EVOLUTION_POPUP");
  Run(7);
  Tap("_confirmButton");
  Tap("_tutorialButton");
  WaitFor("dragon2_POPUP");
  Tap("stage/_closeButton");
}

TEST_F(PetsJourney, AnEggThatWasClearedAwayComesOnTheNextWayHome) {
  Start(Veteran({"pets", "pet egg"}));
  WaitForPopup("PETS_HATCH_POPUP");
  // Clearing the popups doesn't count as hatching, so the egg has to be offered again when the
  // player comes back from a machine.
  MakeWayForTapped();  // as a voucher does
  EnterMachine(1101);
  LeaveMachine();
  WaitForPopup("PETS_HATCH_POPUP");
  PopupManager::removeAllPopupAndCloseCurrent();
}

// Another feature has had this day's tour.
TEST_F(PetsJourney, AnEggWhoseTurnHasNotComeIsHatchedByATap) {
  Prepare(Veteran({"pets", "pet egg"}));
  // The text joins the day and the popup that has had its turn. With today's date in it, the egg
  // doesn't open by itself after the machine, but a tap on it still works.
  Preferences::SetText("TOUR_OF_THE_DAY", Today() + " MAZE_MAIN_SCREEN_POPUP");
  Start();
  WaitFor("_eggButton");
  EXPECT_FALSE(game.Shows("_featureLockedUI"));
  EnterMachine(1101);
  LeaveMachine();
  Run(8);
  Look("egg");
  EXPECT_FALSE(Shows("PETS_HATCH_POPUP"));
  Tap("_eggButton");
  WaitForPopup("PETS_HATCH_POPUP");
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(PetsJourney, TheDesignsVideoComesBeforeTheEgg) {
  // The design is changed before the start, so the login already brings the video's address. The
  // egg has to wait until the video has been confirmed.
  Prepare(Veteran({"pets", "pet egg"})).OnDesign([](desk::Json& design) {
    desk::At(design, "managerDesignUnity/PetsFeatureDesign/PetOnboardingVideoUrl") = "General/hall";
  });
  Start();
  WaitUntil("the video plays", [] { return bool(World::FindFirst<VideoPopup>()); });
  Tap("_confirmButton", 30);
  WaitForPopup("PETS_HATCH_POPUP");
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(PetsJourney, TheDragonTakesItsThirdFormAndReachesTheLastLevel) {
  Prepare(Veteran({"pets"}));
  // The dragon is one juice short of its third form. The popup adds 30 minutes to the 90 that the
  // second form had, which makes the 120 it shows.
  Player()["pets"] =
      desk::Json::Object{{"name", "Ember"}, {"cookies", 5}, {"juice", 5}, {"level", 24}, {"experience", 1200}};
  StartWithPet("dragon2_LOBBY");
  Tap("PetsSideButton/Button");
  Tap("_juiceButton");
  WaitForPopup("PETS_EVOLUTION_POPUP");
  Run(7);
  Look("evolved");
  EXPECT_EQ(Words("_evolutionActivationTimeText"), "Activation Time +30 Min. (120 Min. Total)");
  Tap("_confirmButton");
  Tap("_tutorialButton");
  WaitFor("dragon3_POPUP");
  EXPECT_THAT(World::Find("PetsSideButton")->Find("Button")->Get<Image>()->sprite->name, testing::HasSubstr("dragon3"));

  // The record is changed behind the game's back while the screen stays open. The next juice
  // raises the server's pet from there, and its answer takes the game straight to the last level.
  desk::At(Player()["pets"], "level") = 49;
  desk::At(Player()["pets"], "experience") = 2400;
  Tap("_juiceButton");
  WaitFor("_petMaxLevelTextExperience");
  Run(0.6);
  Look("maxed");
  EXPECT_EQ(Words("_petLevelProgressText"), "MAXED");
  for (auto* button : {"_juiceButton", "_juiceSaleButton"})
    EXPECT_FALSE(World::Find(button)->Get<VoraButton>()->IsInteractable()) << "it can't drink any more";
  Tap("stage/_closeButton");
  WaitFor("dragon3_LOBBY");
}

// Loads nine figures, three forms of three kinds. The callbacks write to local variables, so each
// load is waited for before its variable goes out of scope.
TEST_F(PetsJourney, EachKindHasThreeForms) {
  StartWithPet();
  for (std::string kind : {"dragon", "panda", "fox"}) {
    Ref<AdditionalPetAssets> assets;
    New<GetAdditionalPetAssetsCommand>()->WithPet(kind).With([&](auto loaded) { assets = loaded; }).Execute();
    WaitUntil(kind, [&] { return bool(assets); });
    EXPECT_TRUE(assets->_petEvolution1to2Prefab && assets->_petEveolution2to3Prefab) << kind;
    for (int form : {1, 2, 3}) {
      EXPECT_TRUE(assets->HeadAt(form)) << kind << form;
      Ref<PetLogic> figure;
      New<GetPetObjectCommand>()->With(kind, form).With([&](auto loaded) { figure = loaded; }).Execute();
      WaitUntil(kind, [&] { return bool(figure); });
    }
  }
}

TEST_F(PetsJourney, WhoLetsTheLessonRunOutGetsTheMissionsAllTheSame) {
  Start(Veteran({"pets", "pet egg"}));
  Tap("_acceptButton", 40);
  WaitFor("_inputField");
  Run(1);
  Tap("accept");
  WaitFor("hello");
  // Nobody taps for 100 seconds, so the lesson ends by itself. Using the pet and closing the
  // screen must start the missions just as the last slide would have done.
  Run(100);
  Tap("PetsMainScreen(Clone)/_juiceButton");
  Run(3);
  Tap("stage/_closeButton");
  WaitUntil("the missions run", [] { return Missions().ArePetsFTUeMissionsActive(); });
}

TEST_F(PetsJourney, WhoHasGoneOnIsNotLedToTheMissions) {
  Prepare(Veteran({"pets", "pet egg"}));
  // Three questions stay without an answer, which holds the missions back until the player has
  // been to a machine and home again. They may start then, but must not take him to a machine any
  // more.
  server.Misbehave("pet_challenges/get_pet_challenges", desk::Fault::Silence().Times(3));
  Provoke("get_pet_challenges");
  Start();
  Tap("_acceptButton", 40);
  WaitFor("_inputField");
  Run(1);
  Tap("accept");
  Tap("hello/next");
  Tap("PetsMainScreen(Clone)/_cookieButton");
  Tap("active/next");
  WaitForNoPopup();
  EnterMachine(1101);
  LeaveMachine();
  WaitUntil(
      "the missions run", [] { return Missions().ArePetsFTUeMissionsActive(); }, 60);
  Run(8);
  EXPECT_FALSE(Slot::instance);
}

TEST_F(PetsJourney, ASpinUnlocksTheEggAndTheTutorialIsSkipped) {
  Prepare(Veteran({"pets", "pet egg"})).OnDesign([](desk::Json& design) {
    desk::At(design, "managerDesignUnity/petsFTUeTutorialDesign/shouldDisplaySkipButton") = true;
  });
  // With this much experience the next spin lifts the player from level 14 to 15, where pets
  // begin. They are not active before it.
  Player()["level"] = 14;
  Player()["experience"] = 1'000'000'000;
  StartAt(1128);
  EXPECT_FALSE(Service().IsActive());
  Spin("nothing");
  Tap("_laterButton");  // a new machine
  WaitForPopup("PETS_HATCH_POPUP");
  Tap("_acceptButton", 25);  // the egg opens by itself
  WaitFor("_inputField");
  Run(1);
  // The answer is four seconds late and the check comes after two, so the pet is still being
  // chosen. Touches have to be blocked in the meantime.
  server.Misbehave("pets/select_pet", desk::Fault::Delay(4).Times(1));
  Tap("accept");
  Run(2);
  EXPECT_FALSE(TakesTouches()) << "its screen would follow the player elsewhere";
  for (auto slide : {"hello", "feed", "active"}) {
    WaitFor(slide);
    Tap("skipButton");
  }
  WaitUntil("the missions run", [] { return Missions().ArePetsFTUeMissionsActive(); });
  Tap("stage/_closeButton");
  WaitFor("_togglePanelButton");
  Run(2);
  Look("machine");
  // The trick's mission is completed by the win alone. Once it is collected, no more big wins may
  // be asked for, or the server would go on granting them.
  Spin("big win");  // the pet has not been fed
  CollectMission();
  EXPECT_FALSE(Missions().ShouldAskServerForBigWin());
  PlayToTheEnd();
  LeaveMachine();
  WaitFor("dragon1_LOBBY");
}

TEST_F(PetsJourney, AnEggThatAutoSpinUnlocksWaitsInTheLobby) {
  Prepare(Veteran({"pets", "pet egg"}));
  Player()["level"] = 14;
  Player()["experience"] = 1'000'000'000;
  StartAt(1128);
  Run(1);
  HoldSpinButton();
  WaitUntil("the pets are unlocked", [] { return Service().ShouldDoOnboarding(); });
  // The pets are unlocked during auto spin, which must not be interrupted. The popup is looked for
  // every second for a minute, and the first sight of it ends the test.
  for (int second = 0; second < 60; ++second) {
    Run(1);
    ASSERT_FALSE(Shows("PETS_HATCH_POPUP"));
  }
  Tap("SpinBtn");
  PlayToTheEnd();
  LeaveMachine();
  WaitForPopup("PETS_HATCH_POPUP");
  PopupManager::removeAllPopupAndCloseCurrent();
}

// No collect button is tapped here: in auto spin the popup has to collect and close without the
// player.
TEST_F(PetsJourney, AMissionIsCollectedByItselfInAutoSpin) {
  StartBeforeMissionsEnd();
  Run(1);
  HoldSpinButton();
  WaitForPopup("PETS_FTUE_MISSION_COMPLETED_POPUP");
  WaitUntil(
      "it is collected", [] { return Missions().HasCompletedAllMissions; }, 60);
  WaitForNoPopup(60);
}

TEST_F(PetsJourney, TheStoreOpensOverTheLessonsRaisedJuice) {
  StartBeforeLevelUp();
  Tap("levelUp/next", 10);
  WaitFor("drink");
  Run(1);
  // The lesson lifts the button above its dark cover by giving it a canvas with a layer of its
  // own. That layer would also lie above the store, so it has to go while the store is open and
  // come back afterwards.
  auto isJuiceRaised = [] {
    auto canvas = World::Find("_juiceButton")->Get<Canvas>();
    return canvas && canvas->ownLayer;
  };
  EXPECT_TRUE(isJuiceRaised());
  TapUntil("_juiceButton", [] { return PopupManager::IsPopupDisplaying("PETS_STORE_POPUP"); });
  Run(3);
  Look("store");
  EXPECT_FALSE(isJuiceRaised());
  Tap("_tabsToggleObject");
  WaitFor("_cookieShelf");
  Tap("PetsStore_Popup(Clone)/close");
  WaitUntil("the juice is raised again", isJuiceRaised);
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(PetsJourney, ALessonInAMachineEndsWithTheLogin) {
  StartBeforeLevelUp();
  // The lesson is left standing open on purpose. It belongs to the machine and the old session, so
  // the lobby after the new login must not show it.
  WaitFor("levelUp/next", 10);
  TakeBreak(601);
  WaitForLobby();
  EXPECT_FALSE(Shows("levelUp"));
}

TEST_F(PetsJourney, MissionsLeadElsewhereWhenTheLobbyDoesNotShowTheLastMachine) {
  Prepare(Veteran({"pets"}));
  Player()["petMissions"] =
      desk::Json::Object{{"ends", desk::Now() + desk::Hour},
                         {"tasks", desk::Json::List{desk::Json::Object{{"num", 1}, {"numLeft", 1}, {"enable", true}}}}};
  Start();
  // The lobby has no machine of this number, so the button has to choose another one instead of
  // leading nowhere.
  GameState::RecentSlotSceneID = "0";
  TapUntil("PetsFTUeMissionsSideButton/Button", &ShownScene::IsSlot);
  WaitUntil("the machine is ready", &IsAtRest);
}

TEST_F(PetsJourney, AtAMachineTheEndOfTheMissionsCanBeRead) {
  Prepare(Veteran({"pets"}));
  Player()["petMissions"] =
      desk::Json::Object{{"ends", desk::Now() + desk::Minute},
                         {"tasks", desk::Json::List{desk::Json::Object{{"num", 9}, {"numLeft", 1}, {"enable", true}}}}};
  Start();
  EnterMachine(1101);
  // The missions end after one minute, and the 90 seconds leave room for that. The button must
  // still be there two seconds later, so that the word can be read, and disappears only after
  // that.
  WaitForText("PetsFTUeMissionsSideButton/_timerText", "ENDED", 90);
  Run(2);
  Look("missions_over");
  EXPECT_TRUE(game.Shows("PetsFTUeMissionsSideButton/_timerText"));
  WaitUntil("the button has gone", [] { return !World::Find("PetsFTUeMissionsSideButton"); });
}

TEST_F(PetsJourney, AMissionsPrizeThatWasRefusedIsOfferedInTheNextMachine) {
  Provoke("complete_pet_task");
  Provoke("Server Response Error Received");
  Provoke("Received Response Error For");
  StartBeforeMissionsEnd();
  Spin("nothing");
  WaitForPopup("PETS_FTUE_MISSION_COMPLETED_POPUP");
  // The refusal is for one question only. The prize stays unpaid and its popup is closed by hand,
  // so the next machine has to offer it again, and the second attempt is answered.
  server.Misbehave("pet_challenges/complete_pet_task", desk::Fault::Refusal(500).Times(1));
  Tap("_collectButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Tap("PetsMissionsCompletedPopup(Clone)/_closeButton");
  LeaveMachine();
  EnterMachine(1101);
  WaitForPopup("PETS_FTUE_MISSION_COMPLETED_POPUP");
  Tap("_collectButton");
  WaitUntil("it is collected", [this] { return !Shows("PETS_FTUE_MISSION_COMPLETED_POPUP"); });
  EXPECT_TRUE(Missions().HasCompletedAllMissions);
}

TEST_F(PetsJourney, BigWinsComeOnlyUntilTheTrickIsMadeThoughItsPrizeWasRefused) {
  Provoke("complete_pet_task");
  Provoke("Server Response Error Received");
  Provoke("Received Response Error For");
  StartBeforeMissionsEnd(desk::PetTrick);
  WaitUntil("the missions run", [] { return Missions().ShouldAskServerForBigWin(); });
  server.Misbehave("pet_challenges/complete_pet_task", desk::Fault::Refusal(500).Times(1));
  Tap("SpinBtn");
  PlayUntil("it is complete", [this] { return Shows("PETS_FTUE_MISSION_COMPLETED_POPUP"); });
  Tap("_collectButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Tap("PetsMissionsCompletedPopup(Clone)/_closeButton");
  PlayToTheEnd();
  // Whether to ask for big wins depends on the trick having been made and not on its prize having
  // been paid. Otherwise the refused prize would keep them coming.
  EXPECT_FALSE(Missions().ShouldAskServerForBigWin());
}

TEST_F(PetsJourney, ASpinCompletesThePerksMissionThoughThePetSleeps) {
  StartBeforeMissionsEnd(desk::PetPerk);
  // The pet has not been fed, and the test is worth nothing if it were awake, so it stops here in
  // that case.
  ASSERT_EQ(Service().SelectedPetState(), Sleepy);
  Spin("nothing");
  CollectMission();
  EXPECT_TRUE(Missions().HasCompletedAllMissions);
}

TEST_F(PetsJourney, AMissionsPrizeThatTheLessonHasPaidIsToldOnce) {
  StartBeforeMissionsEnd();
  Spin("nothing");
  // The round has completed the mission, but its popup isn't collected yet. The lounge opens in
  // between, and the lesson's cookie leads to the payment, so the popup must tell the prize
  // without asking for it a second time.
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_PETS_LOUNGE);
  Tap("hello/next");
  Tap("PetsMainScreen(Clone)/_cookieButton");
  Tap("active/next");
  WaitUntil("it is paid", [] { return Missions().HasCompletedAllMissions; });
  CollectMission();
  Run(3);
  EXPECT_FALSE(Shows("PETS_FTUE_MISSION_COMPLETED_POPUP"));
  EXPECT_EQ(server.Asked("pet_challenges/complete_pet_task").size(), 1u);
}

TEST_F(PetsJourney, ItsMissionAndThePrizeTakeTurns) {
  StartWithPet();
  EnterMachine(1128);
  Missions().Initialize(true);
  // One face is fully visible while the other is fully hidden: with task at 0 the prize is at 1,
  // and the other way round two seconds later. The exact comparison works only between the fades.
  auto opacityOf = [](const char* face) { return Aim::Find(face).Get<FadeGroup>()->Alpha(); };
  WaitFor("_missionAnimatorUI");
  for (float task : {0, 1}) {
    Run(2);
    EXPECT_EQ(opacityOf("_missionAnimatorUI/task"), task);
    EXPECT_EQ(opacityOf("_missionAnimatorUI/prize"), 1 - task);
  }
}

TEST_F(PetsJourney, TheLastTipIsGivenOnce) {
  Prepare(Veteran({"pets"}));
  Player()["petMissions"] = desk::Json::Object{{"isTipDue", true}};
  StartWithPet();
  WaitFor("tip/next");
  Run(1);
  Look("tip");
  // The store covers the tip for longer than the tip would stay by itself, yet the tip must still
  // be there when the store closes. Reading it clears the mark in the server's record.
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_STORE);
  Run(40);  // longer than a tip stays
  Tap("CoinStore_Modular(Clone)/closeButton");
  Tap("tip/next");
  Tap("stage/_closeButton");
  Run(4);
  EXPECT_FALSE(Shows("tip"));
  EXPECT_FALSE(Player()["petMissions"]["isTipDue"].Bool());

  TakeBreak(601);
  // One fetch belongs to the first login and the second to the new one. Only after that is it
  // certain that the screen opens with fresh data.
  WaitUntil("the pets are fetched anew", [this] { return server.Asked("pets/get_all_pets").size() == 2; });
  WaitForLobby();
  OpenMainScreen();
  Tap("stage/_closeButton");
  WaitForNoPopup();
}

TEST_F(PetsJourney, TheLastTipFollowsNobodyIntoAMachine) {
  StartWithPet();
  EnterMachine(1101);
  LeaveMachine();
  // Makes the tip due and then sends the event that brings it on. The tap on the machine comes
  // just before the tip would show, so it has to be held back there and given on the way home.
  GameState::user->petChallengesData->isShowFTUEEventOnLogin = true;
  Events().PetsEnergyStateUpdatedEvent.Invoke();
  Run(1.8);  // just before it comes
  Tap("SlotsContainer/1101/SlotButton");
  WaitUntil("the machine", [] { return Slot::instance && Slot::instance->Settings; });
  Run(3);
  EXPECT_FALSE(Shows("tip"));
  LeaveMachine();
  WaitFor("tip");
}

TEST_F(PetsJourney, ThePetAndTheOtherPlayersTakeTurns) {
  Prepare(Veteran({"pets", "slot room"}));
  // The pet is awake for the next hour, so it takes the place beside the machine first and the
  // seats of the other players stay hidden.
  Player()["pets"] = desk::Json::Object{{"name", "Ember"}, {"cookies", 5},    {"juice", 5},
                                        {"level", 5},      {"experience", 0}, {"awakeUntil", desk::Now() + desk::Hour}};
  StartWithPet();
  EnterMachine(machine = 1128);
  WaitFor("dragon1_GAMEPLAY");
  for (int spin = 0; spin < 4; ++spin) Play("nothing");
  Look("pet");
  EXPECT_FALSE(Shows("seat1"));

  Tap("_leaveRoomButton");
  WaitFor("seat2/_nameLabel");
  Run(1);
  Look("players");
  EXPECT_EQ(game.Read("seat1/_nameLabel"), "You");
  Tap("seat2/_button");
  Tap("_poke");
  // A prize from the pet must bring it back in place of the players, even though the player had
  // just chosen to see them.
  desk::SendPrizes(*casino, {desk::ItemsPrize(desk::CookiesGift, 1)}, "petSpin");
  Run(5);
  EXPECT_FALSE(Shows("seat1"));
  // The end of the trick time is announced while the pet is at its place. Its thought of a cookie
  // must not be left over when the panel is opened later.
  Events().TrickTimeEndedEvent.Invoke();
  Run(7);
  Tap("_leaveRoomButton");
  Tap("seat2/_button");
  WaitFor("_poke");
  Tap("_togglePanelButton");
  Run(1);
  EXPECT_EQ(World::Find("_cookieThinkingBubbleAnimator")->Get<FadeGroup>()->Alpha(), 0) << "that thought is over";
}

TEST_F(PetsJourney, EnergyRunsDownWithTheClock) {
  StartWithPet();
  OpenMainScreen();
  EXPECT_EQ(Words("_petStateTimerHeadline"), "Your pet is sleepy...");
  Tap("_cookieButton");
  WaitUntil("its trick", [this] { return Words("_petStateTimerHeadline") == "Your TRICK will end in"; });
  for (auto [minutes, headline] : {std::pair(17, "Your PERK will end in"), {4, "Your pet is sleepy..."}}) {
    // Moves only the pet's own clock, so nobody has to wait for the minutes. The steps add up:
    // after 17 minutes the perk is running, after 21 in all the pet sleeps, and only then is the
    // timer's text empty.
    Service().SelectedPet->ClientServerTimeOffset += std::chrono::minutes(minutes);
    Run(1.5);
    EXPECT_EQ(Words("_petStateTimerHeadline"), headline);
    EXPECT_EQ(Words("_petEnergyTimerText").empty(), minutes == 4);
  }
  Tap("stage/_closeButton");
  WaitFor("_cookieBubbleAnimator");
}

TEST_F(PetsJourney, ItChewsInTwoWaysAndFinishesEachMeal) {
  StartWithPet();
  OpenMainScreen();
  Ref<PetLogic> pet = World::Find("dragon1_POPUP")->Get<PetLogic>();
  // The two ways of eating alternate. A second cookie during a meal is refused with -1, and a new
  // state waits until the meal is over; the checks stand 0.2 seconds before its end and 0.2
  // seconds after it.
  for (const char* way : {PetLogic::EATING_2, PetLogic::EATING_1, PetLogic::EATING_2}) {
    float seconds = pet->FeedCookie();
    EXPECT_EQ(seconds, pet->GetAnimationDuration(way)) << way;
    EXPECT_EQ(pet->FeedCookie(), -1) << "its mouth is full";
    pet->SetPetState(Energized);
    Run(seconds - 0.2);
    EXPECT_TRUE(pet->IsPlayingAnimation()) << "a new state waits";
    Run(0.4);
    EXPECT_FALSE(pet->IsPlayingAnimation());
  }
  Tap("_closeButton");
}

TEST_F(PetsJourney, FreeCookiesAreClaimedOnceAndAgainAfterAFailure) {
  StartWithPet();
  OpenMainScreen();
  Provoke("use_pet_daily_reward");
  Run(1);
  // The refused claim must leave the button usable, so the second tap is answered. The timer to
  // the next portion and the fed pet show that it worked.
  server.Misbehave("pets/use_pet_daily_reward", desk::Fault::Refusal(500).Times(1));
  Tap("claim/_claimButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Tap("claim/_claimButton");
  WaitFor("_timerObject");
  EXPECT_EQ(Service().SelectedPetState(), Energized);
  Tap("stage/_closeButton");
  WaitForNoPopup();
}

TEST_F(PetsJourney, ItsSignComesWithTheNextPortion) {
  PrepareYoungPet();
  // The sign must be missing while the portion is a minute away. The 70 seconds leave a little
  // time beyond that for it to appear.
  desk::At(Player()["pets"], "nextPortion") = desk::Now() + desk::Minute;
  Start();
  WaitFor("PetsSideButton");
  EXPECT_FALSE(game.Shows("_freeCookiesNotification"));
  WaitFor("_freeCookiesNotification", 70);
}

TEST_F(PetsJourney, APortionWhoseAnswerGetsLostIsNoLongerOffered) {
  Provoke("Error parsing JSON");
  Provoke("collect_pet_daily_reward");
  StartWithPet();
  OpenMainScreen();
  OpenStore();
  server.Misbehave("pets/collect_pet_daily_reward", desk::Fault::Broken().Times(1));
  Tap("PetsStore_Popup(Clone)/_claimButton");
  // The server has given the portion although its answer could not be read: five cookies have
  // become eight. Since it is gone there, neither the store nor the main screen may offer it any
  // longer.
  WaitUntil("it is in stock", [] { return Service().Cookies == 8; });
  auto canBeTaken = [] { return Aim::Find("PetsStore_Popup(Clone)/_claimButton").Get<Button>()->IsInteractable(); };
  WaitUntil("it can't be taken again", [&] { return !canBeTaken(); });
  Tap("PetsStore_Popup(Clone)/close");
  WaitUntilGone("claim/_claimButton");  // the other place to take it
  Tap("stage/_closeButton");
  WaitForNoPopup();
}

TEST_F(PetsJourney, ATreatWhoseAnswerGetsLostIsCountedAllTheSame) {
  Provoke("Error parsing JSON");
  Provoke("pets/use_");
  StartWithPet();
  OpenMainScreen();
  // Both treats are checked in the same way through a pointer to their counter. The server has
  // taken the treat although the answer is broken, so the stock shown has to fall by exactly one.
  for (auto [endpoint, button, count] : {std::tuple{"pets/use_cookie", "_cookieButton", &PetsService::Cookies},
                                         {"pets/use_juice", "_juiceButton", &PetsService::Juice}}) {
    int before = Service().*count;
    server.Misbehave(endpoint, desk::Fault::Broken().Times(1));
    Tap(std::string("PetsMainScreen(Clone)/") + button);
    WaitUntil("it is counted", [&] { return Service().*count == before - 1; });
  }
  EXPECT_EQ(Service().SelectedPetState(), Energized);
  Tap("stage/_closeButton");
  WaitForNoPopup();
}

TEST_F(PetsJourney, ACookieThatIsWonWhileAnotherIsEatenIsCounted) {
  StartWithPet();
  OpenMainScreen();
  // The won cookie arrives while the answer for the eaten one is still three seconds away. That
  // late answer must not put the stock back to a number without the won one, so it is compared
  // with the server's at the end.
  server.Misbehave("pets/use_cookie", desk::Fault::Delay(3).Times(1));
  Tap("PetsMainScreen(Clone)/_cookieButton");
  Run(0.5);
  desk::SendPrizes(*casino, {desk::ItemsPrize(desk::CookiesGift, 1)}, "gift");
  Run(5);
  EXPECT_EQ(Service().Cookies, Player()["pets"]["cookies"].Int());
  Tap("stage/_closeButton");
  WaitForNoPopup();
}

TEST_F(PetsJourney, TreatsThatWereGivenWhileTheConnectionWasLostAreAllCounted) {
  Provoke("Lost Connection");
  StartWithPet();
  OpenMainScreen();
  server.SetOnline(false);
  Tap("PetsMainScreen(Clone)/_cookieButton");
  // The pauses keep the two questions apart, so that their answers can come in the wrong order.
  // The later answer must not undo the earlier one: both stocks fall from five to four.
  Run(2.5);
  Tap("PetsMainScreen(Clone)/_juiceButton");
  Run(2.5);
  server.SetOnline(true);  // the juice is answered first
  WaitUntil("both are counted", [] { return Service().Cookies == 4 && Service().Juice == 4; });
  EXPECT_EQ(Service().SelectedPetState(), Energized);
  Tap("stage/_closeButton");
  WaitForNoPopup();
}

TEST_F(PetsJourney, APortionThatIsOnItsWayIsNotClaimedFromTheShelf) {
  StartWithPet();
  OpenMainScreen();
  OpenStore();  // its package is there from then on
  Tap("PetsStore_Popup(Clone)/close");
  // The portion claimed on the main screen is on its way for nine seconds. A claim in the store
  // has to wait for that answer, with its sign showing, and must not send a question of its own.
  server.Misbehave("pets/use_pet_daily_reward", desk::Fault::Delay(9).Times(3));
  Tap("claim/_claimButton");
  OpenStore();
  Tap("PetsStore_Popup(Clone)/_claimButton");
  WaitFor("PetsStore_Popup(Clone)/_claimButton/WaitingSign(Clone)", 3);
  WaitUntil("the shelf to be empty",
            [] { return !Aim::Find("PetsStore_Popup(Clone)/_claimButton").Get<Button>()->IsInteractable(); });
  EXPECT_TRUE(server.Asked("pets/collect_pet_daily_reward").empty());
  Tap("PetsStore_Popup(Clone)/close");
  Tap("stage/_closeButton");
}

TEST_F(PetsJourney, TheStoreSellsCookiesAndHasAFreePortion) {
  StartWithPet();
  OpenMainScreen();
  OpenStore();
  Run(3);
  Look("stall");
  Tap("PetsStore_Popup(Clone)/_claimButton");
  // The five cookies become eight with the free portion, and 38 with the 30 that are bought.
  WaitUntil("they are in stock", [] { return Service().Cookies == 8; });
  Tap("_cookieShelf/mid/_purchaseButton");
  WaitFor("collect");
  EXPECT_EQ(game.Read("_rewardsContainerWithoutCoins/Amount"), "x30");
  Tap("collect");
  WaitUntil("they are bought", [this] { return Service().Cookies == 38 && !Shows("PETS_STORE_POPUP"); });
  Tap("stage/_closeButton");
  WaitForNoPopup();
}

TEST_F(PetsJourney, WhatThePetIsAboutToEatLeavesTheStoresShelf) {
  StartWithPet();
  OpenMainScreen();
  OpenStore();
  Tap("PetsStore_Popup(Clone)/close");
  WaitUntil("it has closed", [this] { return !Shows("PETS_STORE_POPUP"); });
  server.Misbehave("pets/use_pet_daily_reward", desk::Fault::Delay(4).Times(1));
  Tap("claim/_claimButton");
  OpenStore();
  auto isOffered = [] { return Aim::Find("PetsStore_Popup(Clone)/_claimButton").Get<Button>()->IsInteractable(); };
  // The portion is still offered while its answer is under way, and has to vanish from the open
  // store as soon as the pet has eaten it.
  EXPECT_TRUE(isOffered());
  WaitUntil("it is eaten", [=] { return !isOffered(); });
  Run(0.1);
  Look("eaten");
  Tap("PetsStore_Popup(Clone)/close");
  Tap("stage/_closeButton");
  WaitForNoPopup();
}

TEST_F(PetsJourney, ABigWinBringsATrickThatIsPaidOnceThoughTheFirstAnswerFails) {
  FeedInMachine();
  Provoke("pets/collect_trick");
  // Only the first question for the trick's prize is refused; one that is repeated gets its
  // answer. The round is then played out with the prize in it.
  server.Misbehave("pets/collect_trick", desk::Fault::Refusal(500).Times(1));
  Run(1);
  Look("room");
  Spin("big win");
  PlayUntil("the trick shows", [this] { return Shows("PETS_TRICK_ACTIVATION_POPUP"); });
  Run(1.4);
  Look("trick");
  PlayToTheEnd();
}

TEST_F(PetsJourney, InAMachineAFullPetThatLeavesItsCookieSaysSo) {
  FeedInMachine();
  // With a whole day of energy the pet is full and leaves the cookie. The stock stays at four, as
  // it was after the feeding, and the words grow by more than a tenth to draw the eye.
  desk::At(Player()["pets"], "awakeUntil") = desk::Now() + desk::Day;
  auto height = [words = World::Find("_petText")] { return words->place.ToWorld().yAxis.y; };
  float atRest = height();
  Tap("_petsRoomController/_cookieButton");
  WaitUntil("it points at its words", [&] { return height() > 1.1 * atRest; });
  EXPECT_EQ(Service().Cookies, 4);
  Run(1);
}

TEST_F(PetsJourney, WhoTapsForTheStoreNeedNotWaitForTheTricksEnd) {
  auto visitStore = [this](double seconds) {
    Tap("CoinStoreButton");
    WaitForPopup("OPEN_STORE", seconds);
    Run(5);
    Tap("CoinStore_Modular(Clone)/closeButton");
    WaitForNoPopup();
  };
  FeedInMachine();
  // The first visit may take ten seconds, because it loads the store. With that done, the second
  // one has a single second, in which the trick's popup has to give way.
  visitStore(10);  // fetches its package
  desk::SendPrizes(*casino, {desk::CoinsPrize(5000)}, "petsTrick");
  WaitForPopup("PETS_TRICK_ACTIVATION_POPUP");
  visitStore(1);
}

TEST_F(PetsJourney, ATrickThatANewLoginOvertakesChangesNothing) {
  // The trick's package stays away for 20 seconds, so the prize is known but can't be shown yet.
  // The spin lowers the balance in the meantime, and the new login must show the server's sum and
  // not the one that came with the trick.
  server.Misbehave("packages/PETS_TRICK_PERK", desk::Fault::Delay(20));
  FeedInMachine();
  desk::SendPrizes(*casino, {desk::CoinsPrize(5000)}, "petsTrick");
  WaitForPushes();
  Run(1);
  Spin("nothing");  // the balance is lower then than the trick says
  Run(4);
  TakeBreak(601);
  WaitForLobby();
  Run(1);
  EXPECT_EQ(ShownBalance(), desk::Balance(Player()).ToText());
}

TEST_F(PetsJourney, WhoLeavesAtOnceKeepsTheTrickAndTheTreats) {
  FeedInMachine();
  desk::SendPrizes(*casino, {desk::ItemsPrize(desk::JuiceGift, 2)}, "petSpin");
  WaitForText("_cookieButton/label", "x5");  // beside the bottle
  // The two bottles count only when they have landed, so the stock is still five here and seven
  // afterwards.
  EXPECT_EQ(Service().Juice, 5);             // still in the air
  WaitUntil("it has landed", [] { return Service().Juice == 7; });

  desk::SendPrizes(*casino, {desk::ItemsPrize(desk::CookiesGift, 3)}, "petSpin");
  // The player leaves while the cookies are in the air. They count all the same: four were left
  // after the feeding, and three more make seven.
  LeaveMachine();
  desk::SendPrizes(*casino, {desk::CoinsPrize(5000)}, "petsTrick");
  WaitUntil("the treats are there", [] { return Service().Cookies == 7; });
}

TEST_F(PetsJourney, ACookieThatIsWonWhileAnotherIsBeingEatenCounts) {
  StartWithPet();
  EnterMachine(machine = 1101);
  Tap("_togglePanelButton");
  Run(1);
  for (double late : {0.5, 4.0}) {  // the answer comes before the won cookie has landed, or after that
    int before = Service().Cookies;
    server.Misbehave("pets/use_cookie", desk::Fault::Delay(late).Times(1));
    Tap("_petsRoomController/_cookieButton");
    Run(0.3);
    desk::SendPrizes(*casino, {desk::ItemsPrize(desk::CookiesGift, 2)}, "petSpin");
    Run(8);
    // One cookie is eaten and two are won, so the stock is one higher whichever comes first.
    EXPECT_EQ(Service().Cookies, before + 1) << late;
    // Puts the server's pet to sleep again, so that it is hungry for the second round.
    Player()["pets"].MakeObject()["awakeUntil"] = 0;
  }
}

TEST_F(PetsJourney, ARefusedResendLetsTheMissionsGoOn) {
  // The phone still remembers a mission to be completed, under a number that the server doesn't
  // know. Its refusal has to clear the mark, or the game would send it again at each start.
  Preferences::SetInt(ConstPlayerPrefs::PETS_FTUE_IS_COMPLETE_MISSION_PENDING, 1);
  Preferences::SetText(ConstPlayerPrefs::PETS_FTUE_COMPLETE_MISSION_PENDING_ACTIVITY_LOG, "long gone");
  Provoke("complete_pet_task");
  Provoke("FinishPetsFTUeMissionCommand");
  StartWithPet();
  WaitUntil("it is forgotten",
            [] { return Preferences::GetInt(ConstPlayerPrefs::PETS_FTUE_IS_COMPLETE_MISSION_PENDING) == 0; });
}

TEST_F(PetsJourney, WhoHasAPetSeesNoLockedEggWhileItIsFetched) {
  server.Misbehave("pets/get_all_pets", desk::Fault::Delay(9));
  Start(Veteran({"pets"}));
  bool wasLocked = false;
  WaitUntil("the pet", [&] {
    // The condition is tested again and again while the pet is being fetched, so even a short
    // sight of the lock is kept in the variable.
    wasLocked |= game.Shows("_featureLockedUI");
    return game.Shows("dragon1_LOBBY");
  });
  EXPECT_FALSE(wasLocked);
}

TEST_F(PetsJourney, ANewPlayerSeesTheLockedEgg) {
  Start(Newcomer({"pets"}));
  WaitFor("_featureLockedUI");
  Run(1);
  Look("locked");
  // The locked egg names level 15, and the pets' service must not have been set up for a player
  // who can't use them yet.
  EXPECT_EQ(Words("_unlocksAtLevelText"), "15");
  EXPECT_FALSE(Service().Initialized());
}

TEST(PetsRules, TheEnergyBarHasThreeSections) {
  UserPetData pet{.maxMinutesTrick = 15, .maxMinutesPerk = 5, .maxMinutes = 60};
  // The first 5 minutes fill a tenth of the bar, those up to 15 the next half, and those up to 60
  // the rest. For example, 10 minutes are halfway through the second section: 0.1 + 0.5 / 2 =
  // 0.35.
  for (auto [minutes, fill] : {std::pair(0.0f, 0.0f), {2.5f, 0.05f}, {5, 0.1f}, {10, 0.35f}, {15, 0.6f}, {60, 1}})
    EXPECT_NEAR(PetsUtils::GetProgressBarValue(pet, FromMinutes(minutes)), fill, 1e-5) << minutes;
  // The third section has no length now, so the end of the second is the end of the bar and must
  // give 1 instead of 0.6.
  pet.maxMinutes = 15;
  EXPECT_FLOAT_EQ(PetsUtils::GetProgressBarValue(pet, FromMinutes(15)), 1);
}

}  // namespace

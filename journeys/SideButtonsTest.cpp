// The side bar, with features that exist only here.
#include "core/ConstPlayerPrefs.h"
#include "desk/game/Rewards.h"
#include "engine/content/Template.h"
#include "engine/platform/Preferences.h"
#include "engine/records/EnumNames.h"
#include "journeys/Journey.h"
#include "network/socketProvidor.h"
#include "player/buttons/BoosterVisualController.h"
#include "player/buttons/Neighbours.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/GameState.h"
#include "records/design/AppDesign.h"

namespace {

using enum SideButtonType;

class SideButtonsJourney : public Journey {
 protected:
  // Leaves the bar empty and replaces the set-ups made at the start, so a test meets the buttons
  // and callbacks that it brings itself. The loop goes through the enum by number, from 0 to
  // StampAlbum_Glossy, so a type with a higher number would not be cleared.
  void SetUp() override {
    Start();
    neighbours::isWelcomeMissionsActive.Unplug();
    for (int i = 0; i <= static_cast<int>(StampAlbum_Glossy); ++i) {
      Bar().RemoveButton(static_cast<SideButtonType>(i));
      SideButtonsManager::SetButton(static_cast<SideButtonType>(i), {});
    }
  }
  static SideButtonsManager& Bar() { return *SideButtonsManager::Instance; }
  // Gives a reference to the record itself, so a test that changes it changes what the bar goes
  // by. It is meant for types that have settings, since the result of Find is dereferenced.
  static objectLogic::DynamicButtonData& Settings(SideButtonType type) {
    return *GameState::AppDesign->managerSideButtons->Find(NameOf(type));
  }
  // The strip's lowest button is its first child, so each name is put in front of those before it:
  // the children RetentionBox, Maze, MiniGame give "MiniGame Maze RetentionBox ", with a blank at
  // the end. Inactive buttons are left out.
  static std::string FromTheTop() {
    std::string types;
    for (auto& button : World::Find("ButtonsContent")->Children())
      if (button->IsActive()) types.insert(0, NameOf(button->Get<SideButtonBase>()->Type) + " ");
    return types;
  }
};

TEST_F(SideButtonsJourney, ButtonsStandInTheServersOrderAndScrollFromFourOn) {
  int clicks = 0;
  SideButtonsManager::SetButton(Squads, {.onClick = [&] { ++clicks; }});
  Bar().CreateRetentionBoxButton();
  auto maze = Bar().CreateMazeSideButton();
  Bar().CreateStampAlbumButton();  // only in machines
  Bar().CreateMgButton();
  Run(1);
  EXPECT_EQ(Bar().CreateMazeSideButton(), maze);
  EXPECT_EQ(FromTheTop(), "MiniGame Maze RetentionBox ");
  EXPECT_FALSE(game.Shows("ArrowButton"));

  Bar().CreateSquadsButton();
  Run(1);
  // The fourth button is out of reach until the arrow has scrolled to it, and game.Tap throws for
  // what can't be tapped.
  EXPECT_THROW(game.Tap("SquadsSideButton/Button"), std::runtime_error);
  Tap("ArrowButton");
  Run(0.6);
  Bar().CreateStampAlbumGlossyButton();  // its answer came late
  Run(0.3);
  Tap("SquadsSideButton/Button", 0);
  EXPECT_EQ(clicks, 1);
  Bar().CreatePlatinumClub();
  Bar().RemoveButton(Maze);  // which stands at the top of what is seen
  Run(0.6);
  Tap("PlatinumClubSideButton/Button", 0);
  Tap("ArrowButton");
  Run(0.6);
  Tap("MiniGameSideButton/Button", 0);
  const Vec2 top = game.ScreenPlaceOf(*World::Find("MiniGameSideButton"));
  // The first turn must move the strip away from its top and the second bring it back, so the
  // place is expected to differ for -1 and to equal the old one for 1.
  for (float turn : {-1, 1}) {
    Input::Scroll(top, {0, turn});
    Run(0.6);
    EXPECT_EQ(game.ScreenPlaceOf(*World::Find("MiniGameSideButton")) == top, turn > 0) << "the wheel moves it, too";
  }
  EXPECT_FALSE(Bar().CheckForButton(StampAlbum));
}

TEST_F(SideButtonsJourney, SomeButtonsAreRefused) {
  Provoke("Button of type Pets is disabled");
  Provoke("enable squads while we are in Welcome Missions");
  Provoke("Missing settings");
  Settings(Pets).enabled = false;
  SideButtonsManager::SetButton(Maze, {.isAvailable = [] { return false; }});
  neighbours::isWelcomeMissionsActive.Plug([] { return true; });
  // Five types are refused but three errors are expected, so two refusals are silent.
  // RetentionBox, made afterwards, shows that the running missions don't shut the whole bar.
  for (auto type : {Pets, Maze, Squads, MiniGame, Puzzles}) EXPECT_FALSE(Bar().CreateButton(type)) << NameOf(type);
  EXPECT_EQ(errors.size(), 3u);
  EXPECT_TRUE(Bar().CreateRetentionBoxButton());
}

TEST_F(SideButtonsJourney, AButtonWhosePictureCannotBeHadComesWithIt) {
  Provoke("StatusCode - 503");
  Provoke("Couldn't download image URL");
  // One refusal alone, so a later try gets the picture. Until then the button must stay hidden,
  // and the long limit at the end leaves room for the wait between the tries.
  server.Misbehave("pictures/General/key.svg", desk::Fault::Refusal(503).Times(1));
  Bar().CreatePetsSideButton(desk::ServePicture(*casino, "General/key")());
  Run(2);
  EXPECT_FALSE(game.Shows("PetsSideButton"));
  WaitFor("PetsSideButton", 70);
}

// SetTimer answers true where it puts up a new countdown, and false where it moves a running one
// or refuses the time. The second call cuts a minute to 2,000 ms and brings no callback, yet
// onTimerEnd of the first call still runs, once.
TEST_F(SideButtonsJourney, ACountdownIsMovedAndGoesAtItsEnd) {
  int ends = 0;
  SideButtonsManager::SetButton(RetentionBox, {});
  auto button = Bar().CreateRetentionBoxButton();
  EXPECT_TRUE(button->SetTimer(60'000, {.onTimerEnd = [&] { ++ends; }}));
  EXPECT_FALSE(button->SetTimer(2'000));
  Run(4);
  EXPECT_EQ(ends, 1);
  EXPECT_FALSE(button->GetInChildren<SideButtonTimer>());

  Provoke("negative time");
  // Dividing by one second gives a plain count of seconds since the epoch. An event timer takes
  // the moment of its end, unlike the calls above, which take a length in milliseconds.
  auto now = Clock::Utc().time_since_epoch() / std::chrono::seconds(1);
  EXPECT_FALSE(button->SetTimer(now - 1, {.isEventTimer = true}));
  EXPECT_TRUE(button->SetTimer(now + 90, {.isEventTimer = true}));
}

TEST_F(SideButtonsJourney, APanelTakesTheStripsPlaceInAMachineAndGoesWithIt) {
  // Hands over the template at once, without loading. Both panels of this test use it, and so both
  // are called Panel(Clone) in the world.
  auto load = [](auto&, auto onLoaded) {
    onLoaded(Template::FromText(
        R"(<image name="Panel" component="MachinePanel" sprite="General/panel" width="380" height="700">
                                     <button name="closeButton" anchor="bottom">Close</button></image>)",
        "panel"));
  };
  SideButtonsManager::SetPanel(MachinePanelType::QuestChallenges, {.LoadPrefab = load});
  Bar().CreatePlatinumClub();  // only in the lobby
  EnterMachine(1101);
  EXPECT_FALSE(game.Shows("PlatinumClubSideButton"));

  Bar().InitializeQuestChallengesGameplayPanel();
  // Closing the panel brings back the strip, and the strip's button opens the panel again, so the
  // second round starts like the first, and the loop ends with the panel open.
  for (int round = 0; round < 2; ++round) {
    Run(1.5);
    Look("panel");
    Bar().CreateMgButton();  // a new button waits behind the panel
    EXPECT_FALSE(Bar().IsStripShown());
    Tap("Panel(Clone)/closeButton");
    Run(1.5);
    Look("strip");
    Tap("QuestChallengesGameplaySideButton/Button");
  }
  Run(2.5);
  SideButtonsManager::SetPanel(MachinePanelType::PetsFTUeMissions, {.LoadPrefab = load});
  Bar().OpenPetsFTUeMissionsPanel();
  Run(2.5);
  EXPECT_FALSE(Bar().GetPanel(MachinePanelType::QuestChallenges)->Get<FadeGroup>()->takesTouches) << "one has made way";
  // The first panel is called back and the second closed half a second later. That must not bring
  // back the strip, because a panel still holds its place.
  Bar().OpenQuestChallengesGameplayPanel();
  Run(0.5);
  Bar().OnClosePanelClicked(Bar().GetPanel(MachinePanelType::PetsFTUeMissions)->GetObject());
  Run(2.5);
  EXPECT_FALSE(Bar().IsStripShown());
  LeaveMachine();
  EXPECT_FALSE(World::Find("Panel(Clone)") || Bar().CheckForButton(QuestChallengesGameplay));
  Tap("PlatinumClubSideButton/Button");
}

TEST_F(SideButtonsJourney, NobodyWaitsForTheTournamentOfAMachineThatWasLeft) {
  int requests = 0;
  SideButtonsManager::SetPanel(MachinePanelType::Tournament, {});
  neighbours::requestTournamentUpdate.Plug([&] { ++requests; });
  // The bar outlives the machine, so the listener it leaves with the socket has to be taken off on
  // leaving; this looks for one that belongs to the bar.
  auto isAwaited = [] {
    auto& listeners = socketProvidor::socketDelegate(socketDelegateEnum::GET_SLOTS_TOURNAMENT_DATA).Listeners();
    return std::ranges::any_of(listeners, [](auto& listener) { return listener.BelongsTo(&Bar()); });
  };
  EnterMachine(1101);
  WaitUntil("the request", [&] { return requests == 1; });
  EXPECT_TRUE(isAwaited());

  Bar().OpenTournamentPanel();
  Run(1);
  EXPECT_TRUE(Bar().IsStripShown()) << "there is no panel to take its place";
  LeaveMachine();
  EXPECT_FALSE(isAwaited());
}

TEST_F(SideButtonsJourney, ABoosterShowsItsLatestMultiplierUntilItEnds) {
  auto badge = Object::Copy(Template::FromText(R"(
      <object name="Booster" component="SideButtonBoosterController" boosterImageNotification="none">
        <object name="boosterVisualControllers" component="BoosterVisualController">
          <text name="boostText">x{0}</text><text name="timerText"/>
        </object>
      </object>)",
                                               "booster"),
                            World::Find("SideButtons"))
                   ->Get<SideButtonBoosterController>();
  auto booster = Shared<BoosterUtils::MiniGameBooster>::New();
  booster->miniGameBoosterEndDate = Clock::Utc() + std::chrono::seconds(2);
  // The same record is changed and handed over twice, so the badge must read it anew: x2, then x5.
  // Its end is two seconds away, and after four the controller is gone together with its text.
  for (int multiplier : {2, 5}) {
    booster->miniGameBoosterMultiple = multiplier;
    badge->UpdateWidget(booster);
    EXPECT_EQ(badge->GetInChildren<Text>()->Value(), "x" + std::to_string(multiplier));
  }
  Run(4);
  EXPECT_FALSE(badge->GetInChildren<BoosterVisualController>());
}

struct EventForBets {
  const char *event, *button;
  friend void PrintTo(const EventForBets& which, std::ostream* out) { *out << which.button; }
};
class LowBets : public Journey, public testing::WithParamInterface<EventForBets> {};
INSTANTIATE_TEST_SUITE_P(Events, LowBets,
                         testing::Values(EventForBets{"slot hunt", "SlotHuntSideButton"},
                                         EventForBets{"maze", "MazeSideButton"},
                                         EventForBets{"mini game", "miniGameWidgetSlotWithoutChallenges"}),
                         testing::PrintToStringParamName());

TEST_P(LowBets, AreToldForAsLongAsTheyCountForNothing) {
  Prepare(Veteran({GetParam().event}));
  Player()["keyGame"] = engine::Json::Object{{"stage", 1}, {"captain", "anna"}};
  for (auto* seen : {ConstPlayerPrefs::MAZE_STAGE_TUTORIAL, ConstPlayerPrefs::MINI_GAME_PROGRESSION_MAP_TUTORIAL,
                     "MAZE_ROUNDS_POPUP_FIRST_TIME_1", "MINI_GAME_ROUNDS_POPUP_FIRST_TIME_1"})
    Preferences::SetInt(seen, 1);
  Start();
  EnterMachine(1101);
  const std::string sign = std::string(GetParam().button) + "/raiseYourBet";
  WaitFor(GetParam().button);
  EXPECT_FALSE(game.Shows(sign));
  // Stops at the first bet that is too low, so that a single step up is enough to take the sign
  // away again. Thirty steps are the bound if it doesn't come.
  for (int step = 0; step < 30 && !game.Shows(sign); ++step) Tap("BetDecrease");
  Run(8);  // its widget, which says so, too, has closed
  Look("too_low");
  EXPECT_TRUE(game.Shows(sign));
  Tap("BetIncrease");
  EXPECT_FALSE(game.Shows(sign));
}

}  // namespace

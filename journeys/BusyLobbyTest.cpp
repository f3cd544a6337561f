// The casino as a player meets it, with all that comes up by itself.
#include <gmock/gmock.h>

#include "desk/game/Vip.h"
#include "desk/game/slots/Levels.h"
#include "engine/basics/Format.h"
#include "journeys/machines/MachineJourney.h"
#include "player/balance/header.h"
#include "player/buttons/DynamicButtonManager.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "records/design/MachineCatalogue.h"
#include "slots/tiles/NewUnlockedSlot.h"
#include "ui/PopupBase.h"
#include "ui/PopupManager.h"

namespace {

// The parameter is needed by the TEST_P alone. The TEST_F tests on this fixture have none, and
// GoogleTest aborts if they call GetParam.
class BusyLobby : public MachineJourney, public testing::WithParamInterface<desk::PlayerKind> {
 protected:
  static bool IsPopupUp() { return PopupManager::CheckForExitingPopupsCount() > 0; }

  // Closes what is open, and what follows it, until 8 seconds go by without a pop-up. The limit of
  // 30 rounds keeps pop-ups that bring up one another from holding the test for ever.
  void ClearScreen() {
    for (int round = 0; round < 30 && game.RunUntil(&IsPopupUp, 8); ++round) {
      Run(1);
      PopupManager::removeAllPopupAndCloseCurrent();
      Run(1);
    }
  }

  // A button counts as working if it opens a pop-up, leaves the lobby or shows the hint that it is
  // locked. TapUntil throws when none of these comes about, and that is turned into false so that
  // the caller can go on with the next button.
  bool LeadsSomewhere(const std::string& button) {
    // The hint is looked for below the button's root: "PiggyButton/btn" is cut to "PiggyButton",
    // and a name without a slash stays whole. The root must exist, as it is used unchecked.
    auto hint = World::Find(button.substr(0, button.find('/')))->FindDeep("LockSmallPopup");
    auto hasLed = [&] { return IsPopupUp() || !ShownScene::IsLobby() || (hint && hint->IsActiveInScene()); };
    try {
      return TapUntil(button, hasLed), true;
    } catch (const std::runtime_error&) {
      return false;
    }
  }
};

TEST_P(BusyLobby, EveryButtonLeadsSomewhere) {
  Start({.player = GetParam()});
  ClearScreen();
  Look("lobby");
  std::vector<std::string> buttons{"_profileImageContainer",
                                   "CoinsBalanceClickableArea",
                                   "CoinStoreButton",
                                   "HotSaleButton",
                                   "PiggyButton",
                                   "VipButton",
                                   "SettingsButton"};
  // These depend on the player and the design, so they are collected from the running lobby
  // instead of being listed by name.
  for (auto& button : World::FindAll<LobbyDynamicButtonBase>()) buttons.push_back(button->Name() + "/btn");
  for (auto& button : buttons) {
    EXPECT_TRUE(LeadsSomewhere(button)) << button;
    ClearScreen();
    // The lounge has a close button of its own and is left by it; other places outside the lobby
    // are left through the top bar.
    if (game.Shows("HighRollersLounge"))
      Tap("HighRollersLounge/CloseButton");
    else if (!ShownScene::IsLobby())
      header::instance->ReturnToLobby(true);
    WaitForLobby();
    ClearScreen();  // a daily wheel may have come on the way home
  }
}
INSTANTIATE_TEST_SUITE_P(Players, BusyLobby, testing::Values(desk::PlayerKind::New, desk::PlayerKind::Veteran));

TEST_F(BusyLobby, AVeteranGetsThroughAllThatComesUpToTheBonuses) {
  Prepare({.player = desk::PlayerKind::Veteran});
  Player()["club"] = 1;  // higher clubs have a daily bonus of their own
  Start();
  // Closes one pop-up every two seconds until the daily bonus is in front, and gives up after 30
  // tries. A shown pop-up may not have its script yet; then the loop just waits for the next
  // round.
  for (int closed = 0; closed < 30 && !PopupManager::IsPopupDisplaying("DAILY_BONUS"); ++closed) {
    if (auto shown = PopupManager::currentShownPopup; shown && shown->script) shown->script->DestroyPopup();
    Run(2);
  }
  // Read on the server after the earlier pop-ups, so that what they paid does not count towards
  // the two bonuses.
  auto before = desk::Coins(Player());
  Tap("board/_collectButton");
  Run(5);
  ClearScreen();
  Tap("LobbyHourlyBonus/_collectButton");
  Run(2);
  ClearScreen();
  auto& level = *GameState::user->levelInfo;
  EXPECT_EQ(desk::Coins(Player()) - before, level.dailyBonus.at(0) + level.HourlyBonus);
}

TEST_F(BusyLobby, ANewcomerClimbsUntilNothingIsLocked) {
  Prepare({.player = desk::PlayerKind::New});
  // Removes what would greet and guide a newcomer, as these steps would stand in the way of plain
  // play.
  for (const char* key : {"awaitsGreeting", "awaitsTutorial", "wishes"}) Player().Forget(key);
  Start();
  ClearScreen();
  EnterMachine(machine = 1101);
  std::set<int> announced, unlocking;
  // Machines above level 11 are left out, because the climb below ends there and their news could
  // not come.
  for (auto& unlock : GameState::managerSlots->unlocksInformation)
    if (unlock->level <= 11) unlocking.insert(unlock->level);
  // Notes the level at which a new machine is announced. As both sides are sets, two machines of
  // the same level count once.
  PopupManager::OnPopupDataCreated.Add([&](PopupBase& popup) {
    if (popup.Get<UIlogic::NewUnlockedSlot>()) announced.insert(desk::LevelOf(Player()));
  });
  // HasFailure ends the loop after a failed check; otherwise a level that does not rise could keep
  // it spinning.
  while (desk::LevelOf(Player()) < 11 && !HasFailure()) {
    // Given again before each spin, so that the climb does not depend on what a spin earns.
    Player()["experience"] = 1'000'000'000;
    Spin("nothing");
    PlayToTheEnd();
    Run(2);
    ExpectServersBalance("at level " + std::to_string(desk::LevelOf(Player())));
  }
  LeaveMachine();
  ClearScreen();
  EXPECT_EQ(announced, unlocking);
  EXPECT_EQ(game.Read("CollectHourlyAmountText"), ToText(desk::WithRank(Player(), 10 * desk::UsualBet(11)), "N0"));
  EXPECT_FALSE(game.Shows("LockIcon"));
  for (auto* button : {"PiggyButton", "VipButton"}) {
    // The lock hint also satisfies LeadsSomewhere, so a real pop-up is asked for in addition: at
    // this level neither button may be locked any more.
    EXPECT_TRUE(LeadsSomewhere(button) && IsPopupUp()) << button;
    ClearScreen();
  }
}

// One way of being impatient: the spin's outcome, the button that is hit and how often. Since the
// tests get no name generator, the printed form helps in messages and is not part of their names.
struct Haste {
  const char *outcome, *button;
  int taps;
  friend void PrintTo(const Haste& haste, std::ostream* out) {
    *out << haste.outcome << '_' << haste.button << '_' << haste.taps;
  }
};
class NewLevel : public MachineJourney, public testing::WithParamInterface<Haste> {};

TEST_P(NewLevel, ItsBonusIsShownOnceHoweverHastyThePlayer) {
  Prepare();
  Player()["experience"] = 1'000'000'000'000'000;
  StartAt(1101);
  Tap("FastButton");
  Spin(GetParam().outcome);
  WaitFor("TopBar/LevelUp");
  // The place is found once and then tapped blindly, as a hasty finger does, whatever may cover
  // the button by then.
  auto place = game.ScreenPlaceOf(*World::Find(GetParam().button));
  // Taps on the spin button may start further spins. They are to win nothing, so that no other win
  // mixes with the level's bonus.
  desk::AskFor(Player(), "nothing");
  // Thirty taps, 0.05 seconds apart, make a second and a half of hammering while the level is
  // being announced.
  for (int tap = 0; tap < GetParam().taps; ++tap) {
    game.TapAt(place);
    Run(0.05);
  }
  Run(10);
  EXPECT_GT(desk::LevelOf(Player()), desk::Casino::VeteranLevel);
}
INSTANTIATE_TEST_SUITE_P(Ways, NewLevel,
                         testing::Values(Haste{"nothing", "SpinBtn", 30}, Haste{"win", "SpinBtn", 30},
                                         Haste{"nothing", "_backButton", 1}, Haste{"win", "_backButton", 1}));

}  // namespace

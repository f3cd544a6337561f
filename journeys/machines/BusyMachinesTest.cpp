// The machines among all the widgets that a veteran brings along.
#include "desk/game/slots/Machine.h"
#include "engine/widgets/Input.h"
#include "journeys/machines/MachineJourney.h"
#include "player/buttons/SideButtonsManager.h"
#include "ui/PopupManager.h"

namespace {

class BusyMachines : public MachineJourney {
 protected:
  void ClearScreen() {
    auto isPopupUp = [] { return PopupManager::CheckForExitingPopupsCount() > 0; };
    for (int round = 0; round < 30 && game.RunUntil(isPopupUp, 3); ++round) {
      game.RunUntil([] { return false; }, 1);
      PopupManager::removeAllPopupAndCloseCurrent();
      game.RunUntil([] { return false; }, 1);
    }
  }

  void ExpectFreeControls() {
    for (const char* name : {"infoButton", "FastButton", "BetDecrease", "BetIncrease", "MaxBet", "SpinBtn"}) {
      auto control = World::Find(name);
      EXPECT_EQ(Input::ObjectAt(game.ScreenPlaceOf(*control)), control) << name << " of " << machine;
    }
  }
};

TEST_F(BusyMachines, KeepTheirControlsFree) {
  Prepare({.player = desk::PlayerKind::Veteran});
  Player()["rapidSaleStarts"] = desk::Now() - desk::Hour;  // it lies over the pet until it is closed
  Start();
  for (const auto& rules : desk::slots::Machine::All()) {
    machine = rules->about.id;
    ClearScreen();
    EnterMachine(machine);
    if (auto& first = MachineGuide::Of(machine).firstTap; !first.empty()) Tap(first);
    ClearScreen();
    Run(8);  // for the widgets that open by themselves
    Look(std::to_string(machine));
    ExpectFreeControls();
    SideButtonsManager::Instance->OpenTournamentPanel();
    Tap("_togglePanelButton");
    Run(1);
    Look(std::to_string(machine) + "-panel");
    ExpectFreeControls();
    LeaveMachine();
  }
}

}  // namespace

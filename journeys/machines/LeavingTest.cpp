// Who has left has left: from the tap that leads out of a machine, that machine bets nothing more, and asks nothing
// that could wait for the next visit. Whether a spin begins behind the loading screen is watched in every journey.
//
// For each tenth of a second in each machine, which takes some minutes: LEAVING_ROUNDS=45.
#include "desk/game/Wallet.h"
#include "desk/game/slots/Machine.h"
#include "engine/widgets/Input.h"
#include "journeys/machines/MachineJourney.h"
#include "shell/scenes/VoraSceneManager.h"
#include "slots/engine/Slot.h"

using desk::slots::Machine;

namespace {

class Leaving : public MachineJourney {
 protected:
  std::size_t Spins() { return server.Asked("slot/spin").size(); }
  void StartAutoSpin() {
    PlayToTheEnd();
    for (int spin = 0; spin < 4; ++spin) desk::AskFor(Player(), "nothing");
    HoldSpinButton();
    WaitForReels();
  }
};

// At another tenth of a second in each machine.
TEST_F(Leaving, EndsAutoSpinAtOnce) {
  constexpr int Tenths = 45;  // of a spin, and of the pause after it
  const int rounds = Setting("LEAVING_ROUNDS").empty() ? 2 : std::stoi(Setting("LEAVING_ROUNDS"));
  Prepare();
  desk::SetBalance(Player(), 1'000'000'000'000);
  Start();
  int moment = 0;
  for (int round = 0; round < rounds; ++round, ++moment) {
    for (const auto& each : Machine::All()) {
      EnterMachine(machine = each->about.id);
      if (auto& first = MachineGuide::Of(machine).firstTap; !first.empty()) Tap(first);
      StartAutoSpin();
      Run(0.1 * (moment = (moment + 7) % Tenths));
      server.ForgetAsked();
      game.Tap("_backButton");
      WaitForLobby();
      EXPECT_EQ(Spins(), 0u) << machine << ", after " << moment << " tenths";
      Player().Forget("wishes");
    }
  }
}

// The machine that comes next is still to be fetched, or at least to be opened.
TEST_F(Leaving, ForAnotherMachineEndsAutoSpinToo) {
  StartAt(1101);
  for (int moment = 0; moment < 16; ++moment) {
    StartAutoSpin();
    Run(0.1 * moment);
    server.ForgetAsked();
    VoraSceneManager::MoveToSlot(machine == 1101 ? "1128" : "1101");
    WaitUntil("the machine to go", [] { return !Slot::instance; });
    EXPECT_EQ(Spins(), 0u) << "after " << moment << " tenths";
    WaitUntil("the next one", [] {
      return Slot::instance && Slot::instance->Settings && !VoraSceneManager::Instance->IsLoadingScreenActive();
    });
    machine = Slot::instance->gameId;
    Player().Forget("wishes");
  }
}

// Lifted in a moment, or kept there until auto-spin would begin.
TEST_F(Leaving, WithAFingerOnSpinBetsNothing) {
  StartAt(1101);
  for (double held : {0.1, 0.3, 0.6, 0.9}) {
    PlayToTheEnd();
    Vec2 button = game.ScreenPlaceOf(*World::Find("SpinBtn"));
    Input::Press(1, button);
    Run(held);
    game.Tap("_backButton");
    Run(0.2);
    Input::Release(1, button);
    WaitForLobby();
    EXPECT_EQ(Spins(), 0u) << "held for " << held;
    EnterMachine(machine);
  }
}

}  // namespace

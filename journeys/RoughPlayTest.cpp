// Random taps, drags, breaks, turns of the screen and new logins through the whole game, on a line where every tenth
// answer goes wrong.
// After each round the line is good again, and the player must find back to the lobby and to the server's balance.
//
// Hasty play goes through every feature of every machine with taps 0.05 to 0.3 s apart.
//
// For a long evening: ROUGH_STEPS=100000 ROUGH_SEED=7 journeys --gtest_filter='*RoughPlay*/Veteran'. The same seed
// plays the same game; ROUGH_SWITCHES="classic store,no teams" chooses other features, JOURNEY_LOG=1 tells every deed.
#include "journeys/Possessions.h"
#include "journeys/RoughPlay.h"

using namespace rough;

namespace {

class HastyPlay : public RoughPlay {
 protected:
  HastyPlay() {
    if (GetParam().isLineBad) server.line = desk::PhoneLine(static_cast<std::uint64_t>(seed), desk::PhoneLine::Slow);
    for (auto& machine : desk::slots::Machine::All())
      for (auto& feature : machine->Features()) _features.push_back({machine->about.id, feature + "?"});
  }

  void PlayNextFeature() {
    auto& [machine, feature] = _features[(seed + 37 * _round++) % _features.size()];
    if (desk::Coins(Player()) < 100'000'000) desk::SendPrizes(*casino, {desk::CoinsPrize(500'000'000)}, "gift");
    if (!Enter(machine)) return;
    _hand.Note(feature);
    _machinesSeen.insert(machine);
    for (int i = 0; i < StepsInHaste && Slot::instance; ++i, ++step) {
      if (i % 125 == 0) desk::AskFor(Player(), feature);
      _hand.JabAtMachine();
      if (auto popup = PopupManager::popupGO) _popupsSeen.insert(popup->name);
    }
    Player().Forget("wishes");
    if (FindBack()) CheckBalance();
    if (auto unknown = UnknownPossessions(*casino); !unknown.empty()) Report("Not yet told: " + unknown);
  }

 private:
  bool Enter(int machine) {
    auto tile = LobbySlotIcons::Instance->GetSlotIcon(machine);
    if (!tile || tile->IsLocked()) return false;
    for (int tries = 0; tries < 10 && !Slot::instance; ++tries) {
      FindBack();
      WalkTo(machine);
      game.Run(5, LongFrame);
    }
    return Slot::instance && Slot::instance->gameId == machine;
  }

  std::vector<std::pair<int, std::string>> _features;
  std::size_t _round = 0;
};

// The watch for unannounced bets looks on, and the one for intruders.
TEST_P(HastyPlay, BetsOnlyWhatWasAnnounced) {
  Start({.player = GetParam().player, .switches = ChosenSwitches()});
  while (step < NumberSetting("ROUGH_STEPS", 500)) PlayNextFeature();
}
INSTANTIATE_TEST_SUITE_P(Evenings, HastyPlay,
                         testing::Values(Evening{"Veteran", desk::PlayerKind::Veteran, false},
                                         Evening{"Newcomer", desk::PlayerKind::New, false},
                                         Evening{"VeteranOnSlowLine", desk::PlayerKind::Veteran, true},
                                         Evening{"NewcomerOnSlowLine", desk::PlayerKind::New, true}),
                         testing::PrintToStringParamName());

TEST_P(RoughPlay, BreaksNothing) {
  Start({.player = GetParam().player, .switches = ChosenSwitches()});
  for (int round = 0; step < NumberSetting("ROUGH_STEPS", 900); ++round) {
    PlayRound();
    if (round % RoundsBetweenCounts == 0) CheckGrowth();
  }
  CheckGrowth();
}
INSTANTIATE_TEST_SUITE_P(Evenings, RoughPlay,
                         testing::Values(Evening{"Veteran", desk::PlayerKind::Veteran, true},
                                         Evening{"Newcomer", desk::PlayerKind::New, true},
                                         Evening{"VeteranOnGoodLine", desk::PlayerKind::Veteran, false},
                                         Evening{"NewcomerOnGoodLine", desk::PlayerKind::New, false}),
                         testing::PrintToStringParamName());

}  // namespace

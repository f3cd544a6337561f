/*
 * A touch records what lies under the finger and the bet at that moment. When a spin begins, the
 * recent touches are searched for one that allowed exactly this bet. Questions to the server are
 * watched as well, but only for the loading screen.
 */
#include "journeys/UnannouncedBets.h"

#include "engine/basics/Console.h"
#include "engine/widgets/Input.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "shell/scenes/VoraSceneManager.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/controls/SpinButton.h"
#include "ui/PopupManager.h"

using namespace engine;

namespace {

constexpr double SecondsOfPress = 2;  // a spin long after the last touch is one that a test has begun by itself

struct Press {
  std::string on;       // what stood there
  bool mayBet = false;  // it said so
  std::int64_t bet = 0;
  double at = 0;
};

Press LookAt(Vec2 place) {
  Press press{.on = "nothing", .at = Clock::Time()};
  auto hit = Input::ObjectAt(place);
  auto machine = Slot::instance;
  // Such a press is still recorded, as "nothing" that may not bet, so it cannot announce a spin
  // that follows.
  if (!hit || !machine || !machine->refs.credits) return press;
  press.on = hit->name;
  press.bet = machine->refs.credits->totalBet();
  if (auto button = hit->GetInParents<SpinButton>()) {
    auto shows = [&](const char* face) { return button->GetObject().FindDeep(face)->IsActiveInScene(); };
    // AUTO is asked first, and SPIN is what remains when neither face shows.
    press.on = shows("AutoImage") ? "AUTO" : shows("StopImage") ? "STOP" : "SPIN";
  }
  // MaxBet counts only if the bet is at its maximum already when the finger comes down.
  press.mayBet = press.on == "SPIN" || (press.on == "MaxBet" && machine->refs.credits->IsMaxBetReached());
  return press;
}

std::map<int, Press> presses;  // by finger
bool spinsByItself = false;

bool IsAnnounced(const Slot& machine) {
  // A press at a bet of 500 does not announce a spin at 1,000.
  return std::ranges::any_of(
      presses, [&](auto& each) { return each.second.mayBet && each.second.bet == machine.refs.credits->totalBet(); });
}

void Tell(const std::string& fault) {
  Console::Write(LogLevel::Assert, fault);
}

bool IsBehindLoadingScreen() {
  return VoraSceneManager::Instance->IsLoadingScreenActive();
}

// The first spin of auto-spin has its button, too.
void CheckSpin() {
  const Slot& machine = *Slot::instance;
  if (IsBehindLoadingScreen()) Tell("A spin begins behind the loading screen");
  bool isAutomatic = machine.SpinMode == SlotSpinMode::autoSpin;
  // The exchange stands first so that it runs whatever the mode, and a manual spin clears the
  // flag. From the second automatic spin in a row on, the check ends here.
  if (std::exchange(spinsByItself, isAutomatic) && isAutomatic) return;
  std::erase_if(presses, [](auto& each) { return Clock::Time() > each.second.at + SecondsOfPress; });
  // Without a recent press there is nothing to judge, and begin() below needs at least one.
  if (machine.mode != SlotMode::none || presses.empty()) return;
  if (!IsAnnounced(machine)) Tell("A bet that no button has announced, by a press on " + presses.begin()->second.on);
  if (PopupManager::CheckForExitingPopupsCount() > 0) Tell("A spin begins beneath a pop-up");
}

}  // namespace

void WatchForUnannouncedBets() {
  Input::OnAnyTouchDown.Add([](const Touch& touch) { presses[touch.finger] = LookAt(touch.screen); });
  Slot::OnSpinBegin.Add([](const SlotWinDataPtr&) { CheckSpin(); });
  OnPlayerWaits.Add([](const std::string& question, const auto&) {  // steps of a feature, which the next visit can take
    bool isStep = question.starts_with(httpAPICommand::SLOT) && question != httpAPICommand::GET_SLOTS_GAME_DATA;
    if (isStep && IsBehindLoadingScreen()) Tell("Asked behind the loading screen: " + question);
  });
}

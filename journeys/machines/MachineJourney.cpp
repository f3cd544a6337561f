/*
 * Plays a slot machine as a player would: enter it, spin, tap through what the spin brings and
 * wait until nothing goes on any more. StartAt has to come first, since it sets the machine number
 * by which guide and seat are looked up. Play is the usual round: Spin arranges the outcome at the
 * server, PlayToTheEnd taps on until IsAtRest holds, and then the shown balance must equal the
 * server's. PlayUntil does the tapping between its checks, through TapSomething.
 */
#include "journeys/machines/MachineJourney.h"

#include "engine/platform/Sound.h"
#include "engine/widgets/Input.h"
#include "kit/PlayerWaits.h"
#include "services/playerSettings.h"
#include "slots/engine/Slot.h"
#include "ui/PopupManager.h"

namespace {

constexpr double SecondsBetweenTaps = 1.5;

Vec2 MiddleOf(const Button& button) {
  return WorldToScreen(button.GetPlace().WorldBox().Center());
}

bool CanBeTapped(const Ref<Button>& button) {
  // Asks what lies at the button's middle, so one that is covered by something else doesn't count.
  // A hit on a child, such as its label, does count, since the parents are searched for the
  // button.
  auto hit = Input::ObjectAt(MiddleOf(*button));
  return button->IsInteractable() && hit && hit->GetInParents<Button>() == button;
}

bool IsOfPopup(const Ref<Button>& button) {
  auto popup = button->GetObject().GetInParents<PopupBase>();
  return popup && !popup->popupName.empty();
}

bool HaveReelsStopped() {
  auto state = Slot::instance->GetSlotState();
  return state != SlotState::spinning && state != SlotState::snapping;
}

}  // namespace

MachineGuide& MachineGuide::Of(int machine) {
  // Made at the first call, so the static guides of other files can be entered before main, in
  // whatever order they are initialized. A machine without a guide gets an empty one.
  static std::map<int, MachineGuide> guides;
  return guides[machine];
}

void MachineJourney::StartAt(int id, desk::CasinoSettings settings) {
  machine = id;
  Start(std::move(settings));
  EnterMachine(machine);
  if (auto& first = MachineGuide::Of(machine).firstTap; !first.empty()) Tap(first);
}

void MachineJourney::Spin(const std::string& outcome) {
  // Asked for before the tap, so that this spin can take it. Wishes still queued from before would
  // hold up the wait below as well.
  desk::AskFor(Player(), outcome);
  Tap("SpinBtn");
  WaitUntil(
      "the server to deal " + outcome, [&] { return Player()["wishes"].Size() == 0; }, 5);
}

void MachineJourney::HoldSpinButton() {
  Vec2 button = game.ScreenPlaceOf(*World::Find("SpinBtn"));
  Input::Press(0, button);
  Run(1.1);
  Input::Release(0, button);
}

void MachineJourney::WaitForReels() {
  WaitUntil("the reels to stop", &HaveReelsStopped);
}

void MachineJourney::ForgetBets() {
  playerSettings::BetIndex = -1;
  playerSettings::RemeberedLastBetSlotDictionary.clear();
}

void MachineJourney::PlayUntil(const std::string& what, const std::function<bool()>& condition, double seconds) {
  // The first tap comes only after a full pause, so a condition that is met soon is reached
  // without one.
  double nextTap = Clock::Steady() + SecondsBetweenTaps;
  auto playOn = [&] {
    if (condition()) return true;
    if (Clock::Steady() >= nextTap) {
      TapSomething();
      nextTap = Clock::Steady() + SecondsBetweenTaps;
    }
    return false;
  };
  WaitUntil(what, playOn, seconds);
}

// Each in its turn, since a box that is open may still take taps.
void MachineJourney::TapSomething() {
  auto buttons = World::FindAll<Button>();
  std::erase_if(buttons, [](const Ref<Button>& button) { return !IsOfPopup(button) || !CanBeTapped(button); });
  const auto& named = MachineGuide::Of(machine).taps;
  // With 2 buttons and 2 names the turns go 0, 1 for the buttons and 2, 3 for the names. _taps
  // runs on between calls, so the next call starts at the next choice. A name that can't be tapped
  // throws and passes its turn on, at most once around; without choices the loop, and so the
  // division, is skipped.
  for (std::size_t choices = buttons.size() + named.size(), left = choices; left > 0; --left) {
    std::size_t turn = _taps++ % choices;
    if (turn < buttons.size()) return game.TapAt(MiddleOf(*buttons[turn]));
    try {
      return game.Tap(named[turn - buttons.size()]);
    } catch (const std::runtime_error&) {  // not now
    }
  }
}

void MachineJourney::PlayToTheEnd() {
  double busyAt = Clock::Steady();
  PlayUntil("the machine to come to rest", [&] {
    // Every busy moment starts the count again, so a lull shorter than 2.5 seconds between two
    // steps doesn't end the wait.
    if (!IsAtRest()) busyAt = Clock::Steady();
    return Clock::Steady() - busyAt > 2.5;
  });
}

void MachineJourney::Play(const std::string& outcome) {
  Spin(outcome);
  PlayToTheEnd();
  EXPECT_EQ(ShownBalance(), desk::Balance(Player()).ToText()) << "after " << outcome;
}

void MachineJourney::Pick(const std::string& name) {
  auto picks = [this] { return server.Asked("slot/slots_bonus_game").size(); };
  // A tap alone proves nothing here: only a further request at the server shows that the pick was
  // taken. The count is read before the first tap.
  TapUntil(name, [&, before = picks()] { return picks() > before; });
}

bool MachineJourney::Shows(const std::string& popupOrObject) {
  auto isIt = [&](const Ref<PopupBase>& popup) { return popup->popupName == popupOrObject; };
  return std::ranges::any_of(World::FindAll<PopupBase>(), isIt) || game.Shows(popupOrObject);
}

bool MachineJourney::IsAtRest() {
  // There may be no slot, as in the lobby, which is not rest.
  auto slot = Slot::instance;
  return slot && slot->TakesPlayersSpin() && slot->mode == SlotMode::none && !PlayerWaits::DoesAny() &&
         PopupManager::CheckForExitingPopupsCount() + PopupManager::CheckForPopupsCount() == 0;
}

bool MachineJourney::OffersSpin() {
  return game.Shows("SpinBtn/SpinImage") && World::Find("SpinBtn")->Get<Image>()->takesTouches;
}

std::string MachineJourney::OpenButtons() {
  std::string open = OffersSpin() ? "SpinBtn " : "";
  for (const char* name : {"MaxBet", "BetIncrease", "BetDecrease", "_backButton"})
    if (World::Find(name)->Get<Button>()->IsInteractable()) open += name + std::string(" ");
  // In a fixed order and with a blank after each, as in "SpinBtn MaxBet ".
  return open;
}

bool MachineJourney::IsHeard(const std::string& clip) {
  return std::ranges::any_of(World::FindAll<SoundSource>(), [&](const auto& source) {
    return source->IsPlaying() && source->clip && source->clip->name == clip && source->Volume() > 0;
  });
}

const Json& MachineJourney::Seat() {
  return Player()["seats"][std::to_string(machine)];
}

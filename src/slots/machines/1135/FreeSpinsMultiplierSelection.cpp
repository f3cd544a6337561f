/*
 * Lets the player pick a bottle, asks for the multiplier and starts the free spins with it. Spins
 * are held from creation until Drink lets them go, so the reels wait for the whole scene. A pick
 * disables the bottles and sends the request; a good answer sets the multiplier and starts Drink,
 * and a bad one gives the bottles back.
 */
#include "slots/machines/1135/FreeSpinsMultiplierSelection.h"

#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SpinHold.h"

REGISTER_COMPONENT(FreeSpinsMultiplierSelection);

void FreeSpinsMultiplierSelection::OnCreated() {
  // Held in the name of this component, and Drink must release it under the same one.
  HoldSpins(this);
  Slot::instance->setState(SlotState::showingPopup);
}

void FreeSpinsMultiplierSelection::OnStart() {
  for (int index = 0; index < std::ssize(Bottles); ++index)
    Bottles[index]->onClicked.Add(this, [this, index] { OnSelectBottle(index); });
}

void FreeSpinsMultiplierSelection::AllowPick(bool isAllowed) {
  for (auto& bottle : Bottles) bottle->IsEnabled = isAllowed;
}

void FreeSpinsMultiplierSelection::OnSelectBottle(int index) {
  // Also stops calls that do not come from a click, as this method is public. An index out of
  // range makes at() throw.
  if (!Bottles.at(index)->IsEnabled) return;
  selectedIndex = index;
  AllowPick(false);
  DrawnBonus::Ask({this, &FreeSpinsMultiplierSelection::SelectedResult});
}

// After a failure the player picks again: the spins are still owed.
void FreeSpinsMultiplierSelection::SelectedResult(DrawnBonus::Answer answer) {
  // An answer with no free spins counts as a failure too. The hold stays in place, so nothing
  // spins meanwhile.
  if (!answer || answer->freeSpinAmount < 1) return AllowPick(true);
  Slot::instance->SetWinMultiplier(answer->freeSpinsMultiplier);
  SlotSounds::Play("drink");
  Tweens::KillById("bottleAnim");
  for (auto& bottle : Bottles)
    bottle->Get<Animator>()->SetTrigger(bottle == Bottles[selectedIndex] ? "playanim" : "setDisabled");
  setMultipliers(answer->freeSpinsMultiplier);
  Start(this, Drink(answer->freeSpinAmount));
}

// A multiplier without a picture leaves its bottle bare.
void FreeSpinsMultiplierSelection::setMultipliers(int won) {
  Multipliers[selectedIndex]->sprite = nullptr;
  for (int index = 0; index < std::ssize(MultipliersTextures); ++index) {
    // Picture 0 stands for 2, 1 for 4 and 2 for 6. If 4 was won, the picked bottle gets picture 1,
    // and 0 and 2 are left for the others.
    if (won == 2 * (index + 1))
      Multipliers[selectedIndex]->sprite = MultipliersTextures[index];
    else
      leftMultipliers.push_back(index);
  }
}

Routine FreeSpinsMultiplierSelection::Drink(int freeSpins) {
  co_await Seconds(1.5);
  co_await Tween::Fade(Ref<Graphic>(Multipliers[selectedIndex]), 1, 0.9);
  DiscoverAllResults();
  co_await Seconds(1.5);
  co_await Tween::MoveLocalBy(GetObject(), Vec2(0, 10), 1);
  // Let go only now that the scene is over, and before the free spins are started.
  ReleaseSpins(this);
  Slot::instance->setMode(SlotMode::freeSpins);  // first, or the spin button offers a stop
  Slot::instance->setState(SlotState::ready);
  Slot::instance->StartFreeSpins(freeSpins, true);
  // Comes last, because the routine runs on the very object that it destroys.
  GetObject().Destroy();
}

void FreeSpinsMultiplierSelection::DiscoverAllResults() {
  Random::Shuffle(leftMultipliers);
  for (size_t next = 0; auto& shown : Multipliers) {
    if (shown == Multipliers[selectedIndex]) continue;
    // Two bottles draw from the two pictures left, so none repeats. If the win had no picture, all
    // three are left and one goes unused.
    shown->sprite = MultipliersTextures[leftMultipliers.at(next++)];
    Tween::Fade(Ref<Graphic>(shown), 0.3f, 1);
  }
}

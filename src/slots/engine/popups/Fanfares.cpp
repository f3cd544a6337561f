/*
 * Fades the spin's remaining effects and plays a random cheer once the fanfare has had its time.
 */
#include "slots/engine/popups/Fanfares.h"

#include "engine/basics/Format.h"
#include "engine/basics/Random.h"
#include "slots/engine/SlotSounds.h"
#include "sound/VoraSoundManager.h"

namespace fanfares {

void MakeRoom() {
  if (VoraSoundManager::Instance) VoraSoundManager::Instance->FadeEffects();
}

// The returned job lets the caller cancel the cheer before it sounds.
Job CheerAfterFanfare(Owner popup) {
  constexpr double SecondsOfFanfare = 1.6;
  return After(SecondsOfFanfare, std::move(popup),
               [] { SlotSounds::Play(Format("encourage_{0}", Random::Int(1, 7))); });
}

}  // namespace fanfares

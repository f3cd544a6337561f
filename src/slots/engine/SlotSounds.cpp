/*
 * Passes requests to play or stop a sound on to the single GameSounds instance, and drops them
 * while there is none. Requests by kind may first quiet what is still sounding; requests by name
 * go straight through under the kind `other`. The machine's own music is touched only after the
 * machine's own children have been searched for it.
 */
#include "slots/engine/SlotSounds.h"

#include "engine/basics/Clock.h"
#include "slots/engine/Slot.h"
#include "slots/engine/popups/Fanfares.h"
#include "sound/GameSounds.h"
#include "sound/VoraSoundManager.h"

namespace SlotSounds {
namespace {

constexpr const char* OwnMusic = "bg_music";

bool HasOwnMusic() {
  return Slot::instance && std::ranges::any_of(Slot::instance->GetObject().GetAllInChildren<GameSounds>(),
                                               [](auto& sounds) { return sounds->HasSound(OwnMusic); });
}

// What still rings of the spin fades under the fanfare of the symbols that have won more.
void MakeRoomFor(SOUNDS_NAMES kind) {
  using enum SOUNDS_NAMES;
  if (kind != scatterSymbolWinAnim && kind != bonusSymbolWinAnim && kind != jackpotSymbolWinAnim) return;
  constexpr double SameMoment = 0.1;  // seconds: a jackpot's coin and its pop-up ask for the same one
  // Moved on by every call that gets this far, even one that makes no room: calls at 10.00, 10.08
  // and 10.16 make room once, since each gap is below 0.1.
  static double last = 0;
  double now = Clock::Steady();
  if (std::abs(now - std::exchange(last, now)) > SameMoment) fanfares::MakeRoom();
}

}  // namespace

void Play(SOUNDS_NAMES kind) {
  MakeRoomFor(kind);
  if (GameSounds::instance) GameSounds::instance->PlaySound(kind);
}
void Play(const std::string& name) {
  if (GameSounds::instance) GameSounds::instance->PlaySound(SOUNDS_NAMES::other, name);
}
void Stop(SOUNDS_NAMES kind) {
  if (GameSounds::instance) GameSounds::instance->Stop(kind);
}
void Stop(const std::string& name) {
  if (GameSounds::instance) GameSounds::instance->Stop(SOUNDS_NAMES::other, name);
}

void PlayOwnMusic() {
  if (HasOwnMusic()) Play(OwnMusic);
}
void StopOwnMusic() {
  if (HasOwnMusic()) Stop(OwnMusic);
}

// Nothing is played when the kind and the name yield no control.
void PlayOn(const Ref<Object>& object, SOUNDS_NAMES kind, const std::string& name) {
  if (!GameSounds::instance || !VoraSoundManager::Instance) return;
  if (auto sound = GameSounds::instance->GetControl(kind, name)) VoraSoundManager::Instance->PlayClip(sound, object);
}

}  // namespace SlotSounds

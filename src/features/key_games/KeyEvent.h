// What the map and the maze read alike of their event. Each has records of its own, with the same members.
#pragma once

#include "engine/motion/Routine.h"
#include "records/key_games/MiniGameRecords.h"
#include "sound/SoundControl.h"

namespace Features::MiniGame {

Shared<Data::MgLoginData> EventOfLogin();  // the regular one, of whichever game
std::int64_t MillisecondsLeftOfEvent();    // 0 and below: it is over, or there is none
void OnEventEnd(Component* owner, Action<> work);
// For the lobby's chain, which may come before the answer that says where the player stands.
Routine OpenOnceKnown(std::function<bool()> isKnown, std::function<void()> open);

bool IsWord(std::string_view text, std::string_view word);  // whatever the case of its letters

bool IsOfType(const auto& stage, std::string_view type) {
  return stage && IsWord(stage->type, type);
}

bool IsSaleStage(const auto& stage) {
  return IsOfType(stage, "sale") && !stage->popupIdMobile.empty();
}

bool HasUsedKey(const auto& at) {
  return at && (at->round > 0 || at->stage > 0 || at->amountOfKeysUsedOnCurrentStage > 0);
}

bool IsBeforeFirstKey(const auto& at) {
  return at && !HasUsedKey(at) && at->amountOfKeysAvailable > 0;
}

// True the first time that it is asked on this device, or in this event.
bool IsFirstTime(const std::string& preference);
bool IsFirstTime(const std::string& preference, int eventCounter);

void PlayKeyGameSound(const SoundControlPtr& sound, const Ref<Object>& endsWith = {});
void StopKeyGameSound(const SoundControlPtr& sound);

}  // namespace Features::MiniGame

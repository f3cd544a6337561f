#include "features/key_games/KeyEvent.h"

#include "core/log.h"
#include "engine/basics/Clock.h"
#include "engine/platform/Preferences.h"
#include "records/GameState.h"
#include "records/User.h"
#include "sound/VoraSoundManager.h"

namespace Features::MiniGame {

Shared<Data::MgLoginData> EventOfLogin() {
  return GameState::user ? GameState::user->miniGamesData : nullptr;
}

std::int64_t MillisecondsUntil(std::int64_t endTime) {
  constexpr std::int64_t Latest = 7'000'000'000;  // beyond it the clock's own count overflows
  UtcTime end{std::chrono::seconds(std::clamp<std::int64_t>(endTime, 0, Latest))};
  return (end - Clock::Utc()) / std::chrono::milliseconds(1);
}

bool IsWord(std::string_view text, std::string_view word) {
  return text.size() == word.size() && log::Contains(text, word);
}

bool IsFirstTime(const std::string& preference) {
  if (Preferences::Has(preference)) return false;
  Preferences::SetInt(preference, 1);
  return true;
}

bool IsFirstTime(const std::string& preference, int eventCounter) {
  return IsFirstTime(Format("{0}_{1}", preference, eventCounter));
}

void PlayKeyGameSound(const SoundControlPtr& sound, const Ref<Object>& endsWith) {
  if (VoraSoundManager::Instance && sound && sound->audioclip) VoraSoundManager::Instance->PlayClip(sound, endsWith);
}

void StopKeyGameSound(const SoundControlPtr& sound) {
  if (VoraSoundManager::Instance) VoraSoundManager::Instance->StopClip(sound);
}

}  // namespace Features::MiniGame

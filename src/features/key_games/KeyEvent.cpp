/*
 * Gives both key games what hangs on their event: its end, the wait for the player's state,
 * once-only marks in the preferences, and sounds. The event is read from the user at each call,
 * not kept, so without a user it is simply null.
 */
#include "features/key_games/KeyEvent.h"

#include "core/OfLogin.h"
#include "core/TimeLeft.h"
#include "core/log.h"
#include "engine/platform/Preferences.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "sound/VoraSoundManager.h"

namespace Features::MiniGame {

Shared<Data::MgLoginData> EventOfLogin() {
  return GameState::user ? GameState::user->miniGamesData : nullptr;
}

// Counts the regular event alone, while OnEventEnd falls back to the first-time one.
std::int64_t MillisecondsLeftOfEvent() {
  return EventOfLogin() ? MillisecondsUntil(DateOf(EventOfLogin()->endTime)) : 0;
}

// The first-time maze may be the only one.
void OnEventEnd(Component* owner, Action<> work) {
  auto event = EventOfLogin();
  if (!event && GameState::user) event = GameState::user->miniGamesFTUEData;
  if (event) OnDate(DateOf(event->endTime), owner, std::move(work));
}

Routine OpenOnceKnown(std::function<bool()> isKnown, std::function<void()> open) {
  Ref login = PresentLogin::Get();
  // Also ends when the login is gone, as the state might then never become known.
  if (!isKnown()) co_await Until([=] { return !login || isKnown(); });
  // Asked after the wait, during which the player may have entered a machine.
  if (login && ShownScene::IsLobby()) open();
}

bool IsWord(std::string_view text, std::string_view word) {
  // With equal lengths, containing the word means being the word: "presale" is not "sale".
  return text.size() == word.size() && log::Contains(text, word);
}

bool IsFirstTime(const std::string& preference) {
  if (Preferences::Has(preference)) return false;
  // Asking uses up the first time, even if the caller then shows nothing.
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

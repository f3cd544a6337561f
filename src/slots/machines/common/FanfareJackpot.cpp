/*
 * Adds an entrance and a jingle to the counted jackpot. Read starts the entrance,
 * PlayOpeningSounds lays the jingle over a silent piece, and Leave stops both before the outro.
 */
#include "slots/machines/common/FanfareJackpot.h"

#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "sound/VoraSoundManager.h"

REGISTER_COMPONENT(FanfareJackpot);

namespace {

// Playing and stopping ask the same question, so the two clips are handled as a pair or not at
// all.
bool CanBePlayed(const SoundControlPtr& fanfare, const SoundControlPtr& silence) {
  return VoraSoundManager::Instance && fanfare && fanfare->audioclip && silence && silence->audioclip;
}

}  // namespace

void PlayOverSilence(const SoundControlPtr& fanfare, const SoundControlPtr& silence, const Ref<Object>& owner) {
  if (!CanBePlayed(fanfare, silence)) return;
  // Only the silence is tied to the owner; the fanfare isn't, so closing early relies on
  // StopFanfare to end it.
  VoraSoundManager::Instance->PlayClip(silence, owner);
  VoraSoundManager::Instance->PlayClip(fanfare);
}

void StopFanfare(const SoundControlPtr& fanfare, const SoundControlPtr& silence) {
  if (!CanBePlayed(fanfare, silence)) return;
  VoraSoundManager::Instance->StopClip(silence);
  VoraSoundManager::Instance->StopClip(fanfare);
}

void FanfareJackpot::Read(const AnyData& data) {
  if (popupAnimator) {
    popupAnimator->SetTrigger(START);
    PlayJackpotWinMusic();
  }
  CountedJackpot::Read(data);
}

void FanfareJackpot::PlayOpeningSounds() {
  CountedJackpot::PlayOpeningSounds();
  if (UseJackpotSound) PlayOverSilence(_jackpotPopupSound, _emptyMusicPlaceholderSound, GetObject());
}

void FanfareJackpot::Leave() {
  if (UseJackpotSound) StopFanfare(_jackpotPopupSound, _emptyMusicPlaceholderSound);
  DestroyAfterOutro(popupAnimator, "GD_Popup_Out");
}

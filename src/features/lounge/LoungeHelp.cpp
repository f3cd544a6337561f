/*
 * Gives the lounge's classes one place to read the login's lounge data and design, wait for the
 * event's end, pay coins and play sounds. It keeps no state: Data is looked up at each call and
 * may be null, so the functions here that use it check it first.
 */
#include "features/lounge/LoungeHelp.h"

#include "core/TimeLeft.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/design/DesignSections.h"
#include "records/design/ManagerDesignUnity.h"
#include "records/slots/ClientData.h"
#include "sound/VoraSoundManager.h"

using objectLogic::ManagerDesignUnity;

namespace LoungeHelp {

Shared<objectLogic::RoomLoungeData> Data() {
  return GameState::user ? GameState::user->roomLoungeData : nullptr;
}

const Vora::Design::LoungeDesign& Design() {
  return ManagerDesignUnity::Current(&ManagerDesignUnity::loungeDesign);
}

bool IsPuzzleMode() {
  return Data() && Data()->ClientData && Data()->ClientData->isPuzzlesCollectionMode;
}

Job OnEventEnd(Component* owner, Action<> work) {
  // An empty job lets callers keep and kill the result without asking whether the end is still
  // ahead.
  auto end = Data() ? DateOf(Data()->duration) : UtcTime();
  return end > Clock::Utc() ? OnDate(end, owner, std::move(work)) : Job();
}

void ShowAll(const std::vector<Ref<Object>>& objects, bool areShown) {
  for (auto& object : objects)
    if (object) object->SetActive(areShown);
}

void PayCoins(std::int64_t coins, const Ref<Object>& from, const objectLogic::AnswerOrder& answer) {
  // Zero and negative amounts are dropped, so this can only add coins.
  if (coins <= 0) return;
  New<UpdateVoraCoinsCommand>()
      ->WithDeltaVoraCoins(coins)
      .Of(answer)
      .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(from))
      .Execute();
}

void FadeEffect(const SoundClipPtr& clip) {
  if (clip && VoraSoundManager::Instance) VoraSoundManager::Instance->FadeEffect(clip);
}

void PlayMusic(const SoundClipPtr& clip, const Ref<Object>& owner, float volume) {
  if (clip) VoraSoundManager::Instance->PlayMusicClip(clip, owner, volume);
}

void StopMusic(const SoundClipPtr& clip) {
  // Without a sound manager there is nothing to stop, so the call does nothing.
  if (clip && VoraSoundManager::Instance) VoraSoundManager::Instance->StopMusicClip(clip);
}

}  // namespace LoungeHelp

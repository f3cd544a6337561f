/*
 * Takes the machine to its free spins scene and back, and carries on once the change is over. The
 * slot's transition event leads to ChangeScene, which derived machines supply; Travel gives them
 * the animation, the sound and the delayed callback.
 */
#include "slots/machines/common/TwoScenesMachine.h"

#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/machines/common/PopupGate.h"
#include "sound/VoraSoundManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(TwoScenesMachine);

void TwoScenesMachine::RegisterListeners() {
  if (slot->shouldUseFreeSpinsSpecialTransition && slot->shouldUseNewGenericEndPopup)
    Slot::OnFreeSpinsSpecialEndTransitionStart.AddOnly(this, &TwoScenesMachine::OnFreeSpinsSpecialEndTransitionStart);
}

void TwoScenesMachine::OnDestroySlot() {
  Slot::OnFreeSpinsSpecialEndTransitionStart.RemoveAllOf(this);
  SlotCallbacks::OnDestroySlot();
}

// Free spins that have won nothing have no summary, whose end would send the machine on.
void TwoScenesMachine::OnFreeSpinsSpecialEndTransitionStart(bool toFreeSpins, const Action<>& callback) {
  ChangeScene(toFreeSpins, {this, [callback] {
                              callback();
                              // The callback has run by now, so a pop-up it opened can count in
                              // this check.
                              if (!PopupGate::CheckForPopups()) SlotPendingPopups::Instance().ShowPopups();
                            }});
}

void TwoScenesMachine::Travel(bool toFreeSpins, const Ref<Animator>& animator, const Way& way, Action<> callback) {
  // The new side is stored and compared with the old one in one step. Going where the machine
  // already is calls back at once: _isAway starts false, so a first trip to the normal scene plays
  // nothing.
  if (std::exchange(_isAway, toFreeSpins) == toFreeSpins) return callback();
  if (animator) animator->SetTrigger(way.trigger);
  if (auto& sounds = VoraSoundManager::Instance) {
    sounds->StopFades();
    if (way.sound && way.sound->audioclip) sounds->PlayClip(way.sound);
  }
  After(Utils::GetAnimationDuration(animator, way.clip), this, std::move(callback));
}

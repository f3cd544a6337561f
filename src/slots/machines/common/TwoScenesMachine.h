// A machine that plays its free spins in another scene, and takes its time on the way there and back.
#pragma once

#include "engine/motion/Animator.h"
#include "slots/engine/SlotCallbacks.h"
#include "sound/SoundControl.h"

class TwoScenesMachine : public SlotCallbacks {
 protected:
  struct Way {
    const char* trigger;
    const char* clip;
    SoundControlPtr sound;
  };

  void OnStart() override { RegisterListeners(); }
  void OnDestroySlot() override;

  virtual void ChangeScene(bool toFreeSpins, Action<> callback) = 0;

  // The callback runs once, when the machine is there.
  void Travel(bool toFreeSpins, const Ref<Animator>& animator, const Way& way, Action<> callback);

 private:
  void RegisterListeners();
  void OnFreeSpinsSpecialEndTransitionStart(bool toFreeSpins, const Action<>& callback);

  bool _isAway = false;

  BOOST_DESCRIBE_CLASS(TwoScenesMachine, (SlotCallbacks), (), (), ())
};

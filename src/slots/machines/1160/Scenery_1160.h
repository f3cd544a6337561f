// What stands around the reels of Marble Bull, and how the whole is fitted to the screen.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Job.h"
#include "engine/widgets/Input.h"
#include "sound/SoundControl.h"
#include "ui/widgets/fitting/FitsScreen.h"

namespace Vora::Slots::zeus_1160 {

// The pillars strike six times when a reel spreads.
class SlotPillars_1160 : public Designed {
 public:
  void Animate();
  void StopAnimating() { _nextStrike.Kill(); }

 private:
  void Strike(int strikesLeft);

  Ref<Animator> _leftPillarAnimator, _rightPillarAnimator;
  std::string _collideClip;
  SoundControlPtr _pillarSound, _almightySound;
  Job _nextStrike;
  BOOST_DESCRIBE_CLASS(SlotPillars_1160, (Designed), (), (),
                       (_leftPillarAnimator, _rightPillarAnimator, _collideClip, _pillarSound, _almightySound))
};

// Lies over one reel, for one anticipation.
class Anticipator_1160 : public Designed {
 public:
  void Stop();

 private:
  Ref<Animator> _animator;
  BOOST_DESCRIBE_CLASS(Anticipator_1160, (Designed), (), (), (_animator))
};

class BGTransition_1160 : public Designed {
 public:
  void SetBG(bool isDay) { _bgAnimator->SetBool("IsNight", !isDay); }

 private:
  Ref<Animator> _bgAnimator;
  BOOST_DESCRIBE_CLASS(BGTransition_1160, (Designed), (), (), (_bgAnimator))
};

// Scales a backdrop until its box covers the camera's view.
class FitBG_1160 : public FitsScreen {
  void FitToView() override;

  Ref<TouchBox> _colliderToFit;
  BOOST_DESCRIBE_CLASS(FitBG_1160, (FitsScreen), (), (), (_colliderToFit))
};

// Scales a machine until its box fits between the bars, and draws its centre of mass to the middle as far as there is
// room.
class FitSlot_1160 : public FitsScreen {
  void FitToView() override;

  Ref<TouchBox> _slotBoxCollider;
  Ref<Object> _centerOfMass;
  BOOST_DESCRIBE_CLASS(FitSlot_1160, (FitsScreen), (), (), (_slotBoxCollider, _centerOfMass))
};

}  // namespace Vora::Slots::zeus_1160

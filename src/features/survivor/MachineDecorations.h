// What the survivor tournament shows over its machine: the fire, the hints at the bets, and the cheer after a fire
// zone.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "sound/SoundControl.h"
#include "ui/PopupBase.h"

namespace Vora::TournamentRoyal {

// Burns behind the controls while a fire zone runs.
class TournamentRoyalSlotFire : public Component {
 public:
  void EndFire() { GetObject().Destroy(); }

 private:
  static constexpr const char *StartTrigger = "Start", *EndTrigger = "End";

  void OnStart() override;
  void OnDestroyed() override { ToggleFireZoneSound(false); }

  void ResolveFireStatus();
  void StartFire();
  void StopFire();
  void ToggleFireZoneSound(bool isOn);

  Ref<Animator> _animator;
  SoundControlPtr _fireZoneSoundControl;
  bool _fireOn = false;

  BOOST_DESCRIBE_CLASS(TournamentRoyalSlotFire, (Component), (), (), (_animator, _fireZoneSoundControl))
};

}  // namespace Vora::TournamentRoyal

// Slides up from behind the controls, and back after a while.
class TournamentRoyalTooltip : public Component {
 public:
  float startYPos = 0, endYPos = 0;
  void ShowTooltip();

 private:
  Tween _sequence;

  BOOST_DESCRIBE_CLASS(TournamentRoyalTooltip, (Component), (startYPos, endYPos), (), ())
};

class SurvivedFireZoneTextExperience : public PopupBase {
  void OnStart() override;
  void OnRemoved() override;

  Ref<Animator> _animator;
  Ref<Text> _fireZoneText;
  std::vector<SoundControlPtr> _keepWinningSounds;

  BOOST_DESCRIBE_CLASS(SurvivedFireZoneTextExperience, (PopupBase), (), (),
                       (_animator, _fireZoneText, _keepWinningSounds))
};

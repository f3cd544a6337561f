// The screen at the top of the survivor's panel: countdowns when something is coming, prize and pay table in between.
#pragma once

#include "core/TimeText.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Routine.h"
#include "engine/text/Text.h"
#include "sound/SoundControl.h"

namespace Vora::TournamentRoyal {

class TournamentRoyalPanelTV : public Component {
 public:
  void SetCountdown();  // to the start of the game
  void SetFireZoneDelay(TimeSpan span);
  void SetFireZoneCountdown(TimeSpan span);
  void SetIdleState();
  void StopTournamentIdleRoutine();

 private:
  void OnCreated() override;
  void ShowFirstPrize();
  void Show(Routine programme);

  Routine TournamentStartsRoutine(UtcTime start);
  Routine TournamentFireDelayRoutine(UtcTime end);
  Routine TournamentFireRoutine(UtcTime end);
  Routine TournamentIdleRoutine();
  Routine PlayTvAnimation(const char* trigger);

  Ref<Animator> _animator;
  Ref<Text> _startLabel, _firezoneDelayLabel, _firezoneLabel, _firstPlacePrizeLabel, _paytableLabel;
  SoundControlPtr _firezoneTimerTickSound;
  float TV_IDLE_STATE_DISPLAY_DURATION = 5;
  bool _isInCountdown = false, _isIdleState = false;
  Routine _programme;  // one at a time, so that none resets the screen of the next

  BOOST_DESCRIBE_CLASS(TournamentRoyalPanelTV, (Component), (), (),
                       (_animator, _startLabel, _firezoneDelayLabel, _firezoneLabel, _firstPlacePrizeLabel,
                        _paytableLabel, _firezoneTimerTickSound))
};

}  // namespace Vora::TournamentRoyal

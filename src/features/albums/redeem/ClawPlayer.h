// The claw machine. The player steers and presses Go; the ball and its prize were drawn by the server long before.
#pragma once

#include "core/Names.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Job.h"
#include "engine/motion/Routine.h"
#include "engine/platform/Sound.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/albums/redeem/ClawParts.h"
#include "features/albums/redeem/RedeemCommands.h"
#include "player/balance/PrizeMessageService.h"
#include "ui/PopupBase.h"

namespace Vora::Albums {

// One object plays one game: _didGo and _reallyDidGo go up once and are not reset. The pop-up is
// also the claw's listener, which is how it learns whether Drop may follow at once or must wait.
class ClawPlayer : public PopupBase, public IClawListener {
 public:
  void initPopup(const AnyData& data) override;

  void OnLeftDown() { Steer("Left", true); }
  void OnLeftUp() { Steer("Left", false); }
  void OnRightDown() { Steer("Right", true); }
  void OnRightUp() { Steer("Right", false); }
  void Go();
  void OnClaimPressed();

  // Drop turns the position into an index, so it has to stay within -3 to 3.
  void ClawLanded(int position) override;
  // Only the fact that a step began matters here; the position is ignored.
  void ClawMoved(int position) override;

 protected:
  void OnRemoved() override;

 private:
  void Play(const ClawPredefinedData& game);
  void ListenToDrop();
  Routine CountDown();
  void Steer(const char* direction, bool isHeld);
  void Drop();
  void HandOnPrize();
  void ComeAfterLogin(const ClawPredefinedData& game);

  Ref<Animator> _machineAnimator, _clawAnimator;
  Ref<Button> _goButton;
  Ref<Text> _countDownLabel;
  int _countdownSeconds = 10, _countdownStartDelay = 2;
  // Seconds that the claw must rest after landing before it may drop.
  float _waitStopClawMoveTime = 0.75f;
  Ref<ClawMachineBall> _ball;
  Ref<ClawSummaryUI> _summary;
  std::vector<Ref<Object>> _claws;  // silver, gold, diamond
  SoundClipPtr _ballRollClip, _ballOpenClip, _musicClip;

  Routine _countDownRoutine;
  Job _clawStopMoveRoutine;
  // The last place reached, not the one the claw is heading for. It stays 0, the middle, if nobody
  // steers.
  int _clawPosition = 0;
  // _isClawMoving covers the step and the rest after it. Between _didGo and _reallyDidGo the claw
  // may still be coming to rest.
  bool _isClawMoving = false, _didGo = false, _reallyDidGo = false;
  PrizeMessage _postponedMessage;  // until it is handed on

  // Makes the press handlers, the scene's parts and the settings known by name; the running state
  // of the game is left out.
  BOOST_DESCRIBE_CLASS(ClawPlayer, (PopupBase), (OnLeftDown, OnLeftUp, OnRightDown, OnRightUp, Go, OnClaimPressed), (),
                       (_machineAnimator, _clawAnimator, _goButton, _countDownLabel, _countdownSeconds,
                        _countdownStartDelay, _waitStopClawMoveTime, _ball, _summary, _claws, _ballRollClip,
                        _ballOpenClip, _musicClip))
};

}  // namespace Vora::Albums

/*
 * Plays one game of the claw with a prize that is already settled. Play dresses the scene and
 * starts the countdown; steering sets flags on the claw's animator, and the claw's steps come back
 * through ClawMoved and ClawLanded. Go ends the steering, and Drop follows once the claw is at
 * rest. The prize waits in _postponedMessage for whichever comes first: the claim, a login or the
 * removal of the pop-up.
 */
#include "features/albums/redeem/ClawPlayer.h"

#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"
#include "features/albums/AlbumHelp.h"
#include "kit/ShowUntilSeen.h"
#include "records/inbox/Message.h"
#include "sound/VoraSoundManager.h"
#include "ui/widgets/effects/AnimationEventCapture.h"

namespace Vora::Albums {

REGISTER_COMPONENT(ClawPlayer);

void ClawPlayer::initPopup(const AnyData& data) {
  auto game = data.As<ClawPredefinedData>();
  game ? Play(*game) : DestroyPopup();
}

void ClawPlayer::Play(const ClawPredefinedData& game) {
  _postponedMessage = game.PostponedMessage;
  // The listener keeps its own copy of the game, because the reference is only good during this
  // call.
  VoraEventSystem::Instance().AboutToRelogin.AddListener({this, [this, game] { ComeAfterLogin(game); }});
  if (_musicClip) VoraSoundManager::Instance->PlayMusicClip(_musicClip, GetObject());
  // The list counts from 0, so a claw type of 1 shows its first entry.
  AlbumHelp::ShowOnly(_claws, static_cast<int>(game.Claw) - 1);
  _ball->Dress(game);
  _summary->Show(game);
  _machineAnimator->SetTrigger(START);
  _countDownRoutine = Start(this, CountDown());
  _clawAnimator->Get<ClawMoveMachineStateBehaviour>()->SetCallbacks(*this);
  ListenToDrop();
}

// The ball shows where the claw closes on it, and comes to the middle and the front to open.
void ClawPlayer::ListenToDrop() {
  auto events = _machineAnimator->Get<AnimationEventCapture>();
  events->SetEventCallback("ball_enter", {this, [this] {
                                            _ball->GetPlace().SetLocalX(_clawAnimator->GetPlace().LocalPosition().x);
                                            _ball->GetObject().SetActive(true);
                                            PlayEffect(_ballRollClip);
                                          }});
  events->SetEventCallback("ball_exit", {this, [this] {
                                           _ball->GetObject().MoveLast();
                                           Tween::MoveLocalX(_ball->GetObject(), 0, 0.6);
                                         }});
  events->SetEventCallback("ball_open", {this, [this] {
                                           _summary->GetObject().SetActive(true);
                                           PlayEffect(_ballOpenClip);
                                         }});
}

// With 10 seconds and a delay of 2, the label reads 10 for three seconds and then 9 down to 0 for
// one second each, so the press comes after 13 seconds.
Routine ClawPlayer::CountDown() {
  _countDownLabel->Set(ToText(_countdownSeconds));
  co_await Seconds(_countdownStartDelay);
  for (int left = _countdownSeconds; left >= 0; --left) {
    _countDownLabel->Set(ToText(left));
    co_await Seconds(1);
  }
  // Cleared before the press, so that Go doesn't stop this routine from within itself.
  _countDownRoutine = {};
  _goButton->Press();
}

// ---- Steering

void ClawPlayer::Steer(const char* direction, bool isHeld) {
  _clawAnimator->SetBool(direction, isHeld && !_didGo);
}

void ClawPlayer::ClawMoved(int) {
  // A further step cancels the wait that the last landing began, so the claw counts as moving for
  // as long as it is steered.
  _clawStopMoveRoutine.Kill();
  _isClawMoving = true;
}

void ClawPlayer::ClawLanded(int position) {
  _clawPosition = position;
  _clawStopMoveRoutine.Kill();
  // The claw is at rest only when this wait is over. A Go that came in the meantime is followed by
  // its Drop here.
  _clawStopMoveRoutine = After(_waitStopClawMoveTime, this, [this] {
    _isClawMoving = false;
    if (_didGo) Drop();
  });
}

void ClawPlayer::Go() {
  if (std::exchange(_didGo, true)) return;
  _countDownRoutine.Stop();
  _goButton->SetInteractable(false);
  // With _didGo set, both flags are cleared and no new step begins; one that is under way still
  // runs to its end.
  OnLeftUp();
  OnRightUp();
  if (!_isClawMoving) Drop();
}

void ClawPlayer::Drop() {
  constexpr std::array Triggers{"Left3", "Left2", "Left1", "Mid", "Right1", "Right2", "Right3"};
  if (std::exchange(_reallyDidGo, true)) return log::Warning("Really Did Go was invoked twice, this should not happen");
  // Places run from -3 to 3 and the array from 0 to 6: -3 gives "Left3" and 0 gives "Mid". The
  // order of the names must match.
  _machineAnimator->SetTrigger(Triggers.at(_clawPosition + ClawMoveMachineStateBehaviour::Farthest));
}

// ---- The prize

void ClawPlayer::OnClaimPressed() {
  if (!_postponedMessage) return;
  _machineAnimator->SetTrigger(END);
  if (auto shade = GetBlackBG()) Tween::Fade(shade->Get<FadeGroup>(), 0, 0.5);
  After(1, this, {this, &ClawPlayer::DestroyPopup});
  // Empties _postponedMessage at once, so a second press of the claim does nothing and OnRemoved
  // finds no prize a second later.
  HandOnPrize();
}

void ClawPlayer::HandOnPrize() {
  if (auto message = std::exchange(_postponedMessage, {})) ClawPrizeSubscriber::HandOn(message, _ball->PrizePlace());
}

// An envelope comes with the login.
void ClawPlayer::ComeAfterLogin(const ClawPredefinedData& game) {
  if (!_postponedMessage || _postponedMessage->EnvelopeData) return;
  // Taking the prize out of the field keeps OnRemoved from handing it on too, as the game after
  // the login will do that.
  ShowAfterLogin(PopupData->PopupName, [game, prize = std::exchange(_postponedMessage, {})] {
    New<Claw::OpenLuckyClawPopupCommand>()->With(game).WithPostponedMessage(prize).Execute();
  });
}

void ClawPlayer::OnRemoved() {
  // A pop-up that goes before the claim still hands on its prize.
  if (World::IsRunning()) HandOnPrize();
}

}  // namespace Vora::Albums

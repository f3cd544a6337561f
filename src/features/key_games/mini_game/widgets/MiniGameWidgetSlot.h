// The mini-game's button in a machine. Its panel slides open to tell whether the bet wins keys, or how far the
// challenge has come.
#pragma once

#include "engine/motion/Job.h"
#include "features/key_games/mini_game/widgets/MiniGameWidgets.h"
#include "slots/engine/controls/RaiseYourBet.h"
#include "ui/widgets/UiProgressFillAmount.h"

namespace Features::MiniGame {

// MiniGameWidgetsManager holds two of these, one for play with challenges and one without. A face
// need not have every part: _dartsAmount and receivedKeysEffectAnimator are tested before use.
class MiniGameWidgetSlot : public MiniGameWidget {
 public:
  void InitSetup(const Ref<MiniGameCoreManager>& manager,
                 const Ref<MiniGameWidgetsManager>& widgets);  // at each machine
  void OnButtonClickedHandler() override;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  // Trigger names, which have to match those in the animators' own setup.
  static constexpr const char *PRESS = "Press", *OPEN = "Open", *CLOSE = "Close", *COLLECT_KEYS = "CollectKeys";
  // In seconds, counted from the moment the panel starts to open.
  static constexpr double TIME_WIDGET_OPEN = 7;

  void OnFinished() override;
  void DownloadLooks();
  void OpenEncounter(const std::optional<PlayerWaits>& wait = {});  // none: a key has opened it
  void OnKeysArrived();

  void OnBetChanged();
  void ShowKeyQualification();
  void ShowChallengeLock();
  bool IsBetTooLow() const;

  void OnChallengesUpdated();
  // Takes the general record type of the push; anything but a MiniGameTask, null included, is
  // logged and dropped.
  void OnTaskProgress(std::shared_ptr<convertableObjects> push);
  void UpdateWidgetData(const Data::MiniGameTask& task);

  void OnClickedExpand();
  void ExpandForAWhile();
  void CloseWidgetAfterDelay(double seconds);
  // Flips whichever state it finds, so a caller that wants a certain one has to check
  // _isWidgetExpanded first.
  void ToggleWidgetActiveState();

  Ref<VoraButton> expandWidgetBtn, openMiniGameBtn;
  Ref<Animator> receivedKeysEffectAnimator, widgetAnimator, _animator;
  Ref<FadeGroup> expandedPanel;
  Ref<Object> _raiseYourBetLockLabel, _progressionObject;
  Ref<UiProgressFillAmount> widgetProgressFillAmount;
  Ref<RaiseYourBet> raiseYourBet;
  Ref<Text> _scrollBarText, _challengeText, _dartsAmount;
  Ref<Image> _challengesFill, _prizeImage, _widgetBGImage, _widgetLockImage;
  SoundControlPtr _clickShootSound, _receiveKeySound;

  // Empty until the first InitSetup, which uses it to tell whether the handlers are already in
  // place.
  Ref<MiniGameWidgetsManager> _miniGameWidgetsManager;
  bool _isWidgetExpanded = false;
  // Progress at the last push that came while the panel was closed; NeedToOpenWidget weighs the
  // next push against it.
  double _lastActiveTaskPercent = 0;
  Shared<Data::MiniGameTask> _oldTask;  // the one that was shown last
  // Held so that a pending close or hiding can be cancelled before a newer one is started.
  Job _timedCloseWidgetJob, _keysEffectEnd;

  BOOST_DESCRIBE_CLASS(MiniGameWidgetSlot, (MiniGameWidget), (), (),
                       (expandWidgetBtn, openMiniGameBtn, receivedKeysEffectAnimator, widgetAnimator, _animator,
                        expandedPanel, _raiseYourBetLockLabel, _progressionObject, widgetProgressFillAmount,
                        _scrollBarText, _challengeText, _dartsAmount, _challengesFill, _prizeImage, _widgetBGImage,
                        _widgetLockImage, raiseYourBet, _clickShootSound, _receiveKeySound))
};

}  // namespace Features::MiniGame

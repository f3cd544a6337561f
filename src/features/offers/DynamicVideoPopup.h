// A video that the server's design names, shown so many times for each address. Its two buttons come after so much
// playing time.
#pragma once

#include "core/BasicCommand.h"
#include "records/offers/OfferRecords.h"
#include "ui/PopupBase.h"
#include "ui/widgets/VideoPlayerExtension.h"

// Does nothing when there is no design or the video is not due, so callers need not check first.
class OpenDynamicVideoPopupCommand : public BasicCommand<> {
 public:
  // Reads the stored count and changes nothing.
  static bool ShouldShowDynamicVideo(const objectLogic::DynamicVideoPopupFeatureDesign& design);

 private:
  void InternalExecute() override;
};

class DynamicVideoPopup : public PopupBase {
 public:
  using DynamicVideoPopupData = objectLogic::DynamicVideoPopupFeatureDesign;

  void initPopup(const AnyData& data) override;
  void PlayVideo();
  void PauseVideo();
  void ToggleSound();
  void ToggleClickRevealUI();

 private:
  void OnFrame() override;
  // Adds one viewing for the address and replaces the address stored before.
  void OnRemoved() override;
  void OnVideoIsPrepared();
  void OnVideoIsFinished();
  void ShowOnly(const Ref<Button>& control);  // of play, pause and replay
  // Runs the design's action, if it has one, after the press animation and the outro.
  void OnActionButton();

  Ref<Animator> _popupAnimator, _revealUIAnimator;
  Ref<Button> _closeButton, _actionButton, _playButton, _replayButton, _pauseButton;
  Ref<VideoPlayerExtension> _videoPlayerExtension;
  Ref<VideoPlayer> _videoPlayer;
  Ref<FadeGroup> _videoScreenCanvas;
  Ref<Object> _loader, _SoundOnIcon, _SoundOffIcon;
  Ref<Text> _actionButtonText, _timerText;

  // Stays null when initPopup is given data of another type, and OnRemoved then counts nothing.
  std::shared_ptr<DynamicVideoPopupData> _popupData;
  Job _wayOut;  // of a video that never comes
  // The controls start revealed, so the first toggle sends "Unreveal".
  bool _shouldMuteSound = false, _shouldRevealUI = true;
  // Boost.Describe knows just the members listed here, in groups for bases, public, protected and
  // private ones. A member that is renamed or has to be found by name needs its entry changed here
  // too.
  BOOST_DESCRIBE_CLASS(DynamicVideoPopup, (PopupBase), (PlayVideo, PauseVideo, ToggleSound, ToggleClickRevealUI), (),
                       (_popupAnimator, _revealUIAnimator, _closeButton, _actionButton, _playButton, _replayButton,
                        _pauseButton, _videoPlayerExtension, _videoPlayer, _videoScreenCanvas, _loader, _SoundOnIcon,
                        _SoundOffIcon, _actionButtonText, _timerText, OnActionButton))
};

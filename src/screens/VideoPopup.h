// Plays one video, in silence but for its own sound.
#pragma once

#include "engine/drawing/Graphic.h"
#include "sound/SoundControl.h"
#include "ui/PopupBase.h"
#include "ui/widgets/VideoPlayerExtension.h"
#include "ui/widgets/VoraButton.h"

class VideoPopup : public PopupBase {
 public:
  struct VideoPopupData {
    std::string Url;
    std::string Clip;  // one that ships with the game; wins over the address
  };

  void initPopup(const AnyData& data) override;
  void ClosePopup() override { DestroyPopup(); }

 protected:
  void OnRemoved() override;

 private:
  void Start(const VideoPopupData& video);
  void OnPrepared();
  void OnFinished();
  void OnConfirm();

  Ref<Button> _closeBtn;
  Ref<VoraButton> _confirmButton;  // may be absent
  Ref<VideoPlayerExtension> _videoPlayerExtension;
  Ref<FadeGroup> _videoScreenCanvas;  // unseen until the video is ready
  Ref<Object> _loader;
  SoundControlPtr _emptyMusic = std::make_shared<SoundControl>(
      SoundControl{.name = "video_empty_music", .isMusic = true, .AudioType = EAudioType::Music});
  BOOST_DESCRIBE_CLASS(VideoPopup, (PopupBase), (), (),
                       (_closeBtn, _confirmButton, _videoPlayerExtension, _videoScreenCanvas, _loader))
};

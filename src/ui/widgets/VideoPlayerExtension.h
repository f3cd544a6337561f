// Prepares the video on its object and tells when it can play and when it has ended. It rests while another page, which
// has a sound of its own, lies over it.
#pragma once

#include "core/Names.h"
#include "engine/platform/VideoPlayer.h"

namespace Vora::Scripts::Helper {

class VideoPlayerExtension : public Component {
 public:
  Event<> OnVideoIsPrepared, OnVideoIsFinished, OnVideoIsMissing;

  void Init(const std::string& clipOrAddress);
  void PlayVideo();

 private:
  void RestWhileCovered();

  Ref<VideoPlayer> _videoController;
  bool _rests = false;
  BOOST_DESCRIBE_CLASS(VideoPlayerExtension, (Component), (Init, PlayVideo), (), ())
};

}  // namespace Vora::Scripts::Helper

using Vora::Scripts::Helper::VideoPlayerExtension;

// Prepares the video on its object and tells when it can play and when it has ended.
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
  Ref<VideoPlayer> _videoController;
  BOOST_DESCRIBE_CLASS(VideoPlayerExtension, (Component), (Init, PlayVideo), (), ())
};

}  // namespace Vora::Scripts::Helper

using Vora::Scripts::Helper::VideoPlayerExtension;

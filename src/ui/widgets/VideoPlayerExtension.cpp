#include "ui/widgets/VideoPlayerExtension.h"

#include "engine/content/Describe.h"

namespace Vora::Scripts::Helper {

REGISTER_COMPONENT(VideoPlayerExtension);

void VideoPlayerExtension::Init(const std::string& clipOrAddress) {
  _videoController = Get<VideoPlayer>();
  _videoController->OnPrepared.Add(this, [this] { OnVideoIsPrepared(); });
  _videoController->OnFinished.Add(this, [this] { OnVideoIsFinished(); });
  _videoController->address = clipOrAddress;
  _videoController->Prepare();
}

void VideoPlayerExtension::PlayVideo() {
  if (_videoController) _videoController->Play();
}

}  // namespace Vora::Scripts::Helper

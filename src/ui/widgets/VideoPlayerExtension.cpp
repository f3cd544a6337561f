#include "ui/widgets/VideoPlayerExtension.h"

#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/network/WebAddress.h"
#include "network/FetchFile.h"

namespace Vora::Scripts::Helper {

REGISTER_COMPONENT(VideoPlayerExtension);

void VideoPlayerExtension::Init(const std::string& clipOrAddress) {
  _videoController = Get<VideoPlayer>();
  _videoController->OnPrepared.Add(this, [this] { OnVideoIsPrepared(); });
  _videoController->OnFinished.Add(this, [this] { OnVideoIsFinished(); });
  if (auto still = Resources::Find<Sprite>(clipOrAddress)) return _videoController->PrepareStill(still);
  auto take = [this](const HttpAnswer& answer) {
    if (answer.status != 200) return Console::Error("A video did not come: {}", answer.problem);
    _videoController->PrepareFilm(answer.body);
  };
  if (WebAddress::Parse(clipOrAddress)) FetchFile(clipOrAddress, {this, take});
}

void VideoPlayerExtension::PlayVideo() {
  if (_videoController) _videoController->Play();
}

}  // namespace Vora::Scripts::Helper

/*
 * Init passes the player's events on, starts a check for covering pages every 0.2 seconds and
 * prepares a film from the content or from an address. It doesn't start the film: PlayVideo does,
 * once a listener has heard that it is prepared.
 */
#include "ui/widgets/VideoPlayerExtension.h"

#include "engine/content/Describe.h"
#include "engine/network/WebAddress.h"
#include "engine/widgets/Input.h"
#include "network/FetchFile.h"
#include "ui/PopupBase.h"

namespace Vora::Scripts::Helper {

REGISTER_COMPONENT(VideoPlayerExtension);

void VideoPlayerExtension::Init(const std::string& clipOrAddress) {
  _videoController = Get<VideoPlayer>();
  // Listeners are in place before the preparing begins, since a failure can be told during that
  // very call.
  _videoController->OnPrepared.Add(this, [this] { OnVideoIsPrepared(); });
  _videoController->OnFinished.Add(this, [this] { OnVideoIsFinished(); });
  _videoController->OnFailed.Add(this, [this] { OnVideoIsMissing(); });
  Every({.every = 0.2}, this, {this, &VideoPlayerExtension::RestWhileCovered});
  // A clip of the content goes first. A name that is neither a clip nor an address goes to the
  // player too, without a fetch.
  if (VideoPlayer::HasClip(clipOrAddress) || !WebAddress::Parse(clipOrAddress))
    return _videoController->PrepareClip(clipOrAddress);
  FetchFile(clipOrAddress, {this, [this](const HttpAnswer& answer) {
                              answer.status == 200 ? _videoController->PrepareFilm(answer.body)
                                                   : _videoController->Fail("did not come: " + answer.problem);
                            }});
}

void VideoPlayerExtension::PlayVideo() {
  if (_videoController) _videoController->Play();
}

void VideoPlayerExtension::RestWhileCovered() {
  // The middle of the screen decides: a page that leaves it free doesn't count as covering, nor
  // does the page that holds this video.
  auto onTop = Input::ObjectAt(Screen::Size() / 2);
  auto page = onTop ? onTop->GetInParents<PopupBase>() : Ref<PopupBase>();
  bool isCovered = page && page != GetInParents<PopupBase>();
  if (isCovered && _videoController->IsPlaying()) {
    _videoController->Pause();
    _rests = true;
  } else if (!isCovered && std::exchange(_rests, false)) {
    _videoController->Play();
  }
}

}  // namespace Vora::Scripts::Helper

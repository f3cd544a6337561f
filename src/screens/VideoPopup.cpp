/*
 * Prepares a video behind a loader, shows and plays it once it is ready, and offers the confirm
 * button when it has ended. The events of the player extension drive these steps, and leaving goes
 * through DestroyPopup.
 */
#include "screens/VideoPopup.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "screens/ConnectionPopups.h"
#include "sound/VoraSoundManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(VideoPopup);

void VideoPopup::initPopup(const AnyData& data) {
  try {
    auto video = data.As<VideoPopupData>();
    // One source is enough; with neither there is nothing to play.
    if (!video || (video->Clip.empty() && video->Url.empty())) return DestroyPopup();
    Start(*video);
  } catch (const std::exception& error) {
    log::Error(error);
    DestroyPopup();
  }
}

void VideoPopup::Start(const VideoPopupData& video) {
  if (_confirmButton) {
    _confirmButton->GetObject().SetActive(false);
    _confirmButton->OnPress.RemoveAll();
    _confirmButton->OnPress.Add(this, &VideoPopup::OnConfirm);
  }
  // The close button works from the start, unlike the confirm button, which waits for the end of
  // the video.
  _closeBtn->OnPress.RemoveAll();
  _closeBtn->OnPress.Add(this, &VideoPopup::OnExit);
  _videoScreenCanvas->SetAlpha(0);
  _loader->SetActive(true);
  // The listeners are added before Init, so that an event it might raise at once isn't missed.
  _videoPlayerExtension->OnVideoIsPrepared.Add(this, &VideoPopup::OnPrepared);
  _videoPlayerExtension->OnVideoIsFinished.Add(this, &VideoPopup::OnFinished);
  _videoPlayerExtension->OnVideoIsMissing.Add(this, [this] { UIlogic::CloseRefused(*this); });
  _videoPlayerExtension->Init(video.Clip.empty() ? video.Url : video.Clip);
}

void VideoPopup::OnPrepared() {
  log::logMsg(LogLevel::Log, "<color=olive>Video</color> Is Prepared");
  _videoScreenCanvas->SetAlpha(1);
  _loader->SetActive(false);
  // The same _emptyMusic object is handed back in OnRemoved to stop it.
  if (VoraSoundManager::Instance) VoraSoundManager::Instance->PlayMusicClip(_emptyMusic);
  _videoPlayerExtension->PlayVideo();
}

void VideoPopup::OnFinished() {
  if (_confirmButton) _confirmButton->GetObject().SetActive(true);
}

void VideoPopup::OnConfirm() {
  // A second tap during the press animation would otherwise start another ending.
  _confirmButton->SetInteractable(false);
  After(Utils::DoPressAnimation(_confirmButton), this, {this, [this] { DestroyPopup(); }});
}

// The music that the video silenced comes back.
void VideoPopup::OnRemoved() {
  if (VoraSoundManager::Instance) VoraSoundManager::Instance->StopMusicClip(_emptyMusic);
}

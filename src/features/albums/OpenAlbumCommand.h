// Opens the album once all is there: its screens, the stamps' pictures, the same for glossy collections, and the
// server's answer. When one of them fails, nothing opens.
#pragma once

#include "core/BasicCommand.h"
#include "engine/motion/Job.h"
#include "features/albums/StampsAlbumController.h"
#include "kit/OpenPopupCommand.h"
#include "ui/Popup.h"

class OpenAlbumCommand : public OpenPopupCommand<OpenAlbumCommand> {
 public:
  static inline Event<AlbumPtr> OnReceivedStampsAlbumResponseEvent;

  OpenAlbumCommand& WithAlbumData(AnyData data) { return Set(_albumData, std::move(data)); }
  OpenAlbumCommand& WithWait(Wait wait) { return Set(_wait, wait); }
  OpenAlbumCommand& WithPopupOpenState(SHOW_POPUP_STATE state) { return WithShowPopupState(state); }
  OpenAlbumCommand& WithWildGenieCallback(Action<> onQueued) { return WithOnOpened(std::move(onQueued)); }

 private:
  void InternalExecute() override;
  void HandOver(const PopupPtr& request) override;
  void OnOpened() override { OnReceivedStampsAlbumResponseEvent(_album); }
  Job FetchAlbum();
  void OnJobError();

  Wait _wait = Wait::AfterTap;
  AnyData _albumData;  // none: the answer
  AlbumPtr _album;
};

// Plays the video that explains the album: the clip given, else the address, else the clip of the album's package.
class OpenAlbumVideoCommand : public JobCommand {
 public:
  static constexpr const char* CLIP = "Video";

  OpenAlbumVideoCommand& WithVideoClip(std::string clip) { return _clip = std::move(clip), *this; }
  OpenAlbumVideoCommand& WithVideoURL(std::string address) { return _videoURL = std::move(address), *this; }

  static void FindClip(Action<> onFound);  // in the package; nobody is told when it has none

 private:
  Job InternalExecute() override;
  void Show();

  std::string _clip, _videoURL;
};

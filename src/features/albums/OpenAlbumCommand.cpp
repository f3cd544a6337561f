/*
 * Gathers what the album screen needs and opens it when the last part has come. InternalExecute
 * asks for the template, then starts the server request and the picture loads side by side;
 * Job::WhenAll joins them, Provide hands over the data, and a failed part leads to OnJobError.
 * HandOver adds a late check for an album that is still queued. The video command is separate and
 * opens a popup for a clip or an address.
 */
#include "features/albums/OpenAlbumCommand.h"

#include "core/OfLogin.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/platform/VideoPlayer.h"
#include "features/albums/AlbumHelp.h"
#include "features/albums/StampCollectionService.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "screens/VideoPopup.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "ui/PopupManager.h"

using enum AssetBundleControllerType;

namespace {

// The page's template fills the frame in which it is tapped for, and each package of stamps fills another.
Job InNextFrame(std::function<Job()> begin) {
  // Stands in for a job that doesn't exist yet: the caller gets it at once, and 0.01 seconds later
  // the real one begins and decides how this one ends.
  Job whole = Job::Make();
  After(0.01, nullptr, [=] {
    Job begun = begin();
    begun.OnComplete([=] { Job(whole).Complete(); });
    begun.OnKill([=] { Job(whole).Kill(); });
    // The job was dead before the handlers were attached, so its end is passed on by hand;
    // otherwise the whole could wait for ever.
    if (!begun.IsPending() && !begun.IsDone()) Job(whole).Kill();
  });
  return whole;
}

Job LoadStamps() {
  return StampCollectionService::Instance().LoadStamps(STAMPS);
}

Job LoadGlossyStamps() {
  return Job::WhenAll({ReferencerProvider::ManagerAssetsBundle()->GetBundleJob(STAMP_ALBUM_GLOSSY),
                       StampCollectionService::Instance().LoadStamps(STAMPS_GLOSSY)});
}

}  // namespace

void OpenAlbumCommand::InternalExecute() {
  auto request = AlbumHelp::Request(StampsAlbumController::ALBUM_POPUP)->WithBundleType(STAMP_ALBUM_BASE);
  if (!OpenWhenProvided({.package = STAMP_ALBUM_BASE,
                         .templateName = "StampAlbum_MainScreen",
                         .request = request,
                         .wait = _wait,
                         .failureTexts = {Format("Could not find \"StampAlbum_MainScreen\" prefab in {0}",
                                                 NameOf(STAMP_ALBUM_BASE))}}))
    return;

  std::vector<Job> parts{FetchAlbum(), InNextFrame(&LoadStamps)};
  // The glossy pictures wait two such steps and the regular ones one, so the two loads don't begin
  // together.
  if (GameState::user->isStickyCollectionsActive)
    parts.push_back(InNextFrame([] { return InNextFrame(&LoadGlossyStamps); }));

  Job all = Job::WhenAll(parts);
  // A part may have failed at once, before there was a handler to hear of it.
  if (!all.IsPending() && !all.IsDone()) return OnJobError();
  all.OnKill({this, &OpenAlbumCommand::OnJobError});
  all.OnComplete({this, [this] { Provide(_albumData ? _albumData : AnyData(_album)); }});
}

Job OpenAlbumCommand::FetchAlbum() {
  Job fetching = Job::Make();
  StampsAlbumController::instance->GetAlbumDataResponse({this, [this, fetching](AlbumPtr album) {
                                                           _album = album;
                                                           // Null is how a failed request arrives; killing this
                                                           // job brings down the whole that waits for it.
                                                           album ? Job(fetching).Complete() : Job(fetching).Kill();
                                                         }});
  return fetching;
}

// A genie or an envelope that leads here has asked the screen below it to close. Where that has to be finished first,
// the album comes over it.
void OpenAlbumCommand::HandOver(const PopupPtr& request) {
  PopupOpener::HandOver(request);
  if (_showPopupState != SHOW_POPUP_STATE::ADD_AND_SHOW_NEXT) return;
  After(1, nullptr,
        {PresentLogin::Get(), [request] {
           if (!PopupManager::currentShownPopup) return;
           // Its pages would wait behind these.
           for (auto* prize : {StampsAlbumController::ENVELOPE_POPUP, "WILD_GENIE_POPUP", "LUCKY_CLAW_POPUP"})
             if (PopupManager::IsPopupDisplaying(prize)) return;
           // No longer queued: it was opened or dropped within that second, and forcing it now
           // would bring it back.
           if (PopupManager::CheckForPopupInQueueCountByName(request->PopupName) == 0) return;
           // Out of the queues first, or its turn would come again after it was forced open.
           PopupManager::RemoveFromQueues(request);
           PopupManager::ForceOpenPopup(request);
         }});
}

void OpenAlbumCommand::OnJobError() {
  log::Error("{0} - failed to open album {1}", "OpenAlbumCommand",
             _album ? "Failed to download bundle" : "Error getting response object, or a bundle");
  Fail();
}

// ---- The video

void OpenAlbumVideoCommand::FindClip(Action<> onFound) {
  ReferencerProvider::ManagerAssetsBundle()->GetBundleByType(STAMP_ALBUM_BASE, [onFound](AssetPackagePtr package) {
    if (package && package->OpenForAssets() && VideoPlayer::HasClip(CLIP)) onFound();
  });
}

Job OpenAlbumVideoCommand::InternalExecute() {
  // With neither clip nor address the package has to be asked first, and Show runs from FindClip's
  // answer.
  if (_clip.empty() && _videoURL.empty()) {
    _clip = CLIP;
    FindClip({this, &OpenAlbumVideoCommand::Show});
  } else {
    Show();
  }
  return _job;
}

void OpenAlbumVideoCommand::Show() {
  PopupManager::OpenPopup(Popup::New()
                              ->WithPopupType(PopupType::PopupCanvas)
                              ->WithData(VideoPopup::VideoPopupData{.Url = _videoURL, .Clip = _clip})
                              ->WithPrefabResourcePath("Prefab/popups/VideoPopup"));
  // Done once the popup is asked for, not when the video ends.
  _job.Complete();
}

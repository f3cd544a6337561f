/*
 * Leads from the album's main screen to the ranking popup. The container follows the screen's
 * events: it shows or hides itself, sets up the download sign and ignores presses once the album
 * is closing. A press runs the command, which arranges the popup first and then asks for the
 * ranking that fills it.
 */
#include "features/albums/master/StampsMasterButtonContainer.h"

#include "engine/content/Describe.h"
#include "engine/motion/Job.h"
#include "features/albums/AlbumHelp.h"
#include "features/albums/master/CommunicationManager.h"
#include "features/albums/screens/StampAlbumMainScreen.h"
#include "kit/DownloadSign.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/albums/RankingRecords.h"
#include "ui/Popup.h"
#include "ui/Utils.h"

namespace StampsMaster {

REGISTER_COMPONENT(StampsMasterButtonContainer);

constexpr auto Bundle = AssetBundleControllerType::STAMPS_MASTER;

void OpenStampsMasterPopupCommand::InternalExecute() {
  if (!GameState::user->isAlbumRankingAvailable) return;
  _showPopupState = SHOW_POPUP_STATE::OPEN_IMMEDIATELY;
  // This comes before the request, so that the command is ready when the answer calls Provide or
  // Fail. If it returns false, no ranking is asked for.
  if (!OpenWhenProvided(
          {.package = Bundle,
           .templateName = STAMPS_MASTER_POPUP_NAME,
           .request = AlbumHelp::Request("STAMPS_MASTER")->WithBundleType(Bundle),
           .wait = Wait::AfterTap,
           .failureTexts = {Format("{0} Error couldn't find object named {1} in AssetBundle {2} !",
                                   "OpenStampsMasterPopupCommand", STAMPS_MASTER_POPUP_NAME, NameOf(Bundle))}}))
    return;
  CommunicationManager::Instance().RequestStampsMasterData(
      {this, [this](std::shared_ptr<objectLogic::AlbumRankingData> ranking) { ranking ? Provide(ranking) : Fail(); }});
}

void StampsMasterButtonContainer::OnCreated() {
  // Without a user the button starts hidden.
  _stampMastersButton->GetObject().SetActive(GameState::user && GameState::user->isAlbumRankingAvailable);
  _stampMastersButton->OnPress.Add(this, &StampsMasterButtonContainer::OnClick);
  StampAlbumMainScreen::OnCloseAlbumEvent.Add(this, [this] { _isClosing = true; });
  StampAlbumMainScreen::OnToggleAlbumRankingEvent.Add(this, [this](bool isAvailable) {
    GetObject().SetActive(isAvailable);
    // The sign is made the first time the ranking is available and then kept, so repeated events
    // don't add another.
    if (isAvailable && !_downloadObject)
      _downloadObject = DownloadSign::On(_stampMastersButton->GetObject(), {Bundle}, 0.5f);
  });
}

void StampsMasterButtonContainer::OnClick() {
  // If the sign reports the bundle as not stored, this press opens nothing, and the player has to
  // press again later. Without a sign the press goes straight on.
  if (_isClosing || (_downloadObject && !_downloadObject->IsStoredElseFetch())) return;
  After(Utils::DoPressAnimation(_stampMastersButton), this, [] { New<OpenStampsMasterPopupCommand>()->Execute(); });
}

}  // namespace StampsMaster

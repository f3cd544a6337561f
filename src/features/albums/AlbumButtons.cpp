/*
 * Guards the way into the album behind its downloads. Once the album is unlocked, the lobby button
 * carries a download sign, and a click passes on to the base class, the analytics event and
 * OpenAlbum only if that sign reports its bundles as stored. The side button just shows or hides a
 * badge and sets its text.
 */
#include "features/albums/AlbumButtons.h"

#include "core/StartState.h"
#include "engine/content/Describe.h"
#include "features/albums/StampsAlbumController.h"
#include "kit/DownloadSign.h"
#include "player/analytics/ClientEventManager.h"
#include "player/analytics/ClientEvents.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"

namespace Lobby::Footer {

REGISTER_COMPONENT(LobbyAlbumBtn);

void LobbyAlbumBtn::OnStart() {
  LobbyDynamicButtonBase::OnStart();
  // The sign depends on the album being unlocked at the moment of the call, so the attempt below
  // is repeated when login completes.
  StartState::OnUserLoginComplete.AddListener({this, &LobbyAlbumBtn::ShowDownloadSign});
  ShowDownloadSign();
}

// The album may have been fetched before the design said whether the button has a badge and a countdown.
void LobbyAlbumBtn::BindData(const Shared<objectLogic::DynamicButtonData>& entry) {
  LobbyDynamicButtonBase::BindData(entry);
  StampsAlbumController::instance->UpdateLobbyButton();
}

void LobbyAlbumBtn::ShowDownloadSign() {
  if (!StampsAlbumController::instance->IsUnlocked()) return;
  _downloadObject =
      DownloadSign::On(btn->GetObject(), GameUtils::GetAssetBundlesByActionType(BtnActionType::OPEN_ALBUM));
}

void LobbyAlbumBtn::OnButtonClicked() {
  if (!_downloadObject) ShowDownloadSign();
  // A click stopped here sends no event and opens nothing. With no sign, as while the album is
  // locked, the click goes through.
  if (_downloadObject && !_downloadObject->IsStoredElseFetch()) return;
  LobbyDynamicButtonBase::OnButtonClicked();
  ClientEventManager::SendEvent(ClientEvents::OPEN_STAMPS_ALBUM_LOBBY,
                                AnalyticType::Attribution | AnalyticType::AnalyticsService);
  StampsAlbumController::instance->OpenAlbum();
}

void LobbyAlbumBtn::ToggleGoldenRoundRibbon(bool state) {
  if (!_goldenRoundRibbonObject) _goldenRoundRibbonObject = GetObject().Find("goldenRound");
  _goldenRoundRibbonObject->SetActive(state);
}

}  // namespace Lobby::Footer

REGISTER_COMPONENT(StampAlbumSideButton);

void StampAlbumSideButton::ToggleNotification(bool active, const std::string& text) {
  notificationObject->SetActive(active);
  notificationText->Set(text);
}

/*
 * Builds the ranking popup from a single AlbumRankingData. The rows are made first, because the
 * podium reads its names and pictures back from the foremost ones. Other players' pictures may
 * arrive later, and an event shared by the rows then fills the podium again. The table of points
 * is a separate copy, made on request from the same data, and it destroys itself after its outro.
 */
#include "features/albums/master/StampsMasterPopup.h"

#include "core/NumberText.h"
#include "core/log.h"
#include "engine/basics/DateTime.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Job.h"
#include "features/albums/AlbumHelp.h"
#include "kit/OnePress.h"
#include "kit/PinnedRow.h"
#include "player/prizes/ProfileButton.h"
#include "player/prizes/ProfileSpriteService.h"
#include "ui/Utils.h"

namespace StampsMaster {

REGISTER_COMPONENT(LeaderboardUserViewController);
REGISTER_COMPONENT(StampsMasterInfoPopup);
REGISTER_COMPONENT(StampsMasterPopup);

// ---- A row

void LeaderboardUserViewController::SetUserPanel(const objectLogic::PlayerRankingData& player,
                                                 const SpritePtr& ownBackground) {
  // A rank of -1 means none and shows a dash. Rank 7 shows as #7 with a smaller number sign.
  _playerRankText->Set(player.playerRank == -1 ? "-" : Format("<size=80%>#<size=100%>{0}", player.playerRank));
  _playerNameText->Set(player.name);
  // 999,998 is still written out in full; from 999,999 on the number goes through
  // ToNumberFormatted.
  _crownsAmountText->Set(player.pointsReward < 999'999 ? ToText(player.pointsReward, "N0")
                                                       : Utils::ToNumberFormatted(player.pointsReward, 2));
  // The player's own picture is taken from the profile button and raises no event. The podium
  // still gets it, since ShowPodium first runs after the rows are filled.
  if (player.isCurrentPlayer) {
    _backgroundPanelImage->SetSprite(ownBackground);
    if (ProfileButton::Instance) _avatarImage->SetSprite(ProfileButton::Instance->GetUserSprite());
    return;
  }
  ProfileSpriteService::Instance().GetSprite(player.img, {this, [this](const SpritePtr& face) {
                                                            // Without a face the row keeps the picture it has,
                                                            // and the event is raised all the same.
                                                            if (face) _avatarImage->SetSprite(face);
                                                            AvatarDownloadedEvent();
                                                          }});
}

// ---- The ranking

void StampsMasterPopup::initPopup(const AnyData& data) {
  _albumRankingsData = data.As<objectLogic::AlbumRankingData>();
  if (!_albumRankingsData) return DestroyPopup();
  ShowLastUpdate();
  ShowRows();
  ShowPodium();
  // A picture that came while the rows were being made is covered by the direct call above; the
  // event takes care of later ones.
  LeaderboardUserViewController::AvatarDownloadedEvent.Add(this, &StampsMasterPopup::ShowPodium);
  Get<Animator>()->SetTrigger(START);
}

void StampsMasterPopup::ShowLastUpdate() {
  // A date without a time zone mark is read as UTC, which is what the text tells the player.
  UtcTime update = _albumRankingsData->updateDate.Utc(DateTime::Unmarked::IsUtc);
  _lastServerUpdateText->Set(
      Format("<color=#FFFFFF>Last Update: <color=#FFEA89>{0}<color=#FFFFFF> at <color=#FFEA89>{1}<color=#FFFFFF> (UTC)",
             ToText(update, "D"), ToText(update, "hh:mm tt")));
}

void StampsMasterPopup::ShowRows() {
  Ref<Object> ownRow;
  for (auto& player : _albumRankingsData->albumRanking) {
    // The rows keep the order of albumRanking, and the podium takes the first of them as the best.
    auto row = _rankingObjectsList.emplace_back(Object::Copy(_userPanelPrefab, _leaderboardContainer));
    row->SetUserPanel(player, _localUserBackgroundSprite);
    // Only the first row marked as the player's own gets a pinned copy, so a second mark can't
    // leave a spare one behind.
    if (!player.isCurrentPlayer || ownRow) continue;
    ownRow = row->GetObject();
    _localPlayerTopView = Object::Copy(_userPanelPrefab, _localPlayerContainer);
    _localPlayerTopView->SetUserPanel(player, _localUserBackgroundSprite);
    _localPlayerTopView->GetPlace().SetLocalPosition({0, -260});
  }
  // A player who isn't in the ranking has no row and no copy, so there is nothing to pin.
  if (ownRow) _myScrollView->Get<PinnedRow>()->Pin(ownRow, _localPlayerTopView->GetObject());
}

void StampsMasterPopup::ShowPodium() {
  // The shorter list sets the limit: with two players and three places, the third place keeps its
  // designed look.
  for (size_t i = 0; i < std::min(_topPlayersView.size(), _rankingObjectsList.size()); ++i) {
    _topPlayersView[i].UserNameText->Set(_rankingObjectsList[i]->PlayerName());
    _topPlayersView[i].UserProfileImage->SetSprite(_rankingObjectsList[i]->Avatar());
  }
}

void StampsMasterPopup::OpenInfoPopup() {
  // While a copy is there, further presses don't open another over it.
  if (_instantiatedInfoPopup) return;
  _instantiatedInfoPopup = Object::Copy(_popupPrefab, GetObject());
  _instantiatedInfoPopup->ActivateInfoPopup(_albumRankingsData->albumRankingPayTable);
}

// ---- The table of points

void StampsMasterInfoPopup::ActivateInfoPopup(const Shared<objectLogic::AlbumRankingInfoPayTableData>& table) {
  // Without a table this copy removes itself, and the ranking behind it stays open.
  if (!table) {
    log::Error("StampsMasterInfoPopup: Error opening information popup!");
    return GetObject().Destroy();
  }
  _pointsToCompleteCollection->Set(Format("x{0:N0}", table->pointsToCompleteCollection));
  _pointsToCompleteAlbum->Set(Format("x{0:N0}", table->pointsToCompleteAlbum));
  AlbumHelp::WriteByStampType(_stampLabels, table->pointsByStampType);
  OnOnePress(_closeButton, this, {this, &StampsMasterInfoPopup::Close});
  _animator->SetTrigger("Start");
}

void StampsMasterInfoPopup::Close() {
  _animator->SetTrigger("End");
  // Destroying the object right away would cut off the outro.
  After(Utils::GetAnimationDuration(_animator, "Popup_ScaleUpWithRotation_Outro"), this,
        [this] { GetObject().Destroy(); });
}

}  // namespace StampsMaster

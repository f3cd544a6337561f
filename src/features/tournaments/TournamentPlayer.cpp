/*
 * Fills one row of the standings from a server entry, and empties and hides it so that it can be
 * used again. The id kept by SetPlayer decides whether the row is the player's own, which picks
 * the panel's sprite and the face, and lets a changed profile picture through. Emptying the row
 * clears that id, so it no longer follows the player's picture.
 */
#include "features/tournaments/TournamentPlayer.h"

#include "core/Extensions.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "features/tournaments/TournamentLooks.h"
#include "player/prizes/ProfileButton.h"
#include "records/tournaments/TournamentRecords.h"

REGISTER_COMPONENT(TournamentPlayer);

void TournamentPlayer::OnCreated() {
  ProfileButton::OnChangedProfileImage.Add(this, &TournamentPlayer::setLocalUserProfileImage);
}

void TournamentPlayer::SetPlayer(const objectLogic::TournamentPlayer& player, bool isWild) {
  GetObject().SetActive(true);
  // Must be set before IsLocalUser is asked below, or the row would be judged by its previous
  // holder.
  tournamentPlayerID = player.id;
  // Either value is enough: an entry with a score but no rank still shows its points.
  bool isRanked = player.rank != player.Unranked || player.score != player.Unranked;
  if (_scoreIcon) _scoreIcon->GetObject().SetActive(isRanked);
  PointsText->Set(isRanked ? StringExtensions::Short3Amount(player.score) + (isWild ? "" : "<size=70%> pts") : "");
  RankText->Set(isRanked ? "<size=65%># <size=100%>" + ToText(player.rank) : "\nWin to\nRank");
  UserPanelImage->SetSprite(IsLocalUser() ? LocalPlayerSprite : OtherPlyerSprite);
  TournamentLooks::ShowFace(PlayerImage, player.image, IsLocalUser());
}

void TournamentPlayer::resetPlayer() {
  GetObject().SetActive(false);
  tournamentPlayerID.clear();
  PlayerImage->SetSprite(EmptyPlayerImg);
}

float TournamentPlayer::ActivateRefreshAnimation() {
  auto animator = Get<Animator>();
  // The length of 0 tells the caller that no animation is running.
  if (!animator) {
    log::Error("TournamentPlayer Error in '" + Name() + "' object -> Animator Not Set In The Inspector");
    return 0;
  }
  animator->SetTrigger("Update");
  return animator->ClipLength("UserPanel_Update1");
}

bool TournamentPlayer::IsLocalUser() const {
  return tournamentPlayerID == TournamentLooks::OwnId();
}

void TournamentPlayer::setLocalUserProfileImage(const SpritePtr& picture) {
  if (IsLocalUser()) PlayerImage->SetSprite(picture);
}

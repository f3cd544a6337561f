/*
 * Shows a ranked player's name and place, and opens that player's profile through the
 * ProfileButton.
 */
#include "player/prizes/RanksBubble.h"

#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "player/prizes/ProfileButton.h"
#include "records/tournaments/RankUser.h"

REGISTER_COMPONENT(RanksBubble);

void RanksBubble::BindData(const objectLogic::RankUser& player, bool showsRank) {
  GetObject().SetActive(true);
  // Kept before the early return, so the profile opens for the right player even where no rank is
  // shown.
  _playerId = player.guid;
  if (!showsRank) return;
  PlayerName->Set(player.name);
  RankText->Set(Format("#{0}", player.rank));
}

void RanksBubble::OnShowProfile() {
  ProfileButton::Instance->OnProfileClick(_playerId, SHOW_POPUP_STATE::ADD_AND_SHOW_NEXT);
}

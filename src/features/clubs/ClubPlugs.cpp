// How the coin clubs and the platinum club join the game.
#include "features/clubs/BoughtClub.h"
#include "features/clubs/ClubCommands.h"
#include "features/clubs/PlatinumClubService.h"
#include "features/clubs/PlatinumCommands.h"
#include "kit/ActionWhile.h"
#include "player/balance/Neighbours.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/BtnActionType.h"
#include "selling/purchase/Neighbours.h"
#include "selling/sales/ServerPopups.h"
#include "slots/engine/Neighbours.h"
#include "slots/engine/Slot.h"

using namespace Vora::Clubs;

namespace {

void CheckForClubPopups() {
  WatchBoughtClub();
  // Null while no user is loaded, so the pointer is tested before its fields.
  auto state = PlatinumClubService::PlatinumClubData();
  if (state && state->IsMember() && state->isJoinedPlatinumClubNow)
    New<OpenPlatinumWelcomePopupCommand>()->With(state).Execute();
  // Run without a condition here because the command itself checks for membership and a ready
  // gift.
  New<CheckPlatinumDailyGiftCommand>()->Execute();
}

}  // namespace

// Only stores callbacks; nothing about the clubs is read or opened until one of them is called.
// Each call builds a fresh command, so no state passes from one notice to the next.
void PlugClubs() {
  neighbours::upgradeClubAfterSpin.Plug([](auto& notice) { New<UpgradeClubCommand>()->With(notice).Execute(); });
  // Differs from the spin hook only in its pop-up state, ADD_AND_SHOW.
  neighbours::upgradeClubAfterPurchase.Plug(
      [](auto& notice) { New<UpgradeClubCommand>()->With(notice).With(SHOW_POPUP_STATE::ADD_AND_SHOW).Execute(); });
  neighbours::checkClubMilestone.Plug(
      [](auto before, auto after) { New<CheckClubMilestoneCommand>()->With(before, after).Execute(); });

  neighbours::checkForPlatinumClubUpgrade.Plug([] { New<CheckForPlatinumClupUpgradeCommand>()->Execute(); });
  ServerPopups::SetLobbyStep(LobbyStep::PlatinumClub, CheckForClubPopups);
  SideButtonsManager::SetButton(SideButtonType::PlatinumClub, {.prefabPath = "Clubs/PlatinumSideButton"});
  auto isKnown = [] { return PlatinumClubService::PlatinumClubData() != nullptr; };
  SetActionWhile(isKnown, BtnActionType::OPEN_PLATINUM_CLUB, [] {
    // Fetched at the press and not captured when plugging, because UpdatePlatinumClub replaces the
    // whole record and a captured pointer would go on showing the old one.
    auto platinum = PlatinumClubService::PlatinumClubData();
    if (PlatinumClubService::IsInPlatinumClub())
      New<OpenPlatinumMainPopupCommand>()->With(platinum).Execute();
    else
      New<OpenPlatinumBenefitsPopupCommand>()->With(platinum).Execute();  // what it takes to join
  });
}

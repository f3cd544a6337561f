/*
 * Shows the ranking of the running season and, in a second popup, the results with their prizes.
 * The first popup reads its rows from the model and builds them through AddRow, which also fills a
 * pinned copy of the player's own row or team. Rows and results pass their prize lists to the same
 * prize view. The results popup instead gets its data through initPopup. Claiming first takes the
 * waiting reward out of the login data, then sends the command, and puts the reward back if a
 * failed claim proves to be still collectable.
 */
#include "features/teams/season/TeamsArenaPopup.h"

#include "features/teams/TeamsCommands.h"
#include "features/teams/TeamsModel.h"
#include "features/teams/TeamsService.h"
#include "kit/OnePress.h"
#include "kit/PinnedRow.h"
#include "kit/PlayerWaits.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "records/prizes/AvailablePrizes.h"
#include "screens/ConnectionPopups.h"

using namespace Teams;

REGISTER_COMPONENT(TeamsArenaPrizeItem);
REGISTER_COMPONENT(TeamsArenaPrizes);
REGISTER_COMPONENT(ArenaLeaderboardTeamMember);
REGISTER_COMPONENT(ArenaGlobalLeaderboardTeamPanel);
REGISTER_COMPONENT(TeamsArenaPopup);
REGISTER_COMPONENT(TeamsArenaResultsPopup);

namespace {

// Joins the lists in player order without merging equal prizes: two players with two prizes each
// give four entries.
Prizes GetAllTeamPlayersPrizesList(const CheckSeasonRewardResponseData& results) {
  Prizes all;
  for (auto& player : results.playersWithRewards) std::ranges::copy(player.availablePrizes, std::back_inserter(all));
  return all;
}

// For the player's own entry fill runs twice, on the list row and on the pinned one, so it must be
// repeatable. The rows object has to stand somewhere below a PinnedRow.
template <class Row>
void AddRow(const Ref<Object>& rows, const Ref<Row>& prefab, const Ref<Row>& pinned, bool isOwn, auto fill) {
  auto row = Object::Copy(prefab, rows);
  fill(*row);
  if (!isOwn) return;
  fill(*pinned);
  rows->GetInParents<PinnedRow>()->Pin(row->GetObject(), pinned->GetObject());
}

}  // namespace

// ---- Prizes and rows

void TeamsArenaPrizeItem::SetPrizeData(const Shared<objectLogic::AvailablePrizesData>& prize) {
  // Icon and amount are both optional, so a template may have just one of them. An amount of 5
  // reads "x5".
  if (_icon) _icon->SetSprite(AvailablePrizesUtils::GetAvailablePrizeSprite(prize));
  if (_amountText) _amountText->Set(Format("x{0}", prize->amountOfItems));
}

void TeamsArenaPrizes::Show(const Prizes& prizes) {
  // An empty list hides the whole view, so callers needn't check for it.
  GetObject().SetActive(!prizes.empty());
  _coinPrizeText->Set(ToText(AvailablePrizesUtils::GetTotalCoinsAmountInPrizes(prizes), "N0"));
  auto isCoins = [](auto& prize) {
    return prize->giftType == AvailablePrizes::COINS || prize->giftType == AvailablePrizes::COINSMULTI;
  };
  // Coins are skipped because the total above covers them. The limit counts the container's
  // children, not this call's copies, so the container should start empty: coins and five other
  // kinds then give three items.
  for (auto& prize : AvailablePrizesUtils::CreatePrizeSummarySortedListFromNormalList(prizes))
    if (!isCoins(prize) && _prizeContainer->ChildCount() < MAX_PRIZE_TYPES_DISPLAY_NUMBER)
      Object::Copy(_prizeItemTemplate, _prizeContainer)->SetPrizeData(prize);
}

void ArenaLeaderboardTeamMember::InitPlayerRankingData(const Player& row) {
  // The model is asked for a member only while the user is in a team. With no member found, the
  // row still appears, with an empty picture name and "Unknown User".
  auto* member = Model().IsUserInTeam() ? Model().GetTeamMemberData(row.userId) : nullptr;
  bool isOwn = row.userId == TeamsModel::UserId();
  ShowFace(_memberAvatarImage, row.userId, member ? member->img : "");
  _playerName->Set(member ? member->name : "Unknown User");
  // The player's own points come from the service instead of the ranking: if the row says 120 and
  // the service 150, 150 is shown. The rank still comes from the row.
  _playerPointsText->Set(ToText(isOwn ? Service().GetUserPoints() : row.points));
  _playerRankText->Set(ToText(row.rank));
  _ownMark->SetActive(isOwn);
  _prizes->Show(row.availablePrizes);
}

void ArenaGlobalLeaderboardTeamPanel::InitTeamRankingData(const TeamRankingData& row) {
  ShowLogo(_teamIcon, row.teamLogoId);
  _teamNameText->Set(row.teamId);
  _teamDiamondsAmountText->Set(ToText(row.points, "N0"));
  _teamRankText->Set(ToText(row.rank));
  // Compares addresses, so a null answer from the service marks no team.
  _ownMark->SetActive(&row == Service().GetUserTeamRankingData());
  _prizes->Show(row.availablePrizes);
}

// ---- The running season

void TeamsArenaPopup::initPopup(const AnyData&) {
  if (!_popupAnimator) return DestroyPopup();
  _backFromInfoButton->SetInteractable(false);
  CloseWithoutTeam(this);
  // Captures nothing, so the callback doesn't depend on the popup. It clears the flag that the
  // last line of this method sets.
  _countdown.RunToSeasonEnd("Teams Arena Popup Season Timer", _seasonTimeLeftTextDisplay,
                            [] { Service().SetHasOpenedArenaScreenAfterNewSeason(false); });
  // The text set in the layout serves as its own format, and the result replaces it, so the
  // placeholder can be filled just once per popup. A negative number is shown as 0.
  _rules->Set(Format(_rules->Value(), std::max(Service().GetPersonalPointsToQualify(), 0)));
  InitLeaderBoards();
  _popupAnimator->SetTrigger(START);
  Service().SetHasOpenedArenaScreenAfterNewSeason(true);
}

void TeamsArenaPopup::InitLeaderBoards() {
  auto ranking = Model().RankingData;
  // Without a ranking the lists stay empty, but the popup still opens.
  if (!ranking) return;
  for (auto& player : ranking->playersWithRewards)
    AddRow(_membersContainer, _memberRowTemplate, _ownMember, player.userId == TeamsModel::UserId(),
           [&](auto& row) { row.InitPlayerRankingData(player); });
  for (auto& team : ranking->topTeamsRanking)
    AddRow(_teamsContainer, _teamRowTemplate, _ownTeam, &team == Service().GetUserTeamRankingData(),
           [&](auto& row) { row.InitTeamRankingData(team); });
}

void TeamsArenaPopup::ToggleArenaTabs() {
  _isYourTeamTab = !_isYourTeamTab;
  ShowTab();
}

void TeamsArenaPopup::ShowTab() {
  _popupAnimator->SetTrigger(_isYourTeamTab ? YOUR_TEAM : GLOBAL_TEAMS);
}

// The two buttons are kept opposite, so one screen's button can't be pressed on the other. On the
// way back the tab's trigger follows "Back", which restores the tab that was chosen before.
void TeamsArenaPopup::ShowInfo(bool shows) {
  _infoButton->SetInteractable(!shows);
  _backFromInfoButton->SetInteractable(shows);
  _popupAnimator->SetTrigger(shows ? "Info" : "Back");
  if (!shows) ShowTab();
}

void TeamsArenaPopup::ClosePopup() {
  AfterPress(_closeButton, this, [this] { DestroyAfterOutro(_popupAnimator, "TeamArenaPopup_Outro"); });
}

// ---- Its results

void TeamsArenaResultsPopup::initPopup(const AnyData& data) {
  auto results = data.As<CheckSeasonRewardResponseData>();
  if (!results || !_popupAnimator) return DestroyPopup();
  Prizes own = results->availablePrizes, ofTeam = GetAllTeamPlayersPrizesList(*results);
  // With prizes for neither the player nor the team there is nothing to tell, so the popup goes
  // before it is filled.
  if (own.empty() && ofTeam.empty()) return DestroyPopup();

  _personalRankText->Set(Format(RANK_TEXT_FORMAT, results->playerRank));
  _personalPrizesActiveObject->Show(own);
  _noPersonalPrizesActiveObject->SetActive(own.empty());
  _teamRankText->Set(Format(RANK_TEXT_FORMAT, results->teamRank));
  _teamPrizesActiveObject->Show(ofTeam);
  _noTeamPrizesActiveObject->SetActive(ofTeam.empty());

  // Just the label differs: "OK" leads to ClaimSeasonEndRewards as well.
  _claimButtonText->Set(own.empty() ? OK_TEXT : CLAIM_TEXT);
  OnOnePress(_claimButton, this, [this] {
    DestroyAfterOutro(_popupAnimator, "Popup_ScaleUpWithRotation_Outro",
                      {this, &TeamsArenaResultsPopup::ClaimSeasonEndRewards});
  });
  _popupAnimator->SetTrigger(START);
}

// The prizes come as a push. What is being claimed isn't offered again, unless the server says that it still waits.
void TeamsArenaResultsPopup::ClaimSeasonEndRewards() {
  auto login = Model().TeamsLoginData;
  // Reads and empties the field in one step, before the command goes out, so the reward isn't on
  // offer while the claim is pending.
  auto claimed = login ? std::exchange(login->waitingSeasonReward, nullptr) : nullptr;
  // The popup is destroyed at the end of this method, so these handlers use copies of login,
  // claimed and wait. Touching a member here would capture this and outlive the popup. The copies
  // of wait last as long as the handlers holding them.
  auto seeWhetherPaid = [=, wait = PlayerWaits()] {
    auto offerLater = [=, wait = wait](std::shared_ptr<CheckSeasonRewardResponseData> results) {
      // If nothing is left to collect, the reward stays removed and the player is told nothing.
      if (!results->isPossibleToCollect) return;
      if (login) login->waitingSeasonReward = claimed;
      UIlogic::TellOfRefusal();
    };
    New<CheckSeasonRewardCommand>()->WithResponseHandler(offerLater).Execute();
  };
  New<CollectSeasonRewardCommand>()->WithErrorHandler(seeWhetherPaid).Execute();
  DestroyPopup();
}

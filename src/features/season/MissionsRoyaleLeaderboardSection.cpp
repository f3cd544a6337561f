/*
 * Fills the season's ranking tab. When the tab is enabled it shows the loader, switches between
 * the running and the ended container and asks the server until a ranking comes. That answer goes
 * through OnRankingDataReceived, which hides the loader and writes the update time, the rows and
 * the prize pool. Rows are copies of one prefab that are kept and refilled, and the player's own
 * entry gets a second copy that is handed to PinnedRow.
 */
#include "features/season/MissionsRoyaleLeaderboardSection.h"

#include "core/NumberText.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "features/season/MissionsRoyaleListener.h"
#include "features/season/MissionsRoyalePopup.h"
#include "kit/AskUntilAnswered.h"
#include "kit/PinnedRow.h"
#include "player/prizes/ProfileButton.h"
#include "player/prizes/ProfileSpriteService.h"

REGISTER_COMPONENT(MissionsRoyaleUserPanel);
REGISTER_COMPONENT(MissionsRoyaleLeaderboardSection);

// ---- One player

void MissionsRoyaleUserPanel::SetUserPanel(const objectLogic::PlayerRankingData& entry,
                                           const SpritePtr& ownBackground) {
  // A rank of -1 means there is none and shows as a dash, while rank 7 shows as a smaller "#"
  // followed by 7.
  PlayerRankText->Set(entry.playerRank == -1 ? "-" : "<size=80%>#<size=100%>" + std::to_string(entry.playerRank));
  PlayerNameText->Set(entry.name);
  SetAmountText(CrownsAmountText, entry.pointsReward);
  SetVoraCoins(entry.voraCoins);
  SetRewards(entry.availablePrizesData);
  BackgroundPanelImage->SetSprite(entry.isCurrentPlayer ? ownBackground : _usualBackground);
  // The player's own picture is taken from ProfileButton. While there is no such button, it is
  // loaded by entry.img like everybody else's.
  if (entry.isCurrentPlayer && ProfileButton::Instance)
    AvatarImage->SetSprite(ProfileButton::Instance->GetUserSprite());
  else
    ProfileSpriteService::Instance().Show(entry.img, AvatarImage);
}

void MissionsRoyaleUserPanel::SetAmountText(const Ref<Text>& label, std::int64_t amount) {
  // 999,998 is still written in full with "N0", and 999,999 is the first amount to go through
  // ToNumberFormatted.
  label->Set(amount > 999'998 ? Utils::ToNumberFormatted(amount, 2) : ToText(amount, "N0"));
}

void MissionsRoyaleUserPanel::SetVoraCoins(std::int64_t coins) {
  _prizesObject->SetActive(coins > 0);
  SetAmountText(_voraCoinsAmountText, coins);
}

void MissionsRoyaleUserPanel::SetRewards(const AvailablePrizesUtils::Prizes& prizes) {
  SeasonPrizes::ShowPictures(prizes, _rewardPrefab, _extraRewardsContainer, 0.6f);
}

// ---- All of them

// A season may end, and the next begin, before the player's eyes.
void MissionsRoyaleLeaderboardSection::OnStart() {
  MissionsRoyalePopup::OnUpdatedTiersData.Add(this, [this](const auto&) {
    // The container tells which state was drawn last. Comparing it with the season now keeps an
    // ordinary tiers update from starting another ranking request.
    bool isSeasonShown = _seasonRunningContainer->IsActive();
    if (GetObject().IsActiveInScene() && isSeasonShown != MissionsRoyaleListener::IsSeasonActive()) OnEnabled();
  });
}

void MissionsRoyaleLeaderboardSection::OnEnabled() {
  loaderGameObject->SetActive(true);
  _seasonRunningContainer->SetActive(MissionsRoyaleListener::IsSeasonActive());
  _seasonEndedContainer->SetActive(!MissionsRoyaleListener::IsSeasonActive());
  leaderboardScrollRect->SetVertical(1);
  AskUntilAnswered({this, [this](Action<> onFailed) {
                      MissionsRoyaleListener::Instance->RequestMissionsRoyaleRankingData(
                          {this, &MissionsRoyaleLeaderboardSection::OnRankingDataReceived}, onFailed);
                    }});
}

void MissionsRoyaleLeaderboardSection::OnRankingDataReceived(std::shared_ptr<objectLogic::SeasonRankingData> ranking) {
  loaderGameObject->SetActive(false);
  SetLastUpdatedText(ranking->updateDate);
  SetPlayersRanking(ranking->seasonRanking);
  SetPrizePoolText(ranking->seasonRanking);
}

void MissionsRoyaleLeaderboardSection::SetLastUpdatedText(const DateTime& date) {
  LastServerUpdateText->Set("<color=#FFFFFF>Last Update: <color=#FFEA89>" + ToText(date, "D") +
                            "<color=#FFFFFF> at <color=#FFEA89>" + ToText(date, "hh:mm tt") + "<color=#FFFFFF> (UTC)");
}

void MissionsRoyaleLeaderboardSection::SetPlayersRanking(const Entries& entries) {
  // The list only grows. After a ranking of 50, one of 30 refills rows 0 to 29 and switches off
  // rows 30 to 49.
  while (rankingObjectsList.size() < entries.size())
    rankingObjectsList.push_back(Object::Copy(UserPanel_PREFAB, leaderboardScrollRect->content));
  for (size_t i = 0; i < rankingObjectsList.size(); ++i)
    rankingObjectsList[i]->GetObject().SetActive(i < entries.size());
  // The pinned copy belongs to one ranking. If the player isn't in the new one, no old copy may
  // stay behind.
  if (localPlayerTopView) localPlayerTopView->GetObject().Destroy();

  for (size_t i = 0; i < entries.size(); ++i) {
    rankingObjectsList[i]->SetUserPanel(*entries[i], LocalUserBackgroundSprite);
    // Only the first entry marked as the current player gets the pinned copy.
    if (!entries[i]->isCurrentPlayer || localPlayerTopView) continue;
    localPlayerTopView = Object::Copy(UserPanel_PREFAB, LocalPlayerContainer);
    localPlayerTopView->SetUserPanel(*entries[i], LocalUserBackgroundSprite);
    leaderboardScrollRect->Get<PinnedRow>()->Pin(rankingObjectsList[i]->GetObject(), localPlayerTopView->GetObject());
  }
}

void MissionsRoyaleLeaderboardSection::SetPrizePoolText(const Entries& entries) {
  Decimal pool;
  for (auto& entry : entries) pool = pool + entry->voraCoins;
  // An empty ranking leaves the text blank instead of showing a pool of 0.
  _prizePoolText->Set(entries.empty() ? "" : ToText(pool, "N0"));
}

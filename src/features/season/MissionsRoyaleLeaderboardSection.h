// The season's ranking in the server's order, fetched each time its tab is shown.
#pragma once

#include "engine/content/Designed.h"
#include "engine/widgets/ScrollView.h"
#include "features/season/SeasonPrizes.h"
#include "records/player/PlayerRankingData.h"
#include "records/season/SeasonRecords.h"

// One panel draws one player's entry, and the section owns the panels: it copies them from a
// prefab, refills them with every ranking and keeps one more for the player's own place. The
// section's fields that are named in its BOOST_DESCRIBE_CLASS are used as given, while
// localPlayerTopView and rankingObjectsList are left out of it because the code fills them as
// rankings come.
class MissionsRoyaleUserPanel : public Designed {
 public:
  void SetUserPanel(const objectLogic::PlayerRankingData& entry, const SpritePtr& ownBackground);

 private:
  static void SetAmountText(const Ref<Text>& label, std::int64_t amount);
  void SetVoraCoins(std::int64_t coins);
  void SetRewards(const AvailablePrizesUtils::Prizes& prizes);

  Ref<Image> AvatarImage, BackgroundPanelImage;
  Ref<Text> PlayerRankText, PlayerNameText, CrownsAmountText, _voraCoinsAmountText;
  Ref<Object> _prizesObject, _extraRewardsContainer;
  Ref<PrizeCell> _rewardPrefab;
  // Rows are reused, so a row that was the player's own in the last ranking needs this to look
  // ordinary again.
  SpritePtr _usualBackground;

  BOOST_DESCRIBE_CLASS(MissionsRoyaleUserPanel, (Designed), (), (),
                       (AvatarImage, BackgroundPanelImage, PlayerRankText, PlayerNameText, CrownsAmountText,
                        _voraCoinsAmountText, _prizesObject, _extraRewardsContainer, _rewardPrefab, _usualBackground))
};

class MissionsRoyaleLeaderboardSection : public Designed {
 protected:
  void OnStart() override;
  void OnEnabled() override;

 private:
  using Entries = std::vector<Shared<objectLogic::PlayerRankingData>>;

  void OnRankingDataReceived(std::shared_ptr<objectLogic::SeasonRankingData> ranking);
  void SetLastUpdatedText(const DateTime& date);
  void SetPlayersRanking(const Entries& entries);
  void SetPrizePoolText(const Entries& entries);

  // Its object must carry a PinnedRow too, which SetPlayersRanking takes from it, and its content
  // is the parent of the rows.
  Ref<ScrollView> leaderboardScrollRect;
  Ref<Object> LocalPlayerContainer, _seasonEndedContainer, _seasonRunningContainer, loaderGameObject;
  Ref<Text> _prizePoolText, LastServerUpdateText;
  SpritePtr LocalUserBackgroundSprite;
  Ref<MissionsRoyaleUserPanel> UserPanel_PREFAB;

  Ref<MissionsRoyaleUserPanel> localPlayerTopView;  // shows while the player's own row is out of sight
  // Row i shows entry i of the last ranking, and rows past its end are inactive.
  std::vector<Ref<MissionsRoyaleUserPanel>> rankingObjectsList;

  BOOST_DESCRIBE_CLASS(MissionsRoyaleLeaderboardSection, (Designed), (), (),
                       (leaderboardScrollRect, LocalPlayerContainer, _seasonEndedContainer, _seasonRunningContainer,
                        loaderGameObject, _prizePoolText, LastServerUpdateText, LocalUserBackgroundSprite,
                        UserPanel_PREFAB))
};

// The rows of the league's rank board and point chart.
#pragma once

#include "engine/drawing/Graphic.h"
#include "engine/text/Text.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "records/league/LeagueRecords.h"

// One row of the rank board. SetUserPanel fills the standing and the face; the prizes need a call
// of their own, either SetPrizes or SetMainReward together with SetExtraRewards.
class LeagueOfStarsUserPanel : public Component {
 public:
  // For the rows of both protocols. Only the player's own has a background.
  template <class Row>
  void SetUserPanel(const Row& row, const SpritePtr& background) {
    // Row may be any type with rank, name, points and img, so the records need no common base.
    ShowStanding(row.rank, row.name, row.points);
    ShowFace(row.img, background);
  }
  void SetPrizes(const AvailablePrizesUtils::Prizes& prizes);
  void SetMainReward(const Shared<objectLogic::LeaguePrize>& prize);
  // These items get an empty text, while those of SetPrizes may carry one.
  void SetExtraRewards(const std::vector<SpritePtr>& pictures);

 private:
  void ShowStanding(int rank, const std::string& name, std::int64_t points);
  void ShowFace(const std::string& picture, const SpritePtr& background);
  void AddItem(const SpritePtr& picture, const std::string& text);

  Ref<Image> AvatarImage, BackgroundPanelImage;
  Ref<Text> PlayerRankText, PlayerNameText, PointsText, CoinsAmounttsText;
  Ref<Object> _extraRewardsContainer, _itemsContainer;
  // The template that AddItem copies for each extra prize. The copies go under _itemsContainer.
  Ref<Image> _itemContainer;

  // Reflection knows just the members listed here, so a renamed or added field has to be changed
  // in this list too.
  BOOST_DESCRIBE_CLASS(LeagueOfStarsUserPanel, (Component), (), (),
                       (AvatarImage, BackgroundPanelImage, PlayerRankText, PlayerNameText, PointsText,
                        CoinsAmounttsText, _extraRewardsContainer, _itemsContainer, _itemContainer))
};

// One line of the point chart. Each call overwrites its icon and all three texts, so a row can be
// filled again for another task.
class LeagueOfStarsPointChart : public Component {
 public:
  void SetPointChartObject(const objectLogic::LeagueOfStarsTask& task);

 private:
  Ref<Image> _iconImage;
  Ref<Text> _pointsAmountText, _descriptionText, _rankText;

  BOOST_DESCRIBE_CLASS(LeagueOfStarsPointChart, (Component), (), (),
                       (_iconImage, _pointsAmountText, _descriptionText, _rankText))
};

// The picture of each prize that has one.
std::vector<SpritePtr> PicturesOfLeaguePrizes(const AvailablePrizesUtils::Prizes& prizes);
void FillLeagueText(const Ref<Text>& label, const std::string& placeholder, const std::string& value);

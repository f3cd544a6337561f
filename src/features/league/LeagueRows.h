// The rows of the league's rank board and point chart.
#pragma once

#include "engine/drawing/Graphic.h"
#include "engine/text/Text.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "records/league/LeagueRecords.h"

class LeagueOfStarsUserPanel : public Component {
 public:
  // For the rows of both protocols. Only the player's own has a background.
  template <class Row>
  void SetUserPanel(const Row& row, const SpritePtr& background) {
    ShowStanding(row.rank, row.name, row.points);
    ShowFace(row.img, background);
  }
  void SetPrizes(const AvailablePrizesUtils::Prizes& prizes);
  void SetMainReward(const Shared<objectLogic::LeaguePrize>& prize);
  void SetExtraRewards(const std::vector<SpritePtr>& pictures);

 private:
  void ShowStanding(int rank, const std::string& name, std::int64_t points);
  void ShowFace(const std::string& picture, const SpritePtr& background);
  void AddItem(const SpritePtr& picture, const std::string& text);

  Ref<Image> AvatarImage, BackgroundPanelImage;
  Ref<Text> PlayerRankText, PlayerNameText, PointsText, CoinsAmounttsText;
  Ref<Object> _extraRewardsContainer, _itemsContainer;
  Ref<Image> _itemContainer;

  BOOST_DESCRIBE_CLASS(LeagueOfStarsUserPanel, (Component), (), (),
                       (AvatarImage, BackgroundPanelImage, PlayerRankText, PlayerNameText, PointsText,
                        CoinsAmounttsText, _extraRewardsContainer, _itemsContainer, _itemContainer))
};

class LeagueOfStarsPointChart : public Component {
 public:
  void SetPointChartObject(const objectLogic::LeagueOfStarsTask& task);

 private:
  Ref<Image> _iconImage;
  Ref<Text> _pointsAmountText, _descriptionText, _rankText;

  BOOST_DESCRIBE_CLASS(LeagueOfStarsPointChart, (Component), (), (),
                       (_iconImage, _pointsAmountText, _descriptionText, _rankText))
};

// clang-format off
BOOST_DEFINE_ENUM_CLASS(PointsType, BigWin, FreeSpins, BonusGame, HourlyBonus,
    TournamentWin1, TournamentWin2, TournamentWin3, TournamentWin4, TournamentWin5, TournamentWin6, TournamentWin7,
    TournamentWin8, TournamentWin9, LevelUp, SendGifts, TaskComplete,
    JackpotWin1, JackpotWin2, JackpotWin3, JackpotWin4, JackpotWin5, JackpotWin6, JackpotWin7, JackpotWin8, JackpotWin9,
    Payment)
// clang-format on

// A fixed row, for a template that lays out the old protocol's chart.
class LeagueOfStarsPointChartObject : public Component {
 public:
  ::PointsType GetType() const { return PointsType; }
  void SetPointChartObject(int points, int descriptionValue = -1, int rank = -1);  // -1 leaves a text as it is

 private:
  ::PointsType PointsType = ::PointsType::BigWin;
  Ref<Text> PointsAmountText, DescriptionText, RankText;

  BOOST_DESCRIBE_CLASS(LeagueOfStarsPointChartObject, (Component), (), (),
                       (PointsType, PointsAmountText, DescriptionText, RankText))
};

// The picture of each prize that has one.
std::vector<SpritePtr> PicturesOfLeaguePrizes(const AvailablePrizesUtils::Prizes& prizes);
void FillLeagueText(const Ref<Text>& label, const std::string& placeholder, const std::string& value);

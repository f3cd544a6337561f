// A row of a contest's prize table: some ranks, and what each of them wins.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Graphic.h"
#include "engine/text/Text.h"

namespace objectLogic {
struct TournamentPlayerPrize;
}

class TournamentPrizeRow : public Component {
 public:
  void Init(const objectLogic::TournamentPlayerPrize& prize);
  void Init(int from, int to, std::int64_t coins, bool shortensMillions, const SpritePtr& prizeSprite = {});
  void Reset();
  void TogglePanelSprite(bool isOwn);
  int GetRankEnd() const { return rankEnd; }

 private:
  Ref<Text> RankText, PointsText;
  Ref<Image> panelImage;
  SpritePtr DefaultSprite, UserSprite;
  Ref<Image> PrizeImage;  // may be none
  int rankEnd = -1;

  BOOST_DESCRIBE_CLASS(TournamentPrizeRow, (Component), (), (),
                       (RankText, PointsText, panelImage, DefaultSprite, UserSprite, PrizeImage))
};

// One button leads to the prizes and back to the players.
void NamePrizesButton(const Component& button, bool arePrizesShown);

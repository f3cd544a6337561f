// A bubble with another player's name and rank. A tap opens their profile.
#pragma once

#include "core/Names.h"
#include "engine/text/Text.h"

namespace objectLogic {
struct RankUser;
}

class RanksBubble : public Component {
 public:
  Ref<Image> PlayerImg;

  void BindData(const objectLogic::RankUser& player, bool showsRank);
  void OnShowProfile();

 private:
  Ref<Text> RankText, PlayerName;
  int _playerId = 0;
  BOOST_DESCRIBE_CLASS(RanksBubble, (Component), (PlayerImg, OnShowProfile), (), (RankText, PlayerName))
};

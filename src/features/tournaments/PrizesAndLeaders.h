// A side panel with two tabs: a tournament's prizes, and its best players.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Graphic.h"
#include "engine/text/Text.h"
#include "records/tournaments/TournamentRecords.h"

class prizeRow : public Component {
 public:
  void InitData(const objectLogic::TournamentPlayerPrize& prize);

 private:
  Ref<Text> RankText, PrizeText;
  BOOST_DESCRIBE_CLASS(prizeRow, (Component), (), (), (RankText, PrizeText))
};

class LeaderRow : public Component {
 public:
  void Setup(const std::string& name, std::int64_t points, std::int64_t coins, const std::string& picture,
             const SpritePtr& rankIcon);

 private:
  Ref<Text> username, score, prize;
  Ref<Image> iconImg, userImg;
  BOOST_DESCRIBE_CLASS(LeaderRow, (Component), (), (), (username, score, prize, iconImg, userImg))
};

class PrizesAndLeaders : public Component {
 public:
  void initData(const objectLogic::TournamentResponse& tournament);
  void InitLeaderList(const objectLogic::TournamentResponse& tournament);
  void initPrizeList(const std::vector<objectLogic::TournamentPlayerPrize>& prizes);
  // Index of the last prize in the list given last: 4 for five prizes, -1 for none.
  int GetLastPrizeRow() const { return static_cast<int>(playerPrizes.size()) - 1; }

  void OnPrizesClick() { ShowTab(true); }
  void OnLeadersClick() { ShowTab(false); }
  void Show();
  void TournmaentEnded();

 protected:
  // Sets both tabs and both lists to a known state, with the prizes in front.
  void OnStart() override { OnPrizesClick(); }

 private:
  // Exactly one of the two lists is active afterwards; the tab of the other is dimmed.
  void ShowTab(bool isPrizes);

  Ref<Object> PrizeRowTemplate, PrizesPanel, PrizesPanelWrapper, LeaderRowTemplate, LeadersPanel, leaderContentGrid;
  Ref<FadeGroup> prizesTab, leadersTab;
  std::vector<SpritePtr> leadersIcons;  // from rank 1 on
  // Local x where the panel rests when shown. It is described below with the widgets, so 678 is a
  // default that can be replaced by name.
  float XPos = 678;
  // Created from the first list that isn't empty and reused after that.
  std::vector<Ref<prizeRow>> prizeRowList;
  // A copy, so the count stays valid after the answer it came from is gone.
  std::vector<objectLogic::TournamentPlayerPrize> playerPrizes;
  // Set once leaders have been built, which keeps a second answer from adding the same rows again.
  bool initLeaders = false;

  BOOST_DESCRIBE_CLASS(PrizesAndLeaders, (Component), (OnPrizesClick, OnLeadersClick), (),
                       (PrizeRowTemplate, PrizesPanel, PrizesPanelWrapper, LeaderRowTemplate, LeadersPanel,
                        leaderContentGrid, prizesTab, leadersTab, leadersIcons, XPos))
};

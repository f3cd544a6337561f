// What the hall lists: a running tournament, and a player of the day.
#pragma once

#include "core/Names.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "records/tournaments/ChampionRecords.h"
#include "records/tournaments/TournamentRecords.h"

namespace UIlogic {

class TournamentsHall;

class TournamentHallRow : public Component {
 public:
  // Used without a null check by presses and by the countdown, so it has to be set before either
  // can happen.
  Ref<TournamentsHall> parent;
  void BindData(const Shared<objectLogic::TournamentsHall>& TournamentData);
  // Reads the name back from the label, so it is the tournament's only after BindData.
  const std::string& TournamentName() const { return Name->Value(); }

 private:
  void setMoreGames(const std::vector<objectLogic::GameID>& machines);
  void OfferMachine(const Ref<Button>& icon, const objectLogic::GameID& machine);
  void setTimer(const objectLogic::TournamentsHall& tournament);
  void ShowMoreGames();
  void HideMoreGames();
  void PlayGame();
  void Play(int machine);

  Ref<Button> TournamentImage, PlayBtn, MoreGamesBtn;
  Ref<Text> Name, TimeLeftText, PlayersCountText, PrizePoolText;
  Ref<Image> TimerBg;
  Ref<Object> MoreGamesPanel, MoreGamesContainer, SlotIconTemplate;
  // Empty while no machine of the tournament is both in the lobby and unlocked; the Play button is
  // hidden then.
  std::optional<int> availbleGameToPlay;

  // The groups are bases, then public, protected and private members. The press handlers stand
  // beside the widgets, which makes them reachable by name though private. A renamed member must
  // be renamed here too, or the class no longer compiles.
  BOOST_DESCRIBE_CLASS(TournamentHallRow, (Component), (), (),
                       (TournamentImage, PlayBtn, MoreGamesBtn, Name, TimeLeftText, PlayersCountText, PrizePoolText,
                        TimerBg, MoreGamesPanel, MoreGamesContainer, SlotIconTemplate, ShowMoreGames, HideMoreGames,
                        PlayGame))
};

// One box serves two lists: a leader gets a rank, a champion the name of a group, and the rest is
// filled alike.
class LeaderBox : public Component {
 public:
  void BindDataLeader(const objectLogic::RankUser& player);
  void BindDataChampion(const objectLogic::ChampionsList& champion);  // one that has a user

 private:
  bool ShowPlayer(const objectLogic::RankUser& player, const SpritePtr& ownLook);  // true: it is the local one

  Ref<Text> RankTxt, PlayerNameTxt, CoinsAmountTxt, VipGroupLevelTxt;
  Ref<Image> PlayerImg;
  Ref<Object> PlayerImgObj;
  // Put on the box's own image when the player shown is the local one.
  SpritePtr LeaderGoldSprite, ChampionGoldSprite;

  BOOST_DESCRIBE_CLASS(LeaderBox, (Component), (), (),
                       (RankTxt, PlayerNameTxt, CoinsAmountTxt, VipGroupLevelTxt, PlayerImg, PlayerImgObj,
                        LeaderGoldSprite, ChampionGoldSprite))
};

}  // namespace UIlogic

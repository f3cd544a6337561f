// A row of the celebrity league's standings.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Job.h"
#include "engine/text/Text.h"
#include "records/league/CelebLeagueRecords.h"

namespace UIlogic {
class HighRollersTournamentController;
}

class HighRollersTournamentPlayer : public Designed {
 public:
  using Board = Ref<UIlogic::HighRollersTournamentController>;

  Action<int> OnPlayerClicked;

  // On a board, the picture waits its turn in that board's queue.
  void SetPlayer(const objectLogic::CelebLeaguePlayer& player, const Board& board = {});
  void resetPlayer();
  bool IsLocalUser() const;
  void SetLocalUserProfileImage(const SpritePtr& picture);     // none: the one in the top bar
  void ShowPictureOf(int playerId, const SpritePtr& picture);  // if that is who it shows

 private:
  static constexpr const char* UPDATE = "Update";

  void OnStart() override;
  void Write(const objectLogic::CelebLeaguePlayer& player);
  void WriteRankChange(int change);
  void ShowPicture(const std::string& address);

  Ref<Text> RankText, PointsText;
  Ref<Image> PlayerImage, UserPanelImage;
  SpritePtr EmptyPlayerImg, LocalPlayerSprite, OtherPlyerSprite;
  Ref<Image> RankIcon;  // a narrow row has none of these three
  Ref<Text> RankDifference, PlayerNameText;
  SpritePtr RankUpSprite, RankDownSprite;

  Board _controller;
  int tournamentPlayerID = 0;
  Job _writing;

  BOOST_DESCRIBE_CLASS(HighRollersTournamentPlayer, (Designed), (), (),
                       (RankText, PointsText, PlayerImage, UserPanelImage, EmptyPlayerImg, LocalPlayerSprite,
                        OtherPlyerSprite, RankIcon, RankDifference, PlayerNameText, RankUpSprite, RankDownSprite))
};

// The standings of a league: a row for each of its best, and the player's own below them when it is not among these.
struct CelebStandings {
  Ref<Object> container;
  Ref<HighRollersTournamentPlayer> rowTemplate, ownRow;
  HighRollersTournamentPlayer::Board board;
  Action<int> onPlayerClicked;

  void Show(const objectLogic::CelebLeague& league) const;
};

// The rows below the container, hidden ones too, and copies of the template until there are so many.
template <class Row>
std::vector<Ref<Row>> AtLeastRows(size_t count, const Ref<Object>& container, const Ref<Row>& rowTemplate) {
  auto rows = container->GetAllInChildren<Row>(true);
  while (rows.size() < count) rows.push_back(Object::Copy(rowTemplate, container));
  return rows;
}

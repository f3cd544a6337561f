// The rows of the score page: one for each squad, and one for each player of the player's own.
#pragma once

#include "engine/scene/Object.h"
#include "engine/text/Text.h"
#include "features/squads/SquadsCoreManager.h"

namespace Features::Squads::Popups::Data {

using namespace General;

// SetPlayerIndicator matches the text of rankStatus against these enumerator names, so renaming
// one breaks the match for its status.
BOOST_DEFINE_ENUM_CLASS(RankStatus, NONE, UP, SAME, DOWN)

struct RankStatusData {
  // If two entries have the same status, the first one with a sprite is used.
  RankStatus Type = RankStatus::NONE;
  SpritePtr ArrowSprite;
  BOOST_DESCRIBE_CLASS(RankStatusData, (), (Type, ArrowSprite), (), ())
};

// Init overwrites all that the row shows, so the same row can be filled again with another squad.
class SquadsRankLeadarboard : public Component {
 public:
  void Init(const SquadsCoreManager& manager, const SquadsRankingData& squad);

 private:
  Ref<Text> _points, _squadName, _reward, _placement;
  Ref<Image> _squadImage;
  Ref<Object> _ownSquadIndicator, _plus, _prizeContainer;
  BOOST_DESCRIBE_CLASS(SquadsRankLeadarboard, (Component), (), (),
                       (_points, _squadName, _reward, _placement, _squadImage, _ownSquadIndicator, _plus,
                        _prizeContainer))
};

class SquadsPlayerLeaderboard : public Component {
 public:
  // The manager and the record are used during the call and no reference to them is kept in the
  // row's fields.
  void Init(const SquadsCoreManager& manager, const SquadsPlayerRankingData& player);

 private:
  void SetPlayerIndicator(const SquadsPlayerRankingData& player);

  bool isLocalPlayer = false;  // the row that stays below the list
  // _arrow may be unset, and the row then shows no rank movement. The other images are used
  // without a test and have to be there.
  Ref<Image> _arrow, _profileImage, _coinIcon, _background;
  Ref<Text> _playerName, _rank, _points, _reward;
  Ref<Object> _plus, _prizeContainer;
  // Maps a status to its arrow. While it is empty, the arrow stays hidden whatever the record
  // says.
  std::vector<RankStatusData> rankStatusData;
  SpritePtr defaultSprite, localPlayerSprite;
  BOOST_DESCRIBE_CLASS(SquadsPlayerLeaderboard, (Component), (), (),
                       (isLocalPlayer, _arrow, _profileImage, _coinIcon, _background, _playerName, _rank, _points,
                        _reward, _plus, _prizeContainer, rankStatusData, defaultSprite, localPlayerSprite))
};

}  // namespace Features::Squads::Popups::Data

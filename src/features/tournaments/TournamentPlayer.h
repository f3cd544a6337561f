// A row of the standings beside a machine.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Graphic.h"
#include "engine/text/Text.h"

namespace objectLogic {
// Declared only, which is enough for the reference that SetPlayer takes; the component below has
// the same name at global scope.
struct TournamentPlayer;
}

class TournamentPlayer : public Component {
 public:
  void SetPlayer(const objectLogic::TournamentPlayer& player, bool isWild);
  // Also forgets whose row it was; SetPlayer makes it visible again.
  void resetPlayer();
  float ActivateRefreshAnimation();  // gives its length
  bool IsLocalUser() const;

 protected:
  void OnCreated() override;

 private:
  void setLocalUserProfileImage(const SpritePtr& picture);

  Ref<Text> RankText, PointsText;
  Ref<Image> PlayerImage, UserPanelImage;
  SpritePtr EmptyPlayerImg, LocalPlayerSprite, OtherPlyerSprite;
  Ref<Image> _scoreIcon;  // may be none
  // Empty while the row holds nobody. OwnId is a number as text and so never empty, which keeps
  // such a row from passing as the player's.
  std::string tournamentPlayerID;

  BOOST_DESCRIBE_CLASS(TournamentPlayer, (Component), (), (),
                       (RankText, PointsText, PlayerImage, UserPanelImage, EmptyPlayerImg, LocalPlayerSprite,
                        OtherPlyerSprite, _scoreIcon))
};

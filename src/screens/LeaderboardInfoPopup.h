// A card that explains a leaderboard.
#pragma once

#include "engine/drawing/Graphic.h"
#include "engine/motion/Tween.h"
#include "ui/PopupBase.h"

class LeaderboardInfoPopup : public PopupBase {
 public:
  void OnExit() override;

 private:
  Ref<Image> BgImage;
  // Active from the first OnExit until the slide has ended; meanwhile it turns further calls away.
  Tween _leaving;
  BOOST_DESCRIBE_CLASS(LeaderboardInfoPopup, (PopupBase), (), (), (BgImage))
};

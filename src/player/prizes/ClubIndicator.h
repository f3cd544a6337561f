// The banner of the player's coin club.
#pragma once

#include <vector>

#include "core/Names.h"
#include "engine/drawing/Graphic.h"
#include "records/clubs/Club.h"

class ClubIndicator : public Component {
 public:
  struct ClubIndicatorField {
    Vora::Clubs::ClubType ClubType = Vora::Clubs::ClubType::NONE;
    SpritePtr ClubIndicatorBanner;
    BOOST_DESCRIBE_CLASS(ClubIndicatorField, (), (ClubType, ClubIndicatorBanner), (), ())
  };

  void UpdateClub();  // a club without a banner shows none

 protected:
  void OnStart() override;

 private:
  std::vector<ClubIndicatorField> Indicators;
  Ref<Image> _banner;
  BOOST_DESCRIBE_CLASS(ClubIndicator, (Component), (), (), (Indicators, _banner))
};

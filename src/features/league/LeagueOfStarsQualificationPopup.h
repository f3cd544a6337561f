// Tells the player that a new league has begun, and offers a look at it.
#pragma once

#include "features/league/LeaguePopup.h"
#include "ui/widgets/VoraButton.h"

class LeagueOfStarsQualificationPopup : public LeaguePopup {
 public:
  void initPopup(const AnyData& data) override;

 private:
  static Background BackgroundFor(const AnyData& data);
  void OnPress(const Ref<VoraButton>& button);

  Ref<Image> _backgroundImage;
  Ref<Animator> _popupAnimator;
  Ref<VoraButton> _closeButton, _confirmButton;

  BOOST_DESCRIBE_CLASS(LeagueOfStarsQualificationPopup, (LeaguePopup), (), (),
                       (_backgroundImage, _popupAnimator, _closeButton, _confirmButton))
};

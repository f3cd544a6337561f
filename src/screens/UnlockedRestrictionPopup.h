// Announces a feature that the player has just unlocked.
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "ui/PopupBase.h"

class UnlockedRestrictionPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;  // the feature's name, in any letter case
  void OnGreatButtonClicked() { Leave(_greatButton); }
  void OnCloseButtonClicked() { Leave(_closeButton); }
  void ClosePopup() override;

 private:
  void Leave(const Ref<Button>& pressed);

  Ref<Text> text;
  Ref<Image> unlockedItemIcon;
  Ref<Animator> _popupAnimator;
  Ref<Particles> particle;
  std::vector<SpritePtr> sprites;  // in the order of the features
  Ref<Button> _greatButton, _closeButton;
  BOOST_DESCRIBE_CLASS(UnlockedRestrictionPopup, (PopupBase), (OnGreatButtonClicked, OnCloseButtonClicked), (),
                       (text, unlockedItemIcon, _popupAnimator, particle, sprites, _greatButton, _closeButton))
};

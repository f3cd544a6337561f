// Announces a machine that a new level has unlocked. All its buttons only close it.
#pragma once

#include "ui/PopupBase.h"

namespace engine {
// The class holds these only by reference, so the declarations do and the widgets' headers stay
// out of this one.
class Button;
class Image;
class Text;
}  // namespace engine

namespace UIlogic {

class NewUnlockedSlot : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  // The name has to match the outro in the pop-up's animator, as the destruction is tied to it.
  void ClosePopup() override { DestroyAfterOutro(_popupAnimator, "Unlocked_Slot_Outro"); }

  // Passes its own button on, so that the press animation plays on the one that was tapped.
  void OnPlayNowButtonClicked() { CloseBy(_playNowButton); }
  void OnCloseButtonClicked() { CloseBy(_closeButton); }
  void OnLaterButtonClicked() { CloseBy(_laterButton); }

 private:
  void CloseBy(const Ref<Button>& button);
  void GiveUp(const std::string& reason);

  Ref<Animator> _popupAnimator;
  Ref<Image> _slotIconSprite;
  Ref<Text> _levelText, machineName;
  Ref<Button> _playNowButton, _closeButton, _laterButton;

  // Boost.Describe makes the listed members known to reflection. A renamed member must be renamed
  // here as well, or the class no longer compiles.
  BOOST_DESCRIBE_CLASS(NewUnlockedSlot, (PopupBase),
                       (OnPlayNowButtonClicked, OnCloseButtonClicked, OnLaterButtonClicked), (),
                       (_popupAnimator, _slotIconSprite, _levelText, machineName, _playNowButton, _closeButton,
                        _laterButton))
};

}  // namespace UIlogic

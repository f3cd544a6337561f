// What players see when the server does not answer. What happens afterwards is decided by whoever opens them.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "ui/PopupBase.h"

namespace UIlogic {

// The connection is lost, or the player is logged in elsewhere: both ways out answer yes. Who opens it may hand over
// other words (an ErrorPopupObj).
class NetworkErrorPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void OnTryAgainClick();

 protected:
  void OnStart() override;
  void OnDisabled() override { DestroyPopup(); }

 private:
  void GiveWayToLostConnection();

  Ref<Animator> PopupAnimator;
  Ref<Button> CloseButton;
  Ref<Text> Title, Content, BtnText;
  BOOST_DESCRIBE_CLASS(NetworkErrorPopup, (PopupBase), (OnTryAgainClick), (),
                       (PopupAnimator, CloseButton, Title, Content, BtnText))
};

// An answer takes long. Who waits for it closes the pop-up.
class SlowConnectionPopup : public PopupBase {
 protected:
  void OnDisabled() override { DestroyPopup(); }

 private:
  BOOST_DESCRIBE_CLASS(SlowConnectionPopup, (PopupBase), (), (), ())
};

// For what the player has tapped for, where nothing else says that it failed. Who knows already that the connection is
// lost, or is not logged in any more, is told nothing.
void TellOfRefusal();

// The server has refused what the page would show. Who has tapped for it reads why it closes.
void CloseRefused(PopupBase& page);

// For the first line of a page that needs much memory. When the device has too little, the page goes at once, and who
// has tapped for it is told.
bool LacksMemoryFor(PopupBase& page);

}  // namespace UIlogic

// How many friends have followed the player's invitation, and the ways to send it. The view with the rewards derives
// from it.
#pragma once

#include "core/Names.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"

namespace objectLogic {
struct InviteFriendsResponse;
}

namespace Features::InviteFriendRewards {

struct ProgressionBar {
  Ref<Text> text_progression;
  Ref<Image> img_progressionBar;
  BOOST_DESCRIBE_CLASS(ProgressionBar, (), (text_progression, img_progressionBar), (), ())
};

class InviteFriendsView : public Component {
 public:
  static constexpr int MaxProgressCount = 20;

  Event<> CloseButtonPressed;

  virtual void Init(const std::shared_ptr<objectLogic::InviteFriendsResponse>& answer);
  void TogglePopupMode(bool isPopup);  // off: part of another screen, without title and close button

 protected:
  void OnStart() override;

 private:
  Ref<Object> titleGameObject;
  Ref<Button> button_closeButton, button_inviteWhatsapp, button_inviteMessenger, button_inviteShare;
  std::vector<Ref<Text>> text_title;
  Ref<Text> text_subtitle;
  ProgressionBar progressBar;
  BOOST_DESCRIBE_CLASS(InviteFriendsView, (Component), (), (),
                       (titleGameObject, button_closeButton, button_inviteWhatsapp, button_inviteMessenger,
                        button_inviteShare, text_title, text_subtitle, progressBar))
};

}  // namespace Features::InviteFriendRewards

using Features::InviteFriendRewards::InviteFriendsView;

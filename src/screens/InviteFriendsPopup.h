// The invitation of friends as a pop-up of its own. Its data is the server's answer about them.
#pragma once

#include "screens/InviteFriendsView.h"
#include "ui/PopupBase.h"

class InviteFriendsPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;

 private:
  Ref<InviteFriendsView> popupContent;
  BOOST_DESCRIBE_CLASS(InviteFriendsPopup, (PopupBase), (), (), (popupContent))
};

// The older way: a row of buttons in the inbox that share the link.
class OldInboxInvite : public Component {
 protected:
  void OnStart() override;

 private:
  Ref<Button> btn_gmail, btn_whatsapp, btn_messenger, btn_share;
  BOOST_DESCRIBE_CLASS(OldInboxInvite, (Component), (), (), (btn_gmail, btn_whatsapp, btn_messenger, btn_share))
};

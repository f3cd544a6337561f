// The invitation of friends as a pop-up of its own. Its data is the server's answer about them.
#pragma once

#include "features/notifications/InviteFriends_Parent.h"
#include "ui/PopupBase.h"

class InviteFriendsPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;

 private:
  Ref<InviteFriends_Parent> popupContent;
  BOOST_DESCRIBE_CLASS(InviteFriendsPopup, (PopupBase), (), (), (popupContent))
};

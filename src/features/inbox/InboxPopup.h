// The inbox: updates, support, friends' gifts and invitations, a tab each.
#pragma once

#include "engine/text/Text.h"
#include "player/balance/PrizeMessageService.h"
#include "ui/PopupBase.h"

class Tabs;

namespace Features::NewInbox {

struct InboxData;

// The red badge of a tab.
class InboxTabNotificationsView : public Component {
 public:
  void SetNotification(int count);
  // Only shows or hides the badge; the counter's text is left as it is.
  void SetGeneralNotification(bool isShown) { _redNotificationObject->SetActive(isShown); }

 private:
  Ref<Object> _redNotificationObject;
  Ref<Text> _counterText;
  BOOST_DESCRIBE_CLASS(InboxTabNotificationsView, (Component), (), (), (_redNotificationObject, _counterText))
};

class InboxPopup : public PopupBase, public IPrizeMessageSubscriber {
 public:
  // The values serve as indexes into _tabNotificationViews: Updates reads element 0, Support
  // element 1. A change of order here must be matched there.
  enum Tab { Updates, Support, Gifts, Invite };

  void initPopup(const AnyData& data) override;
  void OpenScreenByIndex(int index);
  // at() throws when the list holds no view for the tab, and the reference is good only as long as
  // that view lives.
  InboxTabNotificationsView& BadgeOf(Tab tab) const { return *_tabNotificationViews.at(tab); }
  void EndPopup();
  // Closing from outside goes the same way as EndPopup, so work to be done at the end belongs in
  // there.
  void ClosePopup() override { EndPopup(); }

  // Its own envelopes open at once, over it.
  bool CanHandle(const PrizeMessage& message) override;
  void Handle(const PrizeMessage& message) override;

 private:
  void InitInviteScreen();
  void Subscribe();

  Ref<Tabs> _tabs;
  std::vector<Ref<InboxTabNotificationsView>> _tabNotificationViews;
  Ref<Object> inviteFriendsParent, oldInviteFriendsParent, inviteWaits;
  // Boost.Describe knows only the members named here, so a new or renamed one must be changed in
  // this list as well.
  BOOST_DESCRIBE_CLASS(InboxPopup, (PopupBase), (OpenScreenByIndex, EndPopup), (),
                       (_tabs, _tabNotificationViews, inviteFriendsParent, oldInviteFriendsParent, inviteWaits))
};

bool IsMessageAnnouncement(const std::string& couponSource);

}  // namespace Features::NewInbox

namespace UIlogic {

// Shows the text of one message.
class PrivateMessagePopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void OnClose();

 private:
  Ref<Text> MessageText;
  Ref<Object> MessageBg;
  BOOST_DESCRIBE_CLASS(PrivateMessagePopup, (PopupBase), (OnClose), (), (MessageText, MessageBg))
};

}  // namespace UIlogic

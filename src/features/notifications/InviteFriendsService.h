// Asks the server how many friends have followed the player's invitation, collects the rewards, and makes the links.
#pragma once

#include "core/BasicCommand.h"
#include "core/OfLogin.h"
#include "core/VoraSingleton.h"
#include "kit/SocialShareService.h"
#include "records/notifications/InviteRecords.h"
#include "ui/AnyData.h"

namespace http {
class HttpRequestBase;
}

namespace Features::InviteFriendRewards {

using InviteAnswer = std::shared_ptr<objectLogic::InviteFriendsResponse>;

class InviteFriendsService : public VoraSingleton<InviteFriendsService> {
 public:
  void OpenInviteFriendsPopup(const AnyData& data = {});  // asks the server first, unless this is its answer
  void SendGetRequest(Action<InviteAnswer> onAnswer, Action<> onFailed = {});
  // The prizes are paid also when who asked is gone by then. A failure comes with the server's refusal, if it was one.
  void SendCollectRequest(Action<InviteAnswer> onAnswer, Action<InviteAnswer> onFailed = {});
  void ShareCouponLink(ShareType type);  // makes one link at a time

 private:
  std::shared_ptr<http::HttpRequestBase> _link;  // the last one asked for
  OfLogin<bool> _hasCollected;
};

class OpenInvitePopupCommand : public BasicCommand<> {
 public:
  OpenInvitePopupCommand& WithData(InviteAnswer answer);

 protected:
  void InternalExecute() override;

 private:
  InviteAnswer _popupData;
};

}  // namespace Features::InviteFriendRewards

using Features::InviteFriendRewards::InviteFriendsService;

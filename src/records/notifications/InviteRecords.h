// The rewards for inviting friends, and the link that invites them.
#pragma once

#include "records/inbox/Message.h"
#include "records/player/InviteFriends.h"

namespace objectLogic {

struct InviteFriendsRequest : convertableObjects {
  BOOST_DESCRIBE_CLASS(InviteFriendsRequest, (convertableObjects), (), (), ())
};

struct InviteFriends_GetResponse : InviteFriendsResponse {
  std::vector<std::vector<Shared<AvailablePrizesData>>> availablePrizesForClient;  // each cell shows its first
  bool isClaimAvailable = false;
  BOOST_DESCRIBE_CLASS(InviteFriends_GetResponse, (InviteFriendsResponse), (availablePrizesForClient, isClaimAvailable),
                       (), ())
};

struct InviteFriends_CollectResponse : InviteFriendsResponse {
  bool isRoundFinished = false;
  std::vector<Shared<Message>> readMessageResult;  // what was granted
  BOOST_DESCRIBE_CLASS(InviteFriends_CollectResponse, (InviteFriendsResponse), (isRoundFinished, readMessageResult), (),
                       ())
};

struct InviteUrlCoupon : convertableObjects {
  std::string url;
  BOOST_DESCRIBE_CLASS(InviteUrlCoupon, (convertableObjects), (url), (), ())
};

}  // namespace objectLogic

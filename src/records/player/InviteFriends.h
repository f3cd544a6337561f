// How far a player has come in inviting friends.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

struct RewardState {
  bool isCompleted = false, isCollected = false;
  BOOST_DESCRIBE_CLASS(RewardState, (), (isCompleted, isCollected), (), ())
};

// What all answers about invitations have in common.
struct InviteFriendsResponse : convertableObjects {
  bool isSuccess = false;
  std::string title, subTitle;  // empty: the screen's own
  int numberOfFriends = 0;      // who came
  std::vector<RewardState> rewardsStates;
  BOOST_DESCRIBE_CLASS(InviteFriendsResponse, (convertableObjects),
                       (isSuccess, title, subTitle, numberOfFriends, rewardsStates), (), ())
};

}  // namespace objectLogic

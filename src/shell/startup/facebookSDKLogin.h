// Asks the social network who the player is.
#pragma once

#include "records/login/LoginRecords.h"

class facebookSDKLogin {
 public:
  // Answers once, with nothing when the player cancelled it or the network has failed.
  using FacebookLoginComplete = Action<Shared<objectLogic::facebookProfile>>;
  static void Start(FacebookLoginComplete done);
};

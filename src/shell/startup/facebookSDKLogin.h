// Asks the social network who the player is.
#pragma once

#include "records/login/LoginRecords.h"

class facebookSDKLogin {
 public:
  // Answers once. Without a profile, there is a problem, or the player has changed their mind.
  using FacebookLoginComplete = Action<Shared<objectLogic::facebookProfile>, const std::string& /*problem*/>;
  static void Start(FacebookLoginComplete done);
};

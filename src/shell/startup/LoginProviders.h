// The ways to log in.
#pragma once

#include "core/VoraEvent.h"
#include "engine/platform/OutsideServices.h"
#include "shell/startup/LoginBase.h"

namespace Providers::Login {

// The device is known to the server. Always tried first.
class LocalLogin : public LoginBase {
 public:
  void getLoginInformation() override;
};

// A new player, or one who does not say who they are.
class GuestLogin : public LoginBase {
 public:
  void getLoginInformation() override;
};

// The account that the phone itself knows. Without one, the player comes in as a guest.
class AppleSingIn : public LoginBase {
 public:
  void getLoginInformation() override;

 private:
  void OnSignupFirstTime(SocialOutcome outcome, const SocialAccount& account);
};

// An account of the social network, to play with, or to connect the guest who plays now to it.
class FacebookLogin : public LoginBase {
 public:
  static inline VoraEvent OnFacebookLoginCompleted{"On Facebook Login Completed"};  // it is the player's own already

  explicit FacebookLogin(FACEBOOK_LOGIN_TYPE_ENUM mode) : FACEBOOK_LOGIN_TYPE(mode) {}
  void getLoginInformation() override;

 private:
  void getDataFromFacebookComplete(const LoginPtr& data);
  void checkFBProfileExist(const LoginPtr& data);
  void OnAccountChecked(const std::shared_ptr<objectLogic::loginResponse>& answer, const Error& error);
  void AskWhichProfile(const objectLogic::loginResponse& answer);
  void Connect(Shared<objectLogic::facebookProfile> profile, const std::string& endpoint);

  FACEBOOK_LOGIN_TYPE_ENUM FACEBOOK_LOGIN_TYPE;
  std::shared_ptr<void> _cover;  // while the player who is at play waits for an answer
};

}  // namespace Providers::Login

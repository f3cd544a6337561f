// The base of the ways to log in. Each gathers what the server wants to know and sends it; the rest is the same for
// all: a second question brings the player, and then the socket connects.
#pragma once

#include <memory>
#include <string>

#include "records/login/LoginRecords.h"

namespace Providers::Login {

// Serves one attempt, and lives as long as an answer is on its way. When nobody waits for the outcome any more, it ends
// at its next step.
class LoginBase : public std::enable_shared_from_this<LoginBase> {
 public:
  using Error = std::shared_ptr<objectLogic::NetworkError>;
  static constexpr int Refused = 200;       // the code of an error whose text the server gave in a good answer
  static constexpr int ComesAsGuest = 999;  // there is no such account, or the player has turned back

  virtual ~LoginBase() = default;
  virtual void getLoginInformation() = 0;

  Action<const std::shared_ptr<objectLogic::loginCompleteResponse>&> baseLoginCompleteEvent;
  Action<Error> baseLoginError;  // may tell none
  Action<> baseLoginReset;       // the server wants everything to begin anew

 protected:
  using LoginPtr = std::shared_ptr<objectLogic::login>;

  static LoginPtr MakeLogin(LoginPref type);  // with what the device tells
  static Shared<objectLogic::mobileGuest> DescribeDevice();
  static double HoursAheadOfUtc();
  void loginByHttp(const LoginPtr& data, const std::string& endpoint);
  void Fail(const convertableObjects* answer, const Error& error);

 private:
  void LoginToMasterComplete(const std::shared_ptr<objectLogic::loginResponse>& answer, const Error& error);
  void LoginComplete(const std::shared_ptr<objectLogic::loginCompleteResponse>& answer, const Error& error,
                     const std::string& socketHost);

  double _askedAt = 0;
};

}  // namespace Providers::Login

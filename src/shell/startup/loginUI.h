// One login, from its first attempt to the player that everybody then knows. The device logs in by itself; the player
// is asked only when the server does not know the device.
#pragma once

#include <memory>

#include "core/OfLogin.h"
#include "engine/motion/Job.h"
#include "records/User.h"
#include "records/login/LoginRecords.h"

namespace Providers::Login {
class LoginBase;
}

namespace UIlogic {

class loginUI : public Living {
 public:
  using Error = std::shared_ptr<objectLogic::NetworkError>;

  loginUI();
  ~loginUI() override { _IJobRepeat.KillSilently(); }

  Action<const std::shared_ptr<objectLogic::User>&> onLoginComplete;

  void startLogin();
  void SetLoginType(LoginPref type, FACEBOOK_LOGIN_TYPE_ENUM mode);  // the player has chosen
  void connectGuestFacebook();

  // From now on nobody is logged in, until a login is complete. Whoever waits for an answer hears that none will come.
  static void EndLogin();

  // The account is in use on another device. The answer logs in again.
  static void showLoginToMultiPlatformAlert();
  static bool IsInReConnectionProcess() { return _isInReConnectionProcess; }

 private:
  void loginRequestReady(const std::shared_ptr<Providers::Login::LoginBase>& provider);
  void finishLogin(const std::shared_ptr<objectLogic::loginCompleteResponse>& answer);
  void handleLoginError(Error error);
  void TellOfFailedConnection(const Error& error) const;
  void AllowChoice() { loginBtnDoubleClickProtection = false; }
  void ShowLoginChoice();
  void CountFailure(const objectLogic::NetworkError& error, Action<> tryAgain);
  void TakeOtherWay(Action<> way);
  void BeginAnew();
  void StopTrying(const objectLogic::NetworkError& error);
  static void disconnectNow(std::shared_ptr<convertableObjects> push, std::shared_ptr<objectLogic::SocketAPIerror>);

  static inline bool _isInReConnectionProcess = false;  // from that alert to the end of the login that follows
  static constexpr int MAX_ATTEMPS_BEFROE_DELETING_DEVICE_LOGIN_PREF = 2;
  static constexpr int MAX_ATTEMPS_BEFROE_SHOW_SUPPORT_MSG = 6;

  static inline int LOGIN_RETRY_COUNT = 0;  // goes on through logins that begin anew
  static inline std::optional<double> _failingSince;
  Job _IJobRepeat;
  std::shared_ptr<void> _cover;      // while the player, who may have been at play, waits for another attempt
  Ref<PresentLogin> _completeLogin;  // while it lasts, whatever fails only leaves an account unconnected
  std::weak_ptr<Providers::Login::LoginBase> _connection;  // it lives for as long as somebody has to answer it
  bool _hasLostConnection = false;                         // its answer; the next login shows what has become of it
  bool loginBtnDoubleClickProtection = false;
};

}  // namespace UIlogic

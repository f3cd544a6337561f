// Brings the game up: the configuration, the server's design document, the login. Tells everybody when a login is
// complete.
#pragma once

#include "core/StartState.h"
#include "core/VoraMonoton.h"
#include "engine/motion/Routine.h"
#include "records/User.h"
#include "records/login/LoginPref.h"
#include "screens/UIRestrictionsController.h"
#include "shell/startup/StartProblem.h"

namespace objectLogic {
struct AppDesign;
}

namespace UIlogic {

class FirebaseInitScript;
class loginUI;

class InitScript : public VoraMonoton<InitScript>, public StartState {
 public:
  static inline VoraEvent OnGameResourceIsReadyToLoad{"On Game Resource Is Ready To Load"};  // once in a run
  static inline VoraEvent OnReloginManager{"On Relogin Manager"};  // the design was renewed after a login

  bool IsReLogin() const { return _loginCount > 0; }

  void StartLogin();
  void ReLogin();
  void OfferAttempt(StartProblem problem, Action<> attempt);  // tells the player what is wrong
  void SetLoginType(LoginPref type, FACEBOOK_LOGIN_TYPE_ENUM mode);
  void connectGuestFacebook();

  // For developers.
  static void ResetPrefsOnly();
  static void ResetMainPrefs();
  static void ResetPrefsAndCache();

 protected:
  void OnCreated() override;
  void OnStart() override;

 private:
  Routine BringUp();
  Routine StartConnection();
  Routine CheckInternetConnectionAndGetAppResource(bool relogin);
  bool ApplyAppResource(const std::string& json, bool relogin);  // false: it is of no use
  void UseFirstDesign(std::shared_ptr<objectLogic::AppDesign> design);
  void RenewDesign(const objectLogic::AppDesign& design);
  void GetReLoginBundles();
  void BeginAgain();
  Routine AttemptAnew(Action<> attempt);
  bool TakeConfiguration();  // false: it lacks something

  loginUI& MakeLogin();
  void LoginComplete(const std::shared_ptr<objectLogic::User>& user);
  void PostLoginAnalyticSetup();
  void MovedSceneCallback(const std::string& scene);

  int _loginCount = 0;                // completed ones
  std::shared_ptr<loginUI> _loginUI;  // the latest
  Routine _designRenewal;             // that follows the latest
  Routine _attempt;                   // that the player has asked for
  std::shared_ptr<FirebaseInitScript> firebaseInit;
  Ref<UIRestrictionsController> uiRestrictionsController;
  BOOST_DESCRIBE_CLASS(InitScript, (Component), (), (), (uiRestrictionsController))
};

}  // namespace UIlogic

using UIlogic::InitScript;

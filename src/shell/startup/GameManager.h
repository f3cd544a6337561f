// The running game: what everybody may know of it, the screens behind which it starts, and its return to the beginning
// after a long pause.
#pragma once

#include <thread>

#include "core/VoraMonoton.h"
#include "engine/motion/Job.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/design/AppDesign.h"
#include "records/design/ManagerFetch.h"
#include "records/login/LoginRecords.h"

class IAPManager;

namespace Features::LoadingScreen::Base {
class LoadingVisualController;
}

namespace UIlogic {

// What the game manager shows and hides, as the scene has it.
class GameManagerHelper : public Component {
 public:
  void ToggleBlackRayCaster(bool on) const { Toggle(blackRectRayCaster, on); }  // takes all touches
  void TogglePostLoginGameObject(bool on) const { Toggle(whenLoadingIsCompleted_OBJ, on); }
  Ref<Object> GetSystemCanvasTransform() const { return systemCanvasTransform; }

 private:
  static void Toggle(const Ref<Object>& object, bool on) {
    if (object) object->SetActive(on);
  }
  Ref<Object> whenLoadingIsCompleted_OBJ, blackRectRayCaster;
  Ref<Object> systemCanvasTransform;  // carries the loading and splash screens
  BOOST_DESCRIBE_CLASS(GameManagerHelper, (Component), (), (),
                       (whenLoadingIsCompleted_OBJ, blackRectRayCaster, systemCanvasTransform))
};

class GameManager : public VoraMonoton<GameManager>, public GameState, public ManagerFetch {
 public:
  // ---- The state of the game, beside that of GameState ----
  static inline std::shared_ptr<::IAPManager> iAPManager;
  static inline Shared<objectLogic::DynamicPopup> DynamicPopup;  // what may pop up, from the login
  static inline bool isReConnected = false;                      // from a reset until the lobby is back
  static inline bool BlockPauseTimeOut = false;                  // a long pause is fine: the player pays, or watches
  static inline bool LoadingComplete = false;                    // the lobby and the top bar may fill themselves
  static bool InitDataReady() { return _initDataReady; }

  static inline VoraEvent OnInitDataReady{"On Init Data Ready"};
  static inline Event<> OnApplicationClosed;

  static bool IsMainThread() { return std::this_thread::get_id() == mainThread; }
  static bool IsNeededToShowUserTutorial();
  static bool IsFinishedLoading() { return finishedVisualLoading; }
  // How the lobby and the loading screen look for this player; none when the server does not say.
  static Shared<objectLogic::UserLobbyDesignData> GetCurrentUserLobbyDesignData();
  static void SendPixelEvent(const std::string& name);

  // ---- The screens of the start ----
  void ShowSplashScreen();
  void DisableSplashScreen();
  bool IsSplashShown() const { return bool(_currentSplashScreenPopup); }
  bool IsSplashOpening() const { return bool(_openingSplash); }
  bool IsInSight() const { return !pausedAt && !IsSplashShown(); }  // neither put away nor behind the curtain
  void ToggleBlackRayCaster(bool on) const;
  void TogglePostLoginGameObject(bool on) const;

  // ---- Back to the beginning ----
  void ReturnedAfterXTime();  // clears the screen, then resets
  bool IsAboutToReset() const { return _reset.IsPending(); }
  void DoResetAppLogic();        // logs in from the beginning and resets all services
  void MakeWayForOtherPlayer();  // who has logged in without a reset
  static void ResetVoraSingletons();
  void CheckIfShouldDoRelogin(bool paused);
  static double GetTimeForPausingApplication();  // seconds after which a return starts from the beginning

 protected:
  void OnCreated() override;
  void OnStart() override;
  void OnDestroyed() override;
  void OnApplicationPause(bool paused) override { CheckIfShouldDoRelogin(paused); }
  void OnApplicationFocus(bool focused) override { CheckIfShouldDoRelogin(!focused); }
  void OnApplicationQuit() override;

  virtual void LoadResources() = 0;      // the design document is there
  virtual void DoPostLoaderLogic() = 0;  // the loading screen has gone
  virtual void userReLogin() = 0;

  void SetInitDataComplete();

 private:
  void ShowLoadingScreen();
  void OnDisableLoadingScreenHandler();
  void MovedScene(const std::string& scene);
  void CoverGame();  // until the next login is complete
  void ForgetPlayer();

  static inline bool _initDataReady = false;
  static inline std::thread::id mainThread = std::this_thread::get_id();

  bool DEV_ONLY_IGNORE_LOCALSTORAGE = false;
  Ref<GameManagerHelper> uiHelper;
  Ref<Features::LoadingScreen::Base::LoadingVisualController> initLoadingController;
  Ref<Object> _currentSplashScreenPopup, _openingSplash;
  std::optional<double> pausedAt;  // by the steady clock: players change the other one
  bool reseting = false;           // triggered by a pause, and not begun yet
  Job _reset;
  BOOST_DESCRIBE_CLASS(GameManager, (Component), (), (), (DEV_ONLY_IGNORE_LOCALSTORAGE))
};

}  // namespace UIlogic

using UIlogic::GameManager;

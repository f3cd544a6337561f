// Moves the player between the lobby, the machines and the lounges, each time behind a loading screen. The lobby is the
// first scene and stays; the others are loaded on top of it and unloaded when the player leaves.
//
//   VoraSceneManager::SwitchScene(MainScene::Slot, "1128");
#pragma once

#include "core/VoraMonoton.h"
#include "engine/motion/Routine.h"
#include "records/ShownScene.h"

enum class AssetBundleControllerType : int;

namespace engine {
class Animator;
}

BOOST_DEFINE_ENUM_CLASS(MainScene, lobby, Slot, HighRollersLounge, Lounge, lobby_webgl)

class VoraSceneManager : public VoraMonoton<VoraSceneManager>, public ShownScene {
 public:
  enum class SceneState { NONE = 0, Reset = 1, Load = 2, Ready = 3 };  // Reset: the loading screen is coming in
  static constexpr const char* DEFAULT_SLOT_ID = "1128";

  static void SwitchScene(MainScene nextScene, const std::string& slotID = {});
  static void SwitchScene(const std::string& nextSceneName);
  static void MoveToSlot(std::string id);  // fetches and opens its package first
  static void MoveToRecentSlot();
  bool IsLoadingScreenActive() const { return isLoadingScreenActive; }
  bool IsLoadingScreenSeen() const;            // also while it opens
  static double SecondsBehindLoadingScreen();  // since it has closed; 0 in the open
  static bool IsSpecialScene() { return currentSceneName == "HighRollersLounge" || currentSceneName == "Lounge"; }

  static inline Action<> ToggleLoadingScreenEvent;  // called by a scene that can be seen: takes the screen away
  static inline Event<> OnFinishedLoadingScene;     // the loading screen has come, or gone
  static inline Event<> MoveSceneFailed;            // the scene could not be loaded

  // For developers.
  void MultipleMemoryCleanups();
  void SingleMemoryCleanup();
  void AssetsCleanup();

 protected:
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void ChangeState(SceneState state);
  void LeaveAndLoad();
  void LoadFromPackage(AssetBundleControllerType package);
  void LoadScene(const std::string& name);
  void OnSceneLoaded(const std::string& name, bool isLoaded);
  void OnSceneFailed(const std::string& name);
  void Arrive();
  void UnloadScene(const std::string& name);
  void OnUserReLogin();

  bool PrepareLoadingScreen();
  void ShowLoadingScreen(Action<> done);
  void OnSceneSeen();             // a scene that is being left may still tell so: the way on must not end with it
  void OnceDrawn(Action<> goOn);  // the screen covers what it should, or the scene can be seen
  void Reveal();
  void HideLoadingScreen();
  void FinishLoadingScreen(const std::string& clip, Action<> done);

  Ref<Object> SystemCanvasTransform;  // carries the loading screen
  Ref<Animator> loadingScreenAnimator;
  std::string nextSceneName;
  SceneState currentSceneState = SceneState::NONE;
  bool isLoadingScreenActive = false;
  double _closedAt = 0;
  Job loadingScreenCheckInterval;  // hides a screen that nobody takes away
  Job loadingScreenFinishedJob;
  Routine _drawing;
  BOOST_DESCRIBE_CLASS(VoraSceneManager, (Component), (), (), (SystemCanvasTransform))
};

// Loads the lobby: four chains that run side by side while the loading screen is up, and what follows once it has gone.
#pragma once

#include <functional>

#include "engine/motion/Routine.h"
#include "engine/motion/Tween.h"
#include "shell/startup/GameManager.h"

namespace UIlogic {

class GameManager_Mobile : public GameManager {
 public:
  static constexpr double IntroDuration = 2.3;  // of the machine tiles

  // Waits for a step of the start. One that takes longer than the time limit is reported and waited for all the same,
  // unless it may be passed over.
  static Routine WaitForTimed(std::function<bool()> isDone, double timeout, std::string step, bool canBypass);

 protected:
  void LoadResources() override;
  void DoPostLoaderLogic() override;
  void userReLogin() override;

 private:
  Routine GetInitData();
  Routine HideSplash();
  Routine WaitForAssets();
  Routine PrepareInitData(objectLogic::TimeoutSettings::StoreTimeoutConfig store);
  Routine FetchManagers();
  Routine FetchManagersInPlay();
  Routine InitSLots();

  void Greet();
  Routine OnceCurtainIsOpen(Action<> greet);
  void CheckForPrivacyPolicy();
  void CheckForWelcomePopup();
  void DoSlotEntranceAnimation(bool enter, Action<> done = {});

  Tween _entrance;
  Job _return;
  BOOST_DESCRIBE_CLASS(GameManager_Mobile, (GameManager), (), (), ())
};

}  // namespace UIlogic

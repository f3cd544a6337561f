// The tour of the season's pop-up. A step either explains and has a button, or lifts something above the shade and
// waits until the pop-up says that the player has used it.
#pragma once

#include <map>

#include "kit/FadingTutorial.h"

class MissionsRoyaleTutorial : public FadingTutorial {
 public:
  Action<> OnTutorialEnded;

  void AddTutorialGameObject(const Ref<Object>& lifted, int step, Action<> onStep = {});
  static void ResetPrefsAndCache();  // for developers

 protected:
  void OnStart() override;
  void OnDestroyed() override;
  void OnStepOpened(int step) override;
  void OnStepClosed(int step) override;

 private:
  struct TutorialObject {
    Ref<Object> object;
    Action<> stepCallback;
  };

  std::vector<Ref<FadeGroup>> tutorialParts;
  std::map<int, TutorialObject> tutorialGameObjectsList;  // by step

  BOOST_DESCRIBE_CLASS(MissionsRoyaleTutorial, (FadingTutorial), (), (), (tutorialParts))
};

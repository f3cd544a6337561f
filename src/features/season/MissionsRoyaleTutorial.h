// The tour of the season's pop-up. A step either explains and has a button, or lifts something above the shade and
// waits until the pop-up says that the player has used it.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/motion/Job.h"
#include "engine/widgets/Widgets.h"

class MissionsRoyaleTutorial : public Designed {
 public:
  Action<> OnTutorialEnded;

  void AddTutorialGameObject(const Ref<Object>& lifted, int step, Action<> onStep = {});
  void DoNextTutorialStep();
  static void ResetPrefsAndCache();  // for developers

 protected:
  void OnStart() override;
  void OnDestroyed() override;

 private:
  struct TutorialObject {
    Ref<Object> object;
    Action<> stepCallback;
  };

  void EnableStep(int step);
  void DisableStep(int step);
  void LeaveStep(const Ref<Button>& pressed, Action<> then);
  void TakeDown(int step);
  void endTutorial();

  Ref<FadeGroup> tutorialParent;
  std::vector<Ref<FadeGroup>> tutorialParts;
  Ref<Button> skipButton;
  std::map<int, TutorialObject> tutorialGameObjectsList;  // by step
  int tutorialIndex = -1;
  bool _hasEnded = false;

  BOOST_DESCRIBE_CLASS(MissionsRoyaleTutorial, (Designed), (), (), (tutorialParent, tutorialParts, skipButton))
};

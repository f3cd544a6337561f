// The first visit's walk round the main screen. Each step lifts one thing of it above the shade.
#pragma once

#include "kit/FadingTutorial.h"

namespace Vora::Features::Teams {

class Teams_MainScreenTutorial : public FadingTutorial {
 public:
  struct TutorialObject {
    std::string objectName;  // in the main screen
    int TutorialStep = 0;
    BOOST_DESCRIBE_CLASS(TutorialObject, (), (objectName, TutorialStep), (), ())
  };

  static inline Event<> OnTutorialEnded;
  static void ResetPrefsAndCache();

 protected:
  void OnStart() override;
  void OnDisabled() override;
  void OnStepOpened(int step) override;
  void OnStepClosed(int) override { LowerLifted(); }
  void Skip() override { SkipOneStep(); }

 private:
  void LowerLifted();

  Ref<Object> _lifted;
  std::vector<Ref<FadeGroup>> tutorialParts;  // each with its button
  std::vector<TutorialObject> tutorialObjects;
  BOOST_DESCRIBE_CLASS(Teams_MainScreenTutorial, (FadingTutorial), (), (), (tutorialParts, tutorialObjects))
};

}  // namespace Vora::Features::Teams

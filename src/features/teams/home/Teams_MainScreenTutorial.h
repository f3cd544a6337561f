// The first visit's walk round the main screen. Each step lifts one thing of it above the shade.
#pragma once

#include "engine/scene/Object.h"
#include "engine/widgets/Widgets.h"
#include "features/teams/TeamsLooks.h"

namespace Vora::Features::Teams {

class Teams_MainScreenTutorial : public Component {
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

 private:
  static constexpr double SecondsOfFade = 0.3, SecondsToRead = 2;

  void OnStepButtonClicked(int step);
  void DoNextTutorialStep(int from);
  void enableTutorialStep(int step);
  void disableTutorialStep(int step);
  void Lift(int step);
  void Lower();
  void endTutorial();

  int tutorialIndex = -1;
  Ref<Canvas> _lifted;
  std::vector<Ref<FadeGroup>> tutorialParts;  // each with its button
  Ref<Button> skipButton;
  std::vector<TutorialObject> tutorialObjects;
  BOOST_DESCRIBE_CLASS(Teams_MainScreenTutorial, (Component), (), (), (tutorialParts, skipButton, tutorialObjects))
};

}  // namespace Vora::Features::Teams

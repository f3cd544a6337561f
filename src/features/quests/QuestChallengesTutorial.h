// Explains the main screen at the first visit. At some steps the real controls stand above its shade.
#pragma once

#include "engine/text/Text.h"
#include "kit/FadingTutorial.h"

namespace Vora::Features::QuestChallenges {

class QuestChallengesTutorial : public FadingTutorial {
 public:
  Action<> OnTutorialEnded;
  void AddTutorialGameObject(Ref<Object> object, int step, Action<> stepCallback);

 private:
  struct TutorialObject {
    Ref<Object> object;
    Action<> stepCallback;
    int TutorialStep = 0;
  };

  void OnCreated() override;
  void OnDisabled() override;
  void OnStepOpened(int step) override;
  void OnStepClosed(int step) override;
  void OnSkipped() override;

  std::vector<Ref<FadeGroup>> tutorialParts;
  std::vector<TutorialObject> tutorialGameObjectsList;
  BOOST_DESCRIBE_CLASS(QuestChallengesTutorial, (FadingTutorial), (), (), (tutorialParts))
};

// Names the quest's currency on the pages of information.
class QuestChallengesInformationPopup : public Designed {
  void OnEnabled() override;

  std::vector<Ref<Text>> _texts;
  BOOST_DESCRIBE_CLASS(QuestChallengesInformationPopup, (Designed), (), (), (_texts))
};

}  // namespace Vora::Features::QuestChallenges

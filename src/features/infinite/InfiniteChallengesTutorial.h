// Explains the pop-up at the first opening that has nothing to celebrate.
#pragma once

#include "kit/FadingTutorial.h"

namespace Features::InfiniteChallenges {

class InfiniteChallengesTutorial : public FadingTutorial {
 public:
  Action<> OnTutorialEnded;
  static void ResetPrefsAndCache();  // for developers

 private:
  void OnCreated() override;
  void OnDisabled() override { OnTutorialEnded(); }

  std::vector<Ref<FadeGroup>> tutorialPartsList;
  BOOST_DESCRIBE_CLASS(InfiniteChallengesTutorial, (FadingTutorial), (), (), (tutorialPartsList))
};

}  // namespace Features::InfiniteChallenges

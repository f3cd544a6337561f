// Walks a player through the lounge's scene, once.
#pragma once

#include "kit/FadingTutorial.h"

class LoungeManager;

class LoungeTutorialController : public FadingTutorial {
 public:
  void SetController(const Ref<LoungeManager>& manager) { controller = manager; }
  void ResetPrefsAndCache();

 private:
  void OnStart() override;
  void OnDisabled() override;
  void OnStepOpened(int step) override;
  void OnStepClosed(int) override { DisableHighlightObject(); }
  void SetHighlightObject(const Ref<Object>& control);
  void DisableHighlightObject();

  Ref<LoungeManager> controller;
  std::vector<Ref<FadeGroup>> tutorialParts;
  std::vector<Ref<Object>> highlightObjects;  // by step; none stands for the footer's button
  Ref<Object> _lifted;
  BOOST_DESCRIBE_CLASS(LoungeTutorialController, (FadingTutorial), (ResetPrefsAndCache), (),
                       (tutorialParts, highlightObjects))
};

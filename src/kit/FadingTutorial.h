// A tutorial whose steps fade into each other above everything else. A step can't be left in its first seconds, and the
// whole can be skipped. A subclass names its steps and calls Begin; its template extends "FadingTutorial".
#pragma once

#include "engine/widgets/Widgets.h"
#include "kit/Lesson.h"

class FadingTutorial : public Lesson {
 public:
  void DoNextTutorialStep();

 protected:
  // Each step has an animator, and a button unless something else leads on.
  void Begin(std::vector<Ref<FadeGroup>> steps, const char* preference, float fadeOutSeconds);
  void endTutorial();  // stores the preference
  virtual void OnStepOpened(int step) {}
  virtual void OnStepClosed(int step) {}
  virtual void OnSkipped() {}
  virtual void Skip();
  void SkipOneStep();

 private:
  void enableTutorialStep();
  void disableTutorialStep();
  void LeaveStep(float pause, Action<> then);

  Ref<Button> skipButton;
  Ref<Object> blackBG;  // may be left out

  std::vector<Ref<FadeGroup>> _steps;
  int tutorialIndex = -1;
  const char* _preference = "";
  float _fadeOutSeconds = 0;
  bool _hasEnded = false;
  Job _leaving;  // a step, or the whole

  BOOST_DESCRIBE_CLASS(FadingTutorial, (Lesson), (), (), (skipButton, blackBG))
};

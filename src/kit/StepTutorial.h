// A tutorial in steps, of which one shows at a time. Each has an animator, mostly a Spotlight, and a button that leads
// on. It begins by itself, and removes itself after the last step.
//
//   <object component="StepTutorial" anchor="stretch">
//     <object name="tutorialPartParents" anchor="stretch"> ... a hidden child for each step ... </object>
//     <button name="skipButton">Skip</button>
//   </object>
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/motion/Job.h"
#include "engine/widgets/Widgets.h"

class StepTutorial : public Designed {
 public:
  void OnNextPart();
  void EndTutorial();

 protected:
  virtual void OnCompleted() {}  // played to its end, or skipped
  void OnStart() override;

 private:
  static constexpr const char *END = "End", *OUTRO_ANIMATION = "TutorialSpotlight_Outro";

  void ShowPart();
  void LeavePart(Action<> then);

  std::vector<Ref<Object>> tutorialPartParents;
  Ref<Button> skipButton;  // may be left out
  size_t tutorialIndex = 0;
  Job _leaving;

  BOOST_DESCRIBE_CLASS(StepTutorial, (Designed), (), (), (tutorialPartParents, skipButton))
};

// The slides that teach the pet, over a machine and over its own screen. Each tutorial has two sessions, for two
// visits.
#pragma once

#include "engine/motion/Job.h"
#include "kit/Lesson.h"
#include "ui/widgets/VoraButton.h"

namespace Vora::Pets {

// A slide ends by its button or its time-out. A session that only runs out is shown again next time.
class PetsSlides : public Lesson {
 public:
  bool HasSeenFirstPart = false, HasSeenSecondPart = false;
  Event<> OnTutorialEnded;

  void SetSessionEndedCallback(Action<> onEnded) { _onSessionEnded = std::move(onEnded); }
  void AddTutorialGameObject(int step, Ref<Object> object, Action<> stepCallback = {});  // raised during that slide
  void DoNextTutorialStep();
  void DoDelayedNextTutorialStep(float delay);  // until then the light is on
  bool IsSessionLastSlide() const { return tutorialIndex + 1 == std::ssize(Slides()); }

 protected:
  void Prepare(const char* firstPreference, const char* secondPreference);
  bool IsSecondSession() const { return HasSeenFirstPart && !HasSeenSecondPart; }
  void SetText(std::size_t label, const std::string& text);
  void OnSessionEnd(std::size_t slide, Action<> end);  // at a press of its button, unless both sessions were seen
  void MarkSessionSeen();
  void LeaveSlide(const Ref<VoraButton>& pressed, Action<> then);
  void EndTutorial();
  void OnDisabled() override;

  Ref<VoraButton> skipButton;
  Action<> _onSessionEnded;

 private:
  struct TutorialObject {
    int TutorialStep = 0;
    Ref<Object> object;
    Action<> stepCallback;
  };

  const std::vector<Ref<FadeGroup>>& Slides() const {
    return IsSecondSession() ? secondSessionTutorialParts : firstSessionTutorialParts;
  }
  Ref<VoraButton> ButtonOf(std::size_t slide) const;
  bool IsOnASlide() const { return !_hasEnded && tutorialIndex >= 0; }
  void ShowSlide();
  void AwaitTimeout();
  void HideSlide();
  void LowerAll();

  Ref<FadeGroup> blackBG;
  std::vector<Ref<FadeGroup>> firstSessionTutorialParts, secondSessionTutorialParts;  // each with its text and button
  float _timeoutSteps = 30;

  std::vector<TutorialObject> tutorialGameObjectsList;
  int tutorialIndex = -1;
  int _lastAnswered = -1;             // the slide for which the player has done what it asks for
  const char* _preference = nullptr;  // of the running session; none when both were seen
  bool _hasEnded = false;
  Job _nextStepTimeoutJob, _buttonLock;
  BOOST_DESCRIBE_CLASS(PetsSlides, (Lesson), (), (skipButton),
                       (blackBG, firstSessionTutorialParts, secondSessionTutorialParts, _timeoutSteps))
};

// Starts by itself, and leads to the main screen.
class PetsFTUeGameplayTutorial : public PetsSlides {
  void OnStart() override;
  void EndSession();
  BOOST_DESCRIBE_CLASS(PetsFTUeGameplayTutorial, (PetsSlides), (), (), ())
};

// The main screen shows its first slide.
class PetsTutorial : public PetsSlides {
  void OnCreated() override;
  void SetTexts();
  void EndSession();
  void SkipStep();
  BOOST_DESCRIBE_CLASS(PetsTutorial, (PetsSlides), (), (), ())
};

class PetPostEvolutionTutorialScreen : public Designed {
  void OnEnabled() override;
  void OnTutorialScreenClicked();

  Ref<VoraButton> _tutorialButton;
  Ref<Text> _slideText;
  BOOST_DESCRIBE_CLASS(PetPostEvolutionTutorialScreen, (Designed), (), (),
                       (_tutorialButton, _slideText, OnTutorialScreenClicked))
};

}  // namespace Vora::Pets

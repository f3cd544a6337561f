/*
 * Runs a lesson as a row of slides, of which one is shown at a time. Prepare comes first: it reads
 * which sessions were seen, and with that settles the slide list, the preference to write and
 * whether texts apply. A press, a time-out or a reported deed then all end in DoNextTutorialStep,
 * which hides the slide, moves the index on and shows the next, or ends the lesson after the last.
 * The pending advance lives in one shared job, so a new cause replaces the one before it. The
 * derived tutorials only fill in texts and decide what the closing press and a skip do.
 */
#include "features/pets/first_time/PetsTutorials.h"

#include <cctype>

#include "core/ConstPlayerPrefs.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "features/pets/PetsService.h"
#include "features/pets/first_time/PetsFTUeService.h"
#include "features/pets/main_screen/PetsMainScreen.h"
#include "ui/Utils.h"

namespace Vora::Pets {

REGISTER_COMPONENT(PetsSlides);
REGISTER_COMPONENT(PetsFTUeGameplayTutorial);
REGISTER_COMPONENT(PetsTutorial);
REGISTER_COMPONENT(PetPostEvolutionTutorialScreen);

namespace {

constexpr double FadeSeconds = 0.3, ReadingSeconds = 2;
constexpr const char* OUTRO = "TutorialSpotlight_Outro";

std::string TutorialText(int key) {
  return Missions().GetTutorialDynamicTextByKeyNumber(key);
}

}  // namespace

// ---- The slides

void PetsSlides::Prepare(const char* firstPreference, const char* secondPreference) {
  // Both flags must be set before the first use of Slides(), which picks its list by them. With
  // the first part seen and the second not, the second list runs and the second preference is
  // kept. With both seen, the first list runs again, but without a preference.
  HasSeenFirstPart = Preferences::Has(firstPreference);
  HasSeenSecondPart = Preferences::Has(secondPreference);
  _preference = !HasSeenFirstPart ? firstPreference : !HasSeenSecondPart ? secondPreference : nullptr;
  for (std::size_t slide = 0; slide < Slides().size(); ++slide) {
    Slides()[slide]->SetAlpha(0);
    auto button = ButtonOf(slide);
    // A slide without a button is left by its time-out or by a delayed step.
    if (!button) continue;
    button->SetInteractable(false);
    button->OnPress.Add(this, [this, button] { LeaveSlide(button, {this, &PetsSlides::DoNextTutorialStep}); });
  }
}

Ref<VoraButton> PetsSlides::ButtonOf(std::size_t slide) const {
  return Slides().at(slide)->GetInChildren<VoraButton>(true);
}

void PetsSlides::SetText(std::size_t label, const std::string& text) {
  // Without a preference the slides keep the text they were designed with.
  if (_preference) Slides().at(label)->GetInChildren<Text>(true)->Set(text);
}

void PetsSlides::OnSessionEnd(std::size_t slide, Action<> end) {
  // This joins the handler from Prepare on the same button, so one press both leaves the slide and
  // ends the session.
  if (_preference) ButtonOf(slide)->OnPress.Add(end);
}

void PetsSlides::MarkSessionSeen() {
  // The HasSeen flags stay as Prepare read them. If they changed here, Slides() could switch to
  // the other list while tutorialIndex still counts in the old one.
  if (_preference) Preferences::SetInt(_preference, 1);
}

void PetsSlides::AddTutorialGameObject(int step, Ref<Object> object, Action<> stepCallback) {
  if (!object) return log::Error(ClassNameOf(*this) + ": Trying to set a NULL tutorial GameObject!");
  tutorialGameObjectsList.push_back({step, object, stepCallback});
}

void PetsSlides::DoNextTutorialStep() {
  if (_hasEnded) return;
  // The index starts at -1, so an empty list ends at once (-1 + 1 == 0), and three slides end at
  // index 2.
  if (IsSessionLastSlide()) return EndTutorial();
  HideSlide();
  ++tutorialIndex;
  ShowSlide();
}

// Once for each slide that asks for the deed, however often the player does it.
void PetsSlides::DoDelayedNextTutorialStep(float delay) {
  if (delay < 0) log::Error(ClassNameOf(*this) + ": Trying to set a delayed tutorial step with a negative time!");
  // A slide asks for a deed when an object was registered for its step. The exchange below is
  // reached only then, so a deed done too early is not remembered as an answer.
  bool isAskedFor = std::ranges::count(tutorialGameObjectsList, tutorialIndex, &TutorialObject::TutorialStep) > 0;
  if (!isAskedFor || std::exchange(_lastAnswered, tutorialIndex) == tutorialIndex) return;
  HideSlide();
  // An ordinary step leaves the background dark between two slides. Here it clears, so that the
  // screen can be seen until ShowSlide darkens it again.
  Tween::Fade(blackBG, 0, FadeSeconds);
  // Set after HideSlide, which kills this very job. A delay of zero or less becomes a millisecond.
  _nextStepTimeoutJob = After(std::max(delay, 0.001f), this, {this, &PetsSlides::DoNextTutorialStep});
}

void PetsSlides::ShowSlide() {
  auto& slide = Slides()[tutorialIndex];
  slide->GetObject().SetActive(true);
  for (auto& group : {slide, blackBG}) Tween::Fade(group, 1, FadeSeconds);
  // The buttons open two seconds after the fade begins, so about 1.7 of them at full sight.
  // HideSlide kills this job, so tutorialIndex still means the same slide when it fires.
  _buttonLock = After(ReadingSeconds, this, [this] {
    SetButtonsInteractable({ButtonOf(tutorialIndex), skipButton}, true);
  });
  for (auto& each : tutorialGameObjectsList) {
    // An object that is gone by now is passed over together with its callback.
    if (each.TutorialStep != tutorialIndex || !each.object) continue;
    Raise(*each.object);
    each.stepCallback();
  }
  AwaitTimeout();
}

void PetsSlides::AwaitTimeout() {
  // While something covers the slide, the whole wait starts again: with 30 seconds, a slide
  // covered at 30 is asked again at 60.
  _nextStepTimeoutJob = After(_timeoutSteps, this, [this] { IsCovered() ? AwaitTimeout() : DoNextTutorialStep(); });
}

void PetsSlides::HideSlide() {
  // Nothing is shown before the first step or after the end, so there is no slide to look up.
  if (!IsOnASlide()) return;
  _nextStepTimeoutJob.Kill();
  _buttonLock.Kill();
  SetButtonsInteractable({ButtonOf(tutorialIndex), skipButton}, false);
  auto slide = Slides()[tutorialIndex];
  // The slide is captured by itself, because tutorialIndex has usually moved on when the fade is
  // done.
  Tween::Fade(slide, 0, FadeSeconds).OnDone([slide] { slide->GetObject().SetActive(false); });
  LowerAll();
}

void PetsSlides::LowerAll() {
  for (auto& each : tutorialGameObjectsList)
    if (each.object) Lower(*each.object);
}

// Leaves in two waits, the press animation and then the outro clip, and runs the given action
// after both. The time-out is killed first so that it cannot step on meanwhile, and since both
// waits use its job, HideSlide can cancel them at any point.
void PetsSlides::LeaveSlide(const Ref<VoraButton>& pressed, Action<> then) {
  if (!IsOnASlide()) return;
  SetButtonsInteractable({ButtonOf(tutorialIndex), skipButton}, false);
  _nextStepTimeoutJob.Kill();
  _nextStepTimeoutJob = After(Utils::DoPressAnimation(Ref<Button>(pressed)), this, [this, then] {
    auto animator = Slides()[tutorialIndex]->Get<Animator>();
    animator->SetTrigger("End");
    _nextStepTimeoutJob = After(animator->ClipLength(OUTRO), this, then);
  });
}

void PetsSlides::EndTutorial() {
  // Must come before _hasEnded is set, since HideSlide does nothing once the lesson has ended.
  HideSlide();
  _hasEnded = true;
  Tween::Fade(Get<FadeGroup>(), 0, 0.5).OnDone([this] { GetObject().Destroy(); });
}

void PetsSlides::OnDisabled() {
  // The lesson may be disabled in the middle of a slide, when HideSlide has not yet lowered what
  // was raised.
  LowerAll();
  OnTutorialEnded();
}

// ---- Over a machine, or the lobby

void PetsFTUeGameplayTutorial::OnStart() {
  Prepare(ConstPlayerPrefs::PETS_GAMEPLAY_TUTORIAL_FIRST_PART, ConstPlayerPrefs::PETS_GAMEPLAY_TUTORIAL_SECOND_PART);
  // Needs Prepare before it: without a preference neither this nor SetText does anything.
  OnSessionEnd(0, {this, &PetsFTUeGameplayTutorial::EndSession});
  if (Service().SelectedPet) SetText(0, TutorialText(IsSecondSession() ? 6 : 5));
  DoNextTutorialStep();
}

void PetsFTUeGameplayTutorial::EndSession() {
  Missions().ShouldDisplayMainScreenSecondPartTutorial = !IsSecondSession();
  MarkSessionSeen();
  _onSessionEnded();
  // Ends at once instead of after the outro. Whichever handler of the press runs first, the
  // leaving is cancelled: HideSlide kills its job, or LeaveSlide finds no slide.
  EndTutorial();
  New<OpenPetsMainScreenCommand>()->Execute();
}

// ---- Over the main screen

void PetsTutorial::OnCreated() {
  Prepare(ConstPlayerPrefs::PETS_MAIN_POPUP_TUTORIAL_FIRST_PART,
          ConstPlayerPrefs::PETS_MAIN_POPUP_TUTORIAL_SECOND_PART);
  // The last slide of each session: the first has three texts, the second two.
  OnSessionEnd(IsSecondSession() ? 1 : 2, {this, &PetsTutorial::EndSession});
  SetTexts();
  skipButton->GetObject().Parent()->SetActive(Missions().ShouldDisplaySkipButton());
  skipButton->SetInteractable(false);
  skipButton->OnPress.Add(this, [this] { LeaveSlide(skipButton, {this, &PetsTutorial::SkipStep}); });
}

void PetsTutorial::SetTexts() {
  auto& pet = Service().SelectedPet;
  if (!pet) return;
  auto name = NameInRichText(*pet);
  if (IsSecondSession()) {
    SetText(0, Format(TutorialText(2), name, name));
    return SetText(1, TutorialText(4));
  }
  auto kind = pet->petId;
  // "fox" becomes "Fox". The cast to unsigned char is needed because toupper is undefined for
  // negative values.
  if (!kind.empty()) kind[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(kind[0])));
  SetText(0, Format(TutorialText(7), kind, name));
  SetText(1, Format(TutorialText(0), name));
  SetText(2, TutorialText(1));
}

// Does not end the lesson itself: the same press also started LeaveSlide, whose step after the
// outro finds the last slide and ends it.
void PetsTutorial::EndSession() {
  if (!HasSeenFirstPart) Missions().Initialize(true);
  MarkSessionSeen();
  _onSessionEnded();
}

void PetsTutorial::SkipStep() {
  // A skip passes one slide only. The session counts as seen once the last one is skipped, and
  // then without the session callback.
  if (IsSessionLastSlide()) {
    if (!HasSeenFirstPart) Missions().Initialize(false);
    MarkSessionSeen();
  }
  DoNextTutorialStep();
}

// ---- After an evolution

void PetPostEvolutionTutorialScreen::OnEnabled() {
  constexpr const char* SLIDE_TEXT =
      "{0}'s <color=#C58A08>Energy Time<color=#000> has been extended\nwith a better Cookie/Time Ratio!";
  _slideText->Set(Format(SLIDE_TEXT, NameInRichText(*Service().SelectedPet)));
  // The screen is only deactivated when it closes, so the lock from the last click must be undone
  // each time it is shown.
  _tutorialButton->SetInteractable(true);
}

void PetPostEvolutionTutorialScreen::OnTutorialScreenClicked() {
  _tutorialButton->SetInteractable(false);
  After(Utils::DoPressAnimation(Ref<Button>(_tutorialButton)), this, [this] {
    Get<Animator>()->SetTrigger("End");
    After(Get<Animator>()->ClipLength(OUTRO), this, [this] { GetObject().SetActive(false); });
  });
}

}  // namespace Vora::Pets

/*
 * Shows the selected pet's level and moves a bar to its new experience when the pet's data
 * changes. The members hold what is drawn now, so a run starts from there even if it cuts off
 * another. Within a level the bar makes one run; otherwise it fills up first and starts again from
 * zero.
 */
#include "features/pets/main_screen/PetLevelProgressBar.h"

#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "features/pets/PetsService.h"

namespace Vora::Pets {

REGISTER_COMPONENT(PetLevelProgressBar);

namespace {

// Yields 0 for an empty whole, so neither the fill nor the split of time divides by zero.
float Share(std::int64_t part, std::int64_t whole) {
  return whole > 0 ? static_cast<float>(static_cast<double>(part) / static_cast<double>(whole)) : 0;
}

}  // namespace

void PetLevelProgressBar::OnStart() {
  Events().PetsDataUpdatedEvent.AddListener({this, &PetLevelProgressBar::OnDataUpdated});
  Events().PetsExperienceUpdatedEvent.AddListener({this, [this] { _petLevelUpdateParticle->Play(); }});
  auto& pet = Service().SelectedPet;
  if (!pet) return;
  // Set before OnDataUpdated, which would otherwise take the first data for a level gained.
  _level = pet->level;
  Show(pet->experience, pet->maxExperience);
  OnDataUpdated();
}

void PetLevelProgressBar::OnDataUpdated() {
  auto& pet = Service().SelectedPet;
  if (!pet) return;
  _petLevelText->Set(std::to_string(pet->level));
  _petReachedMaxLevelText->GetObject().SetActive(pet->isMaxLevel);
  _progressBarTween.Kill();
  if (pet->isMaxLevel) {
    _petLevelProgressText->Set("MAXED");
    return _petLevelProgressImage->SetFill(1);
  }

  if (std::exchange(_level, pet->level) >= pet->level && _currentExperience <= pet->experience) {
    _progressBarTween = Run(_currentExperience, pet->experience, pet->maxExperience, _levelUpTweenDuration);
    return;
  }
  // From 80 of 100 to 50 in the next level, rest is 20 and ratio 20/70: of 0.5 seconds the first
  // run takes about 0.14 and the second 0.36, at one even speed.
  auto rest = std::max<std::int64_t>(_maxExperience - _currentExperience, 0);
  float ratio = Share(rest, rest + pet->experience);
  _progressBarTween =
      Sequence(this)
          .Append(Run(_currentExperience, _maxExperience, _maxExperience, _levelUpTweenDuration * ratio))
          .Append(Run(0, pet->experience, pet->maxExperience, _levelUpTweenDuration * (1 - ratio)));
}

// While the old level fills up, the label already names the new one's end.
void PetLevelProgressBar::Show(std::int64_t experience, std::int64_t ofBar) {
  _currentExperience = experience;
  _maxExperience = ofBar;
  _petLevelProgressImage->SetFill(Share(experience, ofBar));
  _petLevelProgressText->Set(Format("{0:N0} / {1:N0}", experience, Service().SelectedPet->maxExperience));
}

Tween PetLevelProgressBar::Run(std::int64_t from, std::int64_t to, std::int64_t ofBar, double seconds) {
  return Tween::Number(this, from, to, seconds, [this, ofBar](std::int64_t experience) { Show(experience, ofBar); });
}

}  // namespace Vora::Pets

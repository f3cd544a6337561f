/*
 * Turns the selected pet's remaining minutes into a bar level and the state that follows, and
 * offers small helpers for time, names, music and packages to the pets' screens. The bar has a
 * level in its material: EmptyEnergyBar sets it up at zero, and MoveEnergyBar reads it and moves
 * on from there, so the first has to come before the second. The time helpers are also what the
 * service reckons its energy with.
 */
#include "features/pets/PetsUtils.h"

#include "core/Replaced.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/motion/Tween.h"
#include "features/pets/PetsService.h"
#include "records/AssetBundleControllerType.h"
#include "records/design/ManagerDesignUnity.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "sound/VoraSoundManager.h"
#include "ui/widgets/VoraButton.h"

using objectLogic::ManagerDesignUnity;

namespace Vora::Pets {

namespace {

constexpr const char* BAR_LEVEL_SHADER = "_BarLevel";
// Shrinks and raises the x, then brings the number back to full size with a smaller lift.
constexpr const char* AMOUNT_PREFIX = "<voffset=0.65em><size=70%>x<size=100%><voffset=0.5em>";

using FloatMinutes = std::chrono::duration<double, std::ratio<60>>;

// A section of the bar without a length counts as full.
float ShareBetween(float minutes, float from, float to) {
  return to > from ? (minutes - from) / (to - from) : 1;
}

}  // namespace

PackageType PetsUtils::GetPetBundle(const std::string& petId) {
  // An id other than fox or panda gets the dragon's package.
  return petId == "fox" ? PackageType::FOX : petId == "panda" ? PackageType::PANDA : PackageType::DRAGON;
}

std::optional<PetsUtils::EnergyBarData> PetsUtils::GetEnergyBarData() {
  auto& pet = Service().SelectedPet;
  if (!pet) return {};
  // The energy is read once, so that the level and the next state belong to the same moment.
  auto energy = Service().SelectedPetEnergyDuration();
  return EnergyBarData{GetProgressBarValue(*pet, energy), GetNextPetEnergyState(*pet, energy)};
}

float PetsUtils::GetProgressBarValue(const UserPetData& pet, TimeSpan energy) {
  float minutes = ToMinutes(energy);
  if (minutes <= 0) return 0;
  if (minutes >= pet.maxMinutesTrick) return 0.6f + 0.4f * ShareBetween(minutes, pet.maxMinutesTrick, pet.maxMinutes);
  if (minutes >= pet.maxMinutesPerk)
    return 0.1f + 0.5f * ShareBetween(minutes, pet.maxMinutesPerk, pet.maxMinutesTrick);
  return 0.1f * ShareBetween(minutes, 0, pet.maxMinutesPerk);
}

// Tells what comes after the present state as energy runs down. The limits match SelectedPetState
// and have to change together with it: Energized leads to Playful, Playful to Sleepy, and Sleepy
// to NONE.
PetEnergyState PetsUtils::GetNextPetEnergyState(const UserPetData& pet, TimeSpan energy) {
  float minutes = ToMinutes(energy);
  if (minutes >= pet.maxMinutesTrick) return PetEnergyState::Playful;
  return minutes > 0 ? PetEnergyState::Sleepy : PetEnergyState::NONE;
}

const PetsFeatureDesign& FeatureDesign() {
  return ManagerDesignUnity::Current(&ManagerDesignUnity::PetsFeatureDesign);
}

float ToMinutes(TimeSpan span) {
  // Keeps parts of a minute, so 90 seconds give 1.5.
  return static_cast<float>(FloatMinutes(span).count());
}

TimeSpan FromMinutes(float minutes) {
  constexpr float Longest = 1e7f;  // the clock holds little more
  // Negative minutes become zero, which keeps the limits in SelectedPetEnergyDuration in order.
  // The upper bound keeps the conversion to clock ticks from overflowing.
  return std::chrono::round<TimeSpan>(FloatMinutes(std::clamp(minutes, 0.0f, Longest)));
}

std::int64_t ToMilliseconds(TimeSpan span) {
  // Cuts off towards zero, so 1.9 milliseconds give 1.
  return std::chrono::duration_cast<std::chrono::milliseconds>(span).count();
}

std::string SelectedPetName() {
  auto& pet = Service().SelectedPet;
  return pet ? NameInRichText(*pet) : std::string();
}

std::string NameInRichText(const UserPetData& pet) {
  // Replaces the angle brackets with lookalikes, so that a name such as <b>Rex is shown as written
  // and not read as a tag.
  return Replaced(Replaced(pet.petName, "<", "‹"), ">", "›");
}

void ShowAmount(const Component& screen, const Ref<VoraButton>& button, int amount) {
  if (auto label = button->GetInChildren<Text>(true)) return label->Set(Format("{0}{1:N0}", AMOUNT_PREFIX, amount));
  log::Error("{0}: Missing text on button {1}", Component::ClassNameOf(screen), button->Name());
}

void EmptyEnergyBar(const Ref<Image>& bar) {
  // The bar gets a material of its own, so its level doesn't move other images that shared the old
  // one.
  bar->material = std::make_shared<Material>();
  bar->material->Set(BAR_LEVEL_SHADER, 0.0f);
}

void MoveEnergyBar(const Ref<Image>& bar) {
  auto data = PetsUtils::GetEnergyBarData();
  if (!data) return;
  // An earlier movement would go on writing the same level, so it is ended before the new one
  // starts from where the bar stands.
  Tweens::KillOf(bar);
  Tween::Value(bar, bar->material->Number(BAR_LEVEL_SHADER), data->_progressBarValue, 0.5,
               [bar](double level) { bar->material->Set(BAR_LEVEL_SHADER, static_cast<float>(level)); });
}

void PlayMusic(const SoundControlPtr& music, const Ref<Object>& screen) {
  if (music && VoraSoundManager::Instance) VoraSoundManager::Instance->PlayMusicClip(music, screen);
}

bool IsStored(PackageType package) {
  return ReferencerProvider::ManagerAssetsBundle()->IsFeatureInStorage({package});
}

// Only starts the request; the result isn't used here.
void Prefetch(PackageType package) {
  ReferencerProvider::ManagerAssetsBundle()->GetBundleByType(package);
}

}  // namespace Vora::Pets

// The rules of the energy bar, and the small things that all screens of the pets need.
#pragma once

#include "core/TimeText.h"
#include "core/VoraEventSystem.h"
#include "records/pets/PetsFeatureDesign.h"
#include "records/pets/PetsRecords.h"
#include "sound/SoundControl.h"

enum class AssetBundleControllerType : int;

namespace engine {
class Image;
}
namespace Scripts::Helper {
class VoraButton;
}

namespace Vora::Pets {

using objectLogic::PetsFeatureDesign;
using PackageType = AssetBundleControllerType;

class PetsUtils {
 public:
  struct EnergyBarData {
    float _progressBarValue = 0;
    PetEnergyState _nextPetEnergyState = PetEnergyState::NONE;  // the one that the pet falls to
  };

  static PackageType GetPetBundle(const std::string& petId);
  static std::optional<EnergyBarData> GetEnergyBarData();  // none without a pet
  static float GetProgressBarValue(const UserPetData& pet, TimeSpan energy);
  static PetEnergyState GetNextPetEnergyState(const UserPetData& pet, TimeSpan energy);
};

inline VoraEventSystem& Events() {
  return VoraEventSystem::Instance();
}
const PetsFeatureDesign& FeatureDesign();  // the defaults until the server's is there

float ToMinutes(TimeSpan span);
TimeSpan FromMinutes(float minutes);
std::int64_t ToMilliseconds(TimeSpan span);

std::string NameInRichText(const UserPetData& pet);  // the player wrote it, so nothing in it may pass for a tag
std::string SelectedPetName();                       // in rich text; empty without a pet
void ShowAmount(const Component& screen, const Ref<::Scripts::Helper::VoraButton>& button, int amount);

void EmptyEnergyBar(const Ref<Image>& bar);  // gives it a material of its own
void MoveEnergyBar(const Ref<Image>& bar);   // to the selected pet's energy

void PlayMusic(const SoundControlPtr& music, const Ref<Object>& screen);  // as long as the screen lives

bool IsStored(PackageType package);
void Prefetch(PackageType package);

}  // namespace Vora::Pets

// The player names the pet, which makes it theirs. Its data is the pet.
#pragma once

#include "engine/widgets/TextField.h"
#include "features/pets/onboarding/PetHatchPopup.h"

namespace Vora::Pets {

class PetNamePopup : public PetOnboardingPopup {
 public:
  void initPopup(const AnyData& data) override;

 private:
  void OnNameClicked();
  void OnNameSelected(const std::string& name);
  void OnPressedAccept();

  Ref<PetHandView> _hand;
  Ref<TextField> _inputField;
  Ref<PetNest> _nest;

  Shared<UserPetData> _petData;
  std::string _selectedName;
  Job _handJob;
  bool _isAccepted = false;
  BOOST_DESCRIBE_CLASS(PetNamePopup, (PetOnboardingPopup), (), (), (_hand, _inputField, _nest, OnPressedAccept))
};

}  // namespace Vora::Pets

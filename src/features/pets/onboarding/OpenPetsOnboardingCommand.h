// Leads a player without a pet through the video, the egg and the name. By itself it is the tour of a day, which comes
// with each way home until the egg has hatched.
#pragma once

#include "core/BasicCommand.h"

namespace Vora::Pets {

class OpenPetsOnboardingCommand : public BasicCommand<> {
 public:
  static constexpr const char* PopupName = "PETS_HATCH_POPUP";  // the naming goes by this name, too

  static void ExecuteIfItsTurn();
  OpenPetsOnboardingCommand& AfterTap() {
    _isTappedFor = true;
    return *this;
  }

 private:
  void InternalExecute() override;
  static void LoadPetHatch(bool isTappedFor);
  static void ShowPetNamePopup();

  bool _isTappedFor = false;
};

// Done once the video is in the queue, or when there is none.
class OpenPetsVideoCommand : public JobCommand {
  Job InternalExecute() override;
};

}  // namespace Vora::Pets

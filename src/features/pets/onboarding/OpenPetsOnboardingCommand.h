// Leads a player without a pet through the video, the egg and the name.
#pragma once

#include "core/BasicCommand.h"

namespace Vora::Pets {

class OpenPetsOnboardingCommand : public BasicCommand<> {
 public:
  static constexpr const char* PopupName = "PETS_HATCH_POPUP";  // the naming goes by this name, too

 private:
  void InternalExecute() override;
  static void LoadPetHatch();
  static void ShowPetNamePopup();
};

// Done once the video is in the queue, or when there is none.
class OpenPetsVideoCommand : public JobCommand {
  Job InternalExecute() override;
};

}  // namespace Vora::Pets

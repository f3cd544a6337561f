/*
 * Registers the document's record types and fills in or replaces sections of a design already
 * read.
 */
#include "records/design/AppDesign.h"

namespace objectLogic {

REGISTER_RECORD(Bundle);
REGISTER_RECORD(RootObjectBundle);
REGISTER_RECORD(VoraStoryDesign);
REGISTER_RECORD(SmartLookSettings);
REGISTER_RECORD(AppDesign);

void AppDesign::SupplyPetsDesign() {
  if (!managerDesignUnity) return;
  auto& pets = managerDesignUnity->PetsFeatureDesign;
  if (!pets) pets = MakePart<PetsFeatureDesign>();
}

void AppDesign::UpdateAfterReLogin(const AppDesign& fetched) {
  managerDesignUnity = fetched.managerDesignUnity;
  managerAssetsBundle = fetched.managerAssetsBundle;
  // Has to come last, since the looks just taken over may lack pets.
  SupplyPetsDesign();
}

}  // namespace objectLogic

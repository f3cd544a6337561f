/*
 * Registers the mission and tutorial records, marks which fields of a completed mission are the
 * balance and the win, and picks the tutorial design in force.
 */
#include "records/welcome/WelcomeRecords.h"

#include "records/Money.h"
#include "records/design/ManagerDesignUnity.h"

namespace WelcomeMissions {

REGISTER_RECORD(WelcomeMissionTask);
REGISTER_RECORD(WelcomeMissionsData);
REGISTER_RECORD(CompletedMissionData);
REGISTER_MONEY(CompletedMissionData, {.total = Balance::Of(it.voraCoins, it.voraCoinsStr), .won = {it.totalWin}});

}  // namespace WelcomeMissions

namespace Vora::Design {

REGISTER_RECORD(TutorialDesign);

Shared<TutorialDesign> TutorialDesign::Current() {
  auto& design = objectLogic::ManagerDesignUnity::Current().tutorialDesign;
  // Without a design from the server each call builds a new default, so changes made to one are
  // not seen by the next caller.
  return design ? design : Shared<TutorialDesign>::New();
}

}  // namespace Vora::Design

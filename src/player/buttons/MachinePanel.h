// A feature's panel that slides in beside a machine in place of the side buttons. The bar makes, moves and destroys it.
#pragma once

#include "core/Names.h"
#include "engine/widgets/Widgets.h"

namespace objectLogic {
class convertableObjects;
}

enum class MachinePanelType {
  Tournament,
  HighRollers,
  WelcomeMissions,
  QuestChallenges,
  PetsFTUeMissions,
  TournamentRoyal
};

class MachinePanel : public Component {
 public:
  virtual void SetClosePanelButton(Action<> onClose);
  virtual void ToggleCloseButtonInteraction(bool state);

  // Only the tournament's panel is told these.
  virtual void InitializeTournament(const std::shared_ptr<objectLogic::convertableObjects>& answer) {}
  virtual void SetTournamentOpenFlag(bool isOpen) {}

 protected:
  Ref<Button> closeButton;

  BOOST_DESCRIBE_CLASS(MachinePanel, (Component), (), (closeButton), ())
};

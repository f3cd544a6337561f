// What puts the survivor tournament's pop-ups on the screen, and its decorations into the machine.
#pragma once

#include "kit/OpenPopupCommand.h"
#include "records/sales/PrizePopups.h"
#include "records/survivor/TournamentRoyalRecords.h"

namespace Vora::TournamentRoyal {

class OpenTournamentRoyalWelcomePopupCommand : public PopupOpener {
  void InternalExecute() override;
};

class OpenTournamentRoyalReminderCommand : public PopupOpener {
  void InternalExecute() override;
};

// With the game's own payload the pop-up only shows the result; with the server's score it collects, too.
class OpenEndPopupCommand : public PopupOpener {
 public:
  OpenEndPopupCommand& With(TournamentRoyalEndPayload payload);
  OpenEndPopupCommand& With(Shared<objectLogic::TournamentPrizePopup> score);

 protected:
  void OpenResult(const char* templateName, const char* popupName);

 private:
  std::optional<TournamentRoyalEndPayload> _payload;
  Shared<objectLogic::TournamentPrizePopup> _tournamentScoreData;
};

class OpenTournamentRoyalWinPopupCommand : public OpenEndPopupCommand {
  void InternalExecute() override { OpenResult("RoyaleSurvivor_WinnerPopup", "TOURNAMENT_ROYAL_WIN"); }
};

class OpenTournamentRoyalLosePopupCommand : public OpenEndPopupCommand {
  void InternalExecute() override { OpenResult("RoyaleSurvivor_LostPopup", "TOURNAMENT_ROYAL_LOSE"); }
};

class CreateTournamentFireSlotCommand : public BasicCommand<> {
  void InternalExecute() override;
};

class CreateTournamentRoyalTooltipsCommand : public BasicCommand<> {
  void InternalExecute() override;
};

}  // namespace Vora::TournamentRoyal

class ShowSurvivedFireZoneTextExperienceCommand : public PopupOpener {
  void InternalExecute() override;
};

/*
 * Keeps the figures on the main screen's pass and arena buttons up to date. Each panel draws
 * itself once at the start and again when one of its events fires, reading its values anew from
 * the service, while a countdown runs beside it. The arena panel also opens the season's results
 * when the countdown ends, or at once if it could not be started.
 */
#include "features/teams/season/SeasonPanels.h"

#include "core/TimeLeft.h"
#include "features/teams/TeamsModel.h"
#include "features/teams/TeamsService.h"

using namespace Teams;

REGISTER_COMPONENT(TeamsMainScreenPassButtonPanel);
REGISTER_COMPONENT(TeamsMainScreenArenaButtonPanel);

void TeamsMainScreenPassButtonPanel::OnStart() {
  for (auto* event :
       {&Events().OnTeamWorkPrizeCollected, &Events().OnTeamPremiumPassUnlocked, &Events().OnTeamsDataUpdated})
    event->AddListener({this, &TeamsMainScreenPassButtonPanel::SetPanelUI});
  Service().OnMissionCompletedEvent.Add(this, [this](int) { SetPanelUI(); });
  SetPanelUI();
  _countdown.RunToSeasonEnd("Teams Main Screen Pass Panel Season Timer", _seasonTimeLeftTextDisplay);
}

void TeamsMainScreenPassButtonPanel::SetPanelUI() {
  _teamPointsTextDisplay->Set(ToText(Service().GetUserTeamPoints()));
  _teamLevelTextDisplay->Set(ToText(Service().GetCurrentTeamLevel()));
  _unqualifiedPersonalPointsWarningSignObject->SetActive(!Service().IsUserQualified());
  ShowCount(_uncollectedRewardsNotificationObject, _uncollectedRewardsNotificationNumberTextDisplay,
            Service().GetUncollectedRewardsCount());
}

void TeamsMainScreenArenaButtonPanel::OnStart() {
  for (auto* event : {&Events().OnArenaScreenSeenAfterNewSeasonFlagUpdated, &Events().OnTeamsDataUpdated})
    event->AddListener({this, &TeamsMainScreenArenaButtonPanel::SetPanelUI});
  Service().OnMissionCompletedEvent.Add(this, [this](int) { SetPanelUI(); });
  SetPanelUI();
  if (!_countdown.RunToSeasonEnd("Teams Main S Season Timer", _seasonTimeLeftTextDisplay,
                                 {this, &TeamsMainScreenArenaButtonPanel::OnSeasonTimerEnded}))
    OpenResults();
}

void TeamsMainScreenArenaButtonPanel::SetPanelUI() {
  _personalDiamondsScoreTextDisplay->Set(ToText(Service().GetUserPoints()));
  // The mark shows only in a running season whose arena hasn't been opened yet; with no time left
  // it stays off whatever the flag says.
  _activeSeasonNotificationObject->SetActive(Service().GetSeasonTimeLeft() > 0 &&
                                             !Service().HasOpenedArenaScreenAfterNewSeason());
}

void TeamsMainScreenArenaButtonPanel::OnSeasonTimerEnded() {
  OpenResults();
  // Cleared for the next season, so that the mark can show again once there is time left.
  Service().SetHasOpenedArenaScreenAfterNewSeason(false);
}

void TeamsMainScreenArenaButtonPanel::OpenResults() {
  // Handed to the service as a callback. It reads the end date only when it is run, and comes back
  // to OpenResults on the date made from it, so the asking can repeat. Without a ticket it stops.
  auto askAgain = [this] {
    if (auto& ticket = Model().AllTeamChallengesDataForUI())
      OnDate(TimeToAsk(ticket->seasonEndDate), this, {this, &TeamsMainScreenArenaButtonPanel::OpenResults});
  };
  Service().OpenArenaSeasonResultsPopup({this, askAgain});
}

// What the main screen's buttons to the pass and the arena show of them.
#pragma once

#include "engine/scene/Object.h"
#include "engine/text/Text.h"
#include "features/teams/TeamsLooks.h"

// Shows the team's points, level and waiting rewards on the pass button, with a warning while the
// player isn't qualified; the arena's panel shows the player's own points. Neither is handed its
// values from outside: SetPanelUI fetches them at the start and on events.
class TeamsMainScreenPassButtonPanel : public Component {
 protected:
  void OnStart() override;

 private:
  void SetPanelUI();

  Teams::Countdown _countdown;
  Ref<Text> _seasonTimeLeftTextDisplay, _teamPointsTextDisplay, _teamLevelTextDisplay,
      _uncollectedRewardsNotificationNumberTextDisplay;
  Ref<Object> _uncollectedRewardsNotificationObject, _unqualifiedPersonalPointsWarningSignObject;
  BOOST_DESCRIBE_CLASS(TeamsMainScreenPassButtonPanel, (Component), (), (),
                       (_seasonTimeLeftTextDisplay, _teamPointsTextDisplay, _teamLevelTextDisplay,
                        _uncollectedRewardsNotificationNumberTextDisplay, _uncollectedRewardsNotificationObject,
                        _unqualifiedPersonalPointsWarningSignObject))
};

// Unlike the pass panel it acts at the season's end: the countdown calls OnSeasonTimerEnded, which
// opens the results.
class TeamsMainScreenArenaButtonPanel : public Component {
 protected:
  void OnStart() override;

 private:
  void SetPanelUI();
  void OnSeasonTimerEnded();
  // May run more than once, as it can set a date on which it is called again.
  void OpenResults();

  Teams::Countdown _countdown;
  Ref<Text> _seasonTimeLeftTextDisplay, _personalDiamondsScoreTextDisplay;
  Ref<Object> _activeSeasonNotificationObject;
  BOOST_DESCRIBE_CLASS(TeamsMainScreenArenaButtonPanel, (Component), (), (),
                       (_seasonTimeLeftTextDisplay, _personalDiamondsScoreTextDisplay, _activeSeasonNotificationObject))
};

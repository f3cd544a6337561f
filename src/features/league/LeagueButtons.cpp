/*
 * Opens the league from two buttons; the one on the side also counts down and announces earned
 * points. On enabling it listens to one of two socket messages, depending on UsesNewAPI, and runs
 * its own countdown only with the new one. Both message handlers sort out errors first and end in
 * ShowPoints. The countdown methods share _timerGuid, by which a running timer is updated rather
 * than replaced.
 */
#include "features/league/LeagueButtons.h"

#include "core/Extensions.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/league/LeagueOfStarsModel.h"
#include "features/league/LeagueOfStarsService.h"
#include "kit/DownloadSign.h"
#include "network/socketProvidor.h"
#include "player/buttons/BaseWidget.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"

REGISTER_COMPONENT(LeagueOfStarsSideButton);

void LeagueOfStarsSideButton::OnEnabled() {
  // The sign is made once and kept when the button is disabled and enabled again.
  if (!_downloadObject)
    _downloadObject = DownloadSign::On(
        GetObject(), GameUtils::GetAssetBundlesByActionType(BtnActionType::OPEN_LEAGUE_OF_STARS), 0.5f);
  if (!LeagueOfStarsModel::UsesNewAPI()) {  // then the service keeps the countdown
    socketProvidor::socketDelegate(socketDelegateEnum::SEND_LEAGUE_POINTS)
        .Add(this, &LeagueOfStarsSideButton::OnSentLeaguePoints);
    return;
  }
  socketProvidor::socketDelegate(socketDelegateEnum::UPDATE_LEAGUE_OF_STARS_DATA)
      .Add(this, &LeagueOfStarsSideButton::OnUpdateLeagueOfStarsData);
  CheckLeagueDurationTime();
}

// Removes both handlers whichever was added, so it does not depend on UsesNewAPI still giving the
// same answer.
void LeagueOfStarsSideButton::OnDisabled() {
  socketProvidor::socketDelegate(socketDelegateEnum::SEND_LEAGUE_POINTS)
      .Remove(this, &LeagueOfStarsSideButton::OnSentLeaguePoints);
  socketProvidor::socketDelegate(socketDelegateEnum::UPDATE_LEAGUE_OF_STARS_DATA)
      .Remove(this, &LeagueOfStarsSideButton::OnUpdateLeagueOfStarsData);
}

void LeagueOfStarsSideButton::OnButtonClickedHandler() {
  if (!_downloadObject->IsStoredElseFetch()) return;
  SideButtonBase::OnButtonClickedHandler();
  LeagueOfStarsService::Instance().ShowLeagueOfStars();
}

// ---- The countdown

void LeagueOfStarsSideButton::CheckLeagueDurationTime() {
  std::int64_t left = LeagueOfStarsModel::Instance().GetLeagueDurationTime();
  // Zero and negative times count as ended, and no timer is started for them.
  if (left < 1) return OnLeagueNotActive();
  // A false from UpdateTimer is handled like a missing guid: a new timer is set and its guid kept.
  if (!_timerGuid || !TimerUtils::UpdateTimer(_timerGuid, left)) UpdateSideButtonTimer(left);
}

void LeagueOfStarsSideButton::UpdateSideButtonTimer(std::int64_t duration) {
  if (!CanSetTimer()) return;
  _timerGuid = SetTimer(duration, {.onTimerEnd = {this, &LeagueOfStarsSideButton::OnLeagueNotActive},
                                   .includeDays = true,
                                   .amountOfTimeParams = 2});
  ToggleAutoDestroyTimer(false);
}

void LeagueOfStarsSideButton::OnLeagueNotActive() {
  // Clearing the guid along with the timer makes a later check with time left start a new
  // countdown instead of updating the removed one.
  TimerUtils::RemoveTimer(std::exchange(_timerGuid, {}));  // it may have ended early
  // If the league was over at the first check, SetTimer has not run, so the text object is asked
  // for here.
  CreateTimerObject();
  if (sideButtonTimer) sideButtonTimer->SetText("ENDED");
}

void LeagueOfStarsSideButton::ToggleAutoDestroyTimer(bool state) {
  if (sideButtonTimer) sideButtonTimer->ToggleAutoDestroyTimer(state);
}

// ---- Points

void LeagueOfStarsSideButton::OnUpdateLeagueOfStarsData(Record data, SocketError error) {
  // A socket error takes precedence; only without one is the record itself asked. An empty string
  // means that nothing failed.
  if (auto failure = error ? error->ToString() : LeagueOfStarsModel::ErrorOf(data.get()); !failure.empty())
    return log::Error("{0}: Error updating LeagueOfStar's Data!, ex -> {1}", ClassName(*this), failure);
  auto news = std::dynamic_pointer_cast<objectLogic::LeagueChallengesData>(data);
  if (!news || news->tasksList.empty()) return;
  // Only the first task of the list is announced, and a null one is passed over.
  if (auto& task = news->tasksList.front()) ShowPoints(task->text, task->pointsReward);
}

void LeagueOfStarsSideButton::OnSentLeaguePoints(Record data, SocketError error) {
  if (error) return log::Error(error->msg);
  if (data && StringExtensions::HasContent(data->error)) return log::Error(*data->error);
  // A missing record, or one of another type, is ignored without a log entry, unlike the errors
  // above.
  if (auto earned = std::dynamic_pointer_cast<objectLogic::LeaguePointResponse>(data))
    ShowPoints(earned->text, earned->points);
}

// The texts are set before the widget opens, so it does not slide out with the previous mission.
// Points of 50 read "+50".
void LeagueOfStarsSideButton::ShowPoints(const std::string& mission, std::int64_t points) {
  if (!_leagueOfStarsSideWidget) return;
  _missionText->Set(mission);
  _pointsAmountText->Set("+" + std::to_string(points));
  _leagueOfStarsSideWidget->openWidget();
}

namespace Lobby::Side {

REGISTER_COMPONENT(LobbyLeagueOfStarsBtn);

// Goes to the service right after the base class has handled the click, with no asset check of its
// own.
void LobbyLeagueOfStarsBtn::OnButtonClicked() {
  LobbyDynamicButtonBase::OnButtonClicked();
  LeagueOfStarsService::Instance().ShowLeagueOfStars();
}

}  // namespace Lobby::Side

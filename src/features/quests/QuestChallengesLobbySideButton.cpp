/*
 * Runs the lobby button of the quest: it counts down to the quest's end and lets a press through
 * once the quest's package is stored.
 */
#include "features/quests/QuestChallengesLobbySideButton.h"

#include "core/StartState.h"
#include "core/TimeLeft.h"
#include "features/quests/QuestChallengesService.h"
#include "features/quests/QuestTools.h"
#include "kit/DownloadSign.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"

using namespace Vora::Features::QuestChallenges;

REGISTER_COMPONENT(QuestChallengesLobbySideButton);

void QuestChallengesLobbySideButton::OnStart() {
  _downloadObject =
      DownloadSign::On(GetObject(), GameUtils::GetAssetBundlesByActionType(BtnActionType::OPEN_QUESTS), 0.5f);
  SetEndTimer();
  // The countdown is set anew after another login, since the end date is read just when it starts.
  StartState::OnUserReLogin.Add(this, &QuestChallengesLobbySideButton::SetEndTimer);
}

void QuestChallengesLobbySideButton::OnButtonClickedHandler() {
  // Until the package is there, a press goes no further than the download sign.
  if (_downloadObject->IsStoredElseFetch()) SideButtonBase::OnButtonClickedHandler();
}

void QuestChallengesLobbySideButton::SetEndTimer() {
  if (CanSetTimer()) CreateTimerObject();
  // Without a timer object there is nothing to write the time on.
  if (!sideButtonTimer) return;
  auto end = [this] { sideButtonTimer->SetText("ENDED"); };
  std::int64_t left = MillisecondsUntil(Quest().GetQuestChallengesEndDate());
  // A date already past shows the ending at once, without a countdown.
  if (left <= 0) return end();
  RunCountdown(_timerGuid, {.label = sideButtonTimer->GetTimerTextComp(), .milliseconds = left, .onEnd = {this, end}});
}

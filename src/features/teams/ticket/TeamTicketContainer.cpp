/*
 * Shows the team's ticket and keeps it in step with the model; a small command feeds its points
 * counter, and a pop-up can show the ticket alone. New data, a failed fetch and the season's end
 * all lead to OnTeamsDataUpdated, which fills the ticket afresh or plays the upgrade. A completed
 * ticket starts ReplaceTicket, which holds updates back until its animations are over and then
 * shows what the model has by then. A bought upgrade only sets a flag and asks for data; the
 * update that follows turns the flag into the animation.
 */
#include "features/teams/ticket/TeamTicketContainer.h"

#include "core/Counted.h"
#include "core/TimeLeft.h"
#include "core/TimeText.h"
#include "core/TimerUtils.h"
#include "core/log.h"
#include "features/teams/TeamsModel.h"
#include "features/teams/TeamsService.h"
#include "records/prizes/AvailablePrizes.h"
#include "selling/purchase/Buy.h"
#include "shell/startup/GameManager.h"
#include "ui/Utils.h"

void TeamsUpdateCurrencyUICommand::InternalExecute() {
  // An end amount of -1 means that the caller gave none, and the team's present total stands in.
  if (_endAmount == -1) _endAmount = Teams::Model().GetCurrentCurrencyAmount();
  auto* task = Teams::Model().GetTaskData(_uniqueTaskId);
  // A task the model does not know is worth 0 here, so the difference taken from the end amount
  // below is 0 too.
  std::int64_t reward = task ? task->pointsReward : 0;
  if (_startAmount != -1 && _endAmount != -1) OnTeamsUpdateCurrencyUIEvent(_startAmount, _endAmount);
  OnTeamsUpdateCurrencyUIEvent(_endAmount - reward, _endAmount);
}

namespace Vora::Features::Teams {

REGISTER_COMPONENT(TeamTicketContainer);
REGISTER_COMPONENT(TeamTicketPopup);

// The ticket asks in the frame in which its screen does, so that the two share one answer.
void TeamTicketContainer::OnCreated() {
  BindButtons();
  PrizeMessageService::Instance().SubscribeForMessages(this);
  Events().TaskInProgressByUser.AddListener({this, &TeamTicketContainer::IsUserTaskInProgress});
  Events().NoTaskInProgressByUser.AddListener({this, &TeamTicketContainer::IsUserTaskInProgress});
  Events().OnTeamsDataUpdated.AddListener({this, &TeamTicketContainer::OnTeamsDataUpdated});
  Events().OnTicketCompleted.AddListener({this, &TeamTicketContainer::OnTicketCompleted});
  // A failed fetch is treated like new data: the ticket is drawn from what the model holds.
  Service().OnTeamFetchFailed.Add(this, &TeamTicketContainer::OnTeamsDataUpdated);
  Service().OnMissionCompletedEvent.Add(this, [this](int) { _animator->SetTrigger("CurrencyIncoming"); });
  Service().OnMissionProgressEvent.Add(this, &TeamTicketContainer::OnMissionProgressEventHandler);
  // The event is static, so the command can reach the ticket without holding a reference to it.
  TeamsUpdateCurrencyUICommand::OnTeamsUpdateCurrencyUIEvent.Add(this, &TeamTicketContainer::UpdateCurrencyAmount);
  OnSeasonEnd(this, {this, &TeamTicketContainer::OnTeamsDataUpdated});
  // Asked last, when the listeners above are in place to hear the answer.
  Events().OnRequestTeamsDataUpdate.Invoke();
}

// A mate's points count for all, and may complete a line.
void TeamTicketContainer::OnMissionProgressEventHandler(int id) {
  auto* task = Model().GetTaskData(id);
  if (task && task->isCollected && task->completedTaskUserId != TeamsModel::UserId())
    Events().OnRequestTeamsDataUpdate.Invoke();
}

void TeamTicketContainer::BindButtons() {
  // A press locks both tabs until MoveTab frees the one that is not shown, so no second press can
  // come in between. The button and the tab are copied into the handler, since the parameters are
  // gone by then.
  auto bindTab = [this](const Ref<Button>& button, TabType tab) {
    button->OnPress.Add(this, [=, this] {
      _tasksTabButton->SetInteractable(false);
      _recommendedSlotsTabButton->SetInteractable(false);
      After(Utils::DoPressAnimation(button) / 2, this, [=, this] { MoveTab(tab); });
    });
  };
  bindTab(_tasksTabButton, TabType::Tasks);
  bindTab(_recommendedSlotsTabButton, TabType::RecommendedSlots);
  // Tasks is the tab shown at first, in line with the starting value of _tab.
  _tasksTabButton->SetInteractable(false);
  for (auto& widget : GetObject().GetAllInChildren<TeamTaskWidget>(true))
    widget->OnShowRecommendedSlotsTabEvent.Add(this, [this] { MoveTab(TabType::RecommendedSlots); });

  _upgradeTicketButton->OnPress.Add(this, &TeamTicketContainer::OnTicketUpgradePurchaseButtonClicked);
}

void TeamTicketContainer::OnTicketUpgradePurchaseButtonClicked() {
  if (auto& ticket = Model().AllTeamChallengesDataForUI())
    BuyUpgrade(ticket->premiumStoreItem, _upgradeTicketButton, "Team Ticket Upgrade Purchase");
}

void TeamTicketContainer::Close() {
  // The flag is not cleared again: later updates and replacements return at once, so they set no
  // trigger over the closing animation.
  _isClosed = true;
  PrizeMessageService::Instance().Unsubscribe(this);
  _animator->SetTrigger("End");
}

// ---- Showing it

void TeamTicketContainer::OnTeamsDataUpdated() {
  // An update that comes during a replacement is dropped, not queued. ReplaceTicket calls this
  // method at its end and reads the model then.
  if (_isClosed || _isBeingReplaced) return;
  try {
    if (!Model().IsSeasonActive()) return GetObject().SetActive(false);
    auto& ticket = Model().AllTeamChallengesDataForUI();
    // The flag is cleared whatever the other conditions say, so one purchase plays the upgrade
    // once at most. If ticket 7 is shown and the data already brings 8, the ticket is filled in
    // the usual way.
    bool isUpgrade = std::exchange(_isDataUpdateDueToTicketUpgradePurchase, false) && ticket && ticket->isPremium &&
                     ticket->createdCounter == _shownTicket;  // it may have been for the one before
    isUpgrade ? ShowUpgrade() : ShowTicket();
  } catch (const std::exception& error) {
    log::Error("{0}: Error in 'OnTeamsDataUpdated' function!, ex -> {1}", "TeamTicketContainer", ExceptionText(error));
  }
}

void TeamTicketContainer::ShowTicket() {
  // The entrance plays only for the first showing, and completed tasks are looked for once its
  // clip is over.
  if (!std::exchange(_isInit, true)) {
    _animator->SetTrigger("NewTicket");
    After(_animator->ClipLength("TeamTicket_NewTicketIncoming"), this, [] { Service().CheckForCompletedTasks(); });
  }
  SetTasks();
  std::int64_t total = Model().GetCurrentCurrencyAmount();
  // Start and end are the same, so the total appears without counting up.
  UpdateCurrencyAmount(total, total);
  IsUserTaskInProgress();
}

void TeamTicketContainer::SetTasks() {
  auto& ticket = Model().AllTeamChallengesDataForUI();
  if (!ticket) return;
  _animator->SetTrigger(ticket->isPremium ? GRAND_TICKET : NORMAL_TICKET);
  // The request planned for the former end date is dropped, or each refresh would leave one more
  // waiting.
  _nextTicket.Kill();
  _nextTicket = OnDate(TimeToAsk(ticket->endDate), this, [] { Events().OnRequestTeamsDataUpdate.Invoke(); });
  _upgradeTicketButton->GetObject().SetActive(ticket->premiumStoreItem && !ticket->isPremium);
  if (auto& store = GameManager::iAPManager; store && ticket->premiumStoreItem)
    ShowPriceOf(store->GetProductIAP(ticket->premiumStoreItem->storeItemId), _upgradePriceText);
  // The earlier end counts: with 3 hours left for the ticket and 2 for the season, it shows 2.
  // When the countdown does not run, the ticket is shown as ended. This must follow the line that
  // shows the upgrade button, because OnTimerEnded hides it.
  if (!SetTicketTimer(std::min(MillisecondsUntil(ticket->endDate), Service().GetSeasonTimeLeft()))) OnTimerEnded();
  int last = std::exchange(_shownTicket, ticket->createdCounter);
  if (last != _shownTicket) _upgradeTicketButton->SetInteractable(true);  // the last one's purchase has locked it
  // Zero means that no ticket was shown before. Going from 0 to 7 asks for nothing more, from 7 to
  // 8 asks once, and the answer finds 8 again and stops there.
  if (last != 0 && last != _shownTicket) Events().OnRequestTeamsDataUpdate.Invoke();  // the push tells no points
  _ticketNumberText->Set(Format("TICKET <size=90%>#{0:N0}", _shownTicket));
  ForEachRow([](auto& row, auto& tasks, int points) {
    row.SetTasks(tasks);
    row.SetRowPoints(points);
  });
}

// Hands each row its tasks and the points for its whole line; without a ticket or tasks the rows
// stay untouched. Filling a row and counting up its points both use it.
void TeamTicketContainer::ForEachRow(const FillRow& fill) {
  auto ticket = Model().AllTeamChallengesDataForUI();
  if (!ticket || ticket->tasksList.empty()) return;
  int points[] = {ticket->tasksListEasyPointsReward, ticket->tasksListMediumPointsReward,
                  ticket->tasksListHardPointsReward};
  // Ends at the shorter of the two lists, so a ticket laid out with fewer than three rows is not
  // read past its end.
  for (int row = 0; row < std::min(std::ssize(points), std::ssize(_tasksRowContainers)); ++row) {
    TeamTasksRowContainer::Tasks tasks;
    // Difficulties count from 1 and rows from 0: row 0 takes the tasks of difficulty 1 and the
    // easy points, row 2 those of difficulty 3 and the hard points. Within a row the tasks keep
    // the ticket's order.
    std::ranges::copy_if(ticket->tasksList, std::back_inserter(tasks),
                         [=](auto& task) { return task.difficulty == row + 1; });
    fill(*_tasksRowContainers[row], tasks, points[row]);
  }
}

// It can be played no longer than its season.
bool TeamTicketContainer::SetTicketTimer(std::int64_t milliseconds) {
  return _countdown.Run({.timerName = "Team Ticket Timer",
                         .timerType = TimerUtils::SHORT,
                         .timeLeftInterval = milliseconds,
                         .text = _ticketTimerText,
                         .onTimerEnded = {this, &TeamTicketContainer::OnTimerEnded},
                         .onTimerTick = {this, &TeamTicketContainer::OnTimerRunning},
                         .pauseOnDisable = true});
}

// An ended ticket may stay for the player's own task. Nobody is to pay for it then.
void TeamTicketContainer::OnTimerEnded() {
  _ticketTimerText->Set("ENDED");
  _upgradeTicketButton->GetObject().SetActive(false);
}

void TeamTicketContainer::OnTimerRunning(TimeSpan left) {
  // Above one day only the days are told, so 2 days and 5 hours count as 2. From exactly one day
  // down it is hours, minutes and seconds, as in 05H 03M 09S.
  std::string text = left > std::chrono::days(1) ? Utils::Counted(TimeFields(left).days, "DAY")
                                                 : TimeUtils::ToHoursString("{:02}H {:02}M {:02}S", left);
  _ticketTimerText->Set(text);
  _upgradeTicketTimerText->Set(text);
}

void TeamTicketContainer::UpdateCurrencyAmount(std::int64_t startAmount, std::int64_t currentAmount) {
  CountUp(_currencyTextAmount, startAmount, currentAmount, 1);
  // Kept as the start of the next count, which ShowUpgrade runs from here.
  _shownPoints = currentAmount;
}

Routine TeamTicketContainer::ReplaceTicket() {
  // The exchange stands last, so the flag is set only when the replacement really goes ahead. A
  // second call during the waits finds it set and leaves.
  if (_isClosed || !_isInit || std::exchange(_isBeingReplaced, true)) co_return;
  _upgradeTicketButton->GetObject().SetActive(false);
  // The line's own animation plays out before the whole ticket's begins; the first row's length is
  // used, so there must be at least one row.
  co_await Seconds(_tasksRowContainers.at(0)->GetLineCompletionAnimationDuration());
  _animator->SetTrigger("Completed");
  co_await Seconds(_animator->ClipLength("TeamTicket_Completed"));
  for (auto& row : _tasksRowContainers) row->ResetRow();
  // Cleared before the call, which would otherwise return at once and leave the rows empty. If the
  // ticket was closed during the waits, the call ends at that check.
  _isBeingReplaced = false;
  OnTeamsDataUpdated();
}

// ---- The tabs

void TeamTicketContainer::IsUserTaskInProgress() {
  bool hasTask = Model().IsUserTaskInProgress();
  _recommendedSlotsTabButton->GetObject().SetActive(hasTask);
  // Without a task the second tab has no button, so a player still on it is taken back. The check
  // on _tab keeps the animation from replaying for one who is there already.
  if (!hasTask && _tab != TabType::Tasks) MoveTab(TabType::Tasks);
}

void TeamTicketContainer::MoveTab(TabType tab) {
  _tab = tab;
  bool showsTasks = tab == TabType::Tasks;
  _animator->SetTrigger(showsTasks ? "TeamTasksView" : "RecommendedSlotsView");
  // Only the tab not shown can be pressed, which also lifts the lock set by a press in
  // BindButtons.
  _recommendedSlotsTabButton->SetInteractable(showsTasks);
  _tasksTabButton->SetInteractable(!showsTasks);
  if (!showsTasks) Events().RefreshRecommendedSlotsTabView.Invoke();
}

// ---- The upgrade

bool TeamTicketContainer::CanHandle(const PrizeMessage& message) {
  return IsBought(message, AvailablePrizes::TEAMS_TICKET_UPGRADE);
}

void TeamTicketContainer::Handle(const PrizeMessage&) {
  WhenPrizesAreSeen({this, [this](TeamsService::TeamAnswer answer) {
                       // Set before the data is handed on, since the update it brings about reads
                       // the flag.
                       _isDataUpdateDueToTicketUpgradePurchase = true;
                       Service().UpdateTeamsData(answer);
                     }});
}

void TeamTicketContainer::ShowUpgrade() {
  _animator->SetTrigger(UPGRADE_TICKET);
  // A new ticket may have come while the clip ran. Its number then differs from the copied one,
  // and its button is left alone.
  After(_animator->ClipLength("TeamTicket_RegularToGrand"), this, [this, upgraded = _shownTicket] {
    if (_shownTicket == upgraded) _upgradeTicketButton->GetObject().SetActive(false);  // the next one's is for sale
  });
  SetTicketUpgradeRunningNumbers();
  // _shownPoints still holds the old total here: with 300 shown and 600 in the model, it counts
  // from 300 to 600.
  UpdateCurrencyAmount(_shownPoints, Model().GetCurrentCurrencyAmount());  // what was done is doubled, too
}

void TeamTicketContainer::SetTicketUpgradeRunningNumbers() {
  ForEachRow([](auto& row, auto& tasks, int points) {
    row.SetRowTasksNewRunningPointsValues(tasks);
    row.SetLineNewRunningPointsValue(points);
  });
}

// ---- Its pop-up

void TeamTicketPopup::initPopup(const AnyData&) {
  _closeButton->OnPress.Add(this, [this] {
    // The ticket is closed first, so that it ignores updates while the pop-up is still waiting to
    // go.
    GetInChildren<TeamTicketContainer>(true)->Close();
    AfterPress(_closeButton, this, {this, &TeamTicketPopup::ClosePopup});
  });
  Events().OnRecommendedSlotIconClicked.AddListener({this, &TeamTicketPopup::ClosePopup});
  OnSeasonEnd(this, {this, &TeamTicketPopup::ClosePopup});
  CloseWithoutTeam(this);
  // Fills the ticket from what the model already holds, without waiting for an answer.
  GetInChildren<TeamTicketContainer>(true)->OnTeamsDataUpdated();
  _popupAnimator->SetTrigger(START);
}

void TeamTicketPopup::ClosePopup() {
  // The season's end or a chosen machine can lead here as well as the button, so it is locked here
  // against a press during the outro.
  _closeButton->SetInteractable(false);
  DestroyAfterOutro(_popupAnimator, "TeamTicketPopup_Outro");
}

}  // namespace Vora::Features::Teams

// The team's ticket: three rows of tasks, its countdown, its upgrade, and a tab with machines for the player's task.
#pragma once

#include "core/BasicCommand.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Object.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/teams/TeamsLooks.h"
#include "features/teams/ticket/TeamTask.h"
#include "player/balance/PrizeMessageService.h"
#include "ui/PopupBase.h"

// Lets the ticket count up the points of a task that was just collected.
class TeamsUpdateCurrencyUICommand : public BasicCommand<> {
 public:
  // Carries the amount to start from and the amount to end at, in that order.
  static inline Event<std::int64_t, std::int64_t> OnTeamsUpdateCurrencyUIEvent;

  // Each of these setters stores its value and returns the command itself, so that calls can be
  // chained before it is executed.
  TeamsUpdateCurrencyUICommand& WithStartAmount(std::int64_t amount) { return _startAmount = amount, *this; }
  TeamsUpdateCurrencyUICommand& WithEndAmount(std::int64_t amount) { return _endAmount = amount, *this; }
  TeamsUpdateCurrencyUICommand& WithTaskData(int uniqueTaskId) { return _uniqueTaskId = uniqueTaskId, *this; }

 private:
  void InternalExecute() override;

  // Points are never counted as -1 here: it stands for an amount that was not given.
  std::int64_t _startAmount = -1, _endAmount = -1;
  int _uniqueTaskId = -1;
};

namespace Vora::Features::Teams {

// Draws the ticket from the model and keeps little of its own beyond the number and points last
// shown, which it needs to notice a new ticket and to count up from the old total.
class TeamTicketContainer : public Component, public IPrizeMessageSubscriber {
 public:
  enum class TabType { Tasks, RecommendedSlots };

  Ref<Object> GetCurrencyTargetTransform() const { return _currencyIcon->GetObject(); }
  void MoveTab(TabType tab);
  void OnTeamsDataUpdated();
  void Close();  // it follows the team no more

  bool CanHandle(const PrizeMessage& message) override;
  void Handle(const PrizeMessage& message) override;

 protected:
  void OnCreated() override;

 private:
  // Triggers of the ticket's animator. SetTasks sets one of the last two at every refresh, while
  // the first belongs to a purchase alone.
  static constexpr const char *UPGRADE_TICKET = "UpgradeTicket", *NORMAL_TICKET = "Reset",
                              *GRAND_TICKET = "GrandTicket";

  using FillRow = std::function<void(TeamTasksRowContainer&, const TeamTasksRowContainer::Tasks&, int points)>;

  void BindButtons();
  void ShowUpgrade();
  void ShowTicket();
  void SetTasks();
  void ForEachRow(const FillRow& fill);
  bool SetTicketTimer(std::int64_t milliseconds);
  void OnTimerEnded();
  void OnTimerRunning(TimeSpan left);
  void IsUserTaskInProgress();
  void OnMissionProgressEventHandler(int id);
  void UpdateCurrencyAmount(std::int64_t startAmount, std::int64_t currentAmount);
  // Replacing takes several waits, so it runs as a routine of this component and the event's
  // handler returns at once.
  void OnTicketCompleted() { Start(this, ReplaceTicket()); }
  Routine ReplaceTicket();
  void OnTicketUpgradePurchaseButtonClicked();
  void SetTicketUpgradeRunningNumbers();

  // _isInit is set at the first showing, _isClosed stays set once the ticket is closed, and
  // _isBeingReplaced holds only while ReplaceTicket runs. The last one waits for the update that
  // follows a purchase and is used up by it.
  bool _isInit = false, _isClosed = false, _isBeingReplaced = false, _isDataUpdateDueToTicketUpgradePurchase = false;
  // Zero until the first ticket is shown.
  int _shownTicket = 0;           // its number
  std::int64_t _shownPoints = 0;  // of the team
  TabType _tab = TabType::Tasks;
  Countdown _countdown;
  // The request planned around the ticket's end; replaced at each refresh.
  Job _nextTicket;
  Ref<Animator> _animator;
  // The order matters: easy, medium and hard, as ForEachRow matches them by index.
  std::vector<Ref<TeamTasksRowContainer>> _tasksRowContainers;
  Ref<Text> _ticketNumberText, _ticketTimerText, _upgradeTicketTimerText, _upgradePriceText, _currencyTextAmount;
  Ref<Button> _upgradeTicketButton, _recommendedSlotsTabButton, _tasksTabButton;
  Ref<Image> _currencyIcon;
  BOOST_DESCRIBE_CLASS(TeamTicketContainer, (Component), (), (),
                       (_animator, _tasksRowContainers, _ticketNumberText, _ticketTimerText, _upgradeTicketTimerText,
                        _upgradePriceText, _currencyTextAmount, _upgradeTicketButton, _recommendedSlotsTabButton,
                        _tasksTabButton, _currencyIcon))
};

// The ticket alone, as it comes up when the player has completed a task.
class TeamTicketPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 private:
  Ref<Animator> _popupAnimator;
  Ref<Button> _closeButton;
  BOOST_DESCRIBE_CLASS(TeamTicketPopup, (PopupBase), (), (), (_popupAnimator, _closeButton))
};

}  // namespace Vora::Features::Teams

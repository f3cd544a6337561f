/*
 * Runs the player's chase from the first lobby entry to its end. A request brings the task list;
 * after that, socket pushes replace a single task or the whole list, and ShowTask hands the task
 * in play to the side button and the lobby button. isChaseValid gates that display: BeginChase
 * sets it, while OnTimeUp and FinishedChaseTask clear it. After a completed task the side button
 * celebrates first and then calls CheckIfThereNextTask, so the task on screen may lag behind the
 * one that is current in _tasks.
 */
#include "features/chase/VoraChaseController.h"

#include "core/log.h"
#include "features/chase/VoraChaseBtn.h"
#include "features/chase/VoraChaseSideButton.h"
#include "kit/AskUntilAnswered.h"
#include "network/HttpCommand.h"
#include "network/httpAPICommand.h"
#include "network/socketProvidor.h"
#include "player/buttons/DynamicButtonManager.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "selling/purchase/IAPManager.h"
#include "selling/sales/DynamicPopupManager.h"
#include "selling/sales/SaleService.h"
#include "services/TaskWidget.h"
#include "shell/startup/GameManager.h"
#include "slots/tiles/LobbyStage.h"

REGISTER_COMPONENT(VoraChaseController);

namespace {

using Features::VoraChase::VoraChaseBtn;

class GetVoraChaseChallengesCommand : public HttpCommand<objectLogic::VoraChaseData> {
  std::string EndPoint() const override { return httpAPICommand::GET_CHASE_CHALLENGES_DATA; }
  http::requestType RequestType() const override { return http::requestType::Cached; }
  FailureTexts Failures() const override {
    return FailureTexts::OfCommand("GetVoraChaseChallengesCommand", EndPoint());
  }
};

// The button may be hidden, or come out only later.
Ref<VoraChaseBtn> LobbyButton() {
  auto& manager = DynamicButtonManager::Instance;
  auto button = manager ? manager->GetBtnByType(LobbyButtonTypes::VORACHASE, false) : nullptr;
  return button ? button->Get<VoraChaseBtn>() : nullptr;
}

// Null entries are passed over. A miss gives tasks.end(), which the caller has to test before
// dereferencing.
auto Find(std::vector<Chase::Task>& tasks, int id) {
  return std::ranges::find_if(tasks, [=](auto& task) { return task && task->id == id; });
}

// Errors are logged, and other records passed over.
template <class Record>
void Listen(socketDelegateEnum slot, const char* name, Action<const Shared<Record>&> hear = {}) {
  // Assigning replaces the slot's handler, so when ListenToPushes runs again after a later login,
  // a push isn't handled twice.
  socketProvidor::socketDelegate(slot) = [name, hear](std::shared_ptr<convertableObjects> push,
                                                      std::shared_ptr<objectLogic::SocketAPIerror> error) {
    // An error that comes beside the push outranks the one inside it. The record is looked at when
    // both are empty.
    std::string problem = error ? error->ToString() : push ? push->error.value_or("") : "";
    if (!problem.empty())
      log::Error("{0}: Error in '{1}', ex -> {2}", "VoraChaseController", name, problem);
    else if (auto record = std::dynamic_pointer_cast<Record>(push))
      hear(record);
  };
}

void Queue(const AnyData& popup) {
  DynamicPopupManager::RequestShowDynamicPopup(popup, PopupManagerType::General, SHOW_POPUP_STATE::ADD_GLOBAL_POPUP);
}

}  // namespace

void VoraChaseController::OnStart() {
  LobbyStage::OnFirstEntry.Add(this, &VoraChaseController::GetChaseChallenges);
}

void VoraChaseController::GetChaseChallenges() {
  if (!GameState::user || !GameState::user->isActiveChaseChallenges) {
    if (isChaseValid) FinishedChaseTask();  // of the login before
    return;
  }
  // onFailed goes in as the error handler, so a failed request is reported back to
  // AskUntilAnswered, which can then run this block again.
  AskUntilAnswered({this, [this](Action<> onFailed) {
                      New<GetVoraChaseChallengesCommand>()
                          ->WithResponseHandler({this, &VoraChaseController::OnChaseDataResponse})
                          .WithErrorHandler(onFailed)
                          .Execute();
                    }});
}

void VoraChaseController::OnChaseDataResponse(std::shared_ptr<objectLogic::VoraChaseData> data) {
  voraChaseData = data;
  _tasks = data->tasksList;
  completedAll = data->completedAll;
  // Leaves before the pushes are hooked up and before a pop-up is asked for. A chase that merely
  // has no current task still gets both.
  if (completedAll) return FinishedChaseTask();
  ListenToPushes();
  auto task = objectLogic::CurrentTask(_tasks);
  task ? BeginChase(task) : FinishedChaseTask();
  ShowDynamicPopup(data->showPopupMobileGeneral, data->showPopupMobileSale);
}

void VoraChaseController::ListenToPushes() {
  using enum socketDelegateEnum;
  // The two reward pushes get no handler of their own, so no state here changes with them.
  Listen<convertableObjects>(CHASE_CHALLENGE_REWARD, "VoraChaseRewardsResponse");
  Listen<convertableObjects>(CHASE_TASKS_ULTIMATE_REWARDS_ON_COMPLETION, "VoraChaseUltimateRewardsOnComplete");
  Listen<objectLogic::ChallengeData>(UPDATE_CHASE_TASK_PROGRESS, "VoraChaseTaskProgressResponse",
                                     {this, &VoraChaseController::OnTaskProgress});
  Listen<objectLogic::Challenges>(UPDATE_CHASE_CHALLENGES_DATA, "VoraChaseChallengesUpdateResponse",
                                  {this, &VoraChaseController::OnChallengesUpdate});
}

void VoraChaseController::BeginChase(const Chase::Task& task) {
  // Must be set before ShowTask, which does nothing while the flag is false.
  isChaseValid = true;
  if (auto button = SideButtonsManager::Instance->CreateVoraChaseButton())
    voraChaseSideButton = button->Get<VoraChaseSideButton>();
  ShowTask(task, true);
  // Tested after ShowTask, so the lobby button has its task even if there is no side button. The
  // countdown belongs to the side button, so without one OnTimeUp isn't scheduled here.
  if (!voraChaseSideButton) return log::Error("VoraChaseController: Failed to create vora chase side button!");
  voraChaseSideButton->SetTimer(voraChaseData->endTime,
                                {.onTimerEnd = {this, &VoraChaseController::OnTimeUp}, .amountOfTimeParams = 2});
}

// What was done for the task is lost, and the player is looking elsewhere.
void VoraChaseController::OnTimeUp() {
  constexpr double SecondsToRead = 5;
  // Has to be worked out while isChaseValid is still true, because IsChaseAvailableInSlot answers
  // false once it is cleared.
  bool isSeen = voraChaseSideButton && (!ShownScene::IsSlot() || IsChaseAvailableInSlot());
  if (!isSeen) return FinishedChaseTask();
  isChaseValid = false;  // news of the last spin don't change the words
  voraChaseSideButton->TellTimeIsUp();
  if (auto button = LobbyButton(); button && button->IsActiveAndEnabled()) button->TellTimeIsUp();
  After(SecondsToRead, this, [this] {
    if (!isChaseValid) FinishedChaseTask();  // a login may have begun the next
  });
}

// The chase may have ended while the reels turned, whose news come now.
void VoraChaseController::ShowTask(Chase::Task task, bool openWidget) {
  if (!isChaseValid) return;
  // The parameter is a copy because a caller may pass _currentChallengeData itself, which is
  // overwritten here. The old value decides below whether the lobby button starts afresh: news
  // with the same activityLogID leaves it as it is, while another id, or no task before, resets
  // it.
  auto before = std::exchange(_currentChallengeData, task);
  if (voraChaseSideButton) voraChaseSideButton->SetTask(task, openWidget);
  auto button = LobbyButton();
  if (!button) return;
  if (!before || before->activityLogID != task->activityLogID) button->ResetTask();
  button->SetupUI(task, openWidget);
}

// While a completed task is still being celebrated, the next one is under way.
void VoraChaseController::OnTaskProgress(const Chase::Task& task) {
  // Stored even if the task isn't the one on show, so that CheckIfThereNextTask later starts from
  // the newest progress.
  if (auto kept = Find(_tasks, task->id); kept != _tasks.end()) *kept = task;
  if (!_currentChallengeData || task->id != _currentChallengeData->id) return;
  auto step = Utils::NeedToOpenWidget(*task, lastActiveTaskPercent);
  // Goes back into NeedToOpenWidget with the next push, so it is kept even when ShowTask then
  // declines to draw.
  lastActiveTaskPercent = step.percent;
  ShowTask(task, !step.staysClosed);
}

void VoraChaseController::OnChallengesUpdate(const Shared<objectLogic::Challenges>& challenges) {
  // The exchange puts the new list in place and gives back the old one, whose current task is the
  // one that was being played. If the old list was at task 7 and the new one has 7 used up and 8
  // current, 7 is found again below and celebrated; 8 waits for CheckIfThereNextTask.
  auto played = objectLogic::CurrentTask(std::exchange(_tasks, challenges->tasksList));
  completedAll = challenges->completedAll;
  if (!played) return;
  auto found = Find(_tasks, played->id);
  // The new list no longer has the played task, so there is nothing to celebrate. The list and
  // completedAll have been taken over all the same.
  if (found == _tasks.end()) return;
  Chase::Task task = *found;
  if (!HasRunOut(*task)) return ShowTask(task, true);
  ShowDynamicPopup(task->popupOnCompleteMobileGeneral, task->popupOnCompleteMobileSale);
  if (voraChaseSideButton) voraChaseSideButton->ShowMissionCompleted(task);
  if (auto button = LobbyButton(); button && button->IsAvailableAndVisible()) button->CompletedTask(task);
}

void VoraChaseController::CheckIfThereNextTask() {
  if (completedAll) return FinishedChaseTask();
  auto task = objectLogic::CurrentTask(_tasks);
  if (!task) return;
  ShowTask(task, true);
  if (voraChaseSideButton) voraChaseSideButton->CloseWidget();
}

void VoraChaseController::FinishedChaseTask() {
  // _tasks and voraChaseData keep their old contents. It is this flag that stops ShowTask and
  // IsChaseAvailableInSlot from acting on them.
  isChaseValid = false;
  SideButtonsManager::Instance->RemoveSideButton(SideButtonType::VoraChase);
  if (auto button = LobbyButton()) button->ForgetTask();
}

bool VoraChaseController::IsChaseAvailableInSlot() const {
  if (!isChaseValid) return false;
  // voraChaseData is set by now, since the flag is raised in BeginChase, after the response was
  // stored. An empty list admits every machine; otherwise the ids are compared as text, so 17
  // matches the scene "17".
  auto& ids = voraChaseData->slotIds;
  return ids.empty() ||
         std::ranges::any_of(ids, [](int id) { return std::to_string(id) == GameState::RecentSlotSceneID; });
}

void VoraChaseController::ShowDynamicPopup(const std::string& generalKey, const std::string& saleKey) {
  // The general key wins. With "A" as general and "B" as sale key, "A" alone is requested, and "B"
  // counts only when the general key is empty.
  bool isSale = generalKey.empty();
  if (isSale && saleKey.empty()) return;
  auto show = [isSale](SaleService::Answer answer, SaleService::Failure error) {
    if (error) return log::Error("{0}: popup error - {1}", "VoraChaseController", error->ToString());
    if (!answer || answer->popups.empty()) return;
    if (!isSale) return Queue(answer->GetResponse<objectLogic::GeneralPopupObject>(0));
    auto sale = answer->GetResponse<objectLogic::SalePopup>(0);
    // A sale takes a longer way than a general pop-up: its prices are filled in first, then it is
    // validated, and it is queued only if validation hands one back.
    GameManager::iAPManager->FillPopupWithPriceAfterInit(*sale);
    DynamicPopupManager::ValidatePopup(sale, [](auto, SalePtr valid) {
      if (valid) Queue(valid);
    });
  };
  SaleService::Instance().GetMultiPopup(objectLogic::GetMultiPopupRequest({isSale ? saleKey : generalKey}, "chase"),
                                        {this, show});
}

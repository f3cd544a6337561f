/*
 * Compares the player's level, VIP rank and days with the milestones of the app design, and offers
 * the sale of one that is reached and not yet stored. A change goes through OnUserValueChanged
 * into a queue, and RunQueue fetches the sale of the front entry. The answer leads to a pop-up
 * request, a recorded failure or the waiting list _withoutSale, and each of these ends in RunQueue
 * again, which keeps the queue moving. Milestones are shared objects, so a status set in the queue
 * is also the one that the storage writes.
 */
#include "selling/sales/MilestoneSalesManager.h"

#include "core/Extensions.h"
#include "core/log.h"
#include "engine/motion/Routine.h"
#include "engine/platform/Device.h"
#include "player/balance/header.h"
#include "player/vip/VipPointsService.h"
#include "selling/purchase/IAPManager.h"
#include "selling/sales/DynamicPopupManager.h"
#include "shell/startup/GameManager.h"
#include "shell/startup/Neighbours.h"

using objectLogic::MileStoneStatusType;

namespace DynamicPopups::MilestoneSales {

REGISTER_COMPONENT(MilestoneSalesManager);

namespace {

bool HasFailed(const Milestone& milestone) {
  return milestone->StatusType == MileStoneStatusType::FailedToShow;
}

// Corrects the stored status once the pop-up has its script. The parameters are taken by value
// because they must outlive the caller while the routine waits.
Routine MarkOnceUp(PopupPtr request, Milestone milestone, Shared<MilestoneSalesStorageManager> storage) {
  Ref login = PresentLogin::Get();
  co_await Until([=] { return !login || !request || request->script; });
  if (!login || !request) co_return;
  milestone->StatusType = MileStoneStatusType::Shown;
  storage->Record(milestone);
}

}  // namespace

// ---- What is remembered

MilestoneSalesStorageManager::MilestoneSalesStorageManager() {
  LoadMileStoneAttemptsWrapper();
  // Comes after loading, since it also removes null entries, which the other methods would
  // dereference.
  DeleteMileStonesIfHoursHaveBeenPassed(std::chrono::hours(24));
}

void MilestoneSalesStorageManager::LoadMileStoneAttemptsWrapper() {
  std::string stored = Preferences::GetText(MileStonePrefsKey);
  if (stored.empty()) return;
  ReadRecord(stored, _mileStoneAttemptsWrapper,
             [](const RecordError& error) { log::Error("MilestoneSalesStorageManager error - {0}", error.ToText()); });
}

void MilestoneSalesStorageManager::SaveMileStoneAttemptsWrapper() const {
  Preferences::SetText(MileStonePrefsKey, WriteRecord(_mileStoneAttemptsWrapper));
}

void MilestoneSalesStorageManager::DeleteMileStonesIfHoursHaveBeenPassed(std::chrono::hours hours) {
  auto isOld = [hours](const Milestone& each) {
    // An entry saved at 10:00 UTC is kept up to 10:00 the next day and dropped after that. A date
    // without a zone mark is read as UTC, as Record writes it.
    return !each || each->SavedDate.Utc(DateTime::Unmarked::IsUtc) + hours < Clock::Utc();
  };
  if (std::erase_if(_mileStoneAttemptsWrapper.MilestoneDatas, isOld) > 0) SaveMileStoneAttemptsWrapper();
}

Milestones MilestoneSalesStorageManager::GetFailedAttemptsFromStorage() const {
  Milestones failed;
  std::ranges::copy_if(_mileStoneAttemptsWrapper.MilestoneDatas, std::back_inserter(failed), HasFailed);
  return failed;
}

bool MilestoneSalesStorageManager::IsInStorage(const Milestone& milestone) const {
  return std::ranges::any_of(_mileStoneAttemptsWrapper.MilestoneDatas, [&](const Milestone& each) {
    // The key tells the kinds apart: level 5 and VIP rank 5 share the value 5. The status does not
    // matter here, so a failed milestone counts as stored too; it comes back through
    // GetFailedAttemptsFromStorage.
    return each->value == milestone->value && each->Key == milestone->Key;
  });
}

void MilestoneSalesStorageManager::Record(const Milestone& milestone) {
  auto& stored = _mileStoneAttemptsWrapper.MilestoneDatas;
  // A milestone that is recorded again keeps its first date, so a retry does not lengthen its day.
  // It is still saved below, because its status may have changed.
  if (std::ranges::count(stored, milestone) == 0) {
    milestone->SavedDate = Clock::Utc();  // the design that names it may be days old
    stored.push_back(milestone);
  }
  SaveMileStoneAttemptsWrapper();
}

// ---- Watching the player

void MilestoneSalesManager::DeletePrefs() {
  Preferences::Delete(MilestoneSalesStorageManager::MileStonePrefsKey);
}

void MilestoneSalesManager::OnStart() {
  GameState::OnReceivedManagers.Add(this, &MilestoneSalesManager::OnReceivedManagers);
  neighbours::onManagersCameLate.Add(this, &MilestoneSalesManager::OnReceivedManagers);
  IAPManager::OnPricesKnown.Add(this, &MilestoneSalesManager::AskForPostponed);
  header::OnLevelUp.Add(this, [this](const Shared<objectLogic::LevelInfo>& level) {
    if (_managerMilestoneSales && level)
      OnUserValueChanged(_managerMilestoneSales->levelUpSales, level->levelNum, "objectLogic.LevelInfo");
  });
  VipPointsService::OnVipRankUpEvent.Add(this, [this](const objectLogic::VipStatus& rank) {
    if (_managerMilestoneSales) OnUserValueChanged(_managerMilestoneSales->vipSales, rank.id, "objectLogic.VipStatus");
  });
}

// With each login: a game that was only put away overnight meets the next day without a start.
void MilestoneSalesManager::OnReceivedManagers() {
  _managerMilestoneSales = GameState::AppDesign->managerMilestoneSales;
  if (!_managerMilestoneSales) return;
  _milestoneSalesStorageManager = Shared<MilestoneSalesStorageManager>::New();
  auto checkDays = [this] {
    // Unsubscribes first, so that a check that had to wait does not run again at a later end of
    // loading.
    GameState::OnLoaderEndedEvent.RemoveAllOf(this);
    // The fraction is cut off: 7.9 becomes 7 and meets a milestone at 7, not one at 8.
    if (auto& segment = GameState::user->segment)
      OnUserValueChanged(_managerMilestoneSales->createdDateSales, std::lround(std::trunc(segment->DSPC)),
                         "objectLogic.Segment");
  };
  // No sale is valid before the store has its prices.
  if (GameState::finishedVisualLoading) return checkDays();
  GameState::OnLoaderEndedEvent.Add(this, checkDays);
}

// Queues the earlier failures at each change, whether or not a new milestone is reached, so the
// queue has to be started in both cases.
void MilestoneSalesManager::OnUserValueChanged(const Milestones& milestones, std::int64_t value, const char* kind) {
  for (auto& failed : _milestoneSalesStorageManager->GetFailedAttemptsFromStorage()) Enqueue(failed);
  if (auto reached = IsReachedMileStoneAndDataIsValid(milestones, value)) {
    if (reached->StatusType == MileStoneStatusType::None) reached->Key = kind;
    if (!_milestoneSalesStorageManager->IsInStorage(reached)) Enqueue(reached);
  }
  AskForPostponed();
}

// Takes the first milestone with exactly this value and a pop-up key for the platform. One without
// a key is passed over and the search goes on; null means that there is none.
Milestone MilestoneSalesManager::IsReachedMileStoneAndDataIsValid(const Milestones& milestones, std::int64_t value) {
  for (auto& milestone : milestones)
    if (milestone && milestone->value == value && IsMilestoneDataValid(*milestone)) return milestone;
  return nullptr;
}

// Besides testing, it fills in the key that RunQueue later sends. Each platform but iOS takes the
// ANDROID key.
bool MilestoneSalesManager::IsMilestoneDataValid(objectLogic::MilestoneData& milestone) {
  milestone.PopupKeyForCurrentPlatform = Device::platform == Platform::Ios ? milestone.IOS : milestone.ANDROID;
  return !milestone.PopupKeyForCurrentPlatform.empty();
}

// ---- One after the other

void MilestoneSalesManager::Enqueue(const Milestone& milestone) {
  if (std::ranges::count(*_currentMileStonesQue, milestone) == 0) _currentMileStonesQue->push_back(milestone);
}

void MilestoneSalesManager::RunQueue() {
  // _fetched doubles as the lock: while a sale is on its way, calls return here, and the answer
  // starts the next round.
  if (_fetched || _currentMileStonesQue->empty()) return;
  // Earlier failures go first, and both groups keep their order: A, failed B, C becomes B, A, C.
  std::ranges::stable_partition(*_currentMileStonesQue, HasFailed);
  _fetched = _currentMileStonesQue->front();
  SaleService::Instance().GetMultiPopup(
      objectLogic::GetMultiPopupRequest({_fetched->PopupKeyForCurrentPlatform}, "milestones"),
      {this, &MilestoneSalesManager::OnPopupRequestResponse});
}

void MilestoneSalesManager::OnPopupRequestResponse(const SaleService::Answer& answer,
                                                   const SaleService::Failure& error) {
  if (!_fetched) return;
  // Cleared before the ways out below, since each leads to RunQueue, which does nothing while it
  // is set.
  _fetched = nullptr;
  if (error || (answer && StringExtensions::HasContent(answer->error))) {
    log::Error("{0} popup error - {1}", "MilestoneSalesManager", error ? error->ToString() : *answer->error);
    return SetStatusInvokeSaveAndCheckForNextQue(MileStoneStatusType::FailedToShow);
  }
  auto sale = answer ? answer->GetResponse<objectLogic::SalePopup>(0) : nullptr;
  if (!sale) return Postpone();
  DynamicPopupManager::ValidatePopup(sale, [this, sale](SaleValidatorFinishedTypes result, SalePtr) {
    if (result != SaleValidatorFinishedTypes::SUCCESS) return Postpone();
    // Until it is up it counts as failed, and the next login tries again if another or the program's end comes first.
    bool wasShown = _currentMileStonesQue->front()->StatusType == MileStoneStatusType::Shown;  // meanwhile
    if (!wasShown && !DynamicPopupManager::IsOffered(sale)) {
      auto request =
          DynamicPopupManager::RequestShowDynamicPopup(sale, PopupManagerType::General, SHOW_POPUP_STATE::SHOW_POPUPS);
      // Takes the front entry now, because the call below removes it from the queue.
      MarkOnceUp(request, _currentMileStonesQue->front(), _milestoneSalesStorageManager);
    }
    SetStatusInvokeSaveAndCheckForNextQue(MileStoneStatusType::FailedToShow);
  });
}

// One without a valid sale holds up no other. It is asked for again at the next milestone of any kind, and once a store
// that starts late has its prices.
void MilestoneSalesManager::Postpone() {
  _withoutSale->push_back(_currentMileStonesQue->front());
  _currentMileStonesQue->erase(_currentMileStonesQue->begin());
  RunQueue();
}

void MilestoneSalesManager::AskForPostponed() {
  // The list is emptied as it is read, so that one postponed again in RunQueue lands in a fresh
  // list.
  for (auto& each : std::exchange(*_withoutSale, {})) Enqueue(each);
  RunQueue();
}

void MilestoneSalesManager::SetStatusInvokeSaveAndCheckForNextQue(MileStoneStatusType status) {
  Milestone head = _currentMileStonesQue->front();
  // A pop-up that came up meanwhile stays Shown and is not tried again.
  if (head->StatusType != MileStoneStatusType::Shown) head->StatusType = status;
  _milestoneSalesStorageManager->Record(head);
  std::erase(*_currentMileStonesQue, head);
  RunQueue();
}

}  // namespace DynamicPopups::MilestoneSales

// Offers a sale once, when the player reaches one of the server's milestones: a level, a VIP rank, a number of days.
#pragma once

#include "core/OfLogin.h"
#include "records/sales/Milestones.h"
#include "selling/sales/SaleService.h"

namespace DynamicPopups::MilestoneSales {

using Milestone = Shared<objectLogic::MilestoneData>;
using Milestones = std::vector<Milestone>;

// Remembers for a day which were shown, and which could not be fetched.
class MilestoneSalesStorageManager {
 public:
  static constexpr const char* MileStonePrefsKey = "MilestoneSales";

  MilestoneSalesStorageManager();
  Milestones GetFailedAttemptsFromStorage() const;
  bool IsInStorage(const Milestone& milestone) const;
  void Record(const Milestone& milestone);

 private:
  void LoadMileStoneAttemptsWrapper();
  void SaveMileStoneAttemptsWrapper() const;
  void DeleteMileStonesIfHoursHaveBeenPassed(std::chrono::hours hours);

  objectLogic::SavedMileStonesWrapper _mileStoneAttemptsWrapper;
};

class MilestoneSalesManager : public Component {
 public:
  static void DeletePrefs();

 private:
  void OnStart() override;
  void OnReceivedManagers();
  void OnUserValueChanged(const Milestones& milestones, std::int64_t value, const char* kind);
  static Milestone IsReachedMileStoneAndDataIsValid(const Milestones& milestones, std::int64_t value);
  static bool IsMilestoneDataValid(objectLogic::MilestoneData& milestone);
  void Enqueue(const Milestone& milestone);
  void RunQueue();
  void OnPopupRequestResponse(const SaleService::Answer& answer, const SaleService::Failure& error);
  void Postpone();
  void AskForPostponed();
  void SetStatusInvokeSaveAndCheckForNextQue(objectLogic::MileStoneStatusType status);

  Shared<objectLogic::ManagerMilestoneSales> _managerMilestoneSales;
  Shared<MilestoneSalesStorageManager> _milestoneSalesStorageManager;
  OfLogin<Milestones> _currentMileStonesQue, _withoutSale;
  OfLogin<Milestone> _fetched;  // whose sale is on its way
  BOOST_DESCRIBE_CLASS(MilestoneSalesManager, (Component), (), (), ())
};

}  // namespace DynamicPopups::MilestoneSales

// The chase: a chain of tasks, one at a time. The server counts and pays; this keeps both of its buttons up to date.
#pragma once

#include "core/VoraMonoton.h"
#include "features/chase/ChaseTexts.h"
#include "records/missions/ChallengeRecords.h"

class VoraChaseSideButton;

class VoraChaseController : public VoraMonoton<VoraChaseController> {
 public:
  void GetChaseChallenges();
  void CheckIfThereNextTask();
  void FinishedChaseTask();
  bool IsChaseAvailableInSlot() const;  // in the machine that is being entered

 private:
  void OnStart() override;
  void OnChaseDataResponse(std::shared_ptr<objectLogic::VoraChaseData> data);
  void ListenToPushes();
  void BeginChase(const Chase::Task& task);
  void ShowTask(Chase::Task task, bool openWidget);  // which may be the current one
  void OnTaskProgress(const Chase::Task& task);
  void OnTimeUp();
  void OnChallengesUpdate(const Shared<objectLogic::Challenges>& challenges);
  void ShowDynamicPopup(const std::string& generalKey, const std::string& saleKey);

  Chase::Task _currentChallengeData;
  std::vector<Chase::Task> _tasks;
  Shared<objectLogic::VoraChaseData> voraChaseData;
  Ref<VoraChaseSideButton> voraChaseSideButton;
  bool completedAll = false, isChaseValid = false;
  double lastActiveTaskPercent = 0;
  BOOST_DESCRIBE_CLASS(VoraChaseController, (Component), (), (), ())
};

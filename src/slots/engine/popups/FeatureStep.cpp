/*
 * Supports feature steps that wait for the server: shows a waiting sign, counts failures on the
 * machine, and keeps one unanswered step per machine to be sent again.
 */
#include "slots/engine/popups/FeatureStep.h"

#include "core/OfLogin.h"
#include "engine/widgets/StayPressed.h"
#include "records/slots/GameDataRecords.h"
#include "shell/startup/GameManager.h"

namespace {

OfLogin<std::map<int, std::shared_ptr<http::HttpRequestBase>>> lostSteps;  // by machine

}  // namespace

void ShowWaitInMachine(const std::shared_ptr<http::HttpRequestBase>& question) {
  bool isSeen = IsCalledByPress() || Slot::instance->waitingForResult;  // turning reels are sign enough
  auto helper = World::FindFirst<UIlogic::GameManagerHelper>();
  if (isSeen || !helper) return;
  // The weak pointer keeps the sign from holding the request alive; a request that is gone also
  // ends the sign.
  engine::ShowWaitOn(helper->GetSystemCanvasTransform(), [asked = std::weak_ptr(question)] {
    auto waiting = asked.lock();
    return !waiting || waiting->HasEnded() || !Slot::instance;
  });
}

void NoteStep(bool hasFailed, bool hasClosed) {
  if (Slot::instance)
    for (int times = hasClosed ? StepPatience : 1; times > 0; --times)
      Slot::instance->NoteFeatureStep(hasFailed || hasClosed);
}

void KeepLostStep(int machine, const http::HttpRequestBase& lost, const std::shared_ptr<http::HttpRequestBase>& again) {
  again->tse = lost.tse;
  again->mayBeAnsweredSince = again->asked = lost.asked;
  // try_emplace keeps a step that is already stored, so the earliest lost one stays.
  again->disablePopup = true;
  lostSteps->try_emplace(machine, again);
}

void ForgetLostStep(int machine) {
  lostSteps->erase(machine);
}

std::shared_ptr<http::HttpRequestBase> LostStep(int machine) {
  auto lost = lostSteps->find(machine);
  return lost != lostSteps->end() ? lost->second : nullptr;
}

void TellOfLostStep(const Slot& machine) {
  auto& left = *machine.Settings;
  const bool isMoreToPlay = left.isBonusGame || (left.progressBar && left.progressBar->isComplete);
  // extract removes the step even when more is left to play and it isn't sent.
  if (auto lost = lostSteps->extract(machine.gameId); lost && !isMoreToPlay) lost.mapped()->Send();
}

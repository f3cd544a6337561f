#include "slots/engine/popups/FeatureStep.h"

#include "engine/widgets/StayPressed.h"
#include "shell/startup/GameManager.h"

void ShowWaitInMachine(const std::shared_ptr<http::HttpRequestBase>& question) {
  bool isSeen = IsCalledByPress() || Slot::instance->waitingForResult;  // turning reels are sign enough
  auto helper = World::FindFirst<UIlogic::GameManagerHelper>();
  if (isSeen || !helper) return;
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

#include "journeys/Intruders.h"

#include "engine/basics/Clock.h"
#include "engine/basics/Console.h"
#include "engine/motion/Job.h"
#include "engine/widgets/Input.h"
#include "kit/PlayerWaits.h"
#include "shell/scenes/VoraSceneManager.h"
#include "slots/engine/Slot.h"
#include "slots/engine/controls/SpinButton.h"
#include "ui/PopupManager.h"

using namespace engine;

namespace {

constexpr double SecondsToOpen = 1;  // what is there already, and only has to come up

bool DoReelsTurn() {
  auto slot = Slot::instance;
  return slot && (slot->GetSlotState() == SlotState::spinning || slot->GetSlotState() == SlotState::snapping);
}

bool IsOnTheWay() {
  return VoraSceneManager::Instance && VoraSceneManager::Instance->IsLoadingScreenActive();
}

}  // namespace

void WatchForIntruders() {
  static PopupPtr shown;
  static double lastWish;  // the player has touched something, or waited for it
  Input::OnAnyTouchDown.Add([](const Touch& touch) {
    auto hit = Input::ObjectAt(touch.screen);
    bool spins = hit && hit->GetInParents<SpinButton>();  // who spins doesn't ask for anything else
    if (!spins) lastWish = Clock::Steady();
  });
  Every({}, nullptr, [] {
    if (PlayerWaits::DoesAny()) lastWish = Clock::Steady();
    bool isNew = PopupManager::currentShownPopup != std::exchange(shown, PopupManager::currentShownPopup);
    bool isMachines = shown && shown->PopupManagerType == PopupManagerType::Slots;
    if (!isNew || !shown || isMachines || Clock::Steady() < lastWish + SecondsToOpen) return;
    if (DoReelsTurn() || IsOnTheWay())
      Console::Write(LogLevel::Assert, shown->PopupName + " came up by itself, and covers " +
                                           (IsOnTheWay() ? "the way into another scene" : "turning reels"));
  });
}

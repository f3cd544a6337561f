#include "journeys/Intruders.h"

#include "engine/basics/Clock.h"
#include "engine/basics/Console.h"
#include "engine/motion/Job.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/StayPressed.h"
#include "kit/PlayerWaits.h"
#include "shell/scenes/VoraSceneManager.h"
#include "slots/engine/Slot.h"
#include "slots/engine/controls/SpinButton.h"
#include "ui/AwaitedPopups.h"
#include "ui/PopupManager.h"

using namespace engine;

namespace {

constexpr double SecondsToOpen = 1;  // what is there already, and only has to come up

bool DoReelsTurn() {
  auto slot = Slot::instance;
  return slot && (slot->GetSlotState() == SlotState::spinning || slot->GetSlotState() == SlotState::snapping);
}

// By a press, though it may have to be loaded, or another to close first.
class TappedFor {
 public:
  TappedFor() {
    PopupManager::OnPopupAdded.Add([this] {
      for (auto& popup : PopupManager::PopupQueue())
        if (_known.insert(popup).second && (IsCalledByPress() || IsAwaited(popup))) _tapped.insert(popup);
    });
  }
  bool Has(const PopupPtr& popup) const { return _tapped.contains(popup); }

 private:
  std::set<std::weak_ptr<Popup>, std::owner_less<>> _known, _tapped;
};

bool IsOnTheWay() {
  return VoraSceneManager::Instance && VoraSceneManager::Instance->IsLoadingScreenActive();
}

}  // namespace

void WatchForIntruders() {
  static PopupPtr shown;
  static TappedFor tapped;
  static double lastWish;         // the player has touched something, or waited for it
  static std::set<int> spinning;  // the fingers on SPIN: they don't ask for anything else
  Input::OnAnyTouchDown.Add([](const Touch& touch) {
    auto hit = Input::ObjectAt(touch.screen);
    if (hit && hit->GetInParents<SpinButton>()) {
      spinning.insert(touch.finger);
    } else {
      spinning.erase(touch.finger);
    }
  });
  Every({}, nullptr, [] {
    bool isTouched =  // a button that is held opens something only once it is let go
        std::ranges::any_of(Input::Fingers(), [](auto& finger) { return !spinning.contains(finger.touch.finger); });
    if (isTouched || PlayerWaits::DoesAny()) lastWish = Clock::UnscaledTime();
    bool isNew = PopupManager::currentShownPopup != std::exchange(shown, PopupManager::currentShownPopup);
    bool isMachines = shown && shown->PopupManagerType == PopupManagerType::Slots;
    if (!isNew || !shown || isMachines || Clock::UnscaledTime() < lastWish + SecondsToOpen) return;
    if ((DoReelsTurn() && !tapped.Has(shown)) || IsOnTheWay())
      Console::Write(LogLevel::Assert, shown->PopupName + " came up by itself, and covers " +
                                           (IsOnTheWay() ? "the way into another scene" : "turning reels"));
  });
}

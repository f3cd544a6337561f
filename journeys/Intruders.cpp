#include "journeys/Intruders.h"

#include "engine/basics/Clock.h"
#include "engine/basics/Console.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Job.h"
#include "engine/widgets/Input.h"
#include "kit/PlayerWaits.h"
#include "shell/scenes/VoraSceneManager.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/controls/SpinButton.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

using namespace engine;

namespace {

constexpr double SecondsToOpen = 1;  // what is there already, and only has to come up

// A machine's own may come as soon as the last reel has landed.
bool AreReelsTurning(bool isMachines) {
  auto slot = Slot::instance;
  if (!slot) return false;
  if (!isMachines && (slot->GetSlotState() == SlotState::spinning || slot->GetSlotState() == SlotState::snapping))
    return true;
  return std::ranges::any_of(slot->reels, [](auto& each) { return each.second && !each.second->stopped; });
}

bool IsOnTheWay() {
  return VoraSceneManager::Instance && VoraSceneManager::Instance->IsLoadingScreenActive();
}

bool IsSeen(const PopupBase& popup) {
  if (!popup.GetObject().IsActiveInScene()) return false;
  for (Ref<Object> object = popup.GetObject(); object; object = object->Parent())
    if (auto group = object->Get<FadeGroup>(); group && group->Alpha() <= 0) return false;
  return true;
}

// By a press, though it may have to be loaded, or another to close first.
class TappedFor {
 public:
  TappedFor() {
    PopupManager::OnPopupAdded.Add([this] {
      for (auto& popup : PopupManager::PopupQueue())
        if (_known.insert(popup).second && IsAskedFor(popup)) _tapped.insert(popup);
    });
  }
  bool Has(const PopupPtr& popup) const { return _tapped.contains(popup); }

 private:
  std::set<std::weak_ptr<Popup>, std::owner_less<>> _known, _tapped;
};

}  // namespace

void WatchForIntruders() {
  static std::vector<Ref<PopupBase>> unseen;  // one may come up transparent, and show only later
  static TappedFor tapped;
  static double lastWish;         // the player has touched something, or waited for it
  static std::set<int> spinning;  // the fingers on SPIN: they don't ask for anything else
  PopupManager::OnPopupDataCreated.Add([](PopupBase& popup) { unseen.push_back(popup); });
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
    std::erase_if(unseen, [](auto& popup) {
      if (!popup || popup->IsDestroyed()) return true;
      if (!IsSeen(*popup)) return false;
      auto& request = popup->PopupData;
      bool isMachines = request->PopupManagerType == PopupManagerType::Slots && !IsPassing(request);
      bool isOverPage = !isMachines && PopupManager::CheckForExitingPopupsCount() > 1;
      if (StaysInTheWay(request) || isOverPage || Clock::UnscaledTime() < lastWish + SecondsToOpen) return true;
      bool isOnTheWay = IsOnTheWay() && !isMachines;  // these go with the machine
      if (isOnTheWay || (AreReelsTurning(isMachines) && !tapped.Has(request)))
        Console::Write(LogLevel::Assert, request->PopupName + " came up by itself, and covers " +
                                             (isOnTheWay ? "the way into another scene" : "turning reels"));
      return true;
    });
  });
}

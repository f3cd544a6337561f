#include "screens/TimeIsUp.h"

#include "core/OfLogin.h"
#include "engine/motion/Job.h"
#include "network/Neighbours.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

namespace UIlogic {

namespace {

// A page ends with what lies over it, such as its sale: they go first, and one word is enough for all. What waits for
// an answer to know of its end may come to it later.
constexpr double SecondsToGo = 0.5, SecondsForAll = 10;

double toldAt = -SecondsForAll;

void Show() {
  constexpr const char* Name = "TIME_IS_UP_POPUP";
  if (PopupManager::IsPopupDisplaying(Name) || Clock::Time() < toldAt + SecondsForAll) return;
  toldAt = Clock::Time();
  PopupManager::OpenSystemPopup(Popup::New()
                                    ->WithName(Name)
                                    ->WithPrefabResourcePath("Prefab/popups/TimeIsUpPopup")
                                    ->WithParent(neighbours::mainCanvas())
                                    ->WithNotification(PopupShowNotification::All));
}

}  // namespace

void TellThatTimeIsUp() {
  After(SecondsToGo, {}, {PresentLogin::Get(), [] { Show(); }});
}

void CloseAtTheEnd(PopupBase& page) {
  if (IsTappedFor(page.PopupData)) TellThatTimeIsUp();
  page.ClosePopup();
}

}  // namespace UIlogic

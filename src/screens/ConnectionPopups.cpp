/*
 * Tells players that a request failed, and keeps one failure from being told twice. TellOfRefusal
 * stays silent while ExpectedErrors holds or the full-device pop-up shows, hands over when the
 * loss of connection is on display, and otherwise queues a NetworkErrorPopup with its own words.
 * CloseRefused and LacksMemoryFor call it only for pages that the player tapped for.
 */
#include "screens/ConnectionPopups.h"

#include "core/ExpectedErrors.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "network/ConnectionWarnings.h"
#include "network/Neighbours.h"
#include "records/convertableObjects.h"
#include "services/DeviceHelperService.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

namespace UIlogic {

REGISTER_COMPONENT(NetworkErrorPopup);
REGISTER_COMPONENT(SlowConnectionPopup);

namespace {
constexpr const char *Refusal = "REFUSAL_POPUP", *LostConnection = "network_error_popup";
}

void NetworkErrorPopup::initPopup(const AnyData& data) {
  if (auto words = data.As<objectLogic::ErrorPopupObj>()) {
    if (Title) Title->Set(words->Title);
    if (Content) Content->Set(words->Content);
    if (BtnText) BtnText->Set(words->BtnText);
  }
  if (PopupAnimator) PopupAnimator->SetTrigger(START);
  // Only the refusal steps aside. The notice of a lost connection may be of this same class, so
  // the name decides, not the type.
  if (popupName == Refusal) GiveWayToLostConnection();
}

void NetworkErrorPopup::OnStart() {
  if (!CloseButton) return;
  CloseButton->OnPress.Add(this, [this] {
    if (PopupAnimator) PopupAnimator->SetTrigger(END);
    // The answer comes a second later, to leave time for the outro; a second press in between
    // would schedule a second answer.
    CloseButton->SetInteractable(false);
    After(1, this, {this, &NetworkErrorPopup::OnTryAgainClick});
  });
}

// That may be known only now, and was the reason: one loss is told once.
void NetworkErrorPopup::GiveWayToLostConnection() {
  PopupManager::OnPopupDataCreated.Add(this, [this](PopupBase& popup) {
    if (popup.popupName == LostConnection) DestroyPopup();
  });
}

void NetworkErrorPopup::OnTryAgainClick() {
  DialogResponse(true);
  DestroyPopup();
}

void TellOfRefusal() {
  if (ExpectedErrors::Holds()) return;
  if (PopupManager::IsPopupDisplaying("full_device_popup")) return;
  if (PopupManager::IsPopupDisplaying(LostConnection)) return http::TellOfLostConnection();  // until it is read
  PopupManager::OpenSystemPopup(
      Popup::New()
          ->WithName(Refusal)
          ->WithPrefabResourcePath("Prefab/popups/NetworkErrorPopup")
          ->WithParent(neighbours::mainCanvas())
          ->WithNotification(PopupShowNotification::All)
          ->WithData(objectLogic::ErrorPopupObj{"Oops", "An error has occurred. Please try again later.", "OK"}));
}

void CloseRefused(PopupBase& page) {
  if (IsTappedFor(page.PopupData)) TellOfRefusal();
  page.ClosePopup();
}

bool LacksMemoryFor(PopupBase& page) {
  if (!DeviceHelperService::IsInLowMemoryMode()) return false;
  std::string name = ClassName(page);
  // Drops what stands before the last dot: "A.B" gives "B". Without a dot, npos + 1 wraps to 0 and
  // the whole name stays.
  log::Warning(name.substr(name.rfind('.') + 1) + ": initPopup canceled due to low-memory");
  if (IsTappedFor(page.PopupData)) TellOfRefusal();
  page.DestroyPopup();
  // True means the page is already told to go, so the caller must return without building it.
  return true;
}

}  // namespace UIlogic

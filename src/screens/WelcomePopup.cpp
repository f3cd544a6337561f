/*
 * Offers the ways to log in, reports what is tapped, and answers with the type of the chosen
 * button before the popup goes. The links to terms and privacy leave it open.
 */
#include "screens/WelcomePopup.h"

#include "engine/content/Describe.h"
#include "screens/WebSite.h"
#include "services/Analytics.h"
#include "services/DeviceInfo.h"

REGISTER_COMPONENT(WelcomePopup);

namespace {

void Tell(const std::string& what, EventNameTypes happened = EventNameTypes::click) {
  neighbours::sendClientEvent({"ftue", "signin", what, happened});
}

}  // namespace

void WelcomePopup::initPopup(const AnyData&) {
  Tell("", EventNameTypes::impression);
  termsBtn->OnPress.Add(this, [this] { openUrl(false); });
  privacyBtn->OnPress.Add(this, [this] { openUrl(true); });
  for (auto& button : btns) {
    if (button.Type == LoginPref::APPLE) trySetAppleBtn(button);
    // The handler keeps a reference into btns, so that vector must stay unchanged while the popup
    // lives.
    button.Btn->OnPress.Add(this, [this, &button] { setBtnByType(button); });
  }
}

void WelcomePopup::openUrl(bool isPrivacy) {
  Tell(isPrivacy ? "privacy" : "terms");
  OpenWebSite(isPrivacy ? "/privacy-policy" : "/terms-of-service");
}

void WelcomePopup::trySetAppleBtn(const WelcomePopupBtn& button) {
  button.Parent->SetActive(Utils::IsIOS());
}

void WelcomePopup::setBtnByType(const WelcomePopupBtn& button) {
  if (button.Animator) button.Animator->SetTrigger("Press");
  // Facebook goes on without a pause, the others leave half a second for the press animation. The
  // type is copied, so the later call doesn't need the entry.
  After(button.Type == LoginPref::FACEBOOK ? 0 : 0.5f, this,
        {this, [this, type = button.Type] { unloadAndDestroy(type); }});
  // Reported at the tap, not after the pause.
  SignInClickEvent(button);
}

void WelcomePopup::SignInClickEvent(const WelcomePopupBtn& button) {
  if (button.Type == LoginPref::GUEST) Tell("guest");
  if (button.Type == LoginPref::FACEBOOK) Tell("fb");
  if (button.Type == LoginPref::APPLE) Tell("apple");
}

void WelcomePopup::unloadAndDestroy(LoginPref type) {
  DialogResponseObj(type);
  DestroyPopup();
}

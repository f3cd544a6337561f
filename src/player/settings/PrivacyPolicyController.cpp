/*
 * Shows the consent text with its two links and sends the acceptance to the server. A press on a
 * link opens the page and reports the click; the popup stays. A press on the button starts a
 * request that is repeated on network errors, and closes the popup without waiting for the answer.
 */
#include "player/settings/PrivacyPolicyController.h"

#include "core/log.h"
#include "engine/basics/Words.h"
#include "engine/content/Describe.h"
#include "engine/platform/Device.h"
#include "kit/AskUntilAnswered.h"
#include "network/HttpProvider.h"
#include "network/httpAPICommand.h"
#include "player/analytics/GameEvents.h"
#include "player/settings/LegalPages.h"
#include "records/player/ProfileRecords.h"
#include "screens/Touchable.h"

using namespace objectLogic;

REGISTER_COMPONENT(PrivacyPolicyController);

namespace {

constexpr const char* Consent =
    "By clicking 'Accept & Spin' you agree to our <link=\"TERMS><color=#0EE5FF><u>Terms of "
    "Service</link></u><color=#FFFFFF>"
    ", which establish a contract and include a class action waiver and arbitration clause,"
    " and confirm you read our <link=\"PRIVACY><color=#0EE5FF><u>Privacy Policy</u><color=#FFFFFF></link>, "
    "in which you can learn how we collect, use and share your data and how we use cookies and similar technology.";

// The click is reported even when there is no address to open.
void OpenPage(const std::string& address, const GameEvent& click) {
  if (!address.empty()) Device::OpenAddress(address);
  ClientEventsHandler::SendEvent(click);
}

// When it is refused, the next login asks again.
void OnRepsonseCompleted(const std::shared_ptr<PrivacyAuthorizationResponse>& answer,
                         const std::shared_ptr<HttpAPIError>& error) {
  // The answer is just logged: by the time it comes, the popup may be gone, so nothing here may
  // touch it.
  if (error) return log::Error("OnRepsonseCompleted failed - " + error->msg);
  if (answer && answer->isSuccess) log::logMsg(LogLevel::Log, "PrivacyPolicy Successful HttpCallback");
}

}  // namespace

void PrivacyPolicyController::initPopup(const AnyData&) {
  try {
    descHyper->OnClickedHyperLink.Add(this, &PrivacyPolicyController::OnLinkClicked);
    descHyper->Init();
    descHyper->Get<Text>()->Set(Consent);
    acceptBtn->OnPress.Add(this, &PrivacyPolicyController::OnAccept);
    if (anim) anim->SetTrigger(START);
    ClientEventsHandler::SendEvent(FTUEEvents::PrivacyImpression);
  } catch (const std::exception& error) {
    // An error halfway through the setup closes the popup, so that the player isn't left before
    // one whose button does nothing.
    log::Error("Failed init privacypolicy - " + ExceptionText(error));
    Close();
  }
}

void PrivacyPolicyController::OnLinkClicked(const std::string& id) {
  // The ids are compared in small letters, so TERMS and terms lead to the same page. An id that is
  // neither of the two does nothing.
  std::string page = SmallLetters(id);
  if (page == "terms") OpenPage(LegalPages::TermsOfService(), FTUEEvents::PrivacyTermsClick);
  if (page == "privacy") OpenPage(LegalPages::PrivacyPolicy(), FTUEEvents::PrivacyPrivacyClick);
}

void PrivacyPolicyController::OnAccept() {
  // Keeps a second press from sending the consent twice while the popup fades out.
  SetTouchable(acceptBtn, false);
  btnAnim->SetTrigger("Press");
  // The lambda captures nothing of the popup, so the request can go on after Close. A network
  // error calls onFailed, which asks for another try; an error that reaches OnRepsonseCompleted
  // does not.
  AskUntilAnswered([](Action<> onFailed) {
    HttpProvider::PostData<PrivacyAuthorizationResponse>(httpAPICommand::PRIVACY_AUTHORIZATION,
                                                         std::make_shared<PrivacyAuthorization>(Device::Version()))
        ->onResult(&OnRepsonseCompleted)
        ->onNetworkError([onFailed](auto) { onFailed(); })
        ->Send();
  });
  Close();
  ClientEventsHandler::SendEvent(FTUEEvents::PrivacyAcceptClick);
}

void PrivacyPolicyController::Close() {
  if (anim) anim->SetTrigger(END);
  // Leaves 0.8 seconds for the closing animation. The animator is optional, but the wait is the
  // same without it.
  After(0.8, this, {this, &PrivacyPolicyController::DestroyPopup});
}

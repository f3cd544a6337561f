/*
 * Sends a request for something that is given once and sorts the answer: a good one is paid and
 * then celebrated, any other is reported as a failure. With untilPaid, a missing answer leads to
 * further tries that no longer involve the screen.
 */
#include "kit/Collect.h"

#include "core/OfLogin.h"
#include "kit/AskUntilAnswered.h"
#include "network/NobodyWaits.h"
#include "screens/ConnectionPopups.h"

namespace {

void Ask(const CollectPlan& plan, const Action<>& askAgain) {
  auto take = [=](CollectPlan::Record answer, std::shared_ptr<objectLogic::HttpAPIError> error) {
    if (IsGoodAnswer(plan.endpoint, answer.get(), error.get(), plan.failureTexts) && plan.isValid(answer)) {
      Guard("paying what was collected", [&] { plan.pay(answer); });
      return plan.celebrate(answer);
    }
    // With untilPaid the buttons stay locked, so that no second request starts beside the repeated
    // one.
    if (!plan.untilPaid) SetButtonsInteractable(plan.buttons, true);
    plan.onFailed();
    // Only a missing answer is asked for again; a refused or invalid one ends here.
    if (!answer && askAgain) return askAgain();
    if (plan.isTappedFor) UIlogic::TellOfRefusal();
  };
  auto request = plan.prepare(take);
  request->sharesAnswer = false;  // nothing is paid twice
  request->disablePopup |= !plan.showsNetworkPopups;
  SetButtonsInteractable(plan.buttons, false);
  request->Send();
}

// By then the screen has gone.
void AskUntilPaid(CollectPlan plan) {
  plan.celebrate = [](auto&) {};
  plan.buttons.clear();
  plan.showsNetworkPopups = true;
  plan.isTappedFor = false;
  plan.onFailed = {};
  AskUntilAnswered([plan](Action<> onFailed) { Ask(plan, onFailed); });
}

}  // namespace

void SetButtonsInteractable(const std::vector<Ref<Button>>& buttons, bool isInteractable) {
  for (auto& button : buttons)
    if (button) button->SetInteractable(isInteractable);
}

void Collect(CollectPlan plan) {
  // Read now, because the answer arrives later, when the marker may be gone.
  plan.isTappedFor &= !NobodyWaits::Holds();
  Ask(plan, plan.untilPaid ? Action<>(PresentLogin::Get(), [plan] { AskUntilPaid(plan); }) : Action<>());
}

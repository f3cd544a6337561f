#include "selling/purchase/Buy.h"

#include "kit/Collect.h"
#include "shell/startup/GameManager.h"

void Buy(PurchaseRequest request) {
  auto end = [request](const IAPManager::Answer& bought) {
    if (!bought) SetButtonsInteractable(request.buttons, true);
    Guard("telling the end of a purchase", [&] { bought ? request.onBought(bought) : request.onFailed(); });
  };
  SetButtonsInteractable(request.buttons, false);
  auto store = GameManager::iAPManager;
  store ? store->Attempt(request.start, end) : end(nullptr);
}

void AskUntilAnswered(Action<Action<>> ask, double secondsToNextTry) {
  constexpr double LongestWait = 60;
  auto* login = GameManager::iAPManager.get();
  ask({login, [=] {
         After(secondsToNextTry, nullptr,
               {login, [=] { AskUntilAnswered(ask, std::min(2 * secondsToNextTry, LongestWait)); }});
       }});
}

bool WasAskedBefore(const objectLogic::convertableObjects& answer, const IAPManager::Answer& purchase) {
  auto asked = answer.answerOrder.asked;
  return purchase && asked > 0 && asked < purchase->answerOrder.arrived;
}

// Asks the server for something that is given once. The buttons are locked from now on, and free again after every
// failure: no answer, an error text, an answer that is refused.
//
//   Collect<ChestAnswer>({.endpoint = "chest/collect", .buttons = {_collectButton},
//                         .onCollected = {this, &ChestPopup::Open}, .onFailed = {this, &ChestPopup::ClosePopup}});
//
// For plain coins there is CollectCoins in player/balance, which also lets them fly.
#pragma once

#include "core/OfLogin.h"
#include "engine/widgets/Widgets.h"
#include "kit/AskUntilAnswered.h"
#include "network/HttpCommand.h"
#include "screens/ConnectionPopups.h"

void SetButtonsInteractable(const std::vector<Ref<Button>>& buttons, bool isInteractable);  // those that are there

template <class Answer>
struct CollectRequest {
  std::string endpoint;
  std::shared_ptr<convertableObjects> body;
  std::vector<Ref<Button>> buttons;
  http::requestType type = http::requestType::Cached;
  bool showsNetworkPopups = true;
  bool untilPaid = false;  // the screen closes after a failure, too, and nobody else would ask before the next login
  std::function<bool(const Answer&)> isValid;
  Action<std::shared_ptr<Answer>> pay;  // without an owner: what the server has paid counts, though the screen has gone
  Action<std::shared_ptr<Answer>> onCollected;
  Action<> ifClosed;  // in place of onCollected: the screen may have been opened anew meanwhile, with the same offer
  Action<> onFailed;
  FailureTexts failureTexts;
};

template <class Answer>
void Collect(CollectRequest<Answer> asked, Action<> askAgain = {}) {
  if (asked.untilPaid && !askAgain)
    askAgain = {PresentLogin::Get(), [asked] {
                  AskUntilAnswered([asked](Action<> onFailed) {
                    Collect<Answer>({.endpoint = asked.endpoint,
                                     .body = asked.body,
                                     .type = asked.type,
                                     .isValid = asked.isValid,
                                     .pay = asked.pay,
                                     .failureTexts = asked.failureTexts},
                                    onFailed);
                  });
                }};
  auto request = HttpProvider::PostData<Answer>(asked.endpoint, asked.body, asked.type);
  request->sharesAnswer = false;  // nothing is paid twice
  if (!asked.showsNetworkPopups) request->disableNetworkPopup();
  SetButtonsInteractable(asked.buttons, false);
  request->onResult([=](std::shared_ptr<Answer> answer, std::shared_ptr<objectLogic::HttpAPIError> error) {
    if (IsGoodAnswer(asked.endpoint, answer.get(), error.get(), asked.failureTexts) &&
        (!asked.isValid || asked.isValid(*answer))) {
      Guard("paying what was collected", [&] { asked.pay(answer); });
      return asked.onCollected ? asked.onCollected(answer) : asked.ifClosed();
    }
    SetButtonsInteractable(asked.buttons, true);
    asked.onFailed();
    if (error) return askAgain();
    // The screen closes, and without a word it would look as if it had paid.
    if (answer && asked.untilPaid && !asked.buttons.empty()) UIlogic::TellOfRefusal();
  });
  request->Send();
}

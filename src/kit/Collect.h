// Asks the server for something that is given once. The buttons, which the player has tapped, are locked from now on.
// After every failure (no answer, an error text, an answer that is refused) they are free again, unless the screen
// closes, and the player reads that it has failed.
//
//   Collect<ChestAnswer>({.endpoint = "chest/collect", .buttons = {_collectButton},
//                         .onCollected = {this, &ChestPopup::Open}, .onFailed = {this, &ChestPopup::ClosePopup}});
//
// For plain coins there is CollectCoins in player/balance, which also lets them fly.
#pragma once

#include "engine/widgets/Widgets.h"
#include "network/HttpCommand.h"

void SetButtonsInteractable(const std::vector<Ref<Button>>& buttons, bool isInteractable);  // those that are there

template <class Answer>
struct CollectRequest {
  std::string endpoint;
  std::shared_ptr<convertableObjects> body;
  std::vector<Ref<Button>> buttons;
  http::requestType type = http::requestType::Cached;
  bool showsNetworkPopups = true;
  bool untilPaid = false;    // the screen closes after a failure, too, and nobody else would ask before the next login
  bool isTappedFor = false;  // by a button that isn't named here
  std::function<bool(const Answer&)> isValid;
  Action<std::shared_ptr<Answer>> pay;  // without an owner: what the server has paid counts, though the screen has gone
  Action<std::shared_ptr<Answer>> onCollected;
  Action<> ifClosed;  // in place of onCollected: the screen may have been opened anew meanwhile, with the same offer
  Action<> onFailed;
  FailureTexts failureTexts;
};

// What is left of a request when the type of its answer doesn't matter.
struct CollectPlan {
  using Record = std::shared_ptr<convertableObjects>;
  using Request = std::shared_ptr<http::HttpRequestBase>;
  using OnResult = std::function<void(Record, std::shared_ptr<objectLogic::HttpAPIError>)>;

  std::string endpoint;
  std::function<Request(const OnResult&)> prepare;
  std::function<bool(const Record&)> isValid;
  std::function<void(const Record&)> pay, celebrate;
  std::vector<Ref<Button>> buttons;
  bool showsNetworkPopups = true, untilPaid = false, isTappedFor = false;
  Action<> onFailed;
  FailureTexts failureTexts;
};
void Collect(CollectPlan plan);

template <class Answer>
void Collect(const CollectRequest<Answer>& asked) {
  using Record = CollectPlan::Record;
  auto typed = [](const Record& answer) { return std::static_pointer_cast<Answer>(answer); };
  auto prepare = [asked](const CollectPlan::OnResult& onResult) {
    return HttpProvider::PostData<Answer>(asked.endpoint, asked.body, asked.type)->onResult(onResult);
  };
  auto celebrate = [=](const Record& answer) {
    asked.onCollected ? asked.onCollected(typed(answer)) : asked.ifClosed();
  };
  Collect(CollectPlan{.endpoint = asked.endpoint,
                      .prepare = prepare,
                      .isValid = [=](const Record& answer) { return !asked.isValid || asked.isValid(*typed(answer)); },
                      .pay = [=](const Record& answer) { asked.pay(typed(answer)); },
                      .celebrate = celebrate,
                      .buttons = asked.buttons,
                      .showsNetworkPopups = asked.showsNetworkPopups,
                      .untilPaid = asked.untilPaid,
                      .isTappedFor = asked.isTappedFor || !asked.buttons.empty(),
                      .onFailed = asked.onFailed,
                      .failureTexts = asked.failureTexts});
}

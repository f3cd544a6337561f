// A login may overtake the answer to what was paid. After it, the same question with the stamp of then brings the same
// answer, and pays nothing twice:
//
//   ShowAfterLogin("MYST_BOX_END_POPUP", AskOnceMore<objectLogic::MystBoxResponse>(endpoint, question, &TellPrize));
//
// The question may never have reached the server. The first login shows whether it has: if not, the offer is there
// again, and the question of then would use up the next one.
#pragma once

#include <optional>

#include "kit/AskUntilAnswered.h"
#include "kit/ShowUntilSeen.h"
#include "network/HttpCommand.h"

template <class Answer>
auto AskOnceMore(
    const std::string& endpoint, const std::shared_ptr<convertableObjects>& question,
    std::function<void(std::shared_ptr<Answer>)> tell, std::function<bool()> hasReachedServer = [] { return true; }) {
  return [=, stamp = question->tse, isDue = std::make_shared<std::optional<bool>>(),
          told = std::make_shared<std::shared_ptr<Answer>>()] {
    if (*told) return tell(*told);  // the next login has come before it was seen
    if (!*isDue) *isDue = hasReachedServer();
    if (!std::exchange(**isDue, false)) return UnseenPopups::DropOpened();
    AskUntilAnswered([=](Action<> onFailed) {
      auto request =
          HttpProvider::PostData<Answer>(endpoint, question, http::requestType::Cached)->disableNetworkPopup();
      request->sharesAnswer = false;
      request->tse = stamp;
      request->mayBeAnsweredSince = 1;  // the login knows its coins
      request->onResult([=](std::shared_ptr<Answer> answer, std::shared_ptr<objectLogic::HttpAPIError> error) {
        if (IsGoodAnswer(endpoint, answer.get(), error.get())) return tell(*told = answer);
        *isDue = !answer;  // else it was refused; another login may come before the next try
        if (!answer) onFailed();
      });
      request->Send();
    });
  };
}

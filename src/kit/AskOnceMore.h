// A login may overtake the answer to what was paid. After it, the same question with the stamp of then brings the same
// answer, and pays nothing twice:
//
//   ShowAfterLogin("MYST_BOX_END_POPUP", AskOnceMore<objectLogic::MystBoxResponse>(endpoint, question, &TellPrize));
#pragma once

#include "network/HttpCommand.h"

template <class Answer>
auto AskOnceMore(const std::string& endpoint, const std::shared_ptr<convertableObjects>& question,
                 std::function<void(std::shared_ptr<Answer>)> tell) {
  return [=, stamp = question->tse, isAsked = std::make_shared<bool>()] {
    if (std::exchange(*isAsked, true)) return;
    auto request = HttpProvider::PostData<Answer>(endpoint, question, http::requestType::Cached)->disableNetworkPopup();
    request->sharesAnswer = false;
    request->tse = stamp;
    request->mayBeAnsweredSince = 1;  // the login knows its coins
    request->onResult([=](std::shared_ptr<Answer> answer, std::shared_ptr<objectLogic::HttpAPIError> error) {
      bool isOvertakenToo = error && error->code == http::HttpRequestBase::LoggedInElsewhere;
      if (isOvertakenToo)
        *isAsked = false;
      else if (IsGoodAnswer(endpoint, answer.get(), error.get()))
        tell(answer);
    });
    request->Send();
  };
}

// Gives the rooms below the network what they ask of it.
#include "core/Neighbours.h"
#include "network/HttpGetManagersCommand.h"
#include "network/NobodyWaits.h"
#include "network/socketProvidor.h"
#include "records/GameState.h"
#include "records/Neighbours.h"

using objectLogic::EmptyRequest;
using objectLogic::UnityError;

namespace {

// The emit calls below take a record, so plain text travels as the errorMsg of a new UnityError.
std::shared_ptr<UnityError> Report(const std::string& text) {
  auto report = std::make_shared<UnityError>();
  report->errorMsg = text;
  return report;
}

}  // namespace

void PlugNetwork() {
  neighbours::uploadError.Plug([](const std::string& event, const std::string& text) {
    socketProvidor::emitSocket(event, Report(text), socketDelegateEnum::LOG_ERROR);
  });
  // Unlike an error, a debug line is sent directly, so an answer to it counts as one that nobody
  // awaits.
  neighbours::uploadDebugLine.Plug([](const std::string& event, const std::string& text) {
    socketProvidor::emitDirectSocket(event, Report(text), socketDelegateEnum::LOG_DEBUG);
  });
  neighbours::postCached.Plug([](const std::string& endpoint, std::shared_ptr<convertableObjects> body) {
    // It has to live until Send has run, since what counts is whether one lives while the question
    // is asked.
    NobodyWaits unseen;
    HttpProvider::PostData<EmptyRequest>(endpoint, std::move(body), http::requestType::Cached, true)->Send();
  });
  neighbours::askForManagers.Plug(
      [](const std::vector<std::string>& names, Action<neighbours::ManagersAnswer> onAnswer, Action<> onError) {
        // The list must hold this one name and nothing else: with a second name beside it, a
        // question asked before the lobby has loaded is one that the player waits for.
        bool isCarousel = names == std::vector<std::string>{HttpGetManagersCommand::ManagerCarousel};
        NobodyWaits unseen(isCarousel || GameState::LoadingLobbyComplete);  // only a start waits for them
        New<HttpGetManagersCommand>()
            ->With(names)
            .WithResponseHandler(std::move(onAnswer))
            .WithErrorHandler(std::move(onError))
            .Execute();
      });
}

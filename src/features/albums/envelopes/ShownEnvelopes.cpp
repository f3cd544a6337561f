/*
 * Remembers the ids of opened envelopes and asks the server to delete them. A single envelope goes
 * over the socket, a list goes by HTTP, and an error on the socket sends the gathered ids by HTTP
 * as well. TakeOut filters a pending list against the same set and asks again for what it removes,
 * so a deletion that got lost is repeated.
 */
#include "features/albums/envelopes/ShownEnvelopes.h"

#include <set>

#include "core/OfLogin.h"
#include "core/log.h"
#include "features/albums/envelopes/EnvelopeOpeningPopup.h"
#include "kit/AskUntilAnswered.h"
#include "network/HttpProvider.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "network/socketProvidor.h"

namespace ShownEnvelopes {
namespace {

std::set<std::string> shown;

// Only an HTTP error calls onFailed. An error text inside the answer is logged and ends the
// matter.
void DeleteOnServer(const std::vector<std::string>& uniqIds) {
  auto body = std::make_shared<EnvelopeOpeningPopup::DisplayedEnvelopes>();
  body->uniqIds = uniqIds;
  AskUntilAnswered([body](Action<> onFailed) {
    HttpProvider::PostData<convertableObjects>(httpAPICommand::DELETE_MULTIPLE_ENVELOPES, body)
        ->onResult(
            [onFailed](std::shared_ptr<convertableObjects> answer, std::shared_ptr<objectLogic::HttpAPIError> error) {
              if (error) return onFailed();
              if (answer && !answer->error.value_or("").empty())
                log::Error("EnvelopeOpeningPopup: Error deleting multiple envelopes - ex: " + *answer->error);
            })
        ->Send();
  });
}

}  // namespace

void Add(const std::shared_ptr<objectLogic::StampsEnvelope>& envelope) {
  constexpr auto Slot = socketDelegateEnum::DELETE_PEDING_ENVLOPE;
  static OfLogin<std::vector<std::string>> told;  // a lost answer doesn't say whose it was
  shown.insert(envelope->uniqId);
  told->push_back(envelope->uniqId);
  socketProvidor::socketDelegate(Slot) = {[](auto, auto error) {
    // The exchange empties the list as it hands it over. If A and B were sent before the error,
    // both go by HTTP, and a later error sends only ids added since.
    if (error) DeleteOnServer(std::exchange(*told, {}));
  }};
  NobodyWaits unseen;
  socketProvidor::emitSocket(socketAPIcommand::DELETE_PEDING_ENVLOPE, envelope, Slot);
}

void Add(const std::vector<std::string>& uniqIds) {
  shown.insert(uniqIds.begin(), uniqIds.end());
  if (!uniqIds.empty()) DeleteOnServer(uniqIds);
}

// An empty id never counts as shown, so envelopes without one stay in the pending list.
bool Has(const std::string& uniqId) {
  return !uniqId.empty() && shown.contains(uniqId);
}

void TakeOut(std::vector<Shared<objectLogic::StampsEnvelope>>& pending) {
  std::vector<std::string> again;
  // The ids are gathered inside the predicate because the envelopes are gone once erase_if
  // returns.
  std::erase_if(pending, [&](auto& envelope) {
    bool isShown = Has(envelope->uniqId);
    if (isShown) again.push_back(envelope->uniqId);
    return isShown;
  });
  Add(again);
}

}  // namespace ShownEnvelopes

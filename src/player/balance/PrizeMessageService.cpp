/*
 * Leads prize messages from the socket or from other code to one taker. Invoke offers a message to
 * the subscribers, the newest first, and stops at the first that handles it. The service is itself
 * the oldest subscriber: its Handle looks for a lucky claw and then for the gift type in the
 * static table. Initialize puts it into the chain, so it has to run before messages can reach the
 * table by Invoke.
 */
#include "player/balance/PrizeMessageService.h"

#include "core/log.h"
#include "engine/records/NewValue.h"
#include "network/socketProvidor.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "records/inbox/Message.h"
#include "records/inbox/MessageLists.h"
#include "records/prizes/AvailablePrizes.h"
#include "ui/Popup.h"

namespace Vora::Services {

std::vector<AvailablePrizes> PrizeMessageService::PrizesWithoutHandler() {
  using enum AvailablePrizes;
  // Features fetch these anew, or they are only shown.
  constexpr std::array NeedNone{
      NONE,       ENVELOPE_PACKAGE, CLUBSUBSCRIBE, COLLECTABLE,   MINI_GAMES_KEY,
      SWAP_TOKEN, SECONDARY_BAR,    MAIN_BAR,      WANTED_STAMPS, MESSAGE_HAS_BEEN_READ_ON_SERVER};
  std::vector<AvailablePrizes> types;
  for (auto& each : AllNamesOf<AvailablePrizes>())
    if (auto type = AvailablePrizes(each.value); !_prizes.contains(type) && std::ranges::count(NeedNone, type) == 0)
      types.push_back(type);
  // The claw's handler is kept outside the table, so the loop above would list its type as
  // missing.
  if (_luckyClaw) std::erase(types, LUCKY_CLAW);
  return types;
}

void PrizeMessageService::Initialize() {
  socketProvidor::socketDelegate(socketDelegateEnum::READ_MULTIPLE_MESSAGES) = {this,
                                                                                &PrizeMessageService::OnReadMessages};
  // Taking itself out first keeps a repeated call from adding a second entry, and brings the
  // service back to the front.
  Unsubscribe(this);
  _messageSubscribers.insert(_messageSubscribers.begin(), {this});  // it accepts everything, so it is asked last
}

void PrizeMessageService::Unsubscribe(const IPrizeMessageSubscriber* subscriber) {
  std::erase_if(_messageSubscribers, [=](const Entry& each) { return each.subscriber == subscriber; });
}

void PrizeMessageService::OnReadMessages(std::shared_ptr<convertableObjects> push,
                                         std::shared_ptr<objectLogic::SocketAPIerror> error) {
  static constexpr const char* Kind = "READ_MULTIPLE_MESSAGES";
  auto fail = [](const std::string& why) {
    log::Error("Error in {0} on handling {1} - {2}", "PrizeMessageService", Kind, why);
  };
  if (error) return fail(error->ToString());
  // The cast also gives null for a missing push, so both that and a wrong type end at the next
  // line.
  auto read = std::dynamic_pointer_cast<objectLogic::ReadMultiMessageResponse>(push);
  if (!read) return log::Error("Failed to convert {0} to {1}", Kind, "ReadMultiMessageResponse");
  if (read->error && !read->error->empty()) return fail(*read->error);
  for (auto& message : read->readMessagesResult)
    if (message && message->giftType != AvailablePrizes::ENVELOPE) Invoke(message);
}

// An envelope carries its show state behind its source: "piggy@OPEN_IMMEDIATELY".
void PrizeMessageService::ShowEnvelopeBy(const PrizeMessage& message, SHOW_POPUP_STATE state) {
  if (message->giftType != AvailablePrizes::ENVELOPE || !message->EnvelopeData) return;
  auto& source = message->EnvelopeData->albumEnvelopeEmitType;
  // The envelope's own source wins over that of the message. The state is appended in place, so
  // call this once for an envelope.
  source = (source.empty() ? message->albumEnvelopeEmitType : source) + "@" + NameOf(state);
}

// Subscribers come and go, and hand messages back, while they are asked.
void PrizeMessageService::Invoke(PrizeMessage message, const Ref<Object>& from) {
  if (!message) return;
  // A handler may call Invoke again. The inner message without a place keeps the outer one's, and
  // restoring it afterwards keeps it from later messages.
  auto earlierPlace = _transformForDefaultMessageLocation;
  if (from) _transformForDefaultMessageLocation = from;
  std::erase_if(_messageSubscribers, [](const Entry& each) { return each.life.IsOrphaned(); });
  // The walk goes over a copy, because a handler that subscribes or unsubscribes changes the list
  // and would invalidate its iterators.
  auto chain = _messageSubscribers;
  bool isHandled = std::any_of(chain.rbegin(), chain.rend(), [&](const Entry& each) { return Offer(each, message); });
  _transformForDefaultMessageLocation = earlierPlace;
  if (!isHandled) log::Error("NO ONE handled Message " + message->id);
}

bool PrizeMessageService::Offer(const Entry& entry, const PrizeMessage& message) {
  auto isThisOne = [&](const Entry& each) { return each.subscriber == entry.subscriber; };
  // The copied chain may still name a subscriber that has left since. Both tests come before its
  // pointer is used, as it may be destroyed.
  if (entry.life.IsOrphaned() || std::ranges::none_of(_messageSubscribers, isThisOne)) return false;
  try {
    if (!entry.subscriber->CanHandle(message)) return false;
    entry.subscriber->Handle(message);
    return true;
  } catch (const std::exception& error) {
    // An exception counts as a refusal, so the next older subscriber is asked. What the failed one
    // did before it threw isn't undone.
    log::Error("Failed to handle Message {0} {1}", message->id, ExceptionText(error));
    return false;
  }
}

void PrizeMessageService::HandlePrizeMessage(const PrizeMessage& message, const Ref<Object>& from) {
  if (!message) return;
  if (_luckyClaw && AvailablePrizesUtils::IsValidLuckyClaw(message)) return _luckyClaw(message, from);
  if (auto prize = _prizes.find(message->giftType); prize != _prizes.end()) prize->second(message, from);
}

void PrizeMessageService::HandlePrizeMessages(const std::vector<PrizeMessage>& messages, const Ref<Object>& from) {
  for (auto& message : messages) Guard("giving a prize", [&] { HandlePrizeMessage(message, from); });
}

}  // namespace Vora::Services

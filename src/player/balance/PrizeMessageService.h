// The one way of every prize to the player. Subscribers are asked from the latest to the oldest, and the first that
// accepts a message has it. What none of them takes goes by its gift type, to what its feature has put into the table:
//
//   PrizeMessageService::SetPrize(AvailablePrizes::WHEEL, [](auto& message, auto& from) { ... });
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "core/Names.h"
#include "core/VoraSingleton.h"
#include "engine/records/Shared.h"
#include "records/prizes/PrizeTypes.h"

namespace objectLogic {
class convertableObjects;
struct Message;
struct SocketAPIerror;
}  // namespace objectLogic

enum class SHOW_POPUP_STATE;

namespace Vora::Services {

using PrizeMessage = Shared<objectLogic::Message>;

class IPrizeMessageSubscriber {
 public:
  virtual ~IPrizeMessageSubscriber() = default;
  virtual bool CanHandle(const PrizeMessage& message) = 0;
  virtual void Handle(const PrizeMessage& message) = 0;
};

class PrizeMessageService : public VoraSingleton<PrizeMessageService>, public IPrizeMessageSubscriber {
 public:
  // Where messages come from, as their coupon source tells.
  static constexpr const char* PETS_DAILY_COOKIE_REWARD = "petsDailyCookieReward";
  static constexpr const char* BUY_STORE_PRIZE = "buyStorePrize";
  static constexpr const char* PET_SPIN = "petSpin";
  static constexpr const char* QUEST_CHALLENGES_STORE = "questChallengesStore";
  static constexpr const char* SALE_PURCHASE = "salePurchase";

  using PrizeHandler = std::function<void(const PrizeMessage& message, const Ref<Object>& from)>;
  static void SetPrize(AvailablePrizes type, PrizeHandler handle) { _prizes[type] = std::move(handle); }
  static void SetLuckyClaw(PrizeHandler open) { _luckyClaw = std::move(open); }  // a claw may hold any gift type
  static std::vector<AvailablePrizes> PrizesWithoutHandler();                    // of those that need one

  void Initialize();

  // A component leaves the chain when it is destroyed; a command lives until it unsubscribes.
  template <class Subscriber>
  void SubscribeForMessages(Subscriber* subscriber) {
    _messageSubscribers.push_back({subscriber, Action<>(subscriber, [] {})});
  }
  void Unsubscribe(const IPrizeMessageSubscriber* subscriber);

  static void ShowEnvelopeBy(const PrizeMessage& message, SHOW_POPUP_STATE state);  // if it is one

  // `from` is where the prize was shown.
  void HandleExternalMessage(const PrizeMessage& message, const Ref<Object>& from = {}) { Invoke(message, from); }
  void Invoke(PrizeMessage message, const Ref<Object>& from = {});
  // Past the subscribers. Of several, one that fails doesn't stop the others.
  void HandlePrizeMessage(const PrizeMessage& message, const Ref<Object>& from = {});
  void HandlePrizeMessages(const std::vector<PrizeMessage>& messages, const Ref<Object>& from = {});

  bool CanHandle(const PrizeMessage&) override { return true; }
  void Handle(const PrizeMessage& message) override {
    HandlePrizeMessage(message, _transformForDefaultMessageLocation);
  }

 private:
  struct Entry {
    IPrizeMessageSubscriber* subscriber;
    Action<> life;  // owned by the subscriber
  };

  void OnReadMessages(std::shared_ptr<objectLogic::convertableObjects> push,
                      std::shared_ptr<objectLogic::SocketAPIerror> error);
  bool Offer(const Entry& entry, const PrizeMessage& message);

  static inline std::map<AvailablePrizes, PrizeHandler> _prizes;
  static inline PrizeHandler _luckyClaw;
  std::vector<Entry> _messageSubscribers;  // the oldest first
  Ref<Object> _transformForDefaultMessageLocation;
};

}  // namespace Vora::Services

using Vora::Services::IPrizeMessageSubscriber;
using Vora::Services::PrizeMessage;
using Vora::Services::PrizeMessageService;

// What the game tells the server's statistics, and what the server wants the attribution service to be told.
#pragma once

#include "records/analytics/GameEvent.h"
#include "records/login/LoginRecords.h"

namespace objectLogic {

struct EventData {
  GameEvent data;
  BOOST_DESCRIBE_CLASS(EventData, (), (data), (), ())
};

// A batch for "player/client_events".
struct Events : convertableObjects {
  std::vector<EventData> events;
  BOOST_DESCRIBE_CLASS(Events, (convertableObjects), (events), (), ())
};

struct AttributionDynamicEvent {
  using Parameter = AttributionParameter;
  struct Revenue {
    double amount = 0;
    std::string currency;
    BOOST_DESCRIBE_CLASS(Revenue, (), (amount, currency), (), ())
  };

  std::string eventName;  // under which the analytics service hears of it; empty: it does not
  std::string eventToken;
  Shared<Revenue> eventRevenue;
  std::vector<Parameter> callbackParameters, partnerParameters;
  std::string transactionId, callbackId;
  BOOST_DESCRIBE_CLASS(AttributionDynamicEvent, (),
                       (eventName, eventToken, eventRevenue, callbackParameters, partnerParameters, transactionId,
                        callbackId),
                       (), ())
};

// The push "adjust_events".
struct IncomingAttributionEvents : convertableObjects {
  std::optional<std::vector<AttributionDynamicEvent>> events;
  BOOST_DESCRIBE_CLASS(IncomingAttributionEvents, (convertableObjects), (events), (), ())
};

}  // namespace objectLogic

// Who is told what players do: services of other firms, and the game server's own statistics. src/app/ plugs the
// answers in.
#pragma once

#include <string>

#include "core/Hook.h"
#include "engine/platform/OutsideServices.h"
#include "records/analytics/GameEvent.h"

namespace Vora::Analytics {

// The outside services that are told of events and players. They add up.
struct AnalyticType {
  static constexpr int None = 0, Attribution = 1, AttributionPartner = 2, AnalyticsService = 4, PushEvents = 8;
};

}  // namespace Vora::Analytics

namespace neighbours {

using Vora::Analytics::AnalyticType;

struct OutsideEvent {
  std::string name;
  int services = AnalyticType::Attribution | AnalyticType::AnalyticsService;
  Values values;
};
inline Hook<void(const OutsideEvent& event)> sendOutsideEvent;
inline Hook<void(const std::string& key, const std::string& value, int services)> tagPlayer;

// For the statistics: three words from the general to the particular, the last of which may be missing.
struct ClientEvent {
  std::string st1, st2, st3;
  EventNameTypes name = EventNameTypes::impression;
};
inline Hook<void(const ClientEvent& event)> sendClientEvent;

}  // namespace neighbours

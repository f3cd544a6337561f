// What the infinite challenges tell the server's analytics.
#pragma once

#include "player/analytics/ClientEventsHandler.h"

namespace objectLogic {

// Holds constants only, so there is nothing to create: callers pass the events on as they are.
struct InfiniteChallengesEvents {
  // Both names open every event below, which then differ by their subject and by impression or
  // click.
  static constexpr const char *INFINITE_CHALLENGES = "challenge", *MISSIONS = "infiChallenges";
  using enum EventNameTypes;

  // Being inline, the events need no definition in a source file. The freebie has a click but no
  // impression.
  static inline const GameEvent SaleImpressionEvent{INFINITE_CHALLENGES, MISSIONS, "sale", impression};
  static inline const GameEvent CollectionImpressionEvent{INFINITE_CHALLENGES, MISSIONS, "collection", impression};
  static inline const GameEvent PresentImpressionEvent{INFINITE_CHALLENGES, MISSIONS, "present", impression};
  static inline const GameEvent SaleClickEvent{INFINITE_CHALLENGES, MISSIONS, "sale", click};
  static inline const GameEvent CollectionClickEvent{INFINITE_CHALLENGES, MISSIONS, "collection", click};
  static inline const GameEvent PresentClickEvent{INFINITE_CHALLENGES, MISSIONS, "present", click};
  static inline const GameEvent FreebieClickEvent{INFINITE_CHALLENGES, MISSIONS, "freebie", click};
};

}  // namespace objectLogic

using objectLogic::InfiniteChallengesEvents;

// Carries events to the game server's own statistics. Those from before the login go along with the first one after it.
//
//   ClientEventsHandler::SendEvent({"album", "main_screen", "close", EventNameTypes::click});
//   ClientEventsHandler::SendEvent(FTUEEvents::PrivacyImpression);  // GameEvents.h
#pragma once

#include <vector>

#include "core/VoraSingleton.h"
#include "records/analytics/GameEvent.h"

class ClientEventsHandler : public VoraSingleton<ClientEventsHandler> {
 public:
  static void SendEvent(GameEvent event);  // never throws, and nobody waits for the answer

 private:
  std::vector<GameEvent> _cachedEvents;
};

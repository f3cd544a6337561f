// Tells the outside services of events and of the player. What is meant for one that is still starting waits for it.
//
//   ClientEventManager::SendEvent(ClientEvents::OPEN_STORE, AnalyticType::Attribution |
//   AnalyticType::AnalyticsService);
//   ClientEventManager::SendEvent(AnalyticEvent(ClientEvents::SPINS_AMOUNT).With("amount", 50),
//   AnalyticType::Attribution); ClientEventManager::AddTag("club", club.id, AnalyticType::PushEvents);
#pragma once

#include <deque>

#include "core/Names.h"
#include "core/VoraSingleton.h"
#include "engine/basics/Format.h"
#include "player/analytics/ClientEvents.h"
#include "services/Analytics.h"

namespace Vora::Analytics {

// A name and its parameters, which all travel as texts.
class AnalyticEvent {
 public:
  explicit AnalyticEvent(std::string eventName);

  AnalyticEvent& With(const std::string& key, const Shown& value);
  AnalyticEvent& With(AttributionEvent prepared);
  AnalyticEvent& With(int type);

  std::string GetJson() const;
  const Parameters& GetDictionary() const { return _data; }
  auto begin() const { return _data.begin(); }
  auto end() const { return _data.end(); }

  std::string EventName;
  int Type = AnalyticType::Attribution | AnalyticType::PushEvents;  // only tells: the sender chooses
  std::optional<AttributionEvent> CustomAttributionEvent;           // for one with revenue, say

 private:
  Parameters _data;
};

class ClientEventManager : public VoraSingleton<ClientEventManager> {
 public:
  // The services are a sum of AnalyticType.
  static void SendEvent(const AnalyticEvent& event, int services);
  static void SendEvent(const std::string& eventName, int services);
  static void AddTag(const std::string& key, const Shown& value, int services);
  static void SetAnalyticStatus(int services, bool enabled);  // when one has started, or has failed to

  // The server may switch a service off for a player.
  static bool AttributionSwitch();
  static bool AnalyticsSwitch();
  static bool PushSwitch();

 private:
  // The way to one service.
  class Outlet {
   public:
    void Do(std::function<void()> action);
    void SetEnabled(bool enabled);

   private:
    std::optional<bool> _enabled;  // none while it starts
    std::deque<std::function<void()>> _delayedActions;
  };

  static void SendEventAttribution(const AnalyticEvent& event);
  static void SendEventAnalytics(const AnalyticEvent& event);
  static void SendEventPush(const AnalyticEvent& event);
  static void SetExternalId(const std::string& id);

  Outlet _attribution, _analytics, _push;
  std::map<std::string, std::string> _tags;
  bool _hadError = false;
};

}  // namespace Vora::Analytics

using Vora::Analytics::AnalyticEvent;
using Vora::Analytics::AnalyticType;
using Vora::Analytics::ClientEventManager;

// Starts the attribution service, which measures where players come from, and knows the tokens of its events.
#pragma once

#include "core/VoraSingleton.h"
#include "records/analytics/AnalyticsRecords.h"

class AttributionHelper {
 public:
  static void initAttribution(bool isProduction);
  static void CheckForAttributionDevUsers();
  static void SetAttributionSessionParameters(const objectLogic::loginCompleteResponse& login);

  static void initEventsStrings();
  static std::optional<std::string> GetEventByName(const std::string& eventName);  // its token
  static Shared<objectLogic::AttributionData> getAttributionData() { return attribution; }

 private:
  static void attributionChangedDelegate(const Json& record);

  static inline std::optional<std::map<std::string, std::string>> eventsByToken;
  static inline Shared<objectLogic::AttributionData> attribution;
};

// Tracks the events that the game server describes itself.
class AttributionDynamicEventsManager : public VoraSingleton<AttributionDynamicEventsManager> {
 public:
  void Initialize();

 private:
  void HandleAttributionEventsSocket(const std::shared_ptr<convertableObjects>& answer,
                                     const std::shared_ptr<objectLogic::SocketAPIerror>& error);
  static void HandleAttributionEvents(const objectLogic::IncomingAttributionEvents& incoming);
  static void HandleAttributionEvent(const objectLogic::AttributionDynamicEvent& event);
  static void HandleAttributionEventForAnalytics(const objectLogic::AttributionDynamicEvent& event);
};

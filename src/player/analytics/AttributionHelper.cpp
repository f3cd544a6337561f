/*
 * Starts the attribution service, keeps the attribution it reports and passes the server's own
 * events on to it. Control begins in initAttribution: once the service runs, its status is set to
 * true and the dynamic events manager begins to listen for pushes. Each pushed event goes directly
 * to the service and afterwards, by its name, to analytics. The tokens of named events come from
 * the current app's build data, read at the first lookup and then kept.
 */
#include "player/analytics/AttributionHelper.h"

#include "core/VoraAppBuildDataManager.h"
#include "core/log.h"
#include "network/socketProvidor.h"
#include "player/analytics/ClientEventManager.h"
#include "services/VoraSdkApiKeys.h"

using namespace objectLogic;

void AttributionHelper::initAttribution(bool isProduction) {
  try {
    auto& service = AttributionService::Get();
    // Added before the start, so that a change reported while the service starts is heard as well.
    service.OnAttributionChanged.Add(&attributionChangedDelegate);
    ClientEventManager::SendEvent("initializing_adjust", AnalyticType::AnalyticsService);
    service.Start(
        {.token = VoraSdkApiKeys::AttributionTokenId(), .isSandbox = !isProduction, .isSilent = isProduction});
    attributionChangedDelegate(service.Attribution());
    // Reached only when Start has not thrown; events that waited for this service go out from
    // here.
    ClientEventManager::SetAnalyticStatus(AnalyticType::Attribution, true);
    AttributionDynamicEventsManager::Instance().Initialize();
  } catch (const std::exception& error) {
    log::logMsg(LogLevel::Error, error, "AttributionHelper: Saving the attribution event failed");
    ClientEventManager::SetAnalyticStatus(AnalyticType::Attribution, false);
  }
}

// A record that is no object, or can't be read, clears the attribution instead of leaving the
// former one in place.
void AttributionHelper::attributionChangedDelegate(const Json& record) {
  auto read = Shared<AttributionData>::New();
  attribution = record.IsObject() && ReadRecord(record, *read) ? read : nullptr;
}

void AttributionHelper::CheckForAttributionDevUsers() {
  AttributionService::Get().SetEnabled(true);
}

void AttributionHelper::SetAttributionSessionParameters(const loginCompleteResponse& login) {
  auto& service = AttributionService::Get();
  // Parameters of an earlier login would otherwise go on travelling with the new one's events.
  service.ResetGlobalParameters();
  for (const auto& each : login.adjustSessionCallbackParameters)
    service.AddGlobalCallbackParameter(each.key, each.value);
  for (const auto& each : login.adjustSessionPartnerParameters) service.AddGlobalPartnerParameter(each.key, each.value);
}

void AttributionHelper::initEventsStrings() {
  // Made even when there is no app data: the empty map then answers each lookup with nullopt, and
  // the build data is not asked again.
  eventsByToken.emplace();
  if (auto* app = VoraAppBuildDataManager::Instance().GetCurrentAppDataForBuild())
    eventsByToken->insert(app->AttributionEventTokens.begin(), app->AttributionEventTokens.end());
}

std::optional<std::string> AttributionHelper::GetEventByName(const std::string& eventName) {
  if (!eventsByToken) initEventsStrings();
  auto found = eventsByToken->find(eventName);
  if (found == eventsByToken->end()) return std::nullopt;
  return found->second;
}

// ---- Events from the server ----

void AttributionDynamicEventsManager::Initialize() {
  socketProvidor::socketDelegate(socketDelegateEnum::ADJUST_EVENT_LISTENER) = {
      this, &AttributionDynamicEventsManager::HandleAttributionEventsSocket};
}

void AttributionDynamicEventsManager::HandleAttributionEventsSocket(const std::shared_ptr<convertableObjects>& answer,
                                                                    const std::shared_ptr<SocketAPIerror>& error) {
  if (error) return log::Error(error->msg);
  if (answer && answer->error && !answer->error->empty())
    return log::Error("AttributionDynamicEventsManager: " + *answer->error);
  try {
    auto incoming = std::dynamic_pointer_cast<IncomingAttributionEvents>(answer);
    // A null answer gets this far and ends here too, since the cast of null gives null.
    if (!incoming || !incoming->events) throw std::runtime_error("The push has no events");
    HandleAttributionEvents(*incoming);
  } catch (const std::exception& failure) {
    log::Error("AttributionDynamicEventsManager: Handling the attribution events failed, ex -> " +
               ExceptionText(failure));
  }
}

// Two passes: the service gets the whole batch before analytics hears of any of it, and an
// exception from the first one skips the second and is logged by the socket handler.
void AttributionDynamicEventsManager::HandleAttributionEvents(const IncomingAttributionEvents& incoming) {
  for (const auto& event : *incoming.events) HandleAttributionEvent(event);
  for (const auto& event : *incoming.events) HandleAttributionEventForAnalytics(event);
}

// Straight to the service: the server has decided, so no switch and no queue applies.
void AttributionDynamicEventsManager::HandleAttributionEvent(const AttributionDynamicEvent& event) {
  AttributionEvent tracked{
      .token = event.eventToken, .callbackId = event.callbackId, .transactionId = event.transactionId};
  if (event.eventRevenue) tracked.revenue = {event.eventRevenue->amount, event.eventRevenue->currency};
  for (const auto& each : event.callbackParameters) tracked.callbackParameters.emplace_back(each.key, each.value);
  for (const auto& each : event.partnerParameters) tracked.partnerParameters.emplace_back(each.key, each.value);
  AttributionService::Get().Track(tracked);
}

// Only the name goes on; revenue and parameters stay with the attribution service.
void AttributionDynamicEventsManager::HandleAttributionEventForAnalytics(const AttributionDynamicEvent& event) {
  ClientEventManager::SendEvent(event.eventName, AnalyticType::AnalyticsService);
}

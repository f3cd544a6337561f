/*
 * Fills the slots of shell/startup/Neighbours.h with the analytics code, so that callers of the
 * slots need not include it. Events arrive there as plain records and are turned into the types
 * that the analytics classes take; the tag, status and attribution slots lead straight to static
 * functions, save the one for the login.
 */
#include "player/analytics/AttributionHelper.h"
#include "player/analytics/ClientEventManager.h"
#include "player/analytics/ClientEventsHandler.h"
#include "shell/startup/Neighbours.h"

void PlugAnalytics() {
  neighbours::sendClientEvent.Plug([](const neighbours::ClientEvent& event) {
    ClientEventsHandler::SendEvent(
        {event.st1, event.st2, event.st3.empty() ? GameEvent::Words() : event.st3, event.name});
  });
  neighbours::sendOutsideEvent.Plug([](const neighbours::OutsideEvent& told) {
    AnalyticEvent event(told.name);
    for (const auto& [key, value] : told.values) event.With(key, value);
    ClientEventManager::SendEvent(event, told.services);
  });
  neighbours::tagPlayer.Plug(&ClientEventManager::AddTag);
  neighbours::setAnalyticStatus.Plug(&ClientEventManager::SetAnalyticStatus);

  neighbours::startAttribution.Plug(&AttributionHelper::initAttribution);
  neighbours::attributionOfInstallation.Plug(&AttributionHelper::getAttributionData);
  neighbours::setAttributionParameters.Plug([](const objectLogic::loginCompleteResponse& login) {
    AttributionHelper::CheckForAttributionDevUsers();
    AttributionHelper::SetAttributionSessionParameters(login);
  });
}

/*
 * Turns a press of the InfoPopupButton on the same object into the client event of the feature
 * that is set on the component.
 */
#include "player/analytics/ClientEventsInvoker.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "player/analytics/GameEvents.h"
#include "screens/InfoPopup.h"

REGISTER_COMPONENT(ClientEventsInvoker);

void ClientEventsInvoker::OnStart() {
  if (auto button = Get<InfoPopupButton>()) button->OnClicked.Add(this, &ClientEventsInvoker::SendAnalyticsEvent);
}

// AlbumStampsRedeemer sends nothing and is no error; NONE is logged as one.
void ClientEventsInvoker::SendAnalyticsEvent() {
  if (_featureType == FeatureType::LeagueOfStars)
    LeagueOfStarsEvents::SendAnalyticsEvent(LeagueOfStarsEvents::InfoButtonClickEvent);
  else if (_featureType != FeatureType::AlbumStampsRedeemer)
    log::Error("ClientEventsInvoker: Trying to invoke client event without setting 'FeatureType' parameter!");
}

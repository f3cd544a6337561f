// Lets a template report what the player does with a feature's information.
#pragma once

#include "core/Names.h"

// Reports the presses of the InfoPopupButton on its object.
class ClientEventsInvoker : public Component {
 public:
  enum class FeatureType { NONE = 0, LeagueOfStars, AlbumStampsRedeemer };
  BOOST_DESCRIBE_NESTED_ENUM(FeatureType, NONE, LeagueOfStars, AlbumStampsRedeemer)

  void SendAnalyticsEvent();

 protected:
  void OnStart() override;

 private:
  FeatureType _featureType = FeatureType::NONE;
  BOOST_DESCRIBE_CLASS(ClientEventsInvoker, (Component), (SendAnalyticsEvent), (), (_featureType))
};

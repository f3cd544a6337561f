// Spare components without a picture: for testers, for statistics, and for the memory.
#pragma once

#include "core/Names.h"
#include "records/player/PlayerSwitches.h"

// Lets testers have their spins answered late, in a running game.
class HttpDelayHelper : public Component {
 public:
  Shared<objectLogic::DataForTestSpinCacheMobile> dataForTestSpinCacheMobile;  // the player's own: change it here

 protected:
  void OnEnabled() override;

 private:
  BOOST_DESCRIBE_CLASS(HttpDelayHelper, (Component), (), (), ())
};

// Frees what nobody uses any more when its object goes.
namespace config::Providers::AssetsProviders {

class AssetTracker : public Component {
 public:
  Event<> OnAssetTrackerOnDestroy;

 protected:
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  static inline int _count = 0;
  int _number = 0;
  BOOST_DESCRIBE_CLASS(AssetTracker, (Component), (), (), ())
};

}  // namespace config::Providers::AssetsProviders

using config::Providers::AssetsProviders::AssetTracker;

// Marks pages of information. The statistics don't count their swipes at present.
class SwipeInfoClientEvents : public Component {
 public:
  void SendSwipeClientEvent(int page) {}

 private:
  std::string featureName;
  BOOST_DESCRIBE_CLASS(SwipeInfoClientEvents, (Component), (), (), (featureName))
};

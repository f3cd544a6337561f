// Frees what nobody uses any more when its object goes.
#pragma once

#include "core/Names.h"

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

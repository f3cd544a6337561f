// Lets testers have their spins answered late, in a running game.
#pragma once

#include "core/Names.h"
#include "records/player/PlayerSwitches.h"

class HttpDelayHelper : public Component {
 public:
  Shared<objectLogic::DataForTestSpinCacheMobile> dataForTestSpinCacheMobile;  // the player's own: change it here

 protected:
  void OnEnabled() override;

 private:
  BOOST_DESCRIBE_CLASS(HttpDelayHelper, (Component), (), (), ())
};

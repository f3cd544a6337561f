// Display settings that come with a machine, a season or the lounge.
#pragma once

#include "core/Names.h"
#include "engine/records/Record.h"

namespace objectLogic {

// Time scales of a reel's start, of each step and of its stop.
struct SlotSpinSpeedSettings {
  float initSpinSpeed = 0, midSpinSpeed = 0, stopSpinSpeed = 0;
  BOOST_DESCRIBE_CLASS(SlotSpinSpeedSettings, (), (initSpinSpeed, midSpinSpeed, stopSpinSpeed), (), ())
};

struct ClientData {
  std::string webMainBg, mobileMainBg;
  bool enableFastSpin = false;
  Shared<SlotSpinSpeedSettings> slotSpinSpeedSettings;
  std::string lobbySlotIconURL, sideButtonIconURL;
  bool isPuzzlesCollectionMode = false;
  int maxRepetitionsForChallengesProgressBar = 0;
  float loadingScreenTimout = 0;  // seconds
  BOOST_DESCRIBE_CLASS(ClientData, (),
                       (webMainBg, mobileMainBg, enableFastSpin, slotSpinSpeedSettings, lobbySlotIconURL,
                        sideButtonIconURL, isPuzzlesCollectionMode, maxRepetitionsForChallengesProgressBar,
                        loadingScreenTimout),
                       (), ())
};

}  // namespace objectLogic

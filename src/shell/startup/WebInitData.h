// What a page would hand to the game that runs inside it. No page does yet.
#pragma once

#include "records/player/BalanceRecords.h"

struct SlotData {
  std::string slotId, slotFeatureKey;
  bool isSweep = false;
};

struct ApplicationInfoData {
  std::string loginToken, socketGuid, socketTimeOut;
  int userId = 0;
  std::string httpHost, httpVersion, appID, build, managerSlots;
};

struct WebInitData {
  SlotData slotData;
  ApplicationInfoData appInfo;
  objectLogic::Winnings winnings;
};

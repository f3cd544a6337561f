// Collects plain coins: locks the buttons, asks, and lets the coins fly to the top bar, also when the screen has gone
// by then.
//
//   CollectCoins({.endpoint = "chest/collect", .buttons = {_collectButton}, .onCollected = ..., .onFailed = ...},
//   _chest);
#pragma once

#include "kit/Collect.h"
#include "player/balance/PlayCoinFlyEffectCommand.h"
#include "records/player/BalanceRecords.h"

void CollectCoins(CollectRequest<objectLogic::VoraCoinsWin> request, const Ref<Object>& from);
void PayWin(const objectLogic::VoraCoinsWin& win, const Ref<Object>& from);  // for who celebrates before paying
void PayLevelBonus(CoinFlight flight = {});  // of the level that the machine's spin has reached; once

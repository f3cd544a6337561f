/*
 * Copies a burst of coins onto the top bar's canvas and starts the matching animation of the
 * balance there.
 */
#include "player/balance/PlayCoinFlyEffectCommand.h"

#include "core/VoraEventSystem.h"
#include "engine/content/Resources.h"
#include "player/balance/CoinAnim.h"
#include "player/balance/HeaderCoinBalance.h"
#include "player/balance/SeenPlace.h"
#include "player/balance/header.h"
#include "shell/startup/GameManager.h"

void PlayCoinFlyEffectCommand::InternalExecute() {
  // Both callbacks are scheduled before the return below, so callers that wait for them go on even
  // without a top bar. The exchange empties the member, so another run doesn't call it twice.
  if (_coinEnteredBalanceCallback) After(FirstCoinArrives, nullptr, std::exchange(_coinEnteredBalanceCallback, {}));
  if (_doneCallback) After(AllHaveArrived, nullptr, std::exchange(_doneCallback, {}));
  bool isBehindCurtain = GameManager::Instance && GameManager::Instance->IsAboutToReset();
  if (!header::instance || isBehindCurtain) return;

  // On the top bar's own canvas, the coins outlive the pop-up or the machine that they come from.
  auto burst =
      Object::Copy(Resources::LoadTemplate("Prefab/CoinAnim"), header::instance->FlightsCanvas())->Get<CoinAnim3D>();
  if (_from) burst->GetPlace().SetWorldPosition(SeenPlace(*_from, burst->GetObject()));
  if (_trackTransform) burst->TrackTransform = _from;
  if (_random) burst->RandomNormalized = *_random;
  // The burst hangs on the top bar's canvas and not on its source, so it has to be removed before
  // a new login.
  VoraEventSystem::Instance().AboutToRelogin.AddListener({burst.Get(), [burst] { burst->GetObject().Destroy(); }});

  auto balance = header::instance->CoinBalanceUI();
  // An empty optional compares as less than 0, so no amount, 0 and a negative one all play without
  // text.
  _deltaAmount > 0 ? balance->PlayCoinAddedAnim(*_deltaAmount) : balance->PlayCoinAddedAnimNoText();
}

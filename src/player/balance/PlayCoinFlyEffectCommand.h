// Lets coins fly to the top bar. Its two callbacks come at fixed times, whatever becomes of the coins.
#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>

#include "player/balance/HeldCommand.h"

class PlayCoinFlyEffectCommand : public BasicCommand<> {
 public:
  using Self = PlayCoinFlyEffectCommand;
  Self& WithFrom(Ref<Object> from) { return _from = std::move(from), *this; }  // none: the middle of the screen
  Self& WithTrackTransform(bool tracks = true) { return _trackTransform = tracks, *this; }  // the source may move
  Self& WithRandom(float random) { return _random = std::clamp(random, 0.f, 1.f), *this; }
  Self& WithDeltaAmount(std::int64_t added) { return _deltaAmount = added, *this; }
  Self& WithCoinEnteredBalanceCallback(Action<> entered) { return _coinEnteredBalanceCallback = entered, *this; }
  Self& WithDoneCallback(Action<> done) { return _doneCallback = done, *this; }

 private:
  static constexpr double FirstCoinArrives = 1, AllHaveArrived = 3.25;

  void InternalExecute() override;

  Ref<Object> _from;
  std::optional<float> _random;
  std::optional<std::int64_t> _deltaAmount;
  Action<> _coinEnteredBalanceCallback, _doneCallback;
  bool _trackTransform = false;
};

using CoinFlight = HeldCommand<PlayCoinFlyEffectCommand>;

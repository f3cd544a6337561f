// The road of the VIP points that a purchase brings: they fly to the top bar, which adds them to the player.
#pragma once

#include <cstdint>

#include "player/balance/HeldCommand.h"
#include "player/balance/PlayItemFlyEffectCommand.h"

// One flying VIP sign.
class IncomingVipPointsExperience : public IncomingItemExperience {
 public:
  void PlayAnimation(const Ref<Object>& target, Action<> done);
  BOOST_DESCRIBE_CLASS(IncomingVipPointsExperience, (IncomingItemExperience), (), (), ())
};

class PlayVipPointsFlyEffectCommand : public BasicCommand<> {
 public:
  using Self = PlayVipPointsFlyEffectCommand;
  Self& WithSourceTransform(Ref<Object> source) { return _sourceTransform = std::move(source), *this; }
  Self& WithDeltaAmount(std::int64_t added) { return _deltaAmount = added, *this; }
  Self& WithTotalAmount(std::int64_t total) { return _totalAmount = total, *this; }  // with them
  Self& WithDoneCallback(Action<> done) { return _doneCallback = done, *this; }      // with the first sign

 private:
  static constexpr int INCOMING_OBJECTS_COUNT = 20;

  void InternalExecute() override;
  void SendSign(const Ref<Object>& original);

  Ref<Object> _sourceTransform;
  std::int64_t _deltaAmount = 0, _totalAmount = 0;
  Action<> _doneCallback;
};

// Without a flight it does nothing.
class UpdateVipPointsCommand : public BasicCommand<> {
 public:
  using Flight = HeldCommand<PlayVipPointsFlyEffectCommand>;
  UpdateVipPointsCommand& WithFlyEffectCommand(Flight flight) { return _flyEffectCommand = std::move(flight), *this; }
  UpdateVipPointsCommand& WithDeltaVipPoints(std::int64_t added) { return _deltaVipPoints = added, *this; }
  UpdateVipPointsCommand& WithTotalVipPoints(std::int64_t total) { return _totalVipPoints = total, *this; }

 private:
  void InternalExecute() override;

  Flight _flyEffectCommand;
  std::int64_t _deltaVipPoints = 0, _totalVipPoints = 0;
};

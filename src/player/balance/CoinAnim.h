// Bursts of coins: one after the other leaves for the top bar, and then the burst goes.
#pragma once

#include "core/Names.h"

namespace engine {
class Particles;
}

void RingAsCoinArrives();  // each a little higher than the one just before

class CoinBurst : public Component {
 public:
  Ref<Object> endPos;  // none: the coin of the top bar
  int RepeatRate = 0;  // so many coins

 protected:
  void OnStart() override;
  virtual void Fly(const Ref<Object>& coin, Vec2 destination) = 0;
  virtual void LogFailure(const std::exception& error) const = 0;

  Ref<Object> Coin;
  Ref<engine::Particles> Particles;  // where they arrive
  BOOST_DESCRIBE_CLASS(CoinBurst, (Component), (endPos, RepeatRate), (Coin, Particles), ())
};

// Coins that turn as they fly, each on an arc of its own.
class CoinAnim3D : public CoinBurst {
 public:
  CoinAnim3D() { RepeatRate = 15; }
  float RandomNormalized = 0;  // moves the arcs to the other side
  Ref<Object> TrackTransform;  // each coin starts where this is by then

 private:
  void OnStart() override;
  void Fly(const Ref<Object>& coin, Vec2 destination) override;
  void LogFailure(const std::exception& error) const override;
  bool _isNextPageUp = false;
  BOOST_DESCRIBE_CLASS(CoinAnim3D, (CoinBurst), (RandomNormalized), (), ())
};

// Coins that jump to the balance. For machines that bring coins of their own.
class CoinAnim : public CoinBurst {
 public:
  CoinAnim() { RepeatRate = 13; }

 private:
  void Fly(const Ref<Object>& coin, Vec2 destination) override;
  void LogFailure(const std::exception& error) const override;
  BOOST_DESCRIBE_CLASS(CoinAnim, (CoinBurst), (), (), ())
};

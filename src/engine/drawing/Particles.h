// Bursts and streams of small pictures.
#pragma once

#include <vector>

#include "engine/drawing/Graphic.h"

namespace engine {

class Particles : public Graphic {
 public:
  Particles() { takesTouches = false; }
  SpritePtr sprite;  // none: soft dots of light
  Layer layer;
  bool playWhenShown = true;
  bool loop = false;
  float perSecond = 20;                // while it plays
  int burst = 0;                       // at once when it starts
  float seconds = 1;                   // how long it emits
  float life = 1;                      // of one particle
  Vec2 area;                           // they come from anywhere in a rectangle of this size around the source
  Vec2 speed{150, 300};                // between the two
  float direction = 90, spread = 360;  // degrees
  float gravity = -400;
  Vec2 size{20, 40};  // between the two
  float spin = 180;   // degrees a second, either way
  Color secondColor;  // each takes one between the two

  void Play();
  void Stop();  // what flies goes on
  void Clear();
  void Emit(int count);
  bool IsPlaying() const { return _playing; }
  bool IsAliveStill() const { return _playing || !_flying.empty(); }
  double TotalSeconds() const { return seconds + life; }
  static void StopBelow(const Ref<Object>& object);

  void Draw(Painter& painter) override;
  Box DrawnBox() const override;
  const Layer* OwnLayer() const override { return &layer; }

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnFrame() override;

 private:
  struct Particle {
    Vec2 position, speed;
    float age, life, size, angle, spin;
    Color color;
  };
  std::vector<Particle> _flying;
  float _elapsed = 0, _owed = 0;
  bool _playing = false;
  BOOST_DESCRIBE_CLASS(Particles, (Graphic),
                       (sprite, layer, playWhenShown, loop, perSecond, burst, seconds, life, area, speed, direction,
                        spread, gravity, size, spin, secondColor, Play, Stop, Clear),
                       (), ())
};

}  // namespace engine

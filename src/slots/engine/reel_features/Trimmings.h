// Small things that a machine's scene may hang on its objects.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/drawing/Particles.h"

// Lets particles come from several places, one place in each frame.
class ParticleShare : public Designed {
 public:
  int emitAmount = 0;
  std::vector<Ref<Object>> emitTransforms;
  std::vector<Ref<Particles>> emitters;  // one for each place

 protected:
  void OnFrame() override;
  void OnDisabled() override;

 private:
  size_t emitIndex = 0;
  BOOST_DESCRIBE_CLASS(ParticleShare, (Designed), (emitAmount, emitTransforms, emitters), (), ())
};

// Whatever a clip has made of the object's picture, it has its first one again when it is hidden.
class ResetAnimationSprite : public Component {
 protected:
  void OnStart() override;
  void OnDisabled() override;

 private:
  Ref<SpriteRenderer> _renderer;
  SpritePtr _first;
  BOOST_DESCRIBE_CLASS(ResetAnimationSprite, (Component), (), (), ())
};

// Only marks its object.
class PrefabUGIUSpin : public Component {
  BOOST_DESCRIBE_CLASS(PrefabUGIUSpin, (Component), (), (), ())
};

// Three counters that creep up by themselves, and go on at the next visit.
class Scatters : public Component {
 public:
  int GetScatter(int which) const { return scatters.at(which); }
  void ResetScatter(int which) { scatters.at(which) = scatterResets.at(which); }

 protected:
  void OnStart() override;
  void OnFrame() override;

 private:
  static constexpr std::array<int, 3> scatterResets{1000, 10'000, 100'000};
  std::array<int, 3> scatters = scatterResets;
  BOOST_DESCRIBE_CLASS(Scatters, (Component), (), (), ())
};

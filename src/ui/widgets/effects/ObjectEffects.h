// Small effects on objects and groups of them.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Graphic.h"
#include "engine/drawing/Particles.h"

class ParticleOnOff : public Component {
 public:
  std::vector<Ref<Particles>> particles;
  void TurnOff();

 private:
  BOOST_DESCRIBE_CLASS(ParticleOnOff, (Component), (particles, TurnOff), (), ())
};

// Shows pictures darker, from 0 (as they are) to 1 (black).
class ObjectDarkener : public Component {
 public:
  void ChangeDarknessLevel(float level);
  void AddObjectsToDark(const std::vector<Ref<Image>>& images);

 protected:
  void OnStart() override;

 private:
  float _darknessLevel = 0;
  std::vector<Ref<Image>> items;
  BOOST_DESCRIBE_CLASS(ObjectDarkener, (Component), (ChangeDarknessLevel), (), (_darknessLevel, items))
};

// Small effects on objects and groups of them.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Graphic.h"
#include "engine/drawing/Particles.h"

class RotateSprite : public Component {
 public:
  float speed = 2;  // degrees in a second

 protected:
  void OnFrame() override;

 private:
  BOOST_DESCRIBE_CLASS(RotateSprite, (Component), (speed), (), ())
};

// Stays upright, or however it was turned at first, while its parent turns.
class FreezeTransformRotation : public Component {
 protected:
  void OnStart() override;
  void OnLateFrame() override;

 private:
  float iniRot = 0;
  BOOST_DESCRIBE_CLASS(FreezeTransformRotation, (Component), (), (), ())
};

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

// One opacity for the sprites and texts of the world below it, in place of their own.
class GroupMaskNonCanvas : public Component {
 public:
  float alpha = 1;
  void setAlpha(float value);

 protected:
  void OnFrame() override;

 private:
  float currentAlpha = -1;
  BOOST_DESCRIBE_CLASS(GroupMaskNonCanvas, (Component), (alpha), (), ())
};

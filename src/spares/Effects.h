// Spare effects on pictures, texts and particles.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/drawing/Particles.h"
#include "engine/text/Text.h"

// Lets the outline of a text come and go.
class OutlineGlowEffect : public Component {
 public:
  float duration = 2;  // seconds for one way
  float endPoint = 1;  // how opaque it becomes
  void DoEffect();

 protected:
  void OnStart() override;

 private:
  Ref<Text> _outline;
  bool fadeIn = false;
  BOOST_DESCRIBE_CLASS(OutlineGlowEffect, (Component), (duration, endPoint), (), ())
};

// Hands values that an animation drives on to the picture's material.
class AnimMaterial : public Component {
 public:
  static constexpr const char *OPACITY = "_Opacity", *COLOR_INTENSITY = "_ColorIntensity";
  float Opacity = 0;
  Color ColorIntensity = Color::Clear();

 protected:
  void OnStart() override;
  void OnFrame() override;

 private:
  Ref<Image> image;
  std::shared_ptr<Material> mat;
  BOOST_DESCRIBE_CLASS(AnimMaterial, (Component), (Opacity, ColorIntensity), (), ())
};

// Repeats a tile over its picture and lets it drift, also while the game stands still.
class SpriteUvEffect : public Component {
 public:
  bool setNaitveSize = false;
  SpritePtr sprite;
  float repeat = 3;
  float slidingSpeedX = 0, slidingSpeedY = -0.09f;  // tiles in a second

 protected:
  void OnStart() override;
  void OnFrame() override;

 private:
  Ref<RawImage> img;
  float moveByX = 0, moveByY = 0;
  float horizontalTiles = 0, verticalTiles = 0;
  BOOST_DESCRIBE_CLASS(SpriteUvEffect, (Component), (setNaitveSize, sprite, repeat, slidingSpeedX, slidingSpeedY), (),
                       ())
};

// Hands the values of a spotlight, which an animation may drive, on to its picture's material.
class AnimMaterial_Spotlight : public Designed {
 public:
  float Xpos = 0, Ypos = 0, Focus = 0, Radius = 0, Scale = 0;
  Color ColorIntensity;

 protected:
  void OnStart() override { image = Get<Image>(); }
  void OnFrame() override;

 private:
  Ref<Image> image;
  BOOST_DESCRIBE_CLASS(AnimMaterial_Spotlight, (Designed), (Xpos, Ypos, Focus, Radius, Scale, ColorIntensity), (), ())
};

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

// Puts the particles and the text of its object on a layer.
class ExposeSortingLayer : public Component {
 public:
  std::string sortingLayerName;
  int sortingLayerOrder = 0;
  bool realTime = false;  // in every frame
  void setSorting();

 private:
  void OnStart() override { setSorting(); }
  void OnFrame() override;
  BOOST_DESCRIBE_CLASS(ExposeSortingLayer, (Component), (sortingLayerName, sortingLayerOrder, realTime), (), ())
};

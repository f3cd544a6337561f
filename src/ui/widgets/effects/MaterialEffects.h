// Effects on how a picture or text is drawn, each on the object that it stands on.
#pragma once

#include "core/Names.h"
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

// Contrast and blending of a picture, which gets a material of its own for it. What is set shows in the next frame.
class UI_HueSaturation_Effects : public Component {
 public:
  static constexpr const char* UI_HUE_SATURATION_MATERIAL_PATH = "General/Materials/HueSaturation/UI_HueSaturation";

  void SetLow(float low) { _low = low; }
  void SetHigh(float high) { _high = high; }
  void ToggleSpriteOriginalColor(bool isOn) { _UseSpriteOriginalColor = isOn; }
  void ToggleBlendModeVividMulti(bool isOn) { _BlendMode_VividMulti = isOn; }
  void ApplyEffects();

 protected:
  void OnStart() override;
  void OnFrame() override;

 private:
  float _low = 0, _high = 0;
  bool _TransperacyFromBlack = false, _BlendMode_VividMulti = false, _UseSpriteOriginalColor = false;

  struct Written {
    float low = 0, high = 0;
    bool transperacyFromBlack = false, blendMode_VividMulti = false, useSpriteOriginalColor = false;
    bool operator==(const Written&) const = default;
  };
  Written Settings() const {
    return {_low, _high, _TransperacyFromBlack, _BlendMode_VividMulti, _UseSpriteOriginalColor};
  }
  Written _previous;
  Ref<Image> _image;
  BOOST_DESCRIBE_CLASS(UI_HueSaturation_Effects, (Component), (), (),
                       (_low, _high, _TransperacyFromBlack, _BlendMode_VividMulti, _UseSpriteOriginalColor))
};

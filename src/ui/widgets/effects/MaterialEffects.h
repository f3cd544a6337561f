// Effects on how a picture is drawn.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Graphic.h"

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

// What shows a hot zone: the frame around its cells, and the light behind the panel that names its multiplier.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Animator.h"

BOOST_DEFINE_ENUM_CLASS(HotZoneType, HotZone_2x2, HotZone_3x3, HotZone_3x4, HotZone_4x4, HotZone_5x4)  // reels by rows

class HotZoneView : public Designed {
 public:
  void ToggleHotZone(bool open);
  void SetHotZoneColor(bool isRed);

 private:
  Ref<Animator> _animator;
  Ref<Graphic> _renderer;

  BOOST_DESCRIBE_CLASS(HotZoneView, (Designed), (), (), (_animator, _renderer))
};

class MultiTextFieldHotZoneView : public Designed {
 public:
  void ToggleHotZone(bool active) { GetObject().SetActive(active); }
  void SetHotZoneColor(bool isRed);

 private:
  Ref<Graphic> _renderer;

  BOOST_DESCRIBE_CLASS(MultiTextFieldHotZoneView, (Designed), (), (), (_renderer))
};

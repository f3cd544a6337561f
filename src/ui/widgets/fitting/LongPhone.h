// On a longer phone a machine is no higher, so its cells become wider: it keeps the share of the width that it has on
// an ordinary phone. What stands in them and beside them moves apart, and keeps its shape.
#pragma once

#include "core/Names.h"
#include "engine/scene/Object.h"

// On the stage of a machine: by how much the screen is longer. Below it, sprites span the reels and are drawn wider;
// texts, plates and pictures of widgets are not, nor is what names KeepsShape.
class GrowsWithWidth : public Component {
 public:
  static constexpr float Most = 1.25f;  // on a phone of 20:9
  static float Share();

 private:
  void OnCreated() override;
  BOOST_DESCRIBE_CLASS(GrowsWithWidth, (Component), (), (), ())
};

// Whatever is above it is drawn wider than high; this and all below isn't.
class KeepsShape : public Component {
 public:
  static float Correction(const Object& parent);  // of the width of its children; 1 where nothing is drawn wider
  void Correct();
  float share = 1;  // 0.5: it is drawn wider by half as much, as symbols are

 private:
  void OnCreated() override { Correct(); }

  bool _isCorrected = false;
  BOOST_DESCRIBE_CLASS(KeepsShape, (Component), (share), (), (_isCorrected))
};

// On a longer phone a machine is no higher, so its cells become wider: it keeps the share of the width that it has on
// an ordinary phone. What stands in them and beside them moves apart, and keeps its shape.
#pragma once

#include "ui/widgets/fitting/FitsScreen.h"

// On the stage of a machine: by how much the screen is longer. Below it, sprites span the reels and are drawn wider;
// texts, plates and pictures of widgets are not, nor is what names KeepsShape.
class GrowsWithWidth : public FitsScreen {
 public:
  static constexpr float Most = 1.25f;  // on a phone of 20:9
  static float Share();

 private:
  void OnCreated() override;
  void Fit() override;
  BOOST_DESCRIBE_CLASS(GrowsWithWidth, (FitsScreen), (), (), ())
};

// Whatever is above it is drawn wider than high; this and all below isn't.
class KeepsShape : public FitsScreen {
 public:
  static float Correction(const Object& parent);  // of the width of its children; 1 where nothing is drawn wider
  void Correct() { FitOnce(); }                   // also while it is hidden
  float share = 1;                                // 0.5: it is drawn wider by half as much, as symbols are

 protected:
  void Fit() override;

 private:
  BOOST_DESCRIBE_CLASS(KeepsShape, (FitsScreen), (share), (), ())
};

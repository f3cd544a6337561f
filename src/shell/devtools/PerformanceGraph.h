// How long the latest frames took, as bars: green at full speed, red when the player notices.
#pragma once

#include <deque>

#include "core/Names.h"
#include "engine/drawing/Graphic.h"

class PerformanceGraph : public Graphic {
 public:
  void Draw(Painter& painter) override;

 protected:
  void OnFrame() override;

 private:
  std::deque<float> _frames;  // seconds
  BOOST_DESCRIBE_CLASS(PerformanceGraph, (Graphic), (), (), ())
};

/*
 * Keeps the lengths of the latest 120 frames and draws them as bars from left to right, the oldest
 * first.
 */
#include "shell/devtools/PerformanceGraph.h"

#include "engine/basics/Color.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Painter.h"

REGISTER_COMPONENT(PerformanceGraph);

namespace {

constexpr size_t ShownFrames = 120;
constexpr float Slowest = 0.1f;  // seconds that fill the height

Color ColorOf(float seconds) {
  // 0.016 s gives green, 0.03 s yellow and 0.05 s red.
  if (seconds < 1 / 50.f) return *ParseColor("#6BE06B");
  return *ParseColor(seconds < 1 / 25.f ? "#FFD24A" : "#FF6B6B");
}

}  // namespace

void PerformanceGraph::OnFrame() {
  _frames.push_back(static_cast<float>(Clock::UnscaledDelta()));
  if (_frames.size() > ShownFrames) _frames.pop_front();
}

void PerformanceGraph::Draw(Painter& painter) {
  Box box = GetPlace().LocalBox();
  float width = box.Width() / ShownFrames, left = box.min.x;
  for (float seconds : _frames) {
    // A frame of 0.05 s fills half the height; anything from 0.1 s on is cut off at the top.
    float height = std::min(seconds / Slowest, 1.f) * box.Height();
    painter.Quad(nullptr, {{left, box.min.y}, {left + width * 0.8f, box.min.y + height}}, {}, ColorOf(seconds) * color);
    left += width;
  }
}

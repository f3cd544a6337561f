#include "core/Names.h"
#include "engine/content/Describe.h"
#include "engine/scene/Canvas.h"

namespace {

// Keeps all of the reference size on the screen: on one that is narrower, its canvas fits the width.
class WholeCanvas : public Component {
  void OnCreated() override { OnFrame(); }
  void OnFrame() override {
    auto canvas = Get<Canvas>();
    if (!canvas) return;  // it goes with its scene
    float matchHeight = Screen::Aspect() < ReferenceSize.x / ReferenceSize.y ? 0 : 1;
    if (std::exchange(canvas->matchHeight, matchHeight) != matchHeight && canvas->IsOutermost()) canvas->Fit();
  }
  BOOST_DESCRIBE_CLASS(WholeCanvas, (Component), (), (), ())
};
REGISTER_COMPONENT(WholeCanvas);

}  // namespace

#include "core/Names.h"
#include "engine/content/Describe.h"
#include "engine/scene/Object.h"

// For a screen that stretches over its parent and needs so much room: on a narrower display it is drawn smaller, and
// still covers it.
class AtLeastWide : public Component {
  void OnStart() override { OnLateFrame(); }
  void OnLateFrame() override {
    Vec2 room = GetObject().Parent()->place.Size();
    float scale = std::min(room.x / leastWidth, 1.f);
    if (scale <= 0 || scale == GetPlace().LocalScale().x) return;
    GetPlace().SetLocalScale(scale);
    GetPlace().SetAddedSize(room / scale - room);
  }

  float leastWidth = 1920;
  BOOST_DESCRIBE_CLASS(AtLeastWide, (Component), (), (), (leastWidth))
};

REGISTER_COMPONENT(AtLeastWide);

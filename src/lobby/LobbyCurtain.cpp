#include "core/Names.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Tween.h"

namespace {

// At one side of the lobby, behind the buttons there. It is drawn back while it holds none, but for
// the edge that frames the hall.
class LobbyCurtain : public Component {
  void OnFrame() override {
    constexpr double SecondsToDraw = 0.4;
    constexpr float Edge = 44;
    bool isEmpty = std::ranges::none_of(
        holds, [](auto& each) { return each && each->IsActiveInScene() && each->template GetInChildren<Graphic>(); });
    if (isEmpty == std::exchange(_isDrawnBack, isEmpty)) return;
    _drawing.Kill();
    Vec2 away{(GetPlace().Width() - Edge) * (GetPlace().Pivot().x * 2 - 1), 0};
    _drawing = Tween::MoveAnchored(GetObject(), isEmpty ? away : Vec2{}, SecondsToDraw);
  }

  std::vector<Ref<Object>> holds;
  bool _isDrawnBack = false;
  Tween _drawing;
  BOOST_DESCRIBE_CLASS(LobbyCurtain, (Component), (), (), (holds))
};
REGISTER_COMPONENT(LobbyCurtain);

}  // namespace

// The server's announcements, as one line that passes from right to left without end.
#pragma once

#include "core/Names.h"
#include "engine/motion/Routine.h"
#include "engine/text/Text.h"

namespace objectLogic {
class convertableObjects;
struct SocketAPIerror;
}  // namespace objectLogic

// Once hidden it rests until the next announcement, so it stands outside the lobby, whose line it moves.
class Marquee : public Component {
 protected:
  void OnCreated() override;
  void OnFrame() override;
  void OnDisabled() override { isInitialized = false; }

 private:
  Routine waitForSocketConnect();
  void Ask();
  void getMarqueeData(std::shared_ptr<objectLogic::convertableObjects> answer,
                      std::shared_ptr<objectLogic::SocketAPIerror>);
  float WindowWidth() const { return line->GetObject().Parent()->place.Width(); }

  Ref<Text> line;  // hangs on the left edge of its parent, the window
  float scrollSpeed = 10;
  float scrollPosition = 0, _lineWidth = 0;
  bool isInitialized = false;

  BOOST_DESCRIBE_CLASS(Marquee, (Component), (), (), (line, scrollSpeed))
};

// Notices when a finger draws a circle on the screen.
#pragma once

#include <vector>

#include "core/Names.h"

class VoraDevToolsCircleDetector : public Component {
 public:
  Event<> OnCompletedCirclesToOpen;
  int numOfCircleToShow = 1;

 protected:
  void OnFrame() override;

 private:
  bool IsGestureDone();
  bool CollectPoint();  // false: there is no new one
  void Forget();

  std::vector<Vec2> gestureDetector;  // where the finger was
  Vec2 gestureSum;                    // the way from the start to here, straight ...
  float gestureLength = 0;            // ... and as it was drawn
  int gestureCount = 0;               // circles in a row
  BOOST_DESCRIBE_CLASS(VoraDevToolsCircleDetector, (Component), (numOfCircleToShow), (), ())
};

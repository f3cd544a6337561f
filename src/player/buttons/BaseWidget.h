// The small panel that a side button opens beside itself.
#pragma once

#include "core/Names.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Job.h"

class BaseWidget : public Component {
 public:
  void openWidget(bool autoCloseWidget = true);  // nothing while it is open
  void closeWidget();
  bool IsWidgetOpen() const { return isWidgetOpen; }

 protected:
  static constexpr const char* OPEN = "Open";  // triggers
  static constexpr const char* CLOSE = "Close";

  void OnEnabled() override;

  float waitTime = 5;  // until it closes by itself
  Job closeWidgetJob;
  bool isWidgetOpen = false;
  Ref<Animator> WidgetAnimator;

  BOOST_DESCRIBE_CLASS(BaseWidget, (Component), (closeWidget), (waitTime), ())
};

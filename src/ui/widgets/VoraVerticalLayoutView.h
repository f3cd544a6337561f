// A column of rows that can move to their places instead of jumping there. Rows are placed by their heights at the
// call.
#pragma once

#include "core/Names.h"

namespace Vora {

class VoraVerticalLayoutView : public Component {
 public:
  void LayoutImmediate() { Layout(0); }
  void LayoutAnimate() { Layout(0.5f); }
  void Layout(float animationTime);

 private:
  BOOST_DESCRIBE_CLASS(VoraVerticalLayoutView, (Component), (LayoutImmediate, LayoutAnimate), (), ())
};

}  // namespace Vora

using Vora::VoraVerticalLayoutView;

// Hides the text on a reel's symbol while the symbol is outside the reels' window.
#pragma once

#include "core/Names.h"
#include "engine/text/Text.h"

class SymbolTextHider : public Component {
 protected:
  void OnEnabled() override {}
  void OnStart() override;
  void OnFrame() override;

  void TakeText();  // hidden until it is known to be inside
  Ref<Text> _text;
  float maxY = 0, minY = 0;  // of the window, in the world
  bool setup = false;        // a machine told them

 private:
  Ref<Object> _target;  // the symbol
  BOOST_DESCRIBE_CLASS(SymbolTextHider, (Component), (), (), ())
};

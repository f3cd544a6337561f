// Shows one child of an object at a time. The clips of an animator on the same object turn the pages:
//
//   <clip name="NextSlide" seconds="0.35"><event at="0" call="ShowNext"/></clip>
#pragma once

#include "core/Names.h"

class SlideDeck : public Component {
 public:
  void ShowFirst() { Show(0); }
  void ShowNext() { Show(_shown + 1); }
  void ShowPrevious() { Show(_shown - 1); }

 protected:
  void OnEnabled() override { ShowFirst(); }

 private:
  void Show(int index);

  Ref<Object> slides;
  int _shown = 0;
  BOOST_DESCRIBE_CLASS(SlideDeck, (Component), (ShowFirst, ShowNext, ShowPrevious), (), (slides))
};

// For all that fits the screen's shape. When that changes, as a phone unfolds or a window is dragged, everybody takes
// back what he did and fits anew: everything then stands where it would stand if it were opened now.
#pragma once

#include "core/Names.h"
#include "engine/scene/Object.h"

bool IsTablet();        // it has less width than a phone, and more height
bool HasTabletPages();  // so much less that pages are laid out anew, too

class FitsScreen : public Component {
 protected:
  virtual void Fit() {}        // as it is created
  virtual void FitToView() {}  // as it starts: it has its camera, and parents have their size
  virtual void ComeHome() {}   // before it fits anew: it may have stepped aside for a time

  // Whatever a fitting moves or scales, it gets from here. So it can be taken back, also from copies of the object, and
  // although code has moved it meanwhile.
  static Place& Change(const Ref<Object>& object);
  Place& Change() { return Change(GetObject()); }

  void FitOnce();
  void OnCreated() override { FitOnce(); }
  void OnStart() override;

 private:
  static void FitAll();
  void Run(void (FitsScreen::*fitting)());

  bool _isFitted = false, _isFittedToView = false;  // copies of what is fitted are, too
  int _place = 0, _placeInView = 0;                 // among all that were fitted
  BOOST_DESCRIBE_CLASS(FitsScreen, (Component), (), (), (_isFitted, _isFittedToView))
};

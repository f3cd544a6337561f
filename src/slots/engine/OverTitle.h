// Lays a part of a pop-up over the machine's title, which stands lower and is smaller on a tablet.
#pragma once

#include <vector>

#include "core/Names.h"
#include "engine/scene/Object.h"
#include "ui/widgets/fitting/FitsScreen.h"

class OverTitle : public FitsScreen {
 public:
  static bool IsAnySeen();  // what else has the title's place gives way to it

 private:
  void OnCreated() override {
    FitsScreen::OnCreated();
    _all.emplace_back(*this);
  }
  void FitToView() override;
  void OnDestroyed() override;

  static inline std::vector<Ref<OverTitle>> _all;
  BOOST_DESCRIBE_CLASS(OverTitle, (FitsScreen), (), (), ())
};

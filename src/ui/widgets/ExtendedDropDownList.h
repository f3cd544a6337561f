// A drop-down that tells when its open list goes.
#pragma once

#include "core/Names.h"
#include "engine/widgets/DropDown.h"

class ExtendedDropDownList : public DropDown {
 public:
  Event<> OnDropDownDestroyedEvent;

 protected:
  void OnListDestroyed() override { OnDropDownDestroyedEvent(); }

 private:
  BOOST_DESCRIBE_CLASS(ExtendedDropDownList, (DropDown), (), (), ())
};

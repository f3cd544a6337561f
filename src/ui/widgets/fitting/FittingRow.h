// Keeps a row or column inside the length that it was designed with: with more children than it has room for, it
// becomes smaller.
//
//   _prizes->GetOrAdd<FittingRow>()->Fit();       whenever its children have changed
#pragma once

#include "core/Names.h"

class FittingRow : public Component {
 public:
  void Fit();

 private:
  float _length = 0, _scale = 1;  // while there is room for all

  BOOST_DESCRIBE_CLASS(FittingRow, (Component), (), (), ())
};

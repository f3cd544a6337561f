// Fits the grid to wide phones and tablets.
#pragma once

#include "core/Names.h"
#include "ui/widgets/fitting/FitsScreen.h"

class LobbySizeByDevice : public FitsScreen {
 private:
  void FitToView() override;

  Ref<Object> contentTr;
  BOOST_DESCRIBE_CLASS(LobbySizeByDevice, (FitsScreen), (), (), (contentTr))
};

// Fits the grid to wide phones and tablets, once.
#pragma once

#include "core/Names.h"
#include "engine/scene/Object.h"

class LobbySizeByDevice : public Component {
 protected:
  void OnStart() override;

 private:
  Ref<Object> contentTr;
  BOOST_DESCRIBE_CLASS(LobbySizeByDevice, (Component), (), (), (contentTr))
};

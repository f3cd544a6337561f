// Put an object on a drawing layer of its own, whatever canvases are above it.
#pragma once

#include "core/Names.h"
#include "engine/scene/Canvas.h"

class OverrideCanvasLayer : public Component {
 public:
  int sortingOrder = 0;
  std::string sortingLayerName;
  Ref<Canvas> canvas;  // added to the object

 protected:
  void OnCreated() override;
  void OnStart() override;

 private:
  BOOST_DESCRIBE_CLASS(OverrideCanvasLayer, (Component), (sortingOrder, sortingLayerName), (), ())
};

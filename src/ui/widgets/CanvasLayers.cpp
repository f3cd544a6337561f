/*
 * Adds a Canvas to its object on creation and gives it its layer at start.
 */
#include "ui/widgets/CanvasLayers.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(OverrideCanvasLayer);

void OverrideCanvasLayer::OnCreated() {
  canvas = GetObject().Add<Canvas>();
}

void OverrideCanvasLayer::OnStart() {
  canvas->ownLayer = true;
  canvas->layer = {sortingLayerName, sortingOrder};
}

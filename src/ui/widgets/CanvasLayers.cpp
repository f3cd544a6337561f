#include "ui/widgets/CanvasLayers.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(OverrideCanvasLayer);
REGISTER_COMPONENT(DropDownViewController);

void OverrideCanvasLayer::OnCreated() {
  canvas = GetObject().Add<Canvas>();
}

void OverrideCanvasLayer::OnStart() {
  canvas->ownLayer = true;
  canvas->layer = {sortingLayerName, sortingOrder};
}

void DropDownViewController::SetSortingLayer() {
  if (auto canvas = Get<Canvas>()) canvas->layer = {_sortingLayerName, _sortingLayerOrder};
}

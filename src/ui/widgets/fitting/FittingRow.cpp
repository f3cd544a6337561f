/*
 * Lengthens a row or column to what its children need and scales it down by the same ratio, so
 * that its drawn length stays as first measured.
 */
#include "ui/widgets/fitting/FittingRow.h"

#include "engine/content/Describe.h"
#include "engine/widgets/Layout.h"

REGISTER_COMPONENT(FittingRow);

void FittingRow::Fit() {
  auto column = Get<ColumnLayout>();
  Ref<Layout> layout = column ? Ref<Layout>(column) : Ref<Layout>(Get<RowLayout>());
  if (!layout || layout->fitsItself) return;
  auto lengthOf = [&](Vec2 size) { return column ? size.y : size.x; };
  Place& place = GetPlace();
  // Measured only once, since the size is overwritten below.
  if (_length <= 0) _length = lengthOf(place.Size()), _scale = place.LocalScale().x;
  float needed = std::max(lengthOf(layout->NeededSize()), _length);
  if (_length <= 0 || needed == lengthOf(place.Size())) return;
  column ? place.SetHeight(needed) : place.SetWidth(needed);
  // With 400 needed in 200 the scale is halved, and 400 * 0.5 fills 200 again.
  place.SetLocalScale(_scale * _length / needed);
}

/*
 * Widens a row to what its contents need and lowers its scale to match, so that it looks as wide
 * as before.
 */
#include "kit/FittingRow.h"

#include "engine/content/Describe.h"
#include "engine/widgets/Layout.h"

REGISTER_COMPONENT(FittingRow);

void FittingRow::Fit() {
  auto row = Get<RowLayout>();
  if (!row || row->fitsItself) return;
  Place& place = GetPlace();
  // Remembered once, so that repeated fits don't add up.
  if (_width <= 0) _width = place.Width(), _scale = place.LocalScale().x;
  float needed = std::max(row->NeededSize().x, _width);
  if (_width <= 0 || needed == place.Width()) return;
  place.SetWidth(needed);
  place.SetLocalScale(_scale * _width / needed);
}

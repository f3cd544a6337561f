/*
 * Packs rectangles onto a page by dividing its height into shelves and each shelf into stretches
 * that are taken or free. Take looks for a shelf and lets TakeOn cut the place out of a free
 * stretch. GiveBack joins the place with free neighbours, and a shelf that becomes empty is joined
 * with empty neighbours in turn, so that larger rectangles fit again.
 */
#include "engine/drawing/Shelves.h"

namespace engine {

std::optional<Shelves::Spot> Shelves::TakeOn(Shelf& shelf, int width) {
  for (auto each = shelf.stretches.begin(); each != shelf.stretches.end(); ++each) {
    if (each->taken || each->width < width) continue;
    Spot spot{each->x, shelf.y};
    // The rest has to be worked out before the stretch is overwritten. The spot is kept as well,
    // because the insertion may move the stretches.
    Stretch rest{each->x + width, each->width - width, false};
    *each = {each->x, width, true};
    if (rest.width > 0) shelf.stretches.insert(each + 1, rest);
    return spot;
  }
  return {};
}

std::optional<Shelves::Spot> Shelves::Take(int width, int height) {
  if (width > _width || height > _height) return {};
  // A shelf that is little higher than needed, else a new one, else any that is high enough.
  auto tryShelves = [&](int highest) -> std::optional<Spot> {
    for (auto& shelf : _shelves)
      if (shelf.height >= height && shelf.height <= highest)
        if (auto spot = TakeOn(shelf, width)) return spot;
    return {};
  };
  // For a height of 20 this accepts shelves up to 27.
  if (auto spot = tryShelves(height + height / 4 + 2)) return spot;
  // Rounding up to a multiple of 8, as 20 to 24, lets rectangles of similar heights share a shelf.
  int rounded = (height + 7) / 8 * 8;
  for (size_t i = 0; i < _shelves.size(); ++i) {
    if (!_shelves[i].IsEmpty() || _shelves[i].height < rounded) continue;
    // An empty shelf of 50 is cut into 24 for this rectangle and 26 that stay empty below it. It
    // has the full width free, so TakeOn finds room.
    Shelf rest{_shelves[i].y + rounded, _shelves[i].height - rounded, {{0, _width, false}}};
    _shelves[i].height = rounded;
    if (rest.height > 0) _shelves.insert(_shelves.begin() + static_cast<std::ptrdiff_t>(i) + 1, rest);
    return TakeOn(_shelves[i], width);
  }
  int y = _shelves.empty() ? 0 : _shelves.back().y + _shelves.back().height;
  // The last shelf may be lower than the rounded height: with 22 left, a rectangle of 20 still
  // gets one.
  rounded = std::min(rounded, _height - y);
  if (rounded >= height) {
    _shelves.push_back({y, rounded, {{0, _width, false}}});
    return TakeOn(_shelves.back(), width);
  }
  return tryShelves(_height);
}

void Shelves::GiveBack(int x, int y) {
  auto shelf = std::find_if(_shelves.begin(), _shelves.end(), [&](const Shelf& each) { return each.y == y; });
  if (shelf == _shelves.end()) return;
  auto& stretches = shelf->stretches;
  auto freed = std::find_if(stretches.begin(), stretches.end(), [&](const Stretch& each) { return each.x == x; });
  if (freed == stretches.end()) return;
  freed->taken = false;
  // The right neighbour goes first, as erasing it leaves freed valid; then the left one takes in
  // both. So no two free stretches lie side by side, and an empty shelf is known by its single
  // stretch.
  if (auto next = freed + 1; next != stretches.end() && !next->taken) {
    freed->width += next->width;
    stretches.erase(next);
  }
  if (freed != stretches.begin() && !(freed - 1)->taken) {
    (freed - 1)->width += freed->width;
    stretches.erase(freed);
  }
  if (shelf->IsEmpty()) DropEmptyShelves();
}

// Empty neighbours become one, which may be cut anew; one at the end goes.
void Shelves::DropEmptyShelves() {
  // After a join the index stays, so that a third empty shelf is joined to the same one.
  for (size_t i = 1; i < _shelves.size();) {
    if (_shelves[i].IsEmpty() && _shelves[i - 1].IsEmpty()) {
      _shelves[i - 1].height += _shelves[i].height;
      _shelves.erase(_shelves.begin() + static_cast<std::ptrdiff_t>(i));
    } else {
      ++i;
    }
  }
  while (!_shelves.empty() && _shelves.back().IsEmpty()) _shelves.pop_back();
}

}  // namespace engine

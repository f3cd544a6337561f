/*
 * Builds copies of symbols to lie over the reels, and finds the cells where a symbol stands in a
 * grid. Lay puts a container on a cell and has CopySymbol place the symbol inside; both go through
 * Slot::instance, which must exist by then.
 */
#include "slots/machines/common/StickySymbol.h"

#include "slots/engine/Slot.h"
#include "slots/engine/SlotSymbol.h"

using objectLogic::Cell;

std::optional<StickySymbol> StickySymbol::Lay(int symbolIndex, Cell cell, const Ref<Object>& containerTemplate,
                                              const Ref<Object>& parent, int order) {
  Slot& slot = *Slot::instance;
  // Rows run from 0 to the height less one, so a height of 3 admits 0, 1 and 2.
  if (!slot.ReelAt(cell.reel) || cell.row < 0 || cell.row >= slot.reelViewHeight()) return {};
  auto root = Object::CopyAt(containerTemplate, slot.GetSymbolTransformPosition(cell.reel, cell.row), parent);
  root->name = fmt::format("StickyContainer_{}x{}", cell.row, cell.reel);
  auto copy = CopySymbol(symbolIndex, root, order);
  if (!copy) {
    // The container had to exist first as the symbol's parent, so without a symbol it is removed
    // again.
    root->Destroy();
    return {};
  }
  if (auto animator = copy->Get<engine::Animator>()) animator->SetTrigger(SlotSymbol::PLAY_WIN);
  auto container = root->Get<SpriteRenderer>();
  // The container lies one below its symbol: order 3 puts it at 2 and the copy's sprites at 3, 4
  // and on.
  if (container) container->layer.order = order - 1;
  return StickySymbol{root, container, root->Get<engine::Animator>(), copy->Get<SpriteRenderer>()};
}

Ref<Object> CopySymbol(int symbolIndex, const Ref<Object>& parent, int order) {
  auto copy = Slot::instance->MakeSymbol(symbolIndex, parent);
  if (!copy) return nullptr;
  copy->Get<SlotSymbol>()->Destroy();
  copy->place.SetLocalPosition({});
  for (auto& sprite : copy->GetAllInChildren<SpriteRenderer>()) {
    sprite->layer.order = order++;
    sprite->color = Color::White();
  }
  return copy;
}

std::vector<Cell> CellsOf(int symbolIndex, const Grid<int>& grid) {
  std::vector<Cell> cells;
  for (int row = 0; grid.Has(row, 0); ++row)
    for (int reel = 0; grid.Has(row, reel); ++reel)
      if (grid(row, reel) == symbolIndex) cells.push_back({row, reel});
  return cells;
}

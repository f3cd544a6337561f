// Copies of symbols that lie over the reels while these turn.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Animator.h"
#include "records/slots/Cells.h"

struct StickySymbol {
  Ref<Object> Root;  // the container, with the copy inside
  Ref<SpriteRenderer> Container;
  Ref<engine::Animator> Animator;  // the container's
  Ref<SpriteRenderer> Symbol;

  // A dancing copy in its container. None for a symbol or a cell that the machine doesn't have.
  static std::optional<StickySymbol> Lay(int symbolIndex, objectLogic::Cell cell, const Ref<Object>& containerTemplate,
                                         const Ref<Object>& parent, int order);
};

// Only its looks: the reels know nothing of it. None when the machine has no such symbol.
Ref<Object> CopySymbol(int symbolIndex, const Ref<Object>& parent, int order);

// Row by row.
std::vector<objectLogic::Cell> CellsOf(int symbolIndex, const Grid<int>& grid);

// The pictures of a card come from the web, so that the server can dress it for a season.
#pragma once

#include "records/scratch/ScratchCardRecords.h"

namespace objectLogic {
struct ScratchCardDesign;
}

namespace ScratchCardPictures {

inline constexpr int SymbolsOnSheet = 6;

Shared<objectLogic::ScratchCardDesign> Design();  // none when the server has sent none

// The pictures of the design, unless the card names its own. Tells once whether all have come.
void Download(const std::shared_ptr<objectLogic::ScratchCardImages>& into,
              const objectLogic::ScratchCardClientData& own, Action<bool> onEnd);

SpritePtr CutSymbol(const SpritePtr& sheet, int index);  // from the left; none beyond the sheet

}  // namespace ScratchCardPictures

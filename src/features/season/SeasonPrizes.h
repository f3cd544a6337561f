// How the season's screens show prizes, and pass them on.
#pragma once

#include "engine/text/Text.h"
#include "player/prizes/PrizeCell.h"

namespace SeasonPrizes {

using Display = std::vector<AvailablePrizesUtils::TextAndSprite>;

Display DisplayOf(const AvailablePrizesUtils::Prizes& prizes);  // a package of envelopes shows what is in it
Ref<PrizeCell> AddCell(const Ref<PrizeCell>& cell, const Ref<Object>& container,
                       const AvailablePrizesUtils::TextAndSprite& prize);
// In place of what the row has shown, and however many, in the length that it was designed with.
void ShowRow(const Display& prizes, const Ref<PrizeCell>& cell, const Ref<Object>& row, float scale = 1);
void ShowPictures(const AvailablePrizesUtils::Prizes& prizes, const Ref<PrizeCell>& cell, const Ref<Object>& row,
                  float scale);
void HandBack(const AvailablePrizesUtils::Message& message,
              const Ref<Object>& from);  // to the chain; envelopes open at once

void FillIn(const Ref<Text>& label, std::string_view place,
            const std::string& value);  // "{name}", where it still stands

}  // namespace SeasonPrizes

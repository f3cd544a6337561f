/*
 * Registers the records of both generations of cards, derives the money of a classic card through
 * CoinsOf, and lists the filled cells of a redesigned one.
 */
#include "records/scratch/ScratchCardRecords.h"

#include "records/Money.h"

namespace objectLogic {

namespace {

// A balance that has outgrown the number comes without one.
Money CoinsOf(const ScratchCardData& card) {
  // A newAmount of 5000 with a winAmount of 200 gives a total of 5000: the balance already
  // contains the win, so the two must not be added.
  if (auto total = Balance::Of(card.newAmount)) return {.total = total};
  return {.won = {card.winAmount}};
}

}  // namespace

REGISTER_RECORD(ActiveScratchCardData);
REGISTER_RECORD(TableRewardData);
REGISTER_RECORD(ScratchCardSaleData);
REGISTER_RECORD(ScratchCardClientData);
REGISTER_RECORD(NewScratchCardData);
REGISTER_RECORD(CollectScratchCardRequestExtraData);
REGISTER_RECORD(ScratchCardDisplayedResponseData);
REGISTER_RECORD(CollectScratchCardResponseData);
REGISTER_RECORD(ScratchCardSymbol);
REGISTER_RECORD(ScratchCardPriceData);
REGISTER_RECORD(ScratchCardPayTable);
REGISTER_RECORD(ScratchCardPriceAndPrizes);
REGISTER_RECORD(ScratchCardData);
REGISTER_MONEY(ScratchCardData, CoinsOf(it));

// A board of {3, empty} and {1, 4} gives 3, 1, 4. Once a place is empty, an index into the result
// is no longer a position on the board.
std::vector<int> ActiveScratchCardData::Cells() const {
  std::vector<int> cells;
  for (auto& row : board)
    for (auto& cell : row)
      if (cell) cells.push_back(*cell);
  return cells;
}

}  // namespace objectLogic

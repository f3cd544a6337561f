/*
 * Registers the records of a bonus round and works out which coins a step reports. Most steps give
 * a new balance, but a battle may end with a win alone, which CoinsOf handles. The request
 * constructors ask for the running machine's room, so the machine must already be running when a
 * request is built.
 */
#include "records/slots/BonusGameRecords.h"

#include "records/Money.h"
#include "records/slots/Neighbours.h"

namespace objectLogic {

REGISTER_RECORD(SlotsBonusGameRequest);
REGISTER_RECORD(BonusGameRevealed);
REGISTER_RECORD(PersonalJackpot);
REGISTER_RECORD(SlotsBonusGameResponse);

// A battle tells only what it adds, and is fought again by who hasn't seen its end.
static Money CoinsOf(const SlotsBonusGameResponse& step) {
  Money money{
      .total = Balance::Of(step.newTotal, step.voraCoinsStr), .isOfMachine = true, .isOfBonus = !step.completed};
  // A last step with totalAmount 500 and no balance reports 500 won. With a balance the win is
  // left out, as the total already holds it.
  if (step.completed && !money.total) money.won = {step.totalAmount};
  return money;
}
REGISTER_MONEY(SlotsBonusGameResponse, CoinsOf(it));
REGISTER_RECORD(AODBattleResponse);
REGISTER_RECORD(Combination);
REGISTER_RECORD(AODTOCLResponse);
REGISTER_RECORD(BattleBonusGame);
REGISTER_RECORD(SymbolItem);
REGISTER_RECORD(AggsOption);
REGISTER_RECORD(WheelWedgePrize);
REGISTER_RECORD(WheelOfFortuneWin);
REGISTER_RECORD(SlotsBonusGameSelectionResponse);
REGISTER_MONEY(SlotsBonusGameSelectionResponse,
               {.total = Balance::Of(it.totalVoraCoins, it.voraCoinsStr), .isOfMachine = true, .isOfBonus = true});
REGISTER_RECORD(freeSpinsSelectRequest);
REGISTER_RECORD(freeSpinsSelectResponse);
REGISTER_RECORD(LeprechaunWheelResponse);
REGISTER_MONEY(LeprechaunWheelResponse,
               {.total = Balance::Of(it.totalVoraCoins, it.voraCoinsStr), .isOfMachine = true, .isOfBonus = true});

SlotsBonusGameRequest::SlotsBonusGameRequest(int gameId, int selectedId, bool isFirstRow)
    : slotsFeatureKey(neighbours::roomOfRunningMachine()),
      gameId(gameId),
      selectedId(selectedId),
      isFirstRow(isFirstRow) {}

// Delegating fills the feature key and leaves selectedId at -1; storyId can then be set only in
// the body.
SlotsBonusGameRequest::SlotsBonusGameRequest(std::string storyId, int gameId) : SlotsBonusGameRequest(gameId) {
  this->storyId = std::move(storyId);
}

}  // namespace objectLogic

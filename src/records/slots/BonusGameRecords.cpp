#include "records/slots/BonusGameRecords.h"

#include "records/slots/Neighbours.h"

namespace objectLogic {

REGISTER_RECORD(SlotsBonusGameRequest);
REGISTER_RECORD(BonusGameRevealed);
REGISTER_RECORD(PersonalJackpot);
REGISTER_RECORD(SlotsBonusGameResponse);
REGISTER_RECORD(AODBattleResponse);
REGISTER_RECORD(Combination);
REGISTER_RECORD(AODTOCLResponse);
REGISTER_RECORD(BattleBonusGame);
REGISTER_RECORD(SymbolItem);
REGISTER_RECORD(AggsOption);
REGISTER_RECORD(WheelWedgePrize);
REGISTER_RECORD(WheelOfFortuneWin);
REGISTER_RECORD(SlotsBonusGameSelectionResponse);
REGISTER_RECORD(freeSpinsSelectRequest);
REGISTER_RECORD(freeSpinsSelectResponse);
REGISTER_RECORD(LeprechaunWheelResponse);

SlotsBonusGameRequest::SlotsBonusGameRequest(int gameId, int selectedId, bool isFirstRow)
    : slotsFeatureKey(neighbours::roomOfRunningMachine()),
      gameId(gameId),
      selectedId(selectedId),
      isFirstRow(isFirstRow) {}

SlotsBonusGameRequest::SlotsBonusGameRequest(std::string storyId, int gameId) : SlotsBonusGameRequest(gameId) {
  this->storyId = std::move(storyId);
}

}  // namespace objectLogic

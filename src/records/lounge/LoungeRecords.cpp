/*
 * Registers the lounge's records and tells what money two of them bring.
 */
#include "records/lounge/LoungeRecords.h"

#include "records/Money.h"

namespace objectLogic {

REGISTER_RECORD(RoomBonus);
REGISTER_RECORD(RoomLoungeData);
REGISTER_RECORD(RoomBonusData);
REGISTER_MONEY(RoomBonusData, {.total = Balance::Of(it.TotalVoraCoins), .won = {it.TotalWin}});
REGISTER_RECORD(Item);
REGISTER_RECORD(Collection);
REGISTER_RECORD(ModelCollectionsItem);
REGISTER_RECORD(ModelCollectionsItemsData);

// Only a completed current room of the default model counts. Each one adds its own entry to won,
// so two such rooms give two entries and none gives an empty Money; the total is never set.
static Money PrizeOfRoom(const ModelCollectionsItemsData& news) {
  Money money;
  for (auto& model : news.ModelCollectionsItemsClientData)
    for (auto& room : model.collections)
      if (model.modelId == news.defaultModelId && room.IsCurrent && room.isCompleted)
        money.won.push_back(room.totalWin);
  return money;
}
REGISTER_MONEY(ModelCollectionsItemsData, PrizeOfRoom(it));
REGISTER_RECORD(LoungeSlotData);

}  // namespace objectLogic

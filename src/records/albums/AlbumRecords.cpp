/*
 * Registers the album records and works out what the album shows: counts per collection, and when
 * the claw may be used. The counts dereference every stamp unchecked, so DropNullEntries has to
 * run on an album before them.
 */
#include "records/albums/AlbumRecords.h"

#include "engine/basics/Clock.h"
#include "engine/records/Record.h"
#include "records/prizes/AvailablePrizes.h"

namespace objectLogic {

REGISTER_RECORD(Stamp);
REGISTER_RECORD(StampsCollectionBase);
REGISTER_RECORD(StampsCollection);
REGISTER_RECORD(StampsGlossyCollection::Sticky);
REGISTER_RECORD(StampsGlossyCollection);
REGISTER_RECORD(GenieConfigs);
REGISTER_RECORD(GenieStampData);
REGISTER_RECORD(AlbumExtraRounds);
REGISTER_RECORD(GuaranteedCollectionSaleData);
REGISTER_RECORD(StampsAlbumResponse);
REGISTER_RECORD(MultipleStampsEnvelope);
REGISTER_RECORD(GenieStampUsedResponse);
REGISTER_RECORD(CompleteAlbumCollectionResponse);
REGISTER_RECORD(AdvanceAlbumToNextRoundInfo);
REGISTER_RECORD(ConvertStampRequest);
REGISTER_RECORD(ConvertCollection);
REGISTER_RECORD(redeemTicketsReqeust);
REGISTER_RECORD(redeemTicketsResponse);

int StampsCollectionBase::CountOwned() const {
  return static_cast<int>(std::ranges::count_if(stamps, [](auto& stamp) { return stamp->IsOwned(); }));
}

int StampsCollectionBase::CountUnseen() const {
  return static_cast<int>(std::ranges::count_if(stamps, [](auto& stamp) { return stamp->IsUnseen(); }));
}

// Counts copies, not kinds: stamps with counts 3, 1 and 2 give 2 + 0 + 1 = 3.
int StampsCollectionBase::CountDuplicates() const {
  int duplicates = 0;
  for (auto& stamp : stamps) duplicates += stamp->Duplicates();
  return duplicates;
}

void StampsAlbumResponse::DropNullEntries() {
  auto isNull = [](auto& entry) { return !entry; };
  std::erase_if(collections, isNull);
  std::erase_if(stickyCollections, isNull);
  std::erase_if(allActiveNewGenieStamps, isNull);
  // Null collections must be gone by now, as each one is dereferenced. The lists are temporary,
  // but their entries point to the album's own collections, so the stamps are erased there.
  for (auto& list : {Regular(), Glossy()})
    for (auto& collection : list) std::erase_if(collection->stamps, isNull);
}

std::chrono::milliseconds StampsAlbumResponse::TimeUntilClaw() const {
  UtcTime now = ServerResponseDate.value_or(Clock::Utc());
  // Rounds up, so 0.4 ms left gives 1 ms and not 0. The result is negative once the date has
  // passed.
  return std::chrono::ceil<std::chrono::milliseconds>(nextClawUseDate.Utc(DateTime::Unmarked::IsUtc) - now);
}

bool StampsAlbumResponse::CanUseClaw() const {
  // The claw opens up to three seconds early, and stays open after the date.
  return isClawMachineEnabled && TimeUntilClaw() <= std::chrono::seconds(3);
}

}  // namespace objectLogic

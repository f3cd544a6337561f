// The stamp album as the server keeps it: collections of stamps, and the genies that fill gaps in them.
#pragma once

#include "engine/basics/DateTime.h"
#include "engine/records/Json.h"
#include "engine/records/Shared.h"
#include "records/convertableObjects.h"
#include "records/prizes/PrizeTypes.h"

namespace Vora::FeatureStore {
// A declaration is enough here, because the sale below only holds a pointer to it.
struct StoreObject;
}

namespace objectLogic {

struct AvailablePrizesData;
struct EnvelopePackage;
struct GuaranteedStampsSales;
struct StampsEnvelope;

// One kind of stamp, not one copy: how many copies the player has is in count, and the three
// methods derive their answers from it.
struct Stamp {
  bool IsOwned() const { return count > 0; }
  // A stamp that the player doesn't own is not unseen, whatever isDisplayed says.
  bool IsUnseen() const { return IsOwned() && !isDisplayed; }
  // The first copy stays in the album, so count 3 gives 2 duplicates, while 1 and 0 both give 0.
  int Duplicates() const { return count > 1 ? count - 1 : 0; }

  int stampId = 0;
  int stampType = 0;  // one of IconsManager::EnvelopeType, from 10 on
  int stampSize = 0;
  std::string disabledImg, enabledImg;
  int locationId = 0;
  std::string name;
  // Includes the copy that fills the place in the album.
  int count = 0;
  std::optional<DateTime> addedDate;
  // Can be absent, which is not the same as an amount of 0.
  std::optional<std::int64_t> convertToVoraCoinsAmount;  // for all its duplicates, once the album is completed
  int convertToTicketsAmount = 0;                        // for all its duplicates
  std::string fileName, disabledName;
  bool isDisplayed = false;  // the player has seen it in the album
  int ticketValue = 0;       // of one duplicate
  std::string reColorHex;
  bool isSticky = false;  // glossy
  bool isNew = false;     // in an envelope: the first of its kind
  std::string stampColor;

  // Code that walks the described members sees only what is listed here, so a new field has to be
  // added to the list as well.
  BOOST_DESCRIBE_CLASS(Stamp, (),
                       (stampId, stampType, stampSize, disabledImg, enabledImg, locationId, name, count, addedDate,
                        convertToVoraCoinsAmount, convertToTicketsAmount, fileName, disabledName, isDisplayed,
                        ticketValue, reColorHex, isSticky, isNew, stampColor),
                       (), ())
};

// What regular and glossy collections have in common, so that one list type can hold both. The
// destructor is virtual because objects of the derived types may be deleted through a pointer to
// this one. The Count methods expect stamps without null entries.
struct StampsCollectionBase {
  virtual ~StampsCollectionBase() = default;
  int CountOwned() const;
  int CountUnseen() const;
  int CountDuplicates() const;
  // True from the completion of the collection until its prize is marked as collected.
  bool WaitsForScore() const { return completed && !collected; }

  bool enable = false;
  int collectionId = 0;
  int collectionIndex = 0;  // its page: the game writes it
  std::string bgImg, albumLogo, title;
  int templateId = 0;
  std::int64_t totalWin = 0;  // -1: see the text
  std::string totalWinStr;
  float worthUSD = 0;
  std::string name;
  std::vector<Shared<Stamp>> stamps;
  bool collected = false, completed = false;
  std::string bgFileName, logoFileName, reColorHex;
  // Stored values, which the Count methods neither read nor update. After a change to stamps they
  // may differ from a fresh count.
  int duplicateStampsCount = 0, uniqueStampsCount = 0, convertToTicketsAmount = 0;
  bool isSticky = false;

  BOOST_DESCRIBE_CLASS(StampsCollectionBase, (),
                       (enable, collectionId, collectionIndex, bgImg, albumLogo, title, templateId, totalWin,
                        totalWinStr, worthUSD, name, stamps, collected, completed, bgFileName, logoFileName, reColorHex,
                        duplicateStampsCount, uniqueStampsCount, convertToTicketsAmount, isSticky),
                       (), ())
};
using StampsCollections = std::vector<Shared<StampsCollectionBase>>;

// Adds no fields of its own. Naming the base in the description is what makes the inherited fields
// part of the record.
struct StampsCollection : StampsCollectionBase {
  BOOST_DESCRIBE_CLASS(StampsCollection, (StampsCollectionBase), (), (), ())
};

// Runs beside the album, with dates and prizes of its own.
struct StampsGlossyCollection : StampsCollectionBase {
  // The period in which the collection runs, and whether a timer is shown for it.
  struct Sticky {
    DateTime startDate, endDate;
    bool isShowTimer = false;
    BOOST_DESCRIBE_CLASS(Sticky, (), (startDate, endDate, isShowTimer), (), ())
  };
  // Held by value, so it can be read without a null test, unlike the prizes below, which are
  // pointers.
  Sticky sticky;
  std::vector<Shared<AvailablePrizesData>> availablePrizesData;
  BOOST_DESCRIBE_CLASS(StampsGlossyCollection, (StampsCollectionBase), (sticky, availablePrizesData), (), ())
};

struct GenieConfigs {
  int fromStampTypeId = 0, toStampTypeId = 0;
  BOOST_DESCRIBE_CLASS(GenieConfigs, (), (fromStampTypeId, toStampTypeId), (), ())
};

// A wish that waits to be made.
struct GenieStampData {
  // A string, unlike the numeric ids of stamps and collections.
  std::string genieId;
  // Two separate dates: the end of use and the deletion need not fall together.
  DateTime endDateToUse, dateToDelete;
  bool isActivated = false;
  std::string couponSource;
  WildGenieType genieType = WildGenieType::None;
  // May be null, so test it before reading the stamp types.
  Shared<GenieConfigs> genieConfigs;
  BOOST_DESCRIBE_CLASS(GenieStampData, (),
                       (genieId, endDateToUse, dateToDelete, isActivated, couponSource, genieType, genieConfigs), (),
                       ())
};

// The album holds these by value, so its list of them cannot contain null entries.
struct AlbumExtraRounds {
  int extraRound = 0;
  float albumMultiplier = 0, collectionMultiplier = 0;
  BOOST_DESCRIBE_CLASS(AlbumExtraRounds, (), (extraRound, albumMultiplier, collectionMultiplier), (), ())
};

// An envelope for sale that holds stamps of one collection only.
struct GuaranteedCollectionSaleData {
  int collectionId = 0, storeItemId = 0;
  // May be null even when storeItemId is set, so test it before use.
  Shared<Vora::FeatureStore::StoreObject> storeItem;
  BOOST_DESCRIBE_CLASS(GuaranteedCollectionSaleData, (), (collectionId, storeItemId, storeItem), (), ())
};

// The whole album in one answer. Call DropNullEntries once it has been read and before anything
// walks the collections, since the counting methods and the loops over stamps don't test for null.
struct StampsAlbumResponse : convertableObjects {
  // Builds a new list of base pointers on each call. Adding or removing entries changes only that
  // list, while a change to a collection reaches the album itself. Keep the result if it is needed
  // more than once.
  StampsCollections Regular() const { return {collections.begin(), collections.end()}; }
  StampsCollections Glossy() const { return {stickyCollections.begin(), stickyCollections.end()}; }
  // Covers both kinds of collections, their stamps and allActiveNewGenieStamps. Entries of
  // envelopePackage are left alone and still need a test.
  void DropNullEntries();  // so that nobody has to look for them

  // Counts from ServerResponseDate, or from the local clock if that is absent. As the response
  // date stands still, the result does not shrink while the same answer is kept.
  std::chrono::milliseconds TimeUntilClaw() const;  // by the server's clock, as it answered
  // Needs the machine to be enabled and at most three seconds to be left, so 3000 ms is enough and
  // 3001 ms is not.
  bool CanUseClaw() const;

  int albumId = 0;
  bool isAlbumRankingAvailable = false;
  DateTime endData;
  bool enable = false;
  float worthUSD = 0;
  std::int64_t totalWin = 0;  // -1: see the text
  std::string totalWinStr;
  std::string logo, bgImg, reversedBgImg, wrapperImg, coverImg, reversedCoverImg, title, name;
  std::vector<std::string> infoSliders;
  // Holds the derived type, which is why Regular() has to convert it to a list of base pointers.
  std::vector<Shared<StampsCollection>> collections;
  bool completed = false, collected = false;
  int tickets = 0;
  std::vector<Shared<EnvelopePackage>> envelopePackage;
  // A single pointer that DropNullEntries does not deal with: null has to be expected here.
  Shared<GenieStampData> activeGenieStamp;
  std::vector<Shared<GenieStampData>> allActiveNewGenieStamps;
  // A stored number; DropNullEntries does not adjust it when it removes genies from the list.
  int activeGenieStampsCount = 0;
  bool isClawMachineEnabled = false;
  DateTime nextClawUseDate;
  int albumRoundCounter = 0;  // above 0: a golden round
  std::vector<AlbumExtraRounds> extraRounds;
  Shared<GuaranteedCollectionSaleData> guaranteedCollectionSaleData;
  std::vector<Shared<StampsGlossyCollection>> stickyCollections;
  std::string boosterEndDate;

  BOOST_DESCRIBE_CLASS(StampsAlbumResponse, (convertableObjects),
                       (albumId, isAlbumRankingAvailable, endData, enable, worthUSD, totalWin, totalWinStr, logo, bgImg,
                        reversedBgImg, wrapperImg, coverImg, reversedCoverImg, title, name, infoSliders, collections,
                        completed, collected, tickets, envelopePackage, activeGenieStamp, allActiveNewGenieStamps,
                        activeGenieStampsCount, isClawMachineEnabled, nextClawUseDate, albumRoundCounter, extraRounds,
                        guaranteedCollectionSaleData, stickyCollections, boosterEndDate),
                       (), ())
};

// Several envelopes in one answer, with the glossy collections that were completed in a list of
// their own, also as envelopes.
struct MultipleStampsEnvelope : convertableObjects {
  std::vector<Shared<StampsEnvelope>> envelops;
  std::string albumEnvelopeEmitType;  // for those that name no source of their own
  std::vector<Shared<StampsEnvelope>> completedStickyCollections;
  BOOST_DESCRIBE_CLASS(MultipleStampsEnvelope, (convertableObjects),
                       (envelops, albumEnvelopeEmitType, completedStickyCollections), (), ())
};

// Carries a whole album besides the result. That album is a separate object, so it needs its own
// null test and its own DropNullEntries before it is shown.
struct GenieStampUsedResponse : convertableObjects {
  bool isSuccess = false;
  Shared<StampsAlbumResponse> album;
  int stampId = 0;
  std::vector<int> newCompletedCollectionsIds;
  bool albumCompletedNow = false;
  BOOST_DESCRIBE_CLASS(GenieStampUsedResponse, (convertableObjects),
                       (isSuccess, album, stampId, newCompletedCollectionsIds, albumCompletedNow), (), ())
};

// Despite its name, the request that scores a collection.
struct CompleteAlbumCollectionResponse : convertableObjects {
  // The default argument allows creation without an id, and explicit keeps a plain int from
  // turning into a request unnoticed.
  explicit CompleteAlbumCollectionResponse(int collectionId = 0) : collectionId(collectionId) {}
  int collectionId;
  BOOST_DESCRIBE_CLASS(CompleteAlbumCollectionResponse, (convertableObjects), (collectionId), (), ())
};

// The outcome of moving on to the next round; the flag tells whether it took place.
struct AdvanceAlbumToNextRoundInfo {
  bool isAdvancedAlbumToNextRound = false;
  // Still raw JSON, so it has to be converted to an AddedBadge before User::AddBadge can take it.
  Json addedBadge;
  int albumRoundCounter = 0;
  // Can be handed to User::updateGuaranteedStamps as it is, since a null keeps the present sales
  // there.
  Shared<GuaranteedStampsSales> guaranteedStampsSales;
  BOOST_DESCRIBE_CLASS(AdvanceAlbumToNextRoundInfo, (),
                       (isAdvancedAlbumToNextRound, addedBadge, albumRoundCounter, guaranteedStampsSales), (), ())
};

// ---- Of the conversions before the claw: the server still knows them ----

struct ConvertStampRequest : convertableObjects {
  // Takes the id of a kind of stamp, so the request names no single copy and no amount.
  explicit ConvertStampRequest(int stampId = 0) : stampId(stampId) {}
  int stampId;
  BOOST_DESCRIBE_CLASS(ConvertStampRequest, (convertableObjects), (stampId), (), ())
};

struct ConvertCollection : convertableObjects {
  // The same pattern for a whole collection: the id is all that is sent.
  explicit ConvertCollection(int collectionId = 0) : collectionId(collectionId) {}
  int collectionId;
  BOOST_DESCRIBE_CLASS(ConvertCollection, (convertableObjects), (collectionId), (), ())
};

struct redeemTicketsReqeust : convertableObjects {
  // The id is that of an envelope, not of a stamp or a collection.
  explicit redeemTicketsReqeust(int envelopeId = 0) : envelopeId(envelopeId) {}
  int envelopeId;
  BOOST_DESCRIBE_CLASS(redeemTicketsReqeust, (convertableObjects), (envelopeId), (), ())
};

// Brings the album anew; as a pointer it may be null, and its lists need DropNullEntries like
// those of any other album.
struct redeemTicketsResponse : convertableObjects {
  Shared<StampsAlbumResponse> stampsAlbum;
  BOOST_DESCRIBE_CLASS(redeemTicketsResponse, (convertableObjects), (stampsAlbum), (), ())
};

}  // namespace objectLogic

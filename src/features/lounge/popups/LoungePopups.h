// The lounge's smaller news: a room, all rooms or all challenges completed, a gift, a second round.
#pragma once

#include "engine/text/Text.h"
#include "features/lounge/popups/LoungeNewsPopup.h"
#include "sound/SoundControl.h"

// Pays the room's prize as it opens.
class CollectionCompletedPopup : public LoungeNewsPopup {
  bool Fill(const AnyData& data) override;
  std::string FailureText() const override {
    return "CollectionCompletedPopup: Error Converting CollectionRoomData, ex -> ";
  }
  bool IsRoundTwo() const override;
  void StopSound() override;
  void OnRemoved() override;

  Ref<Image> MainImage;
  // Description is read as a template and then overwritten. The object of PrizeText is also handed
  // to PayCoins, so it must be there before the payment.
  Ref<Text> Description, PrizeText;
  bool useCollectionName = true;  // else "2nd"
  SoundClipPtr collectionCompletedSound;
  BOOST_DESCRIBE_CLASS(CollectionCompletedPopup, (LoungeNewsPopup), (), (),
                       (MainImage, Description, PrizeText, useCollectionName, collectionCompletedSound))
};

// Needs no data, so Fill does not refuse any. IsRoundTwo is not overridden, hence the base passes
// false for RoundTwoObjects; what depends on the round belongs in UniqueRoundObjects.
class AllCollectionsCompletedPopup : public LoungeNewsPopup {
  bool Fill(const AnyData& data) override;
  std::string FailureText() const override {
    return "AllCollectionsCompletedPopup: Error showing AllCollectionsCompleted popup, ex -> ";
  }
  void OnRemoved() override;

  std::vector<Ref<Object>> UniqueRoundObjects;  // belong to one of the two rounds
  // With true, UniqueRoundObjects show only while round two is active; with false, only while it
  // is not.
  bool showInRoundTwo = false;
  SoundClipPtr allCollectionsCompletedSound;
  BOOST_DESCRIBE_CLASS(AllCollectionsCompletedPopup, (LoungeNewsPopup), (), (),
                       (UniqueRoundObjects, showInRoundTwo, allCollectionsCompletedSound))
};

// Only shows the gift: who asks for the pop-up sees to it that it is paid.
class CollectGiftsPopup : public LoungeNewsPopup {
  // Takes a Message or an AvailablePrizesData and returns false for anything else.
  bool Fill(const AnyData& data) override;
  std::string FailureText() const override { return "CollectGiftsPopup: Error Converting LoungePrize[], ex -> "; }
  bool IsRoundTwo() const override;
  void StopSound() override;

  Ref<Image> MainImage;
  // PrizeText is hidden for coins and names any other gift. CoinsAmountText serves both: coins
  // count up in it, other gifts set their amount at once.
  Ref<Text> PrizeText, CoinsAmountText;
  // The particles are on only for coins. The container is switched only for other gifts, by
  // whether they have an amount to show.
  Ref<Object> CoinsContainer, CoinsParticles;
  SoundClipPtr giftWonSound;
  BOOST_DESCRIBE_CLASS(CollectGiftsPopup, (LoungeNewsPopup), (), (),
                       (MainImage, PrizeText, CoinsAmountText, CoinsContainer, CoinsParticles, giftWonSound))
};

// Builds its list of prizes at run time, one cell for each prize that has a picture.
class AllChallengesCompletedPopup : public LoungeNewsPopup {
  bool Fill(const AnyData& data) override;
  std::string FailureText() const override {
    return "AllChallengesCompletedPopup: Error converting AllChallengesCompleted, ex -> ";
  }
  bool IsRoundTwo() const override;
  void StopSound() override;

  // The prefab must carry a PrizeCell, as each copy is asked for it at once; the copies go under
  // prizesParent in the order of prizesArray.
  Ref<Object> prizePrefab, prizesParent;
  // The first plays as music until StopSound, the second when the close button is pressed.
  SoundClipPtr _challengesCompletedSound, _claimPrizesSound;
  BOOST_DESCRIBE_CLASS(AllChallengesCompletedPopup, (LoungeNewsPopup), (), (),
                       (prizePrefab, prizesParent, _challengesCompletedSound, _claimPrizesSound))
};

// Its opening is what tells the listener that the second round of the challenges was seen; the
// data are not read.
class ChallengesRound2StartPopup : public LoungeNewsPopup {
  bool Fill(const AnyData& data) override;
  std::string FailureText() const override {
    return "ChallengesRound2StartPopup: Error opening ChallengesRound2StartPopup, ex -> ";
  }
  void StopSound() override;

  SoundClipPtr ChallengesRound2PopupSound, ExtraSoundEffectSound;
  BOOST_DESCRIBE_CLASS(ChallengesRound2StartPopup, (LoungeNewsPopup), (), (),
                       (ChallengesRound2PopupSound, ExtraSoundEffectSound))
};

// Reads no data. Its opening also requests updated collection data, as the completion of all rooms
// does.
class CollectionsRound2StartPopup : public LoungeNewsPopup {
  bool Fill(const AnyData& data) override;
  std::string FailureText() const override { return "Error: opening CollectionsRound2StartPopup ex: "; }
  void StopSound() override;

  SoundClipPtr CollectionsRound2PopupSound;
  BOOST_DESCRIBE_CLASS(CollectionsRound2StartPopup, (LoungeNewsPopup), (), (), (CollectionsRound2PopupSound))
};

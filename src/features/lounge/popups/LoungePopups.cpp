/*
 * Fills each news pop-up when the base class opens it, and ends its sound later. Fills that need
 * data of a certain type return false when the cast gives nothing, upon which the base destroys
 * the pop-up; the others ignore their argument. The lounge's listener answers which round is
 * active. Sounds begun in Fill are ended as ClosePopup calls StopSound, except in
 * AllCollectionsCompletedPopup, which waits for its removal.
 */
#include "features/lounge/popups/LoungePopups.h"

#include "core/NumberText.h"
#include "core/Replaced.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/infinite/InfiniteChallengesListener.h"
#include "features/lounge/LoungeDataManager.h"
#include "features/lounge/LoungeHelp.h"
#include "features/lounge/LoungeListener.h"
#include "player/prizes/IconsManager.h"
#include "player/prizes/PrizeCell.h"
#include "records/inbox/Message.h"
#include "records/prizes/AvailablePrizes.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "sound/VoraSoundManager.h"
#include "ui/PopupManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(CollectionCompletedPopup);
REGISTER_COMPONENT(AllCollectionsCompletedPopup);
REGISTER_COMPONENT(CollectGiftsPopup);
REGISTER_COMPONENT(AllChallengesCompletedPopup);
REGISTER_COMPONENT(ChallengesRound2StartPopup);
REGISTER_COMPONENT(CollectionsRound2StartPopup);

namespace {

LoungeListener& Lounge() {
  return *LoungeListener::Instance;
}

// An envelope's picture depends on its id and type id, so it comes from IconsManager; the other
// gift types share one lookup.
SpritePtr PictureOf(const Shared<objectLogic::Message>& prize) {
  if (prize->giftType != AvailablePrizes::ENVELOPE) return AvailablePrizesUtils::GetAvailablePrizeSprite(prize);
  return IconsManager::Instance->GetEnvelopeSprite(prize->envelopeId, prize->envelopeTypeId);
}

}  // namespace

// ---- A room

bool CollectionCompletedPopup::Fill(const AnyData& data) {
  auto room = data.As<LoungeDataManager::CollectionRoomData>();
  if (!room) return false;
  // Payment is asked for before the picture and texts are set, so an exception further down closes
  // the pop-up with that call already made.
  LoungeHelp::PayCoins(room->TotalWinPrize, PrizeText->GetObject(), room->PaidBy);
  MainImage->SetSprite(Lounge().GetCollectionRoomSprite(room->RoomIndex));
  // RoomIndex counts from 0 and ranks from 1: index 1 asks for the text of rank 2, with " Puzzle"
  // added in puzzle mode.
  std::string ordinal = Utils::GetRankText(room->RoomIndex + 1) + (LoungeHelp::IsPuzzleMode() ? " Puzzle" : "");
  // The text already in the pop-up is the template, so the placeholder has to stand in it for the
  // name to appear.
  Description->Set(
      Replaced(Description->Value(), "{collection_name}", useCollectionName ? room->CollectionName : ordinal));
  PrizeText->Set(ToText(room->TotalWinPrize, "N0") + " COINS WON!");
  PlayEffect(collectionCompletedSound);
  return true;
}

bool CollectionCompletedPopup::IsRoundTwo() const {
  return Lounge().IsRoundTwoActiveForItemsCollections();
}

void CollectionCompletedPopup::StopSound() {
  LoungeHelp::FadeEffect(collectionCompletedSound);
}

// The room's picture may have come from that package.
void CollectionCompletedPopup::OnRemoved() {
  if (!World::IsRunning() || !InfiniteChallengesListener::IsInfiChallengesActive()) return;
  // The bundle stays loaded while a pop-up of that name is still counted.
  if (PopupManager::CheckForPopupCountByName(InfiniteChallengesListener::PopupName) == 0)
    ReferencerProvider::ManagerAssetsBundle()->UnloadBundle("INFINITE_CHALLENGES");
}

// ---- All rooms

bool AllCollectionsCompletedPopup::Fill(const AnyData&) {
  // True when both sides agree: objects made for round two show while it is active, those made for
  // round one while it is not, and neither once the lounge is inactive.
  bool isOfThisRound = showInRoundTwo == Lounge().IsRoundTwoActiveForItemsCollections();
  LoungeHelp::ShowAll(UniqueRoundObjects, isOfThisRound && Lounge().isLoungeActive());
  PlayEffect(allCollectionsCompletedSound);
  Lounge().RequestUpdatedCollectionModelsDataFromServer();
  return true;
}

void AllCollectionsCompletedPopup::OnRemoved() {
  // Done here and not in StopSound, so the sound goes on through the end animation.
  LoungeHelp::FadeEffect(allCollectionsCompletedSound);
}

// ---- A gift

bool CollectGiftsPopup::Fill(const AnyData& data) {
  Shared<objectLogic::AvailablePrizesData> prize = data.As<objectLogic::AvailablePrizesData>();
  // A message is converted first, so the rest handles one type; data of neither type leave prize
  // null.
  if (auto message = data.As<objectLogic::Message>())
    prize = AvailablePrizesUtils::ConvertMessageToAvailablePrizesData(message);
  if (!prize) return false;

  bool isCoins = prize->giftType == AvailablePrizes::COINS;
  CoinsParticles->SetActive(isCoins);
  PrizeText->GetObject().SetActive(!isCoins);
  PrizeText->Set(prize->title.empty() ? AvailablePrizesUtils::GetPrizeName(prize->giftType) : prize->title);
  // For coins the number is animated, while MainImage and CoinsContainer stay as they were laid
  // out.
  if (isCoins) {
    Utils::TweenTextEffect(CoinsAmountText, prize->voraCoins, 2);
  } else {
    auto [amount, picture] = AvailablePrizesUtils::ConvertAvailablePrizeData(prize);
    // PrizeCell supplies the amount only if the conversion gave none; when both are empty, the
    // container is hidden.
    if (amount.empty()) amount = PrizeCell::AmountOf(prize);
    CoinsContainer->SetActive(!amount.empty());
    CoinsAmountText->Set(amount);
    if (picture) MainImage->SetSprite(picture);
  }
  PlayEffect(giftWonSound);
  return true;
}

bool CollectGiftsPopup::IsRoundTwo() const {
  return Lounge().IsRoundTwoForExtraChallenges();
}

void CollectGiftsPopup::StopSound() {
  LoungeHelp::FadeEffect(giftWonSound);
}

// ---- All challenges

bool AllChallengesCompletedPopup::Fill(const AnyData& data) {
  auto completed = data.As<objectLogic::AllChallengesCompleted>();
  if (!completed) return false;
  for (auto& prize : completed->prizesArray) {
    auto picture = PictureOf(prize);
    // One prize without a picture costs only its own cell; the rest are still shown.
    if (!picture) {
      log::Error("{0}: Couldn't get Sprite for prize type -> {1}", "AllChallengesCompletedPopup",
                 NameOf(prize->giftType));
      continue;
    }
    std::string amount = prize->clientInfo;
    // clientInfo goes first as the text, and the computed amount stands in when it is empty.
    if (amount.empty()) amount = PrizeCell::AmountOf(AvailablePrizesUtils::ConvertMessageToAvailablePrizesData(prize));
    Object::Copy(prizePrefab, prizesParent)
        ->Get<PrizeCell>()
        ->Show(AvailablePrizesUtils::TextAndSprite{amount, picture});
  }
  LoungeHelp::PlayMusic(_challengesCompletedSound, GetObject());
  // Adds the claim sound to the press; the base binds the closing itself after Fill has returned.
  CloseButton->OnPress.Add(this, [this] { PlayEffect(_claimPrizesSound); });
  return true;
}

bool AllChallengesCompletedPopup::IsRoundTwo() const {
  return InfiniteChallengesListener::IsInfiChallengesActive() &&
         LoungeListener::IsRoundTwoActiveForInfiniteChallenges();
}

void AllChallengesCompletedPopup::StopSound() {
  LoungeHelp::StopMusic(_challengesCompletedSound);
}

// ---- Second rounds

bool ChallengesRound2StartPopup::Fill(const AnyData&) {
  // Noted on opening, so it does not depend on how the pop-up is closed.
  Lounge().NoteChallengesSecondRoundSeen();
  PlayEffect(ChallengesRound2PopupSound);
  PlayEffect(ExtraSoundEffectSound);
  return true;
}

void ChallengesRound2StartPopup::StopSound() {
  // Only this sound is faded; ExtraSoundEffectSound is left alone.
  LoungeHelp::FadeEffect(ChallengesRound2PopupSound);
}

bool CollectionsRound2StartPopup::Fill(const AnyData&) {
  PlayEffect(CollectionsRound2PopupSound);
  Lounge().RequestUpdatedCollectionModelsDataFromServer();
  return true;
}

void CollectionsRound2StartPopup::StopSound() {
  LoungeHelp::FadeEffect(CollectionsRound2PopupSound);
}

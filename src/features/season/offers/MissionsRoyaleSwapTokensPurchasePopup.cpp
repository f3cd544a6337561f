/*
 * Fills the pop-up from the data it was opened with, starts the purchase and waits for the store's
 * event to finish. The press handler only starts the sale; OnBought concludes it. What links the
 * two ends is activityLogID, stored at opening and still empty at the end if no mission was given.
 */
#include "features/season/offers/MissionsRoyaleSwapTokensPurchasePopup.h"

#include "engine/content/Describe.h"
#include "features/season/missions/MissionsRoyaleMission.h"
#include "kit/Collect.h"
#include "selling/purchase/Buy.h"
#include "shell/startup/GameManager.h"

REGISTER_COMPONENT(MissionsRoyaleSwapTokensPurchasePopup);

void MissionsRoyaleSwapTokensPurchasePopup::initPopup(const AnyData& data) {
  if (auto given = data.As<Data>()) {
    ShowPriceOf(given->token, PriceText);
    PurchaseButton->OnPress.Add(this, &MissionsRoyaleSwapTokensPurchasePopup::OnPurchaseClicked);
    if (given->row) ShowMission(given->row);
  }
  GameManager::iAPManager->onBuySwapChallengesComplete.Add(this, &MissionsRoyaleSwapTokensPurchasePopup::OnBought);
  GetInChildren<Animator>()->SetTrigger(START);
  CloseButton->OnPress.Add(this, &MissionsRoyaleSwapTokensPurchasePopup::ClosePopup);
}

void MissionsRoyaleSwapTokensPurchasePopup::ShowMission(const Ref<MissionsRoyaleMission>& row) {
  // The id is kept instead of the row, so the report after the purchase does not depend on the row
  // still being there.
  activityLogID = row->GetActivityLogID();
  MissionContainer->DestroyChildren();  // what shows when there is no mission
  // Copied in after the container was emptied, or the copy would be destroyed with the rest.
  auto copy = Object::Copy(row, MissionContainer);
  copy->GetPlace().SetLocalPosition({});
  copy->BecomePicture();
}

void MissionsRoyaleSwapTokensPurchasePopup::OnPurchaseClicked() {
  Buy({.start = [](IAPManager& store) { return store.buySwapToken(); },
       .buttons = {PurchaseButton, CloseButton},
       .isSoldOnce = true});
}

void MissionsRoyaleSwapTokensPurchasePopup::OnBought() {
  if (!activityLogID.empty()) MissionsRoyaleListener::Instance->OnMissionReplaced(activityLogID);
  ClosePopup();
}

void MissionsRoyaleSwapTokensPurchasePopup::ClosePopup() {
  // Both buttons go dead before the outro starts, so a tap during the animation can neither buy
  // nor close again.
  SetButtonsInteractable({PurchaseButton, CloseButton}, false);
  DestroyAfterOutro(GetInChildren<Animator>(), "Popup_FromTop_Outro");
}

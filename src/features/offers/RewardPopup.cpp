/*
 * Opens a popup of granted prizes, either through the popup manager or as a copy inside a parent
 * page; both ways end in StartPopup with the same reward record. StartPopup makes the prize cells
 * and adds up the coins on the way. Either button then sends a request with the reward's key, and
 * its outcome leads to ClosePopup, which also withdraws the reward from the lists that could show
 * it again.
 */
#include "features/offers/RewardPopup.h"

#include "core/log.h"
#include "features/inbox/InboxCommands.h"
#include "network/httpAPICommand.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "player/prizes/PrizeCell.h"
#include "records/AssetBundleControllerType.h"
#include "records/prizes/AvailablePrizes.h"
#include "selling/sales/DynamicPopupManager.h"
#include "services/Pictures.h"
#include "ui/PopupManager.h"

namespace Features::RewardPopup {

REGISTER_COMPONENT(RewardPopup);

namespace {

constexpr const char* PopupName = "REWARD_POPUP";

// The news feed has a page for it, too.
void OfferNoMore(const std::string& key) {
  // Reward popups share one name, so the key decides which waiting ones go and leaves other
  // rewards in the queue.
  for (auto& waiting : PopupManager::GetAllPopupsByName(PopupName))
    if (waiting->prefabObject.As<RewardPopupObject>()->popupKey == key) PopupManager::RemoveFromQueues(waiting);
  DynamicPopupManager::ClearPopupFromListsByID(key);
}

}  // namespace

void OpenRewardPopupCommand::InternalExecute() {
  constexpr auto Package = AssetBundleControllerType::REWARD_POPUP;
  if (!_rewardPopupObjectData) return;
  LoadFailureTexts texts{
      Format("OpenRewardPopupCommand: Couldn't find prefab named '{0}' in asset bundle!", REWARD_PREFAB_NAME),
      "OpenRewardPopupCommand: Failed To Download Bundle"};
  // A page takes its copy as soon as the template is loaded and bypasses the popup request below.
  if (_parentObject)
    return LoadTemplateFromPackage(Package, REWARD_PREFAB_NAME, {this, &OpenRewardPopupCommand::PlaceOnPage}, _onError,
                                   texts);
  Open({.package = Package,
        .templateName = REWARD_PREFAB_NAME,
        .request = Popup::New()
                       ->WithName(PopupName)
                       ->WithData(_rewardPopupObjectData)
                       ->WithNotification(PopupShowNotification::All),
        .wait = _wait,
        .ifOpen = IfOpen::Again,
        .failureTexts = texts,
        .isOwed = _wait != Wait::AfterTap});
}

void OpenRewardPopupCommand::PlaceOnPage(Ref<Object> loaded) {
  // The page is tested again because it may have been destroyed while the template was loading.
  if (_parentObject) Object::Copy(loaded, _parentObject)->Get<RewardPopup>()->StartPopup(_rewardPopupObjectData);
}

void RewardPopup::StartPopup(const Shared<RewardPopupObject>& reward) {
  _reward = reward;
  if (!reward) {
    log::Error("RewardPopup The reward popup object is null.");
    // ClosePopup reads _reward, so a null reward has to take the shorter way out.
    return DestroyPopup();
  }
  if (reward->automaticAvailablePrizes.empty()) {
    log::Error("RewardPopup - No prices set for reward popup!");
    // The key is known here, so a reward without prizes is also taken out of the lists.
    return ClosePopup();
  }
  GetObject().name = reward->popupKey;
  _xButton->GetObject().SetActive(!IsNewsFeedPopup());
  CreatePriceObjects();
  _popupAnimator->SetTrigger(START);
  auto& design = reward->popupDesign;
  _subTitleText->Set(design && design->description ? design->description->text : "");
  if (design && design->image && !design->image->src.empty())
    Utils::DownloadImageFromUrl(design->image->src, _backgroundImage, {}, false);
}

void RewardPopup::CreatePriceObjects() {
  auto& prizes = _reward->automaticAvailablePrizes;
  // std::min keeps the span in range: two prizes give two cells, five give the first three.
  for (auto& prize : std::span(prizes).first(std::min(prizes.size(), Podiums))) {
    if (prize->giftType == AvailablePrizes::COINS || prize->giftType == AvailablePrizes::COINSMULTI) {
      // Coin prizes add up, so 100 and 50 give 150, while the balance text is that of the last
      // one.
      _coinsReward += prize->voraCoins;
      _voraCoinsStr = prize->voraCoinsStr;
    }
    Object::Copy(_prizeAvailablePodium, _contentParent)->Get<PrizeCell>()->Show(prize);
  }
}

void RewardPopup::OnCollect() {
  // The values are copied into the action, so paying does not read the popup's fields. Without a
  // coin prize the sum stays 0 and no balance command runs.
  Send(httpAPICommand::COLLECT_PRICE,
       [coins = _coinsReward, balance = _voraCoinsStr, from = _contentParent](Answer answer) {
         if (coins > 0)
           New<SetVoraCoinsCommand>()
               ->WithDeltaVoraCoins(coins)
               .WithVoraCoinsStr(balance)
               .Of(answer->answerOrder)
               .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(from))
               .Execute();
       });
}

void RewardPopup::OnSendToInbox() {
  Send(httpAPICommand::PRESS_X_BUTTON, [](auto) { NewInbox::CountMessages(); });
}

void RewardPopup::Send(const char* endpoint, Action<Answer> pay) {
  auto body = std::make_shared<RewardRequest>();
  body->popupKey = _reward->popupKey;
  // Both buttons are handed over whichever was pressed, and success and failure alike end in
  // ClosePopup.
  Collect<RewardResponse>({.endpoint = endpoint,
                           .body = body,
                           .buttons = {_collectButton, _xButton},
                           .untilPaid = true,
                           .isValid = &RewardResponse::isSuccess,
                           .pay = std::move(pay),
                           .onCollected = {this, [this](Answer) { ClosePopup(); }},
                           .onFailed = {this, &RewardPopup::ClosePopup},
                           .failureTexts = {.transport = "RewardPopup: Error closing reward popup | Error -> "}});
}

void RewardPopup::ClosePopup() {
  // Stops a second request while the closing animation plays.
  SetButtonsInteractable({_collectButton, _xButton}, false);
  DestroyAfterOutro(_popupAnimator, "Popup_ScaleUpWithRotation_Outro");
  OfferNoMore(_reward->popupKey);
  if (_reward->monitor) DynamicPopupManager::InvokeOnNewsFeedPopupPurposeEnded(_reward->monitor->id);
}

}  // namespace Features::RewardPopup

/*
 * Connects the offers to the places they are reached from: a side button, action types, kinds of
 * server pop-ups, hooks, lobby steps and delivered purchases. PlugOffers only registers handlers,
 * one group for each offer, and the work happens when they are called. A bought box takes a longer
 * way: TakeBoughtBox puts it in the user's list, and the lobby step looks for it there.
 */
#include "features/offers/DynamicVideoPopup.h"
#include "features/offers/RewardPopup.h"
#include "features/offers/endless/EndlessSaleService.h"
#include "features/offers/mystery_box/MystBox.h"
#include "features/offers/news_feed/NewsFeedListener.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "screens/ConnectionPopups.h"
#include "selling/purchase/IAPManager.h"
#include "selling/purchase/Neighbours.h"
#include "selling/sales/DynamicPopupManager.h"
#include "selling/sales/Neighbours.h"
#include "selling/sales/ServerPopups.h"
#include "services/GameUtils.h"
#include "shell/startup/Neighbours.h"

namespace {

void PlugEndlessSale() {
  using namespace Features::EndlessSale;
  // The side button and the action share this function, so both open the sale in the same way.
  auto open = [] { EndlessSaleService::Instance().ShowPopup(); };
  SideButtonsManager::SetButton(SideButtonType::EndlessSale, {.prefabPath = "EndlessSaleSideButton", .onClick = open});
  GameUtils::SetAction(BtnActionType::OPEN_ENDLESS_SALE, [open](auto*) { open(); });
  // A pop-up sent by the server brings its own summary and a way of waiting, while a tap calls
  // ShowPopup with neither.
  ServerPopups::SetKind<EndlessSalePopupObject>(PopupKind::endlessSale, [](auto summary) {
    EndlessSaleService::Instance().ShowPopup(summary, PopupOpener::Wait::Unseen);
  });
  neighbours::verifyEndlessSaleItem.Plug(
      [](Action<PaymentStatus> onEnd) { EndlessSaleService::Instance().VerifyEndlessSaleItem(onEnd); });
}

void PlugReward() {
  using namespace Features::RewardPopup;
  ServerPopups::SetKind<RewardPopupObject>(PopupKind::rewardPopup,
                                           [](auto reward) { New<OpenRewardPopupCommand>(reward)->Execute(); });
  GameUtils::SetAction(BtnActionType::OPEN_REWARD, [](auto*) {
    // Read at the tap and not when plugging, so that the last reward found by then counts. No
    // envelope, data of another type and an empty key all end in the refusal.
    auto envelope = DynamicPopupManager::lastFoundRewardPopupObjectData;
    auto reward = envelope ? envelope->As<RewardPopupObject>() : nullptr;
    if (!reward || reward->popupKey.empty()) return UIlogic::TellOfRefusal();  // it may be collected by now
    New<OpenRewardPopupCommand>(reward)->AfterTap().Execute();
  });
}

void PlugNewsFeed() {
  // A reference to Instance itself, so the handlers use the listener it holds when they are
  // called, not the one from the time of plugging.
  static auto& feed = Features::NewsFeed::NewsFeedListener::Instance;
  neighbours::tellNewsFeed.Plug([] { feed->OnInitDataIsReady(); });
  neighbours::addSaleToNewsFeed.Plug([](const SalePtr& sale) { feed->AddSaleToNewsFeed(sale); });
  neighbours::tellNewsFeedOfEndedSale.Plug([](const SalePtr& sale) { feed->OnPopupTimerEnded(sale); });
  ServerPopups::SetRawKind(PopupKind::newsFeed,
                           [](const Json&) { feed->OpenNewsFeedPopup(SHOW_POPUP_STATE::ADD_AND_SHOW); });
}

// The lobby opens a bought box when the screen that sold it has closed. A login may have told of the box before a late
// answer does.
void TakeBoughtBox(PURCHASE_STATE kind, const IAPManager::Answer& bought) {
  if (kind != PURCHASE_STATE::MYST_BOX) return;
  auto& boxes = GameState::user->mystBox;
  // Compared by id, since the login's record of the box is another object. Empty entries in the
  // list are passed over.
  if (std::ranges::any_of(boxes, [&](auto& box) { return box && box->id == bought->mystBox->id; })) return;
  bought->mystBox->isUnity = true;
  boxes.insert(boxes.begin(), bought->mystBox);
}

}  // namespace

void PlugOffers() {
  IAPManager::OnDelivered.Add(&TakeBoughtBox);
  PlugEndlessSale();
  PlugReward();
  PlugNewsFeed();
  ServerPopups::SetLobbyStep(LobbyStep::MystBox, &MystBoxParent::checkForMystBox);
  // The command checks the watch count itself, so this step may run again and again.
  ServerPopups::SetLobbyStep(LobbyStep::DynamicVideo, [] { New<OpenDynamicVideoPopupCommand>()->Execute(); });
}

/*
 * Opens the screens of the quest, each through a command that names a package, a template and a
 * request. The main screen and the market first fetch the state of the round and store it in
 * Quest(), and only then provide their data; the market goes on to fetch the offers for money. The
 * small pop-ups need no server answer and share one command, whose subclasses describe only what
 * differs. HandOver decides in each case which queue or parent screen takes the finished request.
 */
#include "features/quests/QuestPopupCommands.h"

#include "core/log.h"
#include "features/quests/QuestMarket.h"
#include "features/quests/QuestRequests.h"
#include "features/quests/QuestTools.h"
#include "records/AssetBundleControllerType.h"
#include "records/ShownScene.h"
#include "selling/purchase/FeatureStoreCommands.h"
#include "selling/purchase/IAPManager.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "shell/startup/GameManager.h"
#include "slots/engine/SlotPendingPopups.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

namespace Vora::Features::QuestChallenges {
namespace {

using Package = AssetBundleControllerType;
constexpr const char* MainScreenName = OpenQuestChallengesMainScreenCommand::PopupName;

// Serves the main screen and the small pop-ups; the market builds its request itself, without the
// notification setting.
PopupPtr Request(const char* name) {
  return Popup::New()->WithName(name)->WithNotification(PopupShowNotification::All);
}

// Finds the product by a walk through the store catalogue. Gives null when the manager or its
// store is not there yet, or when no entry has the id, so callers must expect null.
Shared<objectLogic::IAP> ProductOf(int storeItemId) {
  auto& store = GameManager::iAPManager;
  if (!store || !store->iAPstore) return {};
  for (auto& entry : store->iAPstore->buyStorePrize)
    if (entry && entry->id == storeItemId) return entry->IAP;
  return {};
}

}  // namespace

// Once both the quest and the trading time are over, this does nothing.
void OpenQuest() {
  if (!Quest().IsQuestTimeOver())
    New<OpenQuestChallengesMainScreenCommand>()->Execute();
  else if (!Quest().IsTradeTimeOver())
    New<OpenQuestChallengesMarketPopupCommand>()->Execute();
}

// ---- The main screen

void OpenQuestChallengesMainScreenCommand::InternalExecute() {
  // Only an opening that no tap asked for gives way to one already under way; a tap is not turned
  // down here.
  if (_wait != Wait::AfterTap && IsAlreadyExecuting(MainScreenName)) return;
  auto request = Passing(Request(MainScreenName)->WithBundleType(Package::QUEST_CHALLENGES));
  if (!OpenWhenProvided({Package::QUEST_CHALLENGES, "QuestChallengesMainScreen", request, _wait})) return;
  AskWith<HttpGetQuestChallengesLobbyDataCommand>({this, &OpenQuestChallengesMainScreenCommand::OnLobby});
  // The map itself does not need this package. It is requested ahead for the market, whose command
  // names it again when it opens.
  ReferencerProvider::ManagerAssetsBundle()->GetBundleByType(Package::QUEST_CHALLENGES_MARKET);
}

void OpenQuestChallengesMainScreenCommand::OnLobby(QuestChallengesService::LobbyAnswer answer) {
  // The state must be stored before Provide. The screen gets no data along with it, so it has
  // Quest() to read from.
  Quest().UpdateData(*answer);
  Provide({});
}

// Whom it was to greet in the lobby may have gone on to a machine.
void OpenQuestChallengesMainScreenCommand::HandOver(const PopupPtr& request) {
  // A tapped opening goes through in a machine too; the automatic one is dropped there, not
  // postponed.
  if (_wait == Wait::AfterTap || !ShownScene::IsSlot()) OpenPopupCommand::HandOver(request);
}

// ---- The market

void OpenQuestChallengesMarketPopupCommand::InternalExecute() {
  auto request = Popup::New()->WithName("QUEST_CHALLENGES_MARKET")->WithBundleType(Package::QUEST_CHALLENGES_MARKET);
  if (!OpenWhenProvided({Package::QUEST_CHALLENGES_MARKET, "QuestChallenges_MarketPopup", request, Wait::AfterTap}))
    return;
  New<HttpGetQuestChallengesLobbyDataCommand>()
      ->WithResponseHandler({this, &OpenQuestChallengesMarketPopupCommand::OnLobby})
      .WithErrorHandler({this, [this] { Fail(); }})
      .Execute();
}

void OpenQuestChallengesMarketPopupCommand::OnLobby(QuestChallengesService::LobbyAnswer answer) {
  // Comes first because StoreItemIds and, later, Store are read from the state that this updates.
  Quest().UpdateData(*answer);
  // With nothing on sale for money the second request is left out, and an empty answer keeps the
  // market opening with its trades.
  if (Quest().StoreItemIds.empty()) return OnBuyOffers(std::make_shared<FeatureStore::GetStoreResponse>());
  New<FeatureStore::HttpGetStoreCommand>()
      ->WithStores(Quest().StoreItemIds)
      .WithResponseHandler({this, &OpenQuestChallengesMarketPopupCommand::OnBuyOffers})
      .WithErrorHandler({this, [this] { Fail(); }})
      .Execute();
}

void OpenQuestChallengesMarketPopupCommand::OnBuyOffers(std::shared_ptr<FeatureStore::GetStoreResponse> answer) {
  QuestStoreData data{_tabType, WithPrizes(Quest().Store), WithPrizes(answer->storeItems)};
  // Walks the filtered list and not the answer. If the answer holds A, B and C and B has no
  // prizes, the offers are A and C, and the products must be those of A and C to match by index.
  for (auto& offer : data.BuyOffers) data.BuyOffersIAPs.push_back(ProductOf(offer->storeItemId));
  Provide(data);
}

void OpenQuestChallengesMarketPopupCommand::HandOver(const PopupPtr& request) {
  // Opened from the map, the market becomes its child and the map stays beneath it; from elsewhere
  // it goes through the ordinary queue.
  if (PopupManager::IsPopupDisplaying(MainScreenName))
    PopupManager::showChildPopup(request);
  else
    PopupManager::AddAndShowPopup(request);
}

// ---- The small pop-ups

void OpenQuestPopupCommand::InternalExecute() {
  Kind kind = Describe();
  // Checks only that there is data. Whether it is of the right type shows in the pop-up, where
  // data.As gives null for a wrong one.
  if (kind.needsData && !_popupData) return log::Error(CommandName() + " Missing popupData!");
  bool isOfSpin = kind.queue == Queue::AfterSpin || kind.queue == Queue::AfterFeatures;
  bool isOneOfMany = kind.needsData && isOfSpin;  // a spin may complete several missions
  // Two missions completed by one spin share a name, so the second must not be refused as a
  // repetition. The other small pop-ups are refused while one of the same name is under way.
  if (!isOneOfMany && IsAlreadyExecuting(kind.name)) return;
  auto package = kind.package == Package::NONE ? Package::QUEST_CHALLENGES : kind.package;
  auto request = Request(kind.name)->WithData(_popupData);
  if (!isOneOfMany) request->WithBundleType(package);  // it may wait behind the map, which takes the package along
  // The owed ones are those of AfterSpin and Main; AfterFeatures is not among them although it
  // also follows a spin. A new queue has to be considered here, in isOfSpin and in HandOver.
  Open({.package = package,
        .templateName = kind.asset,
        .request = request,
        .wait = Wait::Shown,
        .ifOpen = isOneOfMany ? IfOpen::Again : IfOpen::Refuse,
        .isOwed = kind.queue == Queue::AfterSpin || kind.queue == Queue::Main});  // they are told once
}

void OpenQuestPopupCommand::HandOver(const PopupPtr& request) {
  // Describe is asked again here, so the queue fits the scene at this moment. The event's end,
  // requested in a machine but handed over in the lobby, goes to Main and not to the queue of a
  // machine that has been left.
  switch (Describe().queue) {
    case Queue::AfterSpin:
      return SlotPendingPopups::Instance().AddPopup(request);
    case Queue::AfterFeatures:
      return SlotPendingPopups::Instance().AddLastPopup(request);
    case Queue::Child:
      return void(PopupManager::showChildPopup(request));
    case Queue::Main:
      return PopupManager::AddAndShowPopup(request);
    case Queue::AtOnce:
      return PopupManager::OpenPopup(request);
  }
}

OpenQuestPopupCommand::Kind OpenQuestChallengesEventEndedPopupCommand::Describe() const {
  // In a machine the news waits for the spin; elsewhere it takes the ordinary queue.
  return {"QuestChallenges_EventEndedPopup", "QUEST_CHALLENGES_EVENT_ENDED",
          ShownScene::IsSlot() ? Queue::AfterSpin : Queue::Main};
}

OpenQuestPopupCommand::Kind OpenQuestChallengesExchangeConfirmPopupCommand::Describe() const {
  // Lies in the market's package, since it is the market that asks for the confirmation, and is
  // opened directly without queueing.
  return {"QuestChallenges_ExchangeConfirmationPopup", "QUEST_CHALLENGES_MARKET_EXCHANGE_CONFIRMATION", Queue::AtOnce,
          true, Package::QUEST_CHALLENGES_MARKET};
}

}  // namespace Vora::Features::QuestChallenges

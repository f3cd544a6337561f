/*
 * Opens the coin store popup, fetches its packages, starts purchases and keeps the bonus card
 * current. Packages come from the server and get the platform's product records before the caller
 * sees them. Bonus card requests share one queue: the front one is on the wire, and its answer
 * decides when the next one leaves. A good card also updates StoreBonusService and sets the timer
 * for the following fetch before the caller is told.
 */
#include "features/store/CoinStoreService.h"

#include "core/OfLogin.h"
#include "core/TimeLeft.h"
#include "core/log.h"
#include "features/store/StoreCommands.h"
#include "kit/AskUntilAnswered.h"
#include "kit/OpenPopupCommand.h"
#include "network/httpAPICommand.h"
#include "player/analytics/ClientEventManager.h"
#include "player/balance/Neighbours.h"
#include "player/balance/PrizeMessageService.h"
#include "player/balance/StoreBonusService.h"
#include "records/AssetBundleControllerType.h"
#include "records/User.h"
#include "selling/purchase/Buy.h"
#include "selling/purchase/PurchasePopup.h"
#include "selling/sales/DynamicPopupTriggers.h"
#include "selling/sales/ServerPopups.h"
#include "shell/startup/GameManager.h"
#include "ui/Utils.h"

using objectLogic::CoinsPackage;
using objectLogic::EnvelopePriceList;

namespace {

// Replaces the server's product record with the platform's. A package without a product, or with
// one that the platform does not know, keeps what the server sent.
void TakePlatformPrice(CoinsPackage& package) {
  if (!package.IAP) return;
  auto product = GameManager::iAPManager->GetIAP(package.IAP->ProductID);
  if (!product)
    return log::Error("CoinStoreService - Could not find IAP data for product id = " + package.IAP->ProductID);
  // The fallback prices are read from the server's record, so these lines must come before
  // package.IAP is overwritten. A platform price of 0 with a server price of 4.99 ends as 4.99.
  if (product->priceUSD <= 0) product->priceUSD = package.IAP->priceUSD;
  if (product->priceAtCurrency <= 0) product->priceAtCurrency = package.priceAtCurrency;
  package.IAP = product;
}

// Its top bar has shown a full punch card, which the server may have refused to pay before.
void BringWhatWaits() {
  DynamicPopupTriggers::CheckForPendingEnvelope();
  PurchasePopup::WhenGone([] { ServerPopups::RunLobbyStep(LobbyStep::PunchCard); });
}

}  // namespace

// Each pointer is tested before the next is followed, so without a user or a switch record the
// answer is false and the other store opens.
bool CoinStoreService::IsModular() {
  return GameState::user && GameState::user->enableBySwitch && GameState::user->enableBySwitch->modularCoinStore;
}

void CoinStoreService::OpenStore(OfferType offerType) {
  Utils::PlaySound("bling", "Sounds/bling");
  ClientEventManager::SendEvent(ClientEvents::OPEN_STORE, AnalyticType::Attribution | AnalyticType::AnalyticsService);
  // The bundle and the prefab name below follow the same switch and have to stay a pair, as the
  // prefab is looked up in that bundle.
  auto package = IsModular() ? AssetBundleControllerType::MODULAR_COIN_STORE : AssetBundleControllerType::NEW_STORE;
  std::string templateName = IsModular() ? "CoinStore_Modular" : "CoinsStoreController";
  auto failure =
      Format("CoinStoreService Could not load coin store prefab ({0}) from bundle {1}!", templateName, NameOf(package));
  auto request =
      Popup::New()->WithName("OPEN_STORE")->WithData(offerType)->WithNotification(PopupShowNotification::All);
  // The request keeps this callback, so holding the request strongly here would make a cycle that
  // never frees it.
  request->WithPopupDestroyed([seen = std::weak_ptr(request)] {
    if (!seen.expired()) BringWhatWaits();  // else it has never come up
  });
  OpenPopupFromPackage({.package = package,
                        .templateName = templateName,
                        .request = request,
                        .wait = PopupOpener::Wait::AfterTap,
                        .failureTexts = {.missing = failure}});
}

void CoinStoreService::GetIAPStoreData(Action<Packages> onResponse, Action<> onError) {
  // The platform's prices are merged in before the caller is answered. Without a purchase manager
  // there is nothing to merge from, and that counts as an error even though the server has
  // answered.
  auto merge = [onResponse, onError](Packages packages) {
    if (!GameManager::iAPManager) return onError();
    // The list may hold null entries. They are skipped here and stay in the list that the caller
    // gets.
    for (auto& package : packages->coinsPackage)
      if (package) TakePlatformPrice(*package);
    onResponse(packages);
  };
  New<RequestIAPStoreCommand>()->WithResponseHandler(merge).WithErrorHandler(onError).Execute();
}

void CoinStoreService::BuyPackage(const Shared<objectLogic::GeneralItem>& package, Action<> onFailed,
                                  Action<> onBought) {
  // The run-time type of the package picks the purchase call. A package of neither type is logged
  // and gives false, so no purchase is begun for it.
  auto start = [&](IAPManager& store) {
    if (auto coins = std::dynamic_pointer_cast<CoinsPackage>(package.Pointer())) return store.buyStoreCoins(coins);
    if (auto envelopes = std::dynamic_pointer_cast<EnvelopePriceList>(package.Pointer()))
      return store.buyEnvelopePackage(envelopes);
    log::Error("CoinStoreService unknown package type " + package->type);
    return false;
  };
  Buy({.start = start, .onBought = [onBought](auto&) { onBought(); }, .onFailed = onFailed});
}

// ---- The bonus card

void CoinStoreService::GetStoreScratchCardBonus(Action<BonusCard> onAnswer, int tileIndex, Ref<Object> tile) {
  _cardRequests.push_back(std::make_shared<CardRequest>(CardRequest{std::move(onAnswer), tileIndex, tile}));
  // Only a request that finds the queue empty is sent at once. A second one makes the size 2 and
  // waits until the first has been answered.
  if (_cardRequests.size() == 1) SendCardRequest();
}

void CoinStoreService::FetchBonusCard(Action<BonusCard> onCard) {
  AskUntilAnswered([onCard](Action<> onFailed) {
    // A null card is the sign of failure, and passing it to onFailed leads to another try. Each
    // try joins the end of the queue as a new request.
    Instance().GetStoreScratchCardBonus([=](const BonusCard& card) { card ? onCard(card) : onFailed(); });
  });
}

// Sends the front request without removing it, so the queue is not empty while an answer is
// awaited. The queue must not be empty here.
void CoinStoreService::SendCardRequest() {
  auto asked = _cardRequests.front();
  // Tiles count from 0, so index 0 scratches and sends a body, while NoTile (-1) only fetches the
  // card and sends none.
  bool scratches = asked->tileIndex >= 0;
  std::string endpoint = scratches ? httpAPICommand::USE_STORE_SCRATCH_BONUS : httpAPICommand::GET_STORE_SCRATCH_BONUS;
  auto body = scratches ? std::make_shared<objectLogic::UseScratchCardBonusObject>(asked->tileIndex) : nullptr;
  auto take = [this, asked, endpoint](BonusCard card, std::shared_ptr<objectLogic::HttpAPIError> error) {
    // Requests are compared by pointer. An answer whose request is no longer at the front is
    // dropped, or it would remove another one's place in the queue.
    if (_cardRequests.empty() || _cardRequests.front() != asked) return;
    if (!IsGoodAnswer(endpoint, card.get(), error.get())) card = nullptr;
    // The pop and the next send stand outside the guard. If a throwing handler could skip them,
    // later requests would wait forever.
    Guard("taking the store's bonus card", [&] { TakeCard(card); });
    // The pop has to follow TakeCard, which reads the front. It also keeps order when the handler
    // asks again: that request makes the size 2, so it is not sent at once but by the next line.
    _cardRequests.pop_front();
    if (!_cardRequests.empty()) SendCardRequest();
  };
  auto request =
      HttpProvider::PostData<objectLogic::StoreScratchCardResponse>(endpoint, body, http::requestType::Cached, true);
  bool isAsWanted = scratches && asked->onAnswer;  // the rest belongs to the store and the top bar, or is a last word
  // Only a scratch with a listener may bring up the network popup. The others fail without
  // disturbing the player.
  if (!isAsWanted) request->disableNetworkPopup();
  request->onResult(take)->Send();
}

// Applies the answer to the front request. After a failure the asker gets null, while the bonus
// state and the running timer stay as they were.
void CoinStoreService::TakeCard(BonusCard card) {
  auto asked = _cardRequests.front();
  if (!card) return asked->onAnswer(nullptr);
  for (auto& message : card->readMessagesResult)
    PrizeMessageService::Instance().HandleExternalMessage(message, asked->tile);
  // The top bar asks before the platform's store has started, and needs no price.
  if (card->nextPrice && GameManager::iAPManager && GameManager::iAPManager->HasProducts()) {
    // A product that the platform does not know leaves the card's price text as it came.
    if (auto product = GameManager::iAPManager->GetIAP(card->nextPrice->IAPProductID))
      card->nextPrice->localizedPriceString = product->localizedPriceString;
  }
  StoreBonusService::Instance().SetBonusStore(card->numberOfAvailableScratches > 0);
  // The earlier timer goes first, so that several cards in a row lead to one later fetch and not
  // to one for each.
  _nextCard.Kill();
  _nextCard = OnDate(TimeToAsk(card->restartDate), nullptr,  // it brings a free scratch, of which the top bar tells
                     {PresentLogin::Get(), [] { neighbours::askForStoreScratchBonus(); }});
  asked->onAnswer(card);
}

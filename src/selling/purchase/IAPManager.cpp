/*
 * Registers the app design's products with the platform's store, writes its prices into the
 * catalogue and begins purchases from there. InitStoreHttp makes a new manager at each login;
 * SetProducts collects the ids, StartPlatform registers them, and then OnInitialized fills in the
 * prices or OnInitializeFailed plans another try. The buy methods find or build an item, and go
 * through Begin, which sets productID before verifyPurchase. They return false when nothing was
 * begun.
 */
#include "selling/purchase/IAPManager.h"

#include "core/log.h"
#include "engine/platform/Preferences.h"
#include "records/User.h"
#include "records/design/AppDesign.h"
#include "records/sales/SalePrice.h"
#include "records/slots/FortuneWheelRecords.h"
#include "records/store/PiggyBank.h"
#include "selling/purchase/KeptReceipts.h"
#include "selling/purchase/PurchasePopup.h"
#include "shell/devtools/DebugOptionsPage.h"
#include "shell/startup/GameManager.h"
#include "shell/startup/Neighbours.h"
#include "slots/engine/Slot.h"

using namespace objectLogic;

namespace {

constexpr const char* BILLING_BLOCKED_EDITOR_KEY = "BillingBlockedEditor";

bool IsBillingBlocked() {
  return DebugOptionsPage::BillingBlockedEditor || Preferences::Has(BILLING_BLOCKED_EDITOR_KEY);
}

bool IsAvailable(const Shared<IAP>& product) {
  return product && product->Available;
}

// Null entries are skipped, so a test may use its entry without a check. The earliest of several
// matches wins, and no match gives null.
template <class Entry, class Test>
Shared<Entry> First(const std::vector<Shared<Entry>>& entries, Test fits) {
  auto found = std::ranges::find_if(entries, [&](auto& entry) { return entry && fits(*entry); });
  return found == entries.end() ? nullptr : *found;
}

template <class Entry>
Shared<Entry> WithId(const std::vector<Shared<Entry>>& entries, int id) {
  return First(entries, [id](auto& entry) { return entry.id == id; });
}

// Outside a machine the id is cleared and not just left alone: catalogue entries are used for one
// purchase after another, and would otherwise still name the machine of the last one.
void NameMachine(ItemOfMachines& item) {
  bool isInMachine = ::Slot::instance && ::Slot::instance->gameId > 0;
  item.slotsID = isInMachine ? std::optional(::Slot::instance->gameId) : std::nullopt;
}

}  // namespace

// ---- The platform's store

// What the manager of the last login had begun ends here. If it was paid, the new one restores it.
void IAPManager::InitStoreHttp(const Shared<IAPstore>& catalogue) {
  auto manager = std::make_shared<IAPManager>();
  if (auto before = GameManager::iAPManager) {
    manager->_products = before->_products;  // a sale may come before the store has started anew
    // The pop-up goes only if the old manager had a running purchase or a receipt on its way.
    // Without either it stays.
    if (auto popup = PurchasePopup::OnScreen(); popup && before->IsBusy()) popup->DestroyPopup();
    before->EndAttempt();
  }
  // A missing catalogue becomes an empty one, because the methods below use iAPstore without
  // testing it for null.
  manager->iAPstore = catalogue ? catalogue : Shared<IAPstore>::New();
  GameManager::iAPManager = manager;
  if (GameState::user) KeptReceipts::BeginLogin(GameState::user->guid);
  manager->HandOffNextReceipt();  // these need no platform
  // Without the design there are no ids to register yet, so the manager only subscribes, and
  // SetProducts runs once one of the two events comes.
  if (!GameState::AppDesign || !GameState::AppDesign->managerIAP) return manager->GetIAPManagers();
  manager->SetProducts();
  log::logMsg(LogLevel::Log, "IAPManager - The products were updated by the IAPManager.");
}

void IAPManager::GetIAPManagers() {
  GameState::OnReceivedManagers.AddOnly(this, &IAPManager::SetProducts);
  neighbours::onManagersCameLate.AddOnly(this, &IAPManager::SetProducts);
}

void IAPManager::SetProducts() {
  auto& design = GameState::AppDesign;
  // While the design is still missing the subscriptions stay, so that a later event can try again.
  // They are dropped only once it is there.
  if (!design || !design->managerIAP) return;
  GameState::OnReceivedManagers.RemoveAllOf(this);
  neighbours::onManagersCameLate.RemoveAllOf(this);
  std::string blocked = Preferences::GetText("ProductToBlock");
  for (auto& product : design->managerIAP->IAPlist) {
    // An id that is already in _wanted is passed over, so a product listed twice is registered
    // once, with the store ids of its first entry.
    if (!product || product->ProductID == blocked || std::ranges::count(_wanted, product->ProductID, &StoreProduct::id))
      continue;
    _wanted.push_back({.id = product->ProductID,
                       .storeIds = {{"GooglePlay", product->androidID}, {"MacAppStore", product->appleID}}});
  }
  if (IsBillingBlocked()) {
    After(3, nullptr, {this, [this] {
                         if (!IsBillingBlocked()) return;
                         log::Error("IAPManager: Billing is blocked by the developer option");
                         OnInitializeFailed("PurchasingUnavailable");
                       }});
  }
  StartPlatform();
}

// Runs at first and again for each retry. The listeners are set before Start, so that a payment
// reported while the store is starting finds them.
void IAPManager::StartPlatform() {
  auto& platform = StoreService::Get();
  platform.OnPaid.AddOnly(this, &IAPManager::ProcessPurchase);
  platform.OnWaiting.AddOnly(this, &IAPManager::OnPurchaseWaits);
  platform.OnFailed.AddOnly(this, &IAPManager::OnPurchaseFailed);
  platform.Start(_wanted, {this, [this](bool isReady, const std::string& reason) {
                             isReady ? OnInitialized() : OnInitializeFailed(reason);
                           }});
}

void IAPManager::OnInitialized() {
  _hasStarted = true;
  // This replaces what InitStoreHttp had carried over from the last manager. It comes before the
  // two fill methods, which look their prices up in it, and OnPricesKnown comes last, so that its
  // listeners find the catalogue filled.
  _products = StoreService::Get().Products();
  fillSetStorePriceWithData();
  fillOtherPriceWithData();
  isStoreReady = true;
  isStoreInitFailed = false;
  log::logMsg(LogLevel::Log, "IAPManager: Store initialized!");
  OnPricesKnown();
}

void IAPManager::OnInitializeFailed(const std::string& reason) {
  log::Error("IAPManager: Failed to initialize the store: " + reason);
  isStoreInitFailed = true;
  // A retry that is still pending is dropped, so that two failures in a row don't leave two timers
  // running.
  _retry.Kill();
  constexpr double NextFrame = 0.001;
  // The wait grows with each try: with retryAttempts at 0 it is 0 * 10 + 0.001, then 10.001, then
  // 20.001. The count is static, so the managers of later logins share it.
  _retry = After(
      retryAttempts * STORE_RETRY_TIMEOUT + NextFrame, nullptr,
      {this, [this] {
         // The store may have started while this was waiting, and then there is nothing to try
         // again.
         if (_hasStarted) return;
         log::logMsg(LogLevel::Log,
                     fmt::format("IAPManager: Retrying initializing Store (Attempts Count = {0})...", ++retryAttempts));
         StartPlatform();
       }});
}

// ---- Prices

const StoreProduct* IAPManager::FindProduct(const std::string& productId) const {
  // The pointer leads into _products and is good only until that list is replaced. An empty id
  // finds nothing, and a product that the platform marks as unavailable counts as unknown.
  auto found = std::ranges::find(_products, productId, &StoreProduct::id);
  return productId.empty() || found == _products.end() || !found->isAvailable ? nullptr : &*found;
}

// Without a match the record stays as it was: Available is only ever set to true here, so callers
// can read it afterwards to learn whether a price was found. A price that can't be parsed becomes
// 0, yet the product still counts as available.
void IAPManager::FillPrice(const Shared<IAP>& product) const {
  auto* known = product ? FindProduct(product->ProductID) : nullptr;
  if (!known) return;
  product->Available = true;
  product->localizedPriceString = known->priceText;
  product->currency = known->currency;
  product->priceAtCurrency = Decimal::Parse(known->price).value_or(0);
}

void IAPManager::fillSetStorePriceWithData() {
  // With no products at all, the packages that have an id but no price yet would all be erased
  // below as unknown.
  if (_products.empty()) return;
  std::erase_if(iAPstore->coinsPackage, [this](const Shared<CoinsPackage>& package) {
    // There is no id to look up here, so the package is kept and not taken for one that the
    // platform lacks.
    if (!package || !package->IAP || package->IAP->ProductID.empty()) return false;
    FillPrice(package->IAP);
    package->VIPpoints = package->priceAtCurrency;
    if (package->IAP->Available) return false;
    log::Error("IAPManager: No product of the platform matches the package " + package->IAP->ProductID);
    return true;
  });
}

// Unlike the coin packages, entries without a match stay in their lists. Whoever needs a priced
// one has to test Available. FillPrice accepts null, so the single products need no check of their
// own.
void IAPManager::fillOtherPriceWithData() {
  auto fillAll = [this](const auto& entries) {
    for (auto& entry : entries)
      if (entry) FillPrice(entry->IAP);
  };
  fillAll(iAPstore->wheelOfFortune);
  fillAll(iAPstore->buyStorePrize);
  fillAll(iAPstore->endlessSales);
  fillAll(iAPstore->scratchCardRedesign);
  fillAll(iAPstore->mystBoxPrice);
  fillAll(iAPstore->envelopePriceList);
  if (iAPstore->seasonPrice) fillAll(iAPstore->seasonPrice->voraPass);
  FillPrice(GetSwapToken());
  FillPrice(iAPstore->deilyFortuneWheelPreumium);
  FillPrice(iAPstore->scratchCardPrice);
  FillPrice(iAPstore->scratchCardCrossSalePrice);
  if (GameState::user && GameState::user->piggyBank) FillPrice(GameState::user->piggyBank->IAP);
}

void IAPManager::ReportSaleWithoutPrice(const std::string& key, const std::exception& error) {
  log::Error("Could not setPopupPrice id {1} price. Error msg : {0}", error.what(), key);
}

// ---- The catalogue

Shared<IAP> IAPManager::GetIAP(const std::string& productId) const {
  if (_products.empty()) log::Error("IAPManager - IAP controller is null or no products in list");
  auto product = Shared<IAP>::New();
  product->ProductID = product->IAPProductID = productId;
  // The record is new, so Available tells whether the platform knew the id. If it didn't, the
  // caller gets null and not a record without a price.
  FillPrice(product);
  return product->Available ? product : nullptr;
}

Shared<IAP> IAPManager::GetProductIAP(int storePrizeId, const std::string& endlessSaleName) const {
  // An empty name matches nothing; otherwise a call without a name could pick an endless sale that
  // has none.
  auto isNamed = [&](auto& entry) { return !endlessSaleName.empty() && entry.storeItemName == endlessSaleName; };
  auto entry =
      storePrizeId != -1 ? WithId(iAPstore->buyStorePrize, storePrizeId) : First(iAPstore->endlessSales, isNamed);
  return entry ? entry->IAP : nullptr;
}

Shared<VoraPass> IAPManager::GetVoraPassGroup(int index) const {
  // The index counts from 0 and the ids of the groups from 1, so index 0 looks for id 1 and index
  // 4 for id 5.
  auto group = iAPstore->seasonPrice ? WithId(iAPstore->seasonPrice->voraPass, index + 1) : nullptr;
  if (!group) log::Error("IAPManager: Can't find voraPassGroup for index -> " + std::to_string(index));
  return group;
}

Shared<IAP> IAPManager::GetVoraPassIAP(int index) const {
  if (auto group = GetVoraPassGroup(index); group && group->IAP) return group->IAP;
  log::Error("IAPManager: Can't find voraPass IAP for index -> " + std::to_string(index));
  return {};
}

Shared<IAP> IAPManager::GetSwapToken() const {
  return iAPstore->seasonPrice ? iAPstore->seasonPrice->swapToken : nullptr;
}

bool IAPManager::isProductAvailable(PRODUCTS_TYPE type, int productId) const {
  switch (type) {
    case PRODUCTS_TYPE::WOF:
      // One wheel is not enough, and neither are two if one of them has no price: the whole set
      // has to be on sale.
      return iAPstore->wheelOfFortune.size() >= 2 && std::ranges::all_of(iAPstore->wheelOfFortune, [](auto& wheel) {
               return wheel && IsAvailable(wheel->IAP);
             });
    case PRODUCTS_TYPE::MysBox:
      return !iAPstore->mystBoxPrice.empty();
    case PRODUCTS_TYPE::ScratchCard:
      return IsAvailable(iAPstore->scratchCardPrice);
    case PRODUCTS_TYPE::PiggyDeal:
      return IsAvailable(iAPstore->piggyPrice);
    case PRODUCTS_TYPE::ScratchCardCrossSale:
      return IsAvailable(iAPstore->scratchCardCrossSalePrice);
    case PRODUCTS_TYPE::DeilyFortuneWheelPreumium:
      return IsAvailable(iAPstore->deilyFortuneWheelPreumium);
    case PRODUCTS_TYPE::ScratchCardRedesign:
      // Asks only whether the card is in the catalogue, not whether it has a price; -1 stands for
      // any card.
      return productId == -1 ? !iAPstore->scratchCardRedesign.empty()
                             : bool(WithId(iAPstore->scratchCardRedesign, productId));
    default:
      return false;
  }
}

// ---- Entry points

// An id that the catalogue lacks leaves no product, so that the purchase fails rather than buys the last one again.
void IAPManager::SetProductId(int storePrizeId, const std::string& productId) {
  // A store prize id goes before a productId given with it. With -1 and an empty productId the
  // product set earlier stays.
  if (storePrizeId != -1) {
    auto product = GetProductIAP(storePrizeId);
    productID = product ? product->ProductID : "";
  } else if (!productId.empty()) {
    productID = productId;
  }
}

bool IAPManager::Begin(const Shared<GeneralItem>& item, const Shared<IAP>& product) {
  productID = product ? product->ProductID : "";
  return verifyPurchase(item);
}

// A null product is refused before anything changes. The three kinds named below carry the
// product's record in the item as well, the others just what TakePriceOf takes from it.
bool IAPManager::BeginPlain(StoreType kind, const Shared<IAP>& product, int id) {
  if (!product) return false;
  auto item = Shared<GeneralItem>::New(kind);
  item->TakePriceOf(*product);
  item->id = id;
  if (kind == StoreType::voraPass || kind == StoreType::swapChallenges || kind == StoreType::scratchCardRedesign)
    item->IAP = product;
  return Begin(item, product);
}

void IAPManager::setProductPurchaseInProgress(std::string kind, Decimal price, std::string currency, std::int64_t coins,
                                              std::string coinsText) {
  // A second tap must not replace the details of a purchase that is still running or whose receipt
  // is on its way. For the same reason the buy methods call this before Begin: once an attempt
  // runs, the details would be dropped.
  if (IsBusy()) return;
  productInPurchaseProgress = Shared<UserFailedPurchase>::New();
  productInPurchaseProgress->type = std::move(kind);
  productInPurchaseProgress->price = price;
  productInPurchaseProgress->currency = std::move(currency);
  productInPurchaseProgress->voraCoins = coins;
  productInPurchaseProgress->voraCoinsStr = std::move(coinsText);
}

bool IAPManager::buyStoreCoins(const Shared<CoinsPackage>& package) {
  NameMachine(*package);
  setProductPurchaseInProgress("store", package->priceAtCurrency, package->currency, package->voraCoinsTotalCalculated);
  return Begin(package, package->IAP);
}

bool IAPManager::buyEnvelopePackage(const Shared<EnvelopePriceList>& package) {
  // The caller's package only says which id is wanted; what is bought is the catalogue's entry,
  // and that needs a price.
  auto entry = First(iAPstore->envelopePriceList, [&](auto& each) {
    return each.envelopePackgeId == package->envelopePackgeId && IsAvailable(each.IAP);
  });
  if (!entry) return false;
  NameMachine(*entry);
  // These are the details noted for the purchase in progress. They prefer the caller's own price,
  // while Begin below gets the entry's product in either case.
  auto& priced = package->IAP ? package->IAP : entry->IAP;
  setProductPurchaseInProgress(fmt::format("envelopes_package_{0}", package->envelopePackgeId), priced->priceAtCurrency,
                               priced->currency, package->voraCoins);
  return Begin(entry, entry->IAP);
}

bool IAPManager::buyCoinsMultiple(const Shared<coinsMultiplePrice>& row, const Shared<IAP>& product,
                                  const std::string& totalCoins) {
  row->voraCoinsStr = totalCoins;
  NameMachine(*row);
  // The total exists here only as text, so the number of coins is given as 0.
  setProductPurchaseInProgress("sale_popup", row->priceAtCurrency, row->currency, 0, totalCoins);
  // OnClickedBuy is raised only after the purchase has begun, so a refused one doesn't count as a
  // click.
  if (!Begin(row, product)) return false;
  OnClickedBuy();
  return true;
}

// The product and its currency come from the user's own bank, the price and the amount from the
// bank passed in. Without a product of the user's own nothing is begun.
bool IAPManager::buyPiggy(const Shared<PiggyBank>& bank) {
  auto& own = GameState::user->piggyBank;
  if (!own || !own->IAP) return false;
  auto item = Shared<piggyItem>::New();
  item->TakePriceOf(*own->IAP);
  item->IAP = own->IAP;
  item->store_object = bank;
  item->price = bank->price;
  item->amount = bank->amount;
  NameMachine(*item);
  setProductPurchaseInProgress("piggy", Decimal(bank->price), item->currency, bank->amount);
  return Begin(item, item->IAP);
}

bool IAPManager::buyWOF(const Shared<WOF>& wheel) {
  // Type and price are tested together, so an entry without a price doesn't hide a later one of
  // the same type.
  auto entry = First(iAPstore->wheelOfFortune,
                     [&](auto& each) { return each.WofType == wheel->wheelType && IsAvailable(each.IAP); });
  if (!entry) return false;
  entry->TakePriceOf(*entry->IAP);
  NameMachine(*entry);
  return Begin(entry, entry->IAP);
}

// Here the caller's box is the item that is sold. The catalogue's entry with the same id only
// lends it the price and the product.
bool IAPManager::buyMystBox(const Shared<MystBoxItem>& box) {
  auto entry = First(iAPstore->mystBoxPrice, [&](auto& each) { return each.id == box->id && IsAvailable(each.IAP); });
  if (!entry) return false;
  box->TakePriceOf(*entry->IAP);
  NameMachine(*box);
  return Begin(box, entry->IAP);
}

bool IAPManager::buyVoraPass(int groupIndex) {
  auto group = GetVoraPassGroup(groupIndex);
  // The item carries the group's id and not the index, so index 0 sells the group with id 1.
  return group && IsAvailable(group->IAP) && BeginPlain(StoreType::voraPass, group->IAP, group->id);
}

bool IAPManager::buySwapToken() {
  return IsAvailable(GetSwapToken()) && BeginPlain(StoreType::swapChallenges, GetSwapToken());
}

bool IAPManager::buyDailyFortuneWheelPremium() {
  return isProductAvailable(PRODUCTS_TYPE::DeilyFortuneWheelPreumium) &&
         BeginPlain(StoreType::buyMegaWheel, iAPstore->deilyFortuneWheelPreumium);
}

bool IAPManager::buyScrathCard() {
  // If the catalogue has no such card the product is null, and BeginPlain returns false.
  return BeginPlain(StoreType::buyScratchCard, iAPstore->scratchCardPrice);
}

bool IAPManager::buyScrathCardCrossSale() {
  return BeginPlain(StoreType::scratchCardCrossSale, iAPstore->scratchCardCrossSalePrice);
}

bool IAPManager::BuyNewScratchCard(int itemId) {
  auto entry = WithId(iAPstore->scratchCardRedesign, itemId);
  // The entry may lack a product, which BeginPlain refuses. The id goes along so that the item
  // says which card was bought.
  return entry && BeginPlain(StoreType::scratchCardRedesign, entry->IAP, itemId);
}

/*
 * Prepares the login's pop-up data and serves it to those who show and sell. InitDynamicPopup
 * converts each envelope, gathers them in AllPopup and publishes the data before it tells its
 * listeners. Showing goes from the content's type to a prefab path, then to a request, then to the
 * queue. The validators are kept by sale key: ValidatePopup creates them and drops those that
 * fail, and the other methods look them up, refresh them or move them to a new key. After a
 * one-time purchase the sale is taken out of the lists.
 */
#include "selling/sales/DynamicPopupManager.h"

#include "core/log.h"
#include "network/socketProvidor.h"
#include "records/sales/StampOffers.h"
#include "selling/sales/SalePopupPaymentProcessor.h"
#include "selling/sales/SaleService.h"
#include "selling/sales/ServerPopups.h"
#include "selling/sales/validation/SalePopupDataValidatorManager.h"
#include "shell/scenes/MainCanvas.h"
#include "shell/startup/GameManager.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

using objectLogic::DynamicPopup;
using objectLogic::PopupObject;
using objectLogic::SalePopup;

namespace {

using Push = std::shared_ptr<convertableObjects>;
using PushError = std::shared_ptr<objectLogic::SocketAPIerror>;

void TakeSegment(Push push, PushError) {
  // A push of another type becomes null in the cast, and setSegment is then called with null. The
  // guaranteed stamps below ignore such a push instead.
  if (GameState::user) GameState::user->setSegment(std::dynamic_pointer_cast<objectLogic::Segment>(push));
}

void TakeGuaranteedStamps(Push push, PushError) {
  auto update = std::dynamic_pointer_cast<objectLogic::GuaranteedStampsSalesUpdate>(push);
  if (update && GameState::user) GameState::user->updateGuaranteedStamps(update->guaranteedStampsSales);
}

// The lists that follow the login's first two and the hot sale.
std::vector<DynamicPopup::Popups*> TriggerLists(DynamicPopup& data) {
  return {&data.slotsSalePopups, &data.excitmentPopups, &data.hourlyBonus,      &data.lastPopup,
          &data.backToLobby,     &data.loungeSales,     &data.almostOutOfCoins, &data.envelopeExcitementPopup,
          &data.salesFeed,       &data.rapidSales};
}

// Picks the prefab by the content's type and then by its design. Null means that the content is
// neither a sale nor a general pop-up, and the path comes out empty.
const char* TemplateOf(const AnyData& content) {
  if (auto sale = content.As<SalePopup>()) {
    if (!sale->popupDesign) return "CoinsMultiplePopup";
    return sale->popupDesign->isUsingPrefabs ? "SalePrefabsPopup.Controller" : "SaleBlockPopup.Controller";
  }
  auto general = content.As<objectLogic::GeneralPopupObject>();
  if (!general) return nullptr;
  if (!general->popupDesign) return "GeneralPopupObject";
  if (general->popupDesign->watchAd) return "WatchAdPopup.Controller";
  return general->popupDesign->video ? "VideoPopup.Controller" : "GeneralPopup.Controller";
}

}  // namespace

// ---- The login's data

void DynamicPopupManager::InitDynamicPopup(const Shared<DynamicPopup>& data) {
  socketProvidor::socketDelegate(socketDelegateEnum::UPDATE_USER_SEGMENT) = &TakeSegment;
  socketProvidor::socketDelegate(socketDelegateEnum::UPDATE_GUARANTEED_STAMPS) = &TakeGuaranteedStamps;
  // What the last login found must not outlive it, so both are cleared before the conversion fills
  // them again.
  lastFoundEndlessSalePopupObjectData = lastFoundRewardPopupObjectData = nullptr;
  // Without new data the former data stays. If there was none, an empty record is put in place, so
  // that listeners of OnInitialized find one in either case.
  if (data) {
    convertPopupJsonToObject(*data);
    GameManager::DynamicPopup = data;
  }
  if (!GameManager::DynamicPopup) GameManager::DynamicPopup = Shared<DynamicPopup>::New();
  OnInitialized();
}

void DynamicPopupManager::convertPopupJsonToObject(DynamicPopup& data) {
  // The order of these loops is the order of AllPopup, and it decides which envelope is the last
  // found of its kind.
  for (auto* list : {&data.regularSale, &data.storeSales})
    for (auto& envelope : *list) convertObject(data, envelope);
  convertObject(data, data.salePopup);
  for (auto* list : TriggerLists(data))
    for (auto& envelope : *list) convertObject(data, envelope);
}

void DynamicPopupManager::convertObject(DynamicPopup& data, const Shared<PopupObject>& envelope) {
  if (!envelope || envelope->object.IsNull()) return;
  PopupKind kind = envelope->PopupType;
  if (!ServerPopups::Convert(*envelope)) {
    // A failed coinsMultiple or clubleft is only warned about and still joins AllPopup. A failure
    // of any other kind is logged as an error and left out of it.
    if (kind != PopupKind::coinsMultiple && kind != PopupKind::clubleft)
      return log::Error("could not convert popup type {0}  JSON : {1}", NameOf(kind), envelope->object.Write());
    log::Warning(envelope->object.Text().empty() ? "coinsMultiple @object is null"
                                                 : "coinsMultiple @object is not valid");
  }
  if (kind == PopupKind::endlessSale) lastFoundEndlessSalePopupObjectData = envelope;
  if (kind == PopupKind::rewardPopup) lastFoundRewardPopupObjectData = envelope;
  data.AllPopup.push_back(envelope);
}

// ---- Showing

std::string DynamicPopupManager::GetDynamicPopupPrefabPath(const AnyData& content) {
  const char* name = TemplateOf(content);
  return name ? std::string("prefab/popups/DynamicPopus/") + name : "";
}

PopupPtr DynamicPopupManager::CreateDynamicPopupObject(const AnyData& content, PopupManagerType managerType) {
  std::string path = GetDynamicPopupPrefabPath(content);
  if (path.empty()) return nullptr;
  return Passing(Popup::New()
                     ->WithName(PopupName)
                     ->WithPrefabResourcePath(path)
                     ->WithData(content)
                     ->WithPopupManagerType(managerType)
                     ->WithNotification(PopupShowNotification::All)
                     ->WithBlackBackground(true));
}

PopupPtr DynamicPopupManager::RequestShowDynamicPopup(const AnyData& content, PopupManagerType managerType,
                                                      SHOW_POPUP_STATE showState, bool isProgressiveSale) {
  try {
    auto request = CreateDynamicPopupObject(content, managerType);
    if (!request) return nullptr;
    // A progressive sale is queued behind the purchase pop-up, and showState plays no part then.
    if (isProgressiveSale)
      PopupManager::AddPopupAfterPopupName(request, "PURCHASE_POPUP");
    else
      PopupManager::ShowPopupByState(request, showState);
    return request;
  } catch (const std::exception& error) {
    // An exception ends here: the loading screen is taken away so that it can't stay up over the
    // game, and the caller gets null.
    if (MainCanvas::instance) MainCanvas::instance->ShowHideLoadingScreen(false);
    log::Error(error.what());
    return nullptr;
  }
}

bool DynamicPopupManager::IsOffered(const SalePtr& sale) {
  auto requests = PopupManager::GetAllPopupsByName(PopupName);
  // The one on the screen is added to the queued ones. It may be null, which the check below
  // allows for, as it does for content that is no sale.
  requests.push_back(PopupManager::currentShownPopup);
  return std::ranges::any_of(requests, [&](const PopupPtr& request) {
    auto offered = request ? request->prefabObject.As<SalePopup>() : nullptr;
    return offered && offered->PopupKey() == sale->PopupKey();
  });
}

// ---- The validators

void DynamicPopupManager::ValidatePopup(const SalePtr& sale, Action<SaleValidatorFinishedTypes, SalePtr> finished) {
  std::string key = sale ? sale->PopupKey() : "";
  auto validator = GetPopupValidator(key);
  // The first validation of a key creates its validator, and later ones use it again.
  if (!validator) validator = (*_validators)[key] = std::make_shared<DynamicPopups::SalePopupDataValidatorManager>();
  auto result = validator->ValidatePopupData(sale);
  bool isValid = result == SaleValidatorFinishedTypes::SUCCESS;
  // A failed validator is dropped, so the next attempt for this key begins with a new one. The
  // local pointer keeps it alive until the call ends.
  if (!isValid) _validators->erase(key);
  finished(result, isValid ? sale : nullptr);
}

SaleValidator DynamicPopupManager::GetPopupValidator(const std::string& key) {
  auto found = _validators->find(key);
  // Looks up with find, because the map's [] would add an empty entry for an unknown key.
  return found == _validators->end() ? nullptr : found->second;
}

SaleValidator DynamicPopupManager::GetPopupValidator(int monitorId) {
  // Monitor ids are no keys of the map, so this walks through all validators until one holds a
  // sale with that monitor.
  for (auto& [key, validator] : *_validators)
    if (auto& sale = validator->PopupData; sale && sale->monitor && sale->monitor->id == monitorId) return validator;
  return nullptr;
}

void DynamicPopupManager::RevalidatePopupData(const std::string& key) {
  auto validator = GetPopupValidator(key);
  if (!validator || !validator->PopupData) return;
  validator->ResetValidation();
  // Passes its own copy of the pointer: a failure drops the validator from the map, and the sale
  // must last through the call.
  ValidatePopup(SalePtr(validator->PopupData));
}

void DynamicPopupManager::TryUpdateValidatePopup(const SalePtr& sale) {
  auto validator = sale && sale->monitor ? GetPopupValidator(sale->PopupKey()) : nullptr;
  try {
    // Refreshes a validator that exists already and never creates one. An exception is logged and
    // goes no further, so the caller carries on with the old prices.
    if (validator) validator->RefreshPrices(sale);
  } catch (const std::exception& error) {
    log::Error("{0} - There is an error while trying to update validate popup ex - {1}", "DynamicPopup",
               ExceptionText(error));
  }
}

void DynamicPopupManager::UpdateOldSaleToNewProgressive(const std::string& oldKey, const SalePtr& nextSale) {
  // With the same key there is nothing to move, and the erase below would only take out a
  // validator that is still in use.
  if (oldKey == nextSale->PopupKey()) return;
  auto validator = GetPopupValidator(oldKey);
  if (!validator) validator = std::make_shared<DynamicPopups::SalePopupDataValidatorManager>();
  // The validator is given the next sale first and is then filed under that sale's key. With no
  // validators registered at all, nothing is filed. If the new key is already taken, emplace
  // leaves the one that is there.
  validator->SetCurrentPopupDataToArg(nextSale);
  if (_validators->empty()) return;
  _validators->erase(oldKey);
  _validators->emplace(nextSale->PopupKey(), validator);
}

// ---- Buying

void DynamicPopupManager::RequestBuyDynamicPopup(int blockIndex, const SaleValidator& validator, const SalePtr& sale,
                                                 Action<PaymentStatus> onEnd) {
  DynamicPopups::SalePopupPaymentProcessor::RequestBuy(blockIndex, validator, sale, std::move(onEnd));
}

void DynamicPopupManager::ClearFromPopupsIfOneTimeSale(const SalePtr& sale) {
  // A sale limited to some hours counts as a one-time sale here.
  if (!sale || (!sale->isOneTimeSale && sale->limitedSaleHours <= 0)) return;
  ClearPopupFromListsByID(sale->popupKey);
  // Told after the removal, so listeners see lists without the sale.
  OnPurchaseOneTimeSale(sale);
}

void DynamicPopupManager::ClearPopupFromListsByID(const std::string& key) {
  auto data = GameManager::DynamicPopup;
  if (!data) return;
  // The key is copied, as the caller's string may belong to a sale that goes away with an erased
  // envelope.
  auto isThatSale = [key](const Shared<PopupObject>& envelope) {
    if (!envelope) return false;
    auto sale = envelope->As<SalePopup>();
    // An envelope without a converted sale is compared by the key in its raw content.
    return (sale ? sale->popupKey : envelope->Content()["popupKey"].Text()) == key;
  };
  auto lists = TriggerLists(*data);
  lists.insert(lists.end(), {&data->AllPopup, &data->regularSale, &data->storeSales});
  // Takes out the first match of each list, since the same sale can stand in several of them.
  for (auto* list : lists)
    if (auto first = std::ranges::find_if(*list, isThatSale); first != list->end()) list->erase(first);
  if (isThatSale(data->salePopup)) data->salePopup = nullptr;
  if (isThatSale(lastFoundRewardPopupObjectData)) lastFoundRewardPopupObjectData = nullptr;
  log::logMsg(LogLevel::Log, "Bought popup is OneTimeSale, removed from DynamicPopup lists success");
}

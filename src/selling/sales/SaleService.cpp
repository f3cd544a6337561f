/*
 * Sends requests for pop-ups one after another and hands each answer to its caller. While one is
 * under way, others wait in a queue; when it ends, the next is sent before the first one's caller
 * hears its answer. The typed lists and single sales are built on that same path, with a callback
 * that reads the answer. Reading leans on the kinds registered with ServerPopups, so those have to
 * be set up before typed lists are asked for.
 */
#include "selling/sales/SaleService.h"

#include <charconv>

#include "core/Extensions.h"
#include "core/log.h"
#include "network/HttpProvider.h"
#include "network/httpAPICommand.h"
#include "selling/sales/DynamicPopupManager.h"
#include "selling/sales/ServerPopups.h"

using objectLogic::GetMultiPopupRequest;
using objectLogic::PopupObject;

namespace {

constexpr const char* _className = "SaleService";

// Gives back nullptr so that a reader can log and return nothing in one statement.
template <class... Values>
std::nullptr_t Complain(std::string_view pattern, const Values&... values) {
  log::Error(pattern, _className, values...);
  return nullptr;
}

// By its exact name, or its number.
std::optional<PopupKind> ReadKind(const std::string& type) {
  if (PopupKind kind; boost::describe::enum_from_string(type.c_str(), kind)) return kind;
  int number = 0;
  auto [end, failure] = std::from_chars(type.data(), type.data() + type.size(), number);
  // The whole text has to be a number: "12x" is refused, and so is one too big for an int. A
  // number that names no kind passes here and is turned away by ComesByKey.
  if (failure != std::errc() || end != type.data() + type.size()) return std::nullopt;
  return PopupKind(number);
}

bool ComesByKey(PopupKind kind) {
  using enum objectLogic::PopupType;
  constexpr PopupKind Kinds[] = {general,    coinsMultiple, TournamentPrize, clubleft,
                                 PromoScore, newsFeed,      endlessSale,     rewardPopup};
  return std::ranges::count(Kinds, kind) > 0;
}

Shared<PopupObject> ReadElement(const Json& element) {
  std::string type = element["type"].Text();
  if (type.empty()) return Complain("{0} - Error parsing popup type {1}", element.Write());
  auto kind = ReadKind(type);
  if (!kind) return Complain("{0} - Error parsing response type {1}", type);
  if (!ComesByKey(*kind)) return Complain("{0} - could not find object for popup type {1}", type);
  auto envelope = Shared<PopupObject>::New(*kind);
  // The content has to be in the envelope before Convert, which reads the record out of it. A kind
  // without a reader passes as well, and its envelope stays untyped.
  envelope->object = element;
  if (!ServerPopups::Convert(*envelope)) return Complain("{0} - Exception while deserializing response: {1}", type);
  return envelope;
}

}  // namespace

// ---- Asking

void SaleService::GetMultiPopup(const GetMultiPopupRequest& request, Callback callback) {
  // A copy is cleaned and kept, so the caller's request stays as it was.
  auto body = std::make_shared<GetMultiPopupRequest>(request);
  std::erase(body->popupKeys, "");
  if (body->popupKeys.empty()) {
    log::Warning("SaleService - Popup data request canceled due to null popupkeys list");
    // This caller is answered before the call returns, so it must be ready for its callback by
    // then.
    return callback(std::make_shared<MultiPopupResponse>(), nullptr);
  }
  // What waits here is sent later through the overload with a location, which sifts its keys once
  // more.
  if (IsRequestInProgress()) return _popupData.push_back({body->popupKeys, body->location.value_or(""), callback});

  log::logMsg(LogLevel::Log,
              fmt::format("SaleService - Asking for popup data of popup {}", fmt::join(body->popupKeys, ", ")));
  auto asking = HttpProvider::PostData<MultiPopupResponse>(httpAPICommand::GET_MULTI_POPUP, body,
                                                           http::requestType::Regular, true);
  // Stored before sending, so that a request made meanwhile sees it and waits its turn.
  _request = asking;
  asking->disableNetworkPopup()
      ->onResult([this, callback](Answer answer, Failure error) {
        // The order matters: this frees the service and sends the next in line, so a callback that
        // asks for more either starts at once or joins the queue. The guard keeps a failing
        // callback from reaching the network code.
        OnResponse(error);
        Guard("showing what the server offers", [&] { callback(answer, error); });
      })
      ->Send();
}

void SaleService::GetMultiPopup(const std::string& location, Callback callback, std::vector<std::string> keys) {
  // Only waiting requests are compared, not the one under way. If "a" already waits for the same
  // location, asking for "a" and "b" sends "b" alone; asking for "a" alone gets the empty answer.
  std::erase_if(keys, [&](auto& key) { return !NotInList(location, key); });
  GetMultiPopup(GetMultiPopupRequest(std::move(keys), location), std::move(callback));
}

bool SaleService::NotInList(const std::string& location, const std::string& key) const {
  return std::ranges::none_of(_popupData, [&](auto& waiting) {
    return waiting.location == location && std::ranges::count(waiting.popupKey, key) > 0;
  });
}

void SaleService::OnResponse(const Failure& error) {
  if (error) Complain("{0} - There is an error to get the multi popup : {1}", error->ToString());
  _request = nullptr;
  // The queue is emptied before the callbacks run, so one that asks again can't disturb the loop.
  if (error && error->code == http::HttpRequestBase::LoggedInElsewhere)  // those that wait belong to that login, too
    for (auto& waiting : std::exchange(_popupData, {})) waiting.callback(nullptr, error);
  // A loop, because a request whose keys have all been left out is answered without going to the
  // network. Nothing would then come back to send the one after it.
  while (!IsRequestInProgress() && !_popupData.empty()) {
    auto next = std::move(_popupData.front());
    // It must leave the queue before it is asked for, or NotInList would find its own keys there
    // and drop them all.
    _popupData.pop_front();
    Guard("asking for the next pop-ups", [&] { GetMultiPopup(next.location, next.callback, next.popupKey); });
  }
}

// ---- Typed lists

SaleService::Callback SaleService::BuildResponseList(Action<const Popups&> FinishLoadSale, Action<> onFailed) {
  // Failure means an error, no answer, or an answer that carries an error text. Elements that
  // can't be read are skipped, so success may bring a shorter list than was asked for, or an empty
  // one.
  return [=](Answer answer, Failure error) {
    if (error || !answer || StringExtensions::HasContent(answer->error)) {
      Complain("{0} - There is an error while asking for multi popups error: {1}", error    ? error->ToString()
                                                                                   : answer ? *answer->error
                                                                                            : "Response = null");
      return onFailed();
    }
    Popups popups;
    for (auto& element : answer->popups)
      if (auto envelope = ReadElement(element)) popups.push_back(envelope);
    FinishLoadSale(popups);
  };
}

// A request has one location, and the last sale in the list gives it. Other kinds add just the key
// found in their content.
void SaleService::GetPopupObjectList(const Popups& summaries, Action<const Popups&> FinishLoadSale, Action<> onFailed) {
  std::vector<std::string> keys;
  std::string location;
  for (auto& summary : summaries) {
    if (!summary) continue;
    auto sale = summary->As<objectLogic::SalePopup>();
    if (sale) location = sale->Location();
    if (auto key = sale ? sale->popupKey : summary->Content()["popupKey"].Text(); !key.empty()) keys.push_back(key);
  }
  // Having nothing to ask for counts as success with an empty list, not as a failure.
  if (keys.empty()) return FinishLoadSale({});
  GetMultiPopup(location, BuildResponseList(FinishLoadSale, onFailed), keys);
}

// The sale must not be null. If its key already waits for this location, the list comes back
// empty.
void SaleService::GetPopupObjectList(const SalePtr& singleSale, Action<const Popups&> FinishLoadSale,
                                     Action<> onFailed) {
  GetMultiPopup(singleSale->Location(), BuildResponseList(FinishLoadSale, onFailed), {singleSale->popupKey});
}

// Passes a whole request, so the key isn't compared with the waiting ones on the way in. The
// failure goes unused, as OnResponse has logged it already.
void SaleService::GetSale(const std::string& key, const std::string& location, Action<SalePtr> onSale) {
  GetMultiPopup(GetMultiPopupRequest({key}, location), [onSale](Answer answer, Failure) {
    if (answer && StringExtensions::HasContent(answer->error))
      Complain("{0} - There is an error to get the multi popup : {1}", *answer->error);
    onSale(answer ? answer->GetResponse<objectLogic::SalePopup>(0) : nullptr);
  });
}

// Listeners get both sales before the old one is replaced, and the check by the new key comes
// after that. An exception in one step skips the rest and is logged.
void SaleService::OnProgressiveSaleResponse(const SalePtr& oldSalePopup, const SalePtr& newSalePopup) {
  try {
    DynamicPopupManager::InvokeOnProgressiveSale(oldSalePopup, newSalePopup);
    DynamicPopupManager::UpdateOldSaleToNewProgressive(oldSalePopup->PopupKey(), newSalePopup);
    DynamicPopupManager::RevalidatePopupData(newSalePopup->PopupKey());
  } catch (const std::exception& error) {
    log::logMsg(LogLevel::Exception, "SaleService - Failed to get promo data : " + ExceptionText(error));
  }
}

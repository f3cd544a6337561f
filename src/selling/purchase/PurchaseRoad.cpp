// The road of a purchase: the server's pre-check, the platform's payment, the receipt, the server's answer.
#include "core/log.h"
#include "network/HttpProvider.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "network/socketProvidor.h"
#include "records/PlayState.h"
#include "records/User.h"
#include "screens/ConnectionPopups.h"
#include "selling/purchase/IAPManager.h"
#include "selling/purchase/KeptReceipts.h"
#include "selling/purchase/PurchasePopup.h"
#include "services/playerSettings.h"
#include "shell/startup/GameManager.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

using namespace objectLogic;
using config::playerSettings;
using Events = socketAPI::socketAPIcommand;

namespace {

constexpr auto Cached = http::requestType::Cached;

std::shared_ptr<StoreObjectData> Wrapped(const convertableObjects& record) {
  auto wrapper = std::make_shared<StoreObjectData>();
  wrapper->store_object = Json::Parse(record.convertToJSON()).value_or(Json());
  return wrapper;
}

const char* NameOf(PurchaseFailure reason) {
  constexpr const char* names[] = {"UserCancelled", "PurchasingUnavailable", "PaymentDeclined", "DuplicateTransaction",
                                   "Unknown"};
  return names[static_cast<int>(reason)];
}

// What the player has once is told apart from the rest by how the game names it to the server.
std::string NameOfItem(const convertableObjects& item, const std::string& productId) {
  const Json record = Wrapped(item)->store_object;
  return fmt::format("{} {} {} {} {}", record["type"].Text(), record["id"].Int(), record["WofType"].Int(),
                     record["pupupID"].Text(), productId);
}

}  // namespace

bool IAPManager::ShouldSendWithHttp() {
  return GameState::user->enableBySwitch && GameState::user->enableBySwitch->IAPBuyUsingHttp;
}

// ---- One attempt, one end

void IAPManager::Attempt(const std::function<bool(IAPManager&)>& start, bool isSoldOnce, Action<const Answer&> onEnd) {
  if (!IsBusy()) AskForWhatWasPaid();
  if (IsBusy()) {
    // What is being restored is another purchase, so this offer stays: it hears of its end before the pop-up is there.
    // What is sold once may be that very purchase, and then it is over.
    if (!isSoldOnce) std::exchange(onEnd, {})(nullptr);
    if (_paymentCloseReceipt && !PurchasePopup::OnScreen()) showRestorePopup();  // it was being asked for unseen
    return onEnd(nullptr);
  }
  _nextListener = std::move(onEnd);
  _isNextSoldOnce = isSoldOnce;
  Guard("beginning a purchase", [&] { start(*this); });
  if (!_nextListener) return;
  std::exchange(_nextListener, {})(nullptr);  // nothing was begun, and nobody else says so
  UIlogic::TellOfRefusal();
}

// The platform may have been asked for the money, and not have said how that ended.
void IAPManager::EndAttempt() {
  if (!_attempt) return;
  auto ended = std::exchange(_attempt, std::nullopt);
  if (!ended->uniqID.empty()) KeptReceipts::Waits(ended->uniqID);
  productInPurchaseProgress = nullptr;
  GameManager::BlockPauseTimeOut = false;
  ended->onEnd(nullptr);
}

void IAPManager::FailAttempt(PURCHASE_STATE message) {
  if (!PurchasePopup::OnScreen()) showPurchasePopup();
  updatePurchasePopupStatus(message);
  EndAttempt();
}

void IAPManager::RaiseCompletion(PaymentStatus status) {
  OnPaymentComplete(status);
  OnPaymentCompleted(status);
}

// ---- The pre-check

bool IAPManager::verifyPurchase(const Shared<convertableObjects>& item) {
  if (IsBusy()) return false;
  _attempt = {.number = ++_attempts, .productId = productID, .onEnd = std::exchange(_nextListener, {})};
  _lastBegan = {};
  GameManager::BlockPauseTimeOut = true;
  if (std::exchange(_isNextSoldOnce, false)) _attempt->soldOnce = NameOfItem(*item, productID);
  if (GameState::user->blockPayment) {
    RefuseBlockedPlayer();
  } else if (KeptReceipts::IsOpen(GameState::user->guid, _attempt->soldOnce)) {
    OnPurchaseWaits(productID);
  } else if (ShouldSendWithHttp()) {
    auto take = [this](std::shared_ptr<PaymentResponds> answer, std::shared_ptr<HttpAPIError> error) {
      if (answer) return uinqIDreadyForPayment(answer, nullptr);
      log::Error("IAPManager: Could not complete {0} process: {1}", httpAPICommand::VERIFY_PURCHASE_REQUEST,
                 error ? error->ToString() : "the answer is no record");
      OnPaymentCompleted(PaymentStatus::failed);
      EndAttempt();
      UIlogic::TellOfRefusal();
    };
    // Never joined to one of an earlier login, whose id would be that of another item.
    HttpProvider::PostData<PaymentResponds>(httpAPICommand::VERIFY_PURCHASE_REQUEST, Wrapped(*item), Cached, true)
        ->onResult({this, take})
        ->Send();
  } else {
    AskForIdBySocket(item, 4);
  }
  return true;
}

// Nothing is paid yet, so it is asked again, for as long as the screen is covered. What comes later could be meant for
// another item.
void IAPManager::AskForIdBySocket(const Shared<convertableObjects>& item, double patience) {
  constexpr auto Slot = socketDelegateEnum::UNITY_VERIFY_PURCHASE_REQUEST;
  socketProvidor::socketDelegate(Slot) = {this, [this, item](Record answer, SocketError error) {
                                            if (!answer || answer->RequestID == item->RequestID)
                                              uinqIDreadyForPayment(answer, error);
                                          }};
  socketProvidor::emitSocket(Events::UNITY_VERIFY_PURCHASE_REQUEST, item.Pointer(), Slot);
  After(patience, nullptr, {this, [=, this, number = _attempts] {
                              if (!_attempt || _attempt->number != number || !_attempt->uniqID.empty()) return;
                              socketProvidor::CompleteRequest(item->RequestID);
                              if (2 * patience < PlayerWaits::TimeLimit) return AskForIdBySocket(item, 2 * patience);
                              uinqIDreadyForPayment(nullptr, nullptr);
                            }});
}

void IAPManager::RefuseBlockedPlayer() {
  showPurchasePopup();
  onPurchaseBlockedCallback();
  After(1, PurchasePopup::OnScreen(), [] { updatePurchasePopupStatus(PURCHASE_STATE::BLOCKED); });
  EndAttempt();
}

void IAPManager::uinqIDreadyForPayment(Record answer, SocketError) {
  if (!_attempt || !_attempt->uniqID.empty()) return;
  auto paymentResponds = std::dynamic_pointer_cast<PaymentResponds>(answer);
  bool isComplete = paymentResponds && !paymentResponds->uniqID.empty() && !_attempt->productId.empty();
  if (isComplete && FindProduct(_attempt->productId)) return buyProductID(_attempt->productId, paymentResponds->uniqID);

  if (isComplete)
    log::Error("IAPManager: The platform does not sell " + _attempt->productId);
  else if (paymentResponds)
    log::Error("IAPManager: payment misses important data");
  RaiseCompletion(PaymentStatus::failed);
  FailAttempt(isComplete ? PURCHASE_STATE::CONNECTION_ERROR : PURCHASE_STATE::VALIDATE_ERROR);
}

// ---- The platform

void IAPManager::buyProductID(const std::string& productId, const std::string& uniqID) {
  _attempt->uniqID = uniqID;
  _attempt->wait.reset();
  _buyers[uniqID] = _attempt->onEnd;
  playerSettings::saveUserProdcutIdForRestore(productId, uniqID);
  KeptReceipts::Keep(
      {.player = GameState::user->guid, .productId = productId, .uniqID = uniqID, .soldOnce = _attempt->soldOnce});
  showPurchasePopup();
  StoreService::Get().Buy(productId, uniqID);
}

void IAPManager::OnPurchaseFailed(const std::string& productId, PurchaseFailure reason) {
  log::Error("Purchase Failed for product {0} with reason {1}", productId, NameOf(reason));
  if (!_attempt || _attempt->uniqID.empty() ||
      _attempt->productId != productId) {  // nobody has approved it, or the player has long thought it over
    KeptReceipts::Forget(productId, "");
    if (_waitingProduct == productId) updatePurchasePopupStatus(PURCHASE_STATE::GENERAL_ERROR);
    return;
  }
  if (reason == PurchaseFailure::Cancelled) {
    log::Error("Deleting Product ID " + productId + " for restore");
    playerSettings::DeleteUserUniqIdForRestore(productId);
  }
  KeptReceipts::Forget(productId, _attempt->uniqID);
  updatePurchasePopupStatus(reason == PurchaseFailure::Duplicate ? PURCHASE_STATE::PENDING
                                                                 : PURCHASE_STATE::GENERAL_ERROR);
  RaiseCompletion(PaymentStatus::failed);
  EmitFailed();
  EndAttempt();
}

// Somebody has yet to approve the payment, or the platform has fallen silent.
void IAPManager::OnPurchaseWaits(const std::string& productId) {
  if (!_attempt || _attempt->productId != productId) return;
  std::string waiting = productId;  // it may go with the attempt
  RaiseCompletion(PaymentStatus::failed);
  FailAttempt(PURCHASE_STATE::PENDING);
  _waitingProduct = std::move(waiting);
}

// The platform hears that it is complete only once the server has given its verdict: whoever installs the game anew
// meanwhile is told of the payment again. What is told twice counts once.
void IAPManager::ProcessPurchase(const StoreProduct& product) {
  if (product.id.empty() || product.receipt.empty()) return;
  std::string runningID = _attempt ? _attempt->uniqID : "";
  auto purchase = KeptReceipts::Pay(product, runningID, GameState::user->guid);
  log::logMsg(LogLevel::Log, "<color=orange>user payment receipt</color>", product.id + " " + purchase.uniqID);
  if (!purchase.isSettled) return HandOffNextReceipt();
  if (!purchase.isFromElsewhere) StoreService::Get().Confirm(product.receipt);
}

// ---- The receipt

// One at a time. That of the running attempt goes at once; others wait for a quiet moment. What has got lost goes again
// a while later, and shows itself only when there is an answer.
void IAPManager::HandOffNextReceipt() {
  auto waiting = KeptReceipts::Of(GameState::user ? GameState::user->guid : 0);
  std::erase_if(waiting, [this](auto& kept) { return _handedOff.contains(kept.receipt); });
  _nextReceipt.Kill();
  if (waiting.empty()) return;
  _nextReceipt = After(1, nullptr, {this, &IAPManager::HandOffNextReceipt});
  if (_paymentCloseReceipt) return;

  auto popup = PurchasePopup::OnScreen();
  if (_attempt && _attempt->uniqID.empty()) return;
  auto next = _attempt ? std::ranges::find(waiting, _attempt->uniqID, &KeptReceipt::uniqID) : waiting.begin();
  if (next == waiting.end()) return;
  if (!_attempt) {
    if (!GameManager::IsFinishedLoading() || !GameState::isConnected || (popup && !popup->IsPending())) return;
    if (auto& game = GameManager::Instance; game && game->IsAboutToReset()) return;  // nobody would see its summary
    if (PlayState::isInSurvivorSlot && _lastBegan.IsOver()) return;                  // every second counts there
    if (!popup && !_lost.contains(next->receipt)) showRestorePopup();
  }
  _handedOff.insert(next->receipt);
  _productOfReceipt = next->productId;
  _paymentCloseReceipt = Shared<PaymentCloseReceipt>::New(next->uniqID, next->receipt);
  if (popup = PurchasePopup::OnScreen(); popup && !popup->IsPending()) popup->WaitForAnswer();
  SendReceipt();
}

void IAPManager::SendReceipt() {
  _waitingProduct.clear();
  if (!ShouldSendWithHttp()) {
    socketProvidor::socketDelegate(socketDelegateEnum::EXCUTE_RECIPT) = {this, &IAPManager::TakeSocketAnswer};
    return socketProvidor::emitSocket(Events::EXCUTE_RECIPT, _paymentCloseReceipt.Pointer(),
                                      socketDelegateEnum::EXCUTE_RECIPT);
  }
  auto take = [this](std::shared_ptr<BuyIAPCompleteResponse> answer, std::shared_ptr<HttpAPIError> error) {
    if (answer) return getBuyIAPComplete(answer);
    OnReceiptNotDelivered(error ? error->ToString() : "", !error || error->isHttpAPIError);
  };
  HttpProvider::PostData<BuyIAPCompleteResponse>(httpAPICommand::EXCUTE_RECIPT, _paymentCloseReceipt.Pointer(), Cached,
                                                 true)
      ->disableNetworkPopup()  // the purchase's own one says what happens
      ->onResult({this, take})
      ->Send();
}

void IAPManager::TakeSocketAnswer(Record record, SocketError error) {
  if (!_paymentCloseReceipt) return;
  if (auto answer = std::dynamic_pointer_cast<BuyIAPCompleteResponse>(record)) return getBuyIAPComplete(answer);
  std::string problem = error ? error->msg : "";
  bool isTimeOut = problem == "Request Time Out";
  if (!isTimeOut || execute_receipt_socket_count == max_execute_receipt_socket_count)
    return OnReceiptNotDelivered(problem, !isTimeOut);
  ++execute_receipt_socket_count;
  SendReceipt();
  OnPaymentCompleted(PaymentStatus::failed);
}

// Who was told to wait for it, and taps on its price again, would pay twice. One that the server refuses again and
// again holds up no other purchase.
void IAPManager::AskForWhatWasPaid() {
  if (_owed.empty()) return;
  for (auto& receipt : std::exchange(_owed, {})) _handedOff.erase(receipt);
  HandOffNextReceipt();
}

// The receipt stays kept, so nobody is asked to pay again.
void IAPManager::OnReceiptNotDelivered(const std::string& problem, bool wasHeard) {
  log::Error("IAPManager: Could not complete '{0}' process: {1}", httpAPICommand::EXCUTE_RECIPT, problem);
  bool isFirst = _lost.insert(_paymentCloseReceipt->receipt).second;
  if (!wasHeard || isFirst) _owed.insert(_paymentCloseReceipt->receipt);
  After(SecondsUntilSentAgain, nullptr, {this, [this, receipt = _paymentCloseReceipt->receipt] {
                                           _handedOff.erase(receipt);
                                           HandOffNextReceipt();
                                         }});
  resetExecuteReceiptRequest();
  OnPaymentCompleted(PaymentStatus::failed);
  if (_attempt || PurchasePopup::OnScreen()) FailAttempt(PURCHASE_STATE::PENDING);
}

// The product's restore id may by now be that of a later purchase, which still needs it.
void IAPManager::SettleReceipt(const std::string& uniqID, bool isDelivered) {
  if (KeptReceipts::Settle(_paymentCloseReceipt->receipt, GameState::user->guid, isDelivered))
    StoreService::Get().Confirm(_paymentCloseReceipt->receipt);
  if (isDelivered && playerSettings::IsUserUniqIdForRestore(_productOfReceipt, uniqID))
    playerSettings::DeleteUserUniqIdForRestore(_productOfReceipt);
}

void IAPManager::resetExecuteReceiptRequest() {
  execute_receipt_socket_count = 0;
  _paymentCloseReceipt = nullptr;
}

void IAPManager::getBuyIAPComplete(const Answer& answer) {
  if (!PurchasePopup::OnScreen() && IsMachineShowing()) {  // it was asked for unseen, and covers no win
    After(0.01, nullptr, {this, [=, this] { getBuyIAPComplete(answer); }});
    return;
  }
  if (auto asked = answer->answerOrder.asked; asked > 0 && asked < _lastUse) return SendReceipt();
  // Who plays on a new phone doesn't know the id.
  std::string uniqID = _paymentCloseReceipt->uniqID.empty() ? answer->uniqID : _paymentCloseReceipt->uniqID;
  if (!answer->status.empty()) SettleReceipt(uniqID, answer->HasSucceeded());
  resetExecuteReceiptRequest();
  productInPurchaseProgress = nullptr;  // from here on the answer knows better what was bought
  if (!PurchasePopup::OnScreen()) showRestorePopup();
  Complete(answer, uniqID);
}

void IAPManager::EmitFailed(const Answer& answer) {
  auto report = productInPurchaseProgress;
  if (!report && !answer) return;
  if (!report) {
    report = Shared<UserFailedPurchase>::New();
    report->type = answer->type;
    report->price = Decimal(answer->price);
    report->currency = answer->currency;
    report->voraCoins = answer->voracoins;
  }
  NobodyWaits unseen;
  if (ShouldSendWithHttp())
    HttpProvider::PostData<EmptyRequest>(httpAPICommand::USER_CANCEL_PAYMENT, Wrapped(*report), Cached, true)->Send();
  else
    socketProvidor::emitSocket(Events::USER_CANCEL_PAYMENT, Wrapped(*report), socketDelegateEnum::USER_CANCEL_PAYMENT);
}

// ---- The pop-up

// All others wait for its end, prizes too. It is never queued: the answer would come before it.
void IAPManager::showPurchasePopup() {
  if (auto earlier = PurchasePopup::OnScreen()) earlier->DestroyPopup();
  _waitingProduct.clear();
  auto onAnswer = [this, number = _attempts](bool isSuccess) {
    if (isSuccess) return onPurchaseCallback();
    if (_attempt && _attempt->number == number) OnPurchaseWaits(_attempt->productId);
  };
  // Its time-out ends an attempt that the platform never answers; so must whatever else takes it away.
  auto onGone = [this, number = _attempts] {
    if (_attempt && _attempt->number == number && !_paymentCloseReceipt) EndAttempt();
  };
  PopupManager::OpenSystemPopup(Popup::New()
                                    ->WithName("RESOTRE_PURCHASE")
                                    ->WithPopupType(PopupType::Prizes)
                                    ->WithPrefabResourcePath("Prefab/PurchasePopup")
                                    ->WithNotification(PopupShowNotification::All)
                                    ->WithDialogResponse({this, onAnswer})
                                    ->WithPopupDestroyed({this, onGone}));
}

void IAPManager::showRestorePopup() {
  showPurchasePopup();
  updatePurchasePopupStatus(PURCHASE_STATE::RESTORE);
}

void IAPManager::updatePurchasePopupStatus(PURCHASE_STATE state, const RewardSummary& rewards, Action<> onExit,
                                           const std::string& totalWin) {
  if (auto popup = PurchasePopup::OnScreen()) return popup->UpdateStatus(state, rewards, std::move(onExit), totalWin);
  onExit();
}

// The one object through which the game sells for money; each login makes a new one, GameManager::iAPManager. Features
// buy through Buy() (Buy.h), which tells them of their own purchase alone. The events here tell of everybody's, and of
// a failure more than once.
//
// IAPManager.cpp has the products and the entry points, PurchaseRoad.cpp the way from the pre-check to the answer to
// the receipt, PurchaseCompletion.cpp what that answer changes.
#pragma once

#include <set>

#include "engine/motion/Job.h"
#include "engine/platform/OutsideServices.h"
#include "kit/PlayerWaits.h"
#include "records/ShownScene.h"
#include "records/store/Catalogue.h"
#include "selling/purchase/RewardSummary.h"

namespace objectLogic {
struct coinsMultiplePrice;
}
class PurchasePopup;

class IAPManager : public Living {
 public:
  using IAP = objectLogic::IAP;
  using Answer = Shared<objectLogic::BuyIAPCompleteResponse>;

  // ---- The platform's store. These outlive a login.
  static inline bool isStoreReady = false;       // it has started once
  static inline bool isStoreInitFailed = false;  // and is being tried again
  static inline Event<> OnPricesKnown;           // it has started, at each login
  static void InitStoreHttp(const Shared<objectLogic::IAPstore>& catalogue);

  // ---- The catalogue. What is not there is none.
  Shared<objectLogic::IAPstore> iAPstore;
  Shared<IAP> GetIAP(const std::string& productId) const;  // a new record, with the platform's price
  Shared<IAP> GetProductIAP(int storePrizeId, const std::string& endlessSaleName = {}) const;  // -1: by the name
  Shared<objectLogic::VoraPass> GetVoraPassGroup(int index) const;
  Shared<IAP> GetVoraPassIAP(int index) const;
  Shared<IAP> GetSwapToken() const;
  bool isProductAvailable(PRODUCTS_TYPE type, int productId = -1) const;
  bool HasProducts() const { return !_products.empty(); }
  void FillPrice(const Shared<IAP>& product) const;  // of one that came later than the catalogue

  template <class Sale>
  void FillPopupWithPriceAfterInit(Sale& sale) const {
    if (!_hasStarted && !HasProducts()) return;
    try {
      sale.SetPopupPrice(_products);
    } catch (const std::exception& error) {
      ReportSaleWithoutPrice(sale.popupKey, error);
    }
  }

  // ---- Entry points. False: nothing was begun, and nobody is told anything.
  bool buyStoreCoins(const Shared<objectLogic::CoinsPackage>& package);
  bool buyEnvelopePackage(const Shared<objectLogic::EnvelopePriceList>& package);
  bool buyCoinsMultiple(const Shared<objectLogic::coinsMultiplePrice>& row, const Shared<IAP>& product,
                        const std::string& totalCoins);
  bool buyPiggy(const Shared<objectLogic::PiggyBank>& bank);
  bool buyWOF(const Shared<objectLogic::WOF>& wheel);
  bool buyMystBox(const Shared<objectLogic::MystBoxItem>& box);
  bool buyVoraPass(int groupIndex);
  bool buySwapToken();
  bool buyDailyFortuneWheelPremium();
  bool buyScrathCard();
  bool buyScrathCardCrossSale();
  bool BuyNewScratchCard(int itemId);

  // For features with an item of their own: the first, then the second.
  void SetProductId(int storePrizeId, const std::string& productId = {});  // -1: the product is named
  bool verifyPurchase(const Shared<convertableObjects>& item);

  // Behind Buy(). The end is told without an answer when it has failed.
  void Attempt(const std::function<bool(IAPManager&)>& start, bool isSoldOnce, Action<const Answer&> onEnd);
  bool WasBegunInThisLogin(const objectLogic::BuyIAPCompleteResponse& bought) const {
    return _buyers.contains(bought.uniqID);  // so the login's answer can't have told of it
  }
  // The player has used what can be bought: the answer to a receipt that was sent before doesn't know of that.
  static void NoteUse() { _lastUse = objectLogic::AnswerOrder::Next(); }
  bool IsBusy() const { return _attempt.has_value() || _paymentCloseReceipt; }

  // ---- Every purchase
  static inline Event<std::int64_t, const std::string&> voraCoinsChange;
  static inline Event<> OnClickedBuy;                                   // in a sale
  static inline Event<PaymentStatus, const Answer&> OnPaymentResponds;  // to a receipt; none: it never came
  // By kind, whether or not its seller is still there, and before anybody else hears of it.
  static inline Event<PURCHASE_STATE, const Answer&> OnDelivered;
  Event<PaymentStatus> OnPaymentComplete;
  Event<PaymentStatus> OnPaymentCompleted;  // the same, and every fault of the connection
  Event<> onPurchaseCallback;               // the summary was left
  Event<> onPurchaseBlockedCallback;        // the player may not pay

  // ---- By kind, also for a purchase that is restored
  Event<> OnCoinsPaymentComplete;  // when the summary is left
  Event<const Shared<objectLogic::WOF>&> OnWOFComplete;
  Event<const Shared<objectLogic::MystBoxItem>&> onMystBoxComplete;
  Event<> OnBuyPiggyComplete, OnBuyEndlessStageComplete;
  Event<int> onBuyScratchCardComplete;  // how many
  Event<const std::vector<Shared<objectLogic::ScratchCardCrossSale>>&> onBuyScratchCardCrossSaleComplete;
  Event<> onBuyNewScratchCardComplete, onBuyNewScratchCardUpgradeComplete;
  Event<> onBuydeilyFortuneWheelPreumiumComplete, onBuyVoraPassComplete, onBuySwapChallengesComplete;

 private:
  static constexpr int max_execute_receipt_socket_count = 5;
  static constexpr double STORE_RETRY_TIMEOUT = 10, SecondsUntilSentAgain = 30;
  using Record = std::shared_ptr<convertableObjects>;
  using SocketError = std::shared_ptr<objectLogic::SocketAPIerror>;

  // From the pre-check to its one end.
  struct Running {
    int number = 0;
    std::string productId;
    std::string uniqID;    // empty until the pre-check is answered
    std::string soldOnce;  // names what can't be bought again while it may yet be paid
    Action<const Answer&> onEnd;
    std::optional<PlayerWaits> wait = PlayerWaits();  // until then
  };

  // The products.
  void GetIAPManagers();
  void SetProducts();
  void StartPlatform();
  void OnInitialized();
  void OnInitializeFailed(const std::string& reason);
  void fillSetStorePriceWithData();
  void fillOtherPriceWithData();
  const StoreProduct* FindProduct(const std::string& productId) const;
  static void ReportSaleWithoutPrice(const std::string& key, const std::exception& error);

  // The entry points.
  bool Begin(const Shared<objectLogic::GeneralItem>& item, const Shared<IAP>& product);
  bool BeginPlain(StoreType kind, const Shared<IAP>& product, int id = 0);
  void setProductPurchaseInProgress(std::string kind, Decimal price, std::string currency, std::int64_t coins,
                                    std::string coinsText = {});

  // The road.
  static bool ShouldSendWithHttp();
  void AskForIdBySocket(const Shared<convertableObjects>& item, double patience);
  void RefuseBlockedPlayer();
  void uinqIDreadyForPayment(Record answer, SocketError error);
  void buyProductID(const std::string& productId, const std::string& uniqID);
  void OnPurchaseFailed(const std::string& productId, PurchaseFailure reason);
  void OnPurchaseWaits(const std::string& productId);
  void ProcessPurchase(const StoreProduct& product);
  void HandOffNextReceipt();
  void SendReceipt();
  void AskForWhatWasPaid();
  void TakeSocketAnswer(Record answer, SocketError error);
  void OnReceiptNotDelivered(const std::string& problem, bool wasHeard);
  void getBuyIAPComplete(const Answer& answer);
  void SettleReceipt(const std::string& uniqID, bool isDelivered);
  void resetExecuteReceiptRequest();
  void EmitFailed(const Answer& answer = {});
  void RaiseCompletion(PaymentStatus status);
  void FailAttempt(PURCHASE_STATE message);
  void EndAttempt();

  // Its pop-up.
  void showPurchasePopup();
  void showRestorePopup();
  static void updatePurchasePopupStatus(PURCHASE_STATE state, const RewardSummary& rewards = {}, Action<> onExit = {},
                                        const std::string& totalWin = {});

  // The answer.
  void Complete(const Answer& answer, const std::string& uniqID);
  void TellFeature(const Answer& answer);
  void HandleEnvelopesOrCoinsPaymentPurchase(const Answer& answer);
  void HandleStorePrize(const Answer& answer);

  static inline int retryAttempts = 0;
  static inline std::int64_t _lastUse = 0;
  Job _retry;
  std::vector<StoreProduct> _wanted, _products;  // as registered, and as the platform knows them
  bool _hasStarted = false;

  std::string productID;  // of the next purchase
  Action<const Answer&> _nextListener;
  bool _isNextSoldOnce = false;
  std::optional<Running> _attempt;
  Visit _lastBegan;
  std::map<std::string, Action<const Answer&>> _buyers;  // by the id of what they may have paid for
  int _attempts = 0;
  std::string _waitingProduct;  // the pop-up says that it is pending
  Shared<objectLogic::UserFailedPurchase> productInPurchaseProgress;

  Shared<objectLogic::PaymentCloseReceipt> _paymentCloseReceipt;  // on its way to the server
  int execute_receipt_socket_count = 0;
  std::string _productOfReceipt;
  std::set<std::string> _handedOff, _lost;  // receipts, since this login
  std::set<std::string> _owed;              // those that come before the next purchase
  Job _nextReceipt;
};

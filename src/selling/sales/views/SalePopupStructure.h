// The bases of the views of a sale with a design.
#pragma once

#include "records/store/PurchaseRecords.h"
#include "selling/sales/generator/PopupBasicStructure.h"
#include "selling/sales/generator/PopupGuiGenerator.h"
#include "selling/sales/generator/SaleElements.h"
#include "selling/sales/views/AreYouSurePopup.h"

namespace DynamicPopups::SalePopup::General {

// Has the sale validated, buys its blocks, and closes.
class SalePopupStructure : public PopupBasicStructure {
 public:
  void initPopup(const AnyData& data) override;
  void onChildPopupEnd() override;
  virtual void OnFinishedValidation(const SalePtr& sale, SaleValidatorFinishedTypes result);

  void OnClickBuySale(int blockIndex);
  void CloseCallback() { Close(); }
  void CloseChildPopupsOnEnd(bool closes) { _closeChildAtEnd = closes; }
  std::string GetPopupKeyName() const { return _popupData ? _popupData->popupKey : ""; }
  static bool IsProgressiveSale(const SalePtr& sale);

 protected:
  virtual void ToggleBuyButtons(bool areOn) {}
  void InvokeTimerEnded();

  SalePtr _popupData;
  SalePrices _salePopupPricesInfoProvider;
  SaleValidator _salePopupDataValidatorManager;
  bool ClosesAfterChild() const { return _closeChildAtEnd && !_isDeclined; }
  bool _closeChildAtEnd = true;  // it closes after a pop-up that came up over it, such as the summary of its purchase

 private:
  void OnPaymentProcessCompleted(PaymentStatus status);
  void ShowSuccessor() const;

  bool _isBuying = false, _isDeclined = false;  // the message that says so leaves it open, for another try
  BOOST_DESCRIBE_CLASS(SalePopupStructure, (PopupBasicStructure), (), (), ())
};

// One whose object also has a generator, which builds the structure. Then the view adds its own elements.
class GeneratedSaleView : public SalePopupStructure {
 public:
  void onChildPopupEnd() override;
  void OnFinishedValidation(const SalePtr& sale, SaleValidatorFinishedTypes result) override;

 protected:
  virtual void GenerateUI();
  virtual void Build() { Reveal(); }
  virtual void CheckForAboutToClose();  // the close button

  const SalePopupDesign& Design() const { return *_design; }
  Ref<SalePopupGuaranteedStampUi> GenerateGuaranteedStamps();  // none when there are none
  void ReportImpression() const;
  void Reveal();

  Ref<DynamicPopupGuiGenerator> gui;
  Ref<Object> _mainWrapper;  // the main picture, and parent of all that is added

 private:
  void BuildOrClose();
  void ShowCheckMarks(int count);

  Shared<SalePopupDesign> _design;
  Ref<SalePopupGuaranteedStampUi> guaranteedStamps_PREFAB;
  Ref<::General::AreYouSurePopup> areYouSurePopup;
  BOOST_DESCRIBE_CLASS(GeneratedSaleView, (SalePopupStructure), (), (), (guaranteedStamps_PREFAB, areYouSurePopup))
};

}  // namespace DynamicPopups::SalePopup::General

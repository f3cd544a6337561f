// The piggy bank: what spins have put aside, and the price of breaking it.
#pragma once

#include "records/store/PiggyBank.h"
#include "ui/PopupBase.h"

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

class PiggyController : public PopupBase {
 public:
  void initPopup(const AnyData& given) override;
  void ClosePopup() override;

 private:
  void ShowPrice();
  void ShowSavings();
  void ShowFullness(bool isFull);
  void StartSavingsTimer();
  void ShowAmount();
  void ShowInfo(bool isShown);
  void Unlock();
  void OnBuyPiggyComplete();
  // The dialog is answered on removal and not in ClosePopup, which merely starts the outro.
  void OnRemoved() override { DialogResponse(true); }

  Ref<Animator> _piggyAnimator, _voucherAnimator;
  Ref<Button> _closeButton, _unlockButton, _infoButton, _infoCloseButton;
  Ref<Text> _unlockForText, _maxOutText, _clubText, _maxAmountText, _savedPrecentNumber, _originalCoinsText,
      _newCoinsText;
  Ref<Object> _maxCapacityObject, _inProgressObject, _infoObject;
  Ref<Image> _savingsFill;

  // The record given to initPopup. Unlock and the delivery listener write its amount, which the
  // coin flight then reads.
  Shared<objectLogic::PiggyBank> data;
  // Stays 0 unless ShowAmount has found a coupon that applies. Unlock relies on this when it takes
  // the larger amount.
  std::int64_t amountWithVoucher = 0;
  // Describes the widget references by name for reflection. The bank record and the voucher amount
  // are left out, since the code itself sets them.
  BOOST_DESCRIBE_CLASS(PiggyController, (PopupBase), (), (),
                       (_piggyAnimator, _voucherAnimator, _closeButton, _unlockButton, _infoButton, _infoCloseButton,
                        _unlockForText, _maxOutText, _clubText, _maxAmountText, _savedPrecentNumber, _originalCoinsText,
                        _newCoinsText, _maxCapacityObject, _inProgressObject, _infoObject, _savingsFill))
};

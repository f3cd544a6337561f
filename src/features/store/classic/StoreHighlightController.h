// The server's sale for the store, shown as its first offer instead of as a pop-up. Without a valid one it goes.
#pragma once

#include "selling/sales/views/SalePopupStructure.h"

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

class StoreHighlightController : public DynamicPopups::SalePopupStructure {
 public:
  Event<> onSaleIsValidate;  // and it is filled

  void OnFinishedValidation(const SalePtr& sale, SaleValidatorFinishedTypes result) override;
  void onChildPopupEnd() override {}

 protected:
  void OnStart() override;
  void ToggleBuyButtons(bool areOn) override;

 private:
  void ShowPrices();
  void ShowVoucher();
  void CheckForVoraPower();
  void PickEnvelope();
  void setEnvelopeSprite(int envelopeId, const std::string& address);
  void CheckOneTimeSaleTimer();

  Ref<Text> priceText, coinsText, wasCoinsText, wasPriceText, vipPoints, voraPower, ItemAmount, timer;
  Ref<Image> envelopeImage;
  Ref<Object> RightRibbon;
  Ref<engine::Button> Button;
  Job _nextLook;
  BOOST_DESCRIBE_CLASS(StoreHighlightController, (DynamicPopups::SalePopupStructure), (), (),
                       (priceText, coinsText, wasCoinsText, wasPriceText, vipPoints, voraPower, ItemAmount, timer,
                        envelopeImage, RightRibbon, Button))
};

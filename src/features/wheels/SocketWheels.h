// The two older wheels, of one ring each. The server names the angle at which they stop.
#pragma once

#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "records/slots/FortuneWheelRecords.h"
#include "ui/PopupBase.h"

namespace objectLogic {
struct SocketAPIerror;
struct WOP;
}  // namespace objectLogic

// Adds a share to a purchase of coins. The server has spun it by the time the player may.
class WheelOfPayments : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void OnClick_Great();

 private:
  void OnRemoved() override;
  void OnReply(std::shared_ptr<convertableObjects> reply, std::shared_ptr<objectLogic::SocketAPIerror> error);
  void GetReady(const std::shared_ptr<objectLogic::WOFResponse>& result);
  void OnClick_Spin();
  void OnStopped();
  void Pay(const Ref<Object>& from);
  void ComeAfterLogin();
  void BringEarlier();

  std::vector<Ref<Text>> texts;
  Ref<Text> increaseTextAmount, totalCoinsText, finalCoinsText, descText;
  Ref<Image> spinArrow, wheelImg, blackShadow;
  Ref<Object> parent;
  Ref<Button> SpinButton;
  Ref<FadeGroup> endPopUp;
  Shared<objectLogic::WOP> _wheel;                         // until it is paid
  std::shared_ptr<objectLogic::WOFResponse> responseData;  // as long
  BOOST_DESCRIBE_CLASS(WheelOfPayments, (PopupBase), (OnClick_Great), (),
                       (texts, increaseTextAmount, totalCoinsText, finalCoinsText, descText, spinArrow, wheelImg,
                        blackShadow, parent, SpinButton, endPopUp))
};

namespace UIlogic {

// Multiplies a big win.
class WheelOfFortune : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void BuyWOF();
  void SpinWOF();
  void CloseWheelShowPopup() { AreYouSurePopup->SetActive(true); }
  void CloseWheelAndUpdateCoins() { ClosePopup(); }
  void ClosePopup() override;

 private:
  enum class WOF_STATE { WAIT_FOR_IAP, READY_TO_SPIN };

  void OnRemoved() override;  // however it ends, what the server has paid shows
  void ShowPrice();
  void GetReady();
  void TakeBought(const Shared<objectLogic::WOF>& wheel);
  void OnReply(std::shared_ptr<convertableObjects> reply, std::shared_ptr<objectLogic::SocketAPIerror> error);
  void Turn(const std::shared_ptr<objectLogic::WOFResponse>& result);
  void ComeAfterLogin();
  void OnStopped();
  void ShowWin();

  Ref<Text> WinText, AreYouSurePopupAmount, EndPopupMultipliers, EndPopupTotalAmount, PriceLineText,
      FirstTimeOnHouseText;
  Ref<Button> SpinToWinBtn, SpinBtn, CloseBtn, EndPopupCollectBtn;
  Ref<Object> Wheel, AreYouSurePopup, EndPopup, PriceSign;  // with the price line on it
  Ref<Image> BlackShadow, Arrow;
  SpritePtr ArrowSprite;
  WOF_STATE WOFState = WOF_STATE::WAIT_FOR_IAP;
  Shared<objectLogic::WOF> wofData;
  std::shared_ptr<objectLogic::WOFResponse> response;
  std::string wheelOriginAmount;
  BOOST_DESCRIBE_CLASS(WheelOfFortune, (PopupBase), (BuyWOF, SpinWOF, CloseWheelShowPopup, CloseWheelAndUpdateCoins),
                       (),
                       (WinText, AreYouSurePopupAmount, EndPopupMultipliers, EndPopupTotalAmount, PriceLineText,
                        FirstTimeOnHouseText, SpinToWinBtn, SpinBtn, CloseBtn, EndPopupCollectBtn, Wheel,
                        AreYouSurePopup, EndPopup, PriceSign, BlackShadow, Arrow, ArrowSprite))
};

}  // namespace UIlogic

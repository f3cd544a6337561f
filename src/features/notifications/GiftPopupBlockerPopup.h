// Tells why a coupon brought nothing: it was used already, or its time has not come again. Its data is the CouponRes.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "ui/PopupBase.h"

namespace objectLogic {
struct CouponRes;
}

class GiftPopupBlockerPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 private:
  void ShowAlreadyCollected();
  void ShowWait(const objectLogic::CouponRes& verdict);
  void CountDown();

  Ref<Animator> popupAnimator, closeBtnAnimator;
  Ref<Button> acceptBtn;
  Ref<Object> timerParent;
  Ref<Text> titleText, titleFontText, timerText, descText, collectBtnText;
  Job _timerJobInterval;
  UtcTime _end;
  std::shared_ptr<const objectLogic::CouponRes> _coupon;
  BOOST_DESCRIBE_CLASS(GiftPopupBlockerPopup, (PopupBase), (), (),
                       (popupAnimator, closeBtnAnimator, acceptBtn, timerParent, titleText, titleFontText, timerText,
                        descText, collectBtnText))
};

// Greets a player who has stayed away, counts their gift up and collects it.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "ui/PopupBase.h"

class WelcomeBackPopupController : public PopupBase {
 public:
  static void QueueIfDue();  // when the login has brought a gift

  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 private:
  void Greet();
  void AnimAmount(std::int64_t amount);
  void CollectWelcomeBackPopupPrize();
  void OnFailed();
  void CloseSoon();

  Ref<Button> CollectButton;
  Ref<Object> CollectButtonParent, CoinsAnim;
  Ref<Text> DescriptionText, PrizeText;
  Ref<Animator> PopupAnim;
  float maxTweenTime = 2;
  Tween amountTween;

  BOOST_DESCRIBE_CLASS(WelcomeBackPopupController, (PopupBase), (), (),
                       (CollectButton, CollectButtonParent, CoinsAnim, DescriptionText, PrizeText, PopupAnim,
                        maxTweenTime))
};

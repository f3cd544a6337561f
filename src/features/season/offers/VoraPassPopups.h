// The two pop-ups that sell the season's pass. They close when it is bought, and with the season:
// from then on nobody climbs to what it would open.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/widgets/Widgets.h"
#include "features/season/SeasonPrizes.h"
#include "ui/PopupBase.h"

namespace objectLogic {
enum class PaymentStatus;
}

// The plain offer.
class MissionsRoyaleVoraPassPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 protected:
  virtual const char* OutroClip() const { return "Popup_FromTop_Outro"; }

 private:
  void OnVoraPassPurchaseHandler(objectLogic::PaymentStatus status);
  Ref<Button> VoraPassButton, CloseButton;
  Ref<Text> VoraPassPriceText;

  BOOST_DESCRIBE_CLASS(MissionsRoyaleVoraPassPopup, (PopupBase), (), (),
                       (VoraPassButton, CloseButton, VoraPassPriceText))
};

// With all that the player would get at once.
class MissionsRoyaleVoraPassPromoPopup : public MissionsRoyaleVoraPassPopup {
 public:
  void initPopup(const AnyData& data) override;

 private:
  static constexpr size_t FewestForTwoRows = 8;

  const char* OutroClip() const override { return "VoraPassPremiumRewardsSummary_Outro"; }
  void SetRewardsOrder(const SeasonPrizes::Display& prizes);

  Ref<Object> _topContainer, _bottomContainer;
  Ref<PrizeCell> _rewardPrefab;

  BOOST_DESCRIBE_CLASS(MissionsRoyaleVoraPassPromoPopup, (MissionsRoyaleVoraPassPopup), (), (),
                       (_topContainer, _bottomContainer, _rewardPrefab))
};

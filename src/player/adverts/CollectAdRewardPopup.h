// Shows what the advert that was just watched pays, and collects it.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "records/adverts/VoraAdsData.h"
#include "ui/PopupBase.h"

// Opens with a VoraAdsModel::Offer as its data and lays out the prizes of that offer's record. The
// service does the collecting; this class waits for its events to close.
class CollectAdRewardPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;

 private:
  void SetPrizes(const VoraAdsData::Prizes& prizes);
  void ShowSeveral(const VoraAdsData::Prizes& prizes);
  void Close();

  Ref<Animator> _popupAnimator;
  Ref<Button> _collectButton;
  // SetPrizes leaves exactly one of these three active: coins alone, another single prize, or
  // several.
  Ref<Object> _coinsRowContainer, _singleAvailablePrizeContainer, _multiAvailablePrizeContainer;
  Ref<Text> _rewardAmountText, _singlePrizeText;
  Ref<Image> _singlePrizeIcon;
  // The second is both the first cell and the template for the rest, which are put under the
  // first.
  Ref<Object> _multiPrizesTransformContainer, _multiPrizeObject;
  BOOST_DESCRIBE_CLASS(CollectAdRewardPopup, (PopupBase), (), (),
                       (_popupAnimator, _collectButton, _coinsRowContainer, _singleAvailablePrizeContainer,
                        _multiAvailablePrizeContainer, _rewardAmountText, _singlePrizeText, _singlePrizeIcon,
                        _multiPrizesTransformContainer, _multiPrizeObject))
};

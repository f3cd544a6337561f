// The side bar's offer of an advert: what it pays, or how long until the next.
#pragma once

#include "player/buttons/SideButtonBase.h"
#include "records/adverts/VoraAdsData.h"

class WatchAdSideButton : public SideButtonBase {
 public:
  void Show(const VoraAdsData::AdData& ad);
  void OnButtonClickedHandler() override;

 protected:
  void OnCreated() override;

 private:
  using SideButtonBase::SetTimer;
  void SetTimer(UtcTime end);
  void OnTimerEnded();
  void UpdatePrize(const VoraAdsData::AdData& ad);

  Ref<Text> _rewardText;
  Ref<Object> _rewardObject;
  Ref<SideButtonTimer> _sideButtonTimer;
  BOOST_DESCRIBE_CLASS(WatchAdSideButton, (SideButtonBase), (), (), (_rewardText, _rewardObject, _sideButtonTimer))
};

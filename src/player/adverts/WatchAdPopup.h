// Offers the current advert, and goes when it has been watched or has failed.
#pragma once

#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "ui/PopupBase.h"

class WatchAdPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 private:
  Ref<Button> _watchAdButton, _closeButton;
  Ref<Text> _rewardAmountText;
  BOOST_DESCRIBE_CLASS(WatchAdPopup, (PopupBase), (), (), (_watchAdButton, _closeButton, _rewardAmountText))
};

// Sells swap tokens. Opened for a mission, it shows that mission and has it replaced after the purchase.
#pragma once

#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "ui/PopupBase.h"

namespace objectLogic {
struct IAP;
}

class MissionsRoyaleMission;

class MissionsRoyaleSwapTokensPurchasePopup : public PopupBase {
 public:
  struct Data {
    Shared<objectLogic::IAP> token;
    Ref<MissionsRoyaleMission> row;  // may be none
  };

  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 private:
  void ShowMission(const Ref<MissionsRoyaleMission>& row);
  void OnPurchaseClicked();
  void OnBought();

  Ref<Button> PurchaseButton, CloseButton;
  Ref<Object> MissionContainer;
  Ref<Text> PriceText;
  std::string activityLogID;

  BOOST_DESCRIBE_CLASS(MissionsRoyaleSwapTokensPurchasePopup, (PopupBase), (), (),
                       (PurchaseButton, CloseButton, MissionContainer, PriceText))
};

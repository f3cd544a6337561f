// The head of the modular store: the balance, the punch card and the VIP rank.
#pragma once

#include "features/store/StoreWidgets.h"

class CoinStore_TopBar : public Designed {
 public:
  enum class Vip { AsItIs, Asked };
  void Init(Vip vip);

 protected:
  void OnStart() override;
  void OnFrame() override;

 private:
  void SetPunches();
  void VipDataResponse(const objectLogic::VipRoot& ranks);

  Ref<Text> coinBalance, punchesText, punchWords, vipPointsText;
  Ref<PunchRow> _punches;
  Ref<Image> vipProgressBarFill, vipBadgeDisplay;
  std::vector<TooltipObject> TooltipObjects;
  std::string _punchRule;  // as the template has it
  BOOST_DESCRIBE_CLASS(CoinStore_TopBar, (Designed), (), (),
                       (coinBalance, punchesText, punchWords, vipPointsText, _punches, vipProgressBarFill,
                        vipBadgeDisplay, TooltipObjects))
};

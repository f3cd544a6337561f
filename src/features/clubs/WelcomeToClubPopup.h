// Greets the player in a new club, counts up its reward, and leaves by itself.
#pragma once

#include "engine/text/Text.h"
#include "ui/PopupBase.h"

namespace Vora::Clubs {
struct ClubInfo;
}

class WelcomeToClubPopup : public PopupBase {
 public:
  static void ShowReward(const Vora::Clubs::ClubInfo& notice);  // in the top bar
  void initPopup(const AnyData& data) override;
  void SetRunningTotalWinText(std::int64_t reward);
  void SetRunningTotalWinText(const std::string& reward) { _rewardText->Set(reward); }
  void EndPopup() { DestroyPopup(); }

 private:
  void OnRemoved() override;

  Ref<Text> _rewardText;
  std::string _clip;  // as long as it lasts, the pop-up does
  BOOST_DESCRIBE_CLASS(WelcomeToClubPopup, (PopupBase), (), (), (_rewardText, _clip))
};

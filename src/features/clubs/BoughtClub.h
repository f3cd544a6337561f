// A club that was bought for some days: how long it lasts, and the word at its end.
#pragma once

#include "engine/motion/Job.h"
#include "ui/PopupBase.h"

namespace Vora::Clubs {

struct UserClubData;

bool HasBoughtClub();
void TakeBoughtClub(const UserClubData& answer);
void WatchBoughtClub();  // and tell of its end, also of one that came while the player was away

// On a label that is active as long as there is one.
class BoughtClubTime : public Component {
 protected:
  void OnEnabled() override;
  void OnDisabled() override { _clock.Kill(); }

 private:
  Job _clock;
  BOOST_DESCRIBE_CLASS(BoughtClubTime, (Component), (), (), ())
};

class BoughtClubEndPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;

 private:
  BOOST_DESCRIBE_CLASS(BoughtClubEndPopup, (PopupBase), (), (), ())
};

}  // namespace Vora::Clubs

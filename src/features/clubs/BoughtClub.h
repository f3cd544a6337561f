// A club that was bought for some days: how long it lasts, and the word at its end.
#pragma once

#include "engine/text/Text.h"
#include "records/clubs/Club.h"
#include "ui/PopupBase.h"

namespace Vora::Clubs {

struct UserClubData;

bool HasBoughtClub();
// False: there is none to show.
bool ShowTimeOfBoughtClub(const Ref<Text>& label, ClubType shown = ClubType::TRILLIONAIRE);

void TakeBoughtClub(const UserClubData& answer);
void WatchBoughtClub();  // and tell of its end, also of one that came while the player was away

class BoughtClubEndPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;

 private:
  BOOST_DESCRIBE_CLASS(BoughtClubEndPopup, (PopupBase), (), (), ())
};

}  // namespace Vora::Clubs

// Adverts that were watched to their end, until the server has answered for their reward. They outlive the game, in the
// protected store: who closes it on "Thanks for watching!" has earned the reward all the same.
#pragma once

#include <string>
#include <vector>

struct WatchedAdvert {
  int player = 0, adsItemId = 0, currentAdId = 0;
  std::string placement, adUnitsID;
  bool openClaimPopup = true;
  int heir = 0;  // the player's other game, if it is the one that goes on
  BOOST_DESCRIBE_CLASS(WatchedAdvert, (), (player, adsItemId, currentAdId, placement, adUnitsID, openClaimPopup, heir),
                       (), ())
};

namespace WatchedAdverts {

void Keep(const WatchedAdvert& advert);
std::vector<WatchedAdvert> Of(int player);  // the oldest first
void Forget(int currentAdId);

// For core/GivenUpGame.h.
void PassOn(int player, int heir);
void BeginLogin(int player);

}  // namespace WatchedAdverts

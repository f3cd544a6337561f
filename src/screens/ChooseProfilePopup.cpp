/*
 * Fills two pairs of texts, level and coins, from the guest's and the account's profile, then
 * waits for one choice. Data of another type destroys the pop-up before it is animated in. Choose
 * closes first and answers second, and _isClosing, set in ClosePopup, lets no choice through after
 * that.
 */
#include "screens/ChooseProfilePopup.h"

#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "records/User.h"
#include "records/login/LoginRecords.h"

REGISTER_COMPONENT(ChooseProfilePopup);

namespace {

template <class Profile>
void Show(const Shared<Profile>& profile, Text& level, Text& coins) {
  if (profile && profile->level) level.Set("Level " + ToText(profile->level->levelNumber, "N0"));
  if (!profile || !profile->winnings) return;
  auto& winnings = *profile->winnings;
  // The server's ready-made text wins; without one the number is grouped, so 1500 reads "1,500".
  coins.Set(winnings.voraCoinsStr.empty() ? ToText(winnings.voraCoins, "N0") : winnings.voraCoinsStr);
}

}  // namespace

void ChooseProfilePopup::initPopup(const AnyData& data) {
  auto profiles = data.As<objectLogic::SelectProfile>();
  if (!profiles) return DestroyPopup();
  Show(profiles->guest_user, *_guestLevel, *_guestCoins);
  Show(profiles->fb_user, *_socialLevel, *_socialCoins);
  _animator->SetTrigger(START);
}

void ChooseProfilePopup::Choose(bool takesSocialProfile) {
  if (_isClosing) return;
  ClosePopup();
  DialogResponse(takesSocialProfile);
}

void ChooseProfilePopup::ClosePopup() {
  _isClosing = true;
  DestroyAfterOutro(_animator, "Leave");
}

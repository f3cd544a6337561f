/*
 * Shows the reward from a ClubInfo notice and closes when its animation clip is over. initPopup
 * writes the reward text, starts the sound and the clip, and sets two timers from the clip's
 * length: ShowReward halfway through, EndPopup at the end. ShowReward brings the top bar up to
 * date from the same notice. OnRemoved gives the dialog's response, whichever way the pop-up was
 * closed.
 */
#include "features/clubs/WelcomeToClubPopup.h"

#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "player/analytics/ClientEventsHandler.h"
#include "player/analytics/GameEvents.h"
#include "player/balance/CoinLedger.h"
#include "player/balance/UntoldPrizes.h"
#include "player/balance/header.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/clubs/Club.h"
#include "sound/GameSounds.h"

REGISTER_COMPONENT(WelcomeToClubPopup);

void WelcomeToClubPopup::ShowReward(const Vora::Clubs::ClubInfo& notice) {
  auto total = objectLogic::Balance::Of(notice.voraCoinsAfterUpgradeClub, notice.voraCoinsStr);
  auto reward = objectLogic::Balance::Of(notice.totalWinAfterUpgradeClub, notice.totalWinStr);
  // The balance decides whether a notice goes out; a missing reward merely counts as 0 coins.
  if (total) CoinLedger::ShowNotice(*total, reward ? reward->coins : 0);
  header::ShowBalance();
  UntoldPrizes::WaitForPage(UntoldPrizes::Page::WelcomeToClub, 0);
}

void WelcomeToClubPopup::initPopup(const AnyData& data) {
  auto notice = data.As<Vora::Clubs::ClubInfo>();
  if (!notice) return DestroyPopup();
  // A ready-made text is shown at once as it stands; a bare number is counted up from 0 in 2.5
  // seconds.
  notice->totalWinStr.empty() ? SetRunningTotalWinText(notice->totalWinAfterUpgradeClub)
                              : SetRunningTotalWinText(notice->totalWinStr);
  GameSounds::instance->AddSound(SOUNDS_NAMES::other, "WelcomeBonusPopup_Coins", "Sounds/WelcomeBonusPopup_Coins");
  GameSounds::instance->PlaySound(SOUNDS_NAMES::other, "WelcomeBonusPopup_Coins");

  Get<Animator>()->Play(_clip);
  float life = Get<Animator>()->ClipLength(_clip);
  // With a clip of 4 seconds the balance changes at 2 and the pop-up closes at 4. The lambda
  // captures notice by value, because the local is gone by then.
  After(life / 2, this, [notice] { ShowReward(*notice); });
  After(life, this, {this, &WelcomeToClubPopup::EndPopup});
  ClientEventsHandler::SendEvent(FTUEEvents::WelcomeCollectImpression);
}

// A long break may have come before the coins flew in: then the new login's balance has them.
void WelcomeToClubPopup::OnRemoved() {
  UntoldPrizes::WaitForPage(UntoldPrizes::Page::WelcomeToClub, 0);
  DialogResponse(true);
}

void WelcomeToClubPopup::SetRunningTotalWinText(std::int64_t reward) {
  Tween::Number(this, 0, reward, 2.5, [this](std::int64_t coins) {
    _rewardText->Set(ToText(coins, "N0"));
  }).OnDone([this] { _rewardText->Get<Animator>()->Play("Shine"); });
}

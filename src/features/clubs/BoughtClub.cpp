/*
 * Follows a club subscription from the server's answer to the notice of its end. TakeBoughtClub
 * stores the answer, and WatchBoughtClub then either schedules a check near the end date or, if
 * the subscription is gone, shows the notice to the player remembered in the preferences. That
 * memory outlives the session and is erased when the notice opens.
 */
#include "features/clubs/BoughtClub.h"

#include "core/OfLogin.h"
#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "core/VoraEventSystem.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "engine/text/Text.h"
#include "features/clubs/PlatinumClubService.h"
#include "kit/OpenPopupCommand.h"
#include "kit/ShowUntilSeen.h"
#include "records/GameState.h"
#include "records/User.h"

namespace Vora::Clubs {

REGISTER_COMPONENT(BoughtClubTime);
REGISTER_COMPONENT(BoughtClubEndPopup);

namespace {

constexpr const char *KnownGuest = "BOUGHT_CLUB",  // the player, until they have read of the end
    *Name = "BOUGHT_CLUB_END";

Job watch;

class OpenBoughtClubEndCommand : public OpenPopupCommand<OpenBoughtClubEndCommand> {
  void InternalExecute() override {
    Open({.templateName = "Clubs/BoughtClubEnd", .request = Popup::New()->WithName(Name), .isOwed = true});
  }
};

Shared<objectLogic::CurrentClubSubscription> Subscription() {
  auto& user = GameState::user;
  return user && user->club ? user->club->currentClubSubscription : nullptr;
}

}  // namespace

bool HasBoughtClub() {
  return Subscription() && Subscription()->id >= 1;
}

void TakeBoughtClub(const UserClubData& answer) {
  if (!answer.club || !GameState::user || !GameState::user->club) return;
  // Must be read before the next line overwrites the old subscription, or an end could not be
  // noticed.
  bool hasEnded = HasBoughtClub() && !answer.currentClubSubscription;
  GameState::user->club->currentClubSubscription = answer.currentClubSubscription;
  if (hasEnded) {
    GameState::user->updateClub(*answer.club);
    VoraEventSystem::Instance().ClubUpdated.Invoke();
  }
  WatchBoughtClub();
}

// Whose coins keep them in the club notices no end.
void WatchBoughtClub() {
  // An earlier job would still hold the former end date.
  watch.Kill();
  if (HasBoughtClub()) {
    // Lets a later session recognise an end that came while the game was closed. Another player on
    // the same device has a different guid and gets no notice.
    Preferences::SetInt(KnownGuest, GameState::user->guid);
    watch = OnDate(TimeToAsk(DateTime(DateOf(Subscription()->endTime))), nullptr,
                   {PresentLogin::Get(), [] { New<CheckForPlatinumClupUpgradeCommand>()->Execute(); }});
  } else if (GameState::user && Preferences::GetInt(KnownGuest) == GameState::user->guid) {
    if (OwnClub() == ClubType::TRILLIONAIRE) return Preferences::Delete(KnownGuest);
    // One that is still waiting to be seen isn't added a second time.
    if (!UnseenPopups::Contain(Name)) ShowUntilSeen(Name, [] { New<OpenBoughtClubEndCommand>()->Execute(); });
  }
}

void BoughtClubTime::OnEnabled() {
  _clock = Every({.every = 1}, this, [this] {
    // Without a subscription the time left is zero, which leads to the closing text.
    auto left = HasBoughtClub() ? DateOf(Subscription()->endTime) - Clock::Utc() : UtcTime::duration();
    Get<Text>()->Set(left > std::chrono::seconds(1)
                         ? "Trillionaire for another " + TimerUtils::GetShortTimerFormat(left, true, 2)
                         : "Your Trillionaire week is over");
  });
}

void BoughtClubEndPopup::initPopup(const AnyData&) {
  // Cleared here and not when the notice is queued, so one that didn't get to open is still owed.
  Preferences::Delete(KnownGuest);
}

}  // namespace Vora::Clubs

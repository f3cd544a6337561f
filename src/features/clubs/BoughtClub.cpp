#include "features/clubs/BoughtClub.h"

#include "core/OfLogin.h"
#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "core/VoraEventSystem.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "features/clubs/PlatinumClubService.h"
#include "kit/OpenPopupCommand.h"
#include "kit/ShowUntilSeen.h"
#include "records/GameState.h"
#include "records/User.h"

namespace Vora::Clubs {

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

bool ShowTimeOfBoughtClub(const Ref<Text>& label, ClubType shown) {
  bool isShown = HasBoughtClub() && shown == ClubType::TRILLIONAIRE;
  label->GetObject().SetActive(isShown);
  if (!isShown) return false;
  TimerUtils::SetTimer({.timerName = "Bought club",
                        .timerType = TimerUtils::EVENT,
                        .timeLeftInterval = MillisecondsUntil(DateOf(Subscription()->endTime)),
                        .text = label,
                        .textBeforeTimer = "Trillionaire for another ",
                        .includeDays = true,
                        .amountOfTimeParams = 2});
  return true;
}

void TakeBoughtClub(const UserClubData& answer) {
  if (!answer.club || !GameState::user || !GameState::user->club) return;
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
  watch.Kill();
  if (HasBoughtClub()) {
    Preferences::SetInt(KnownGuest, GameState::user->guid);
    watch = OnDate(TimeToAsk(DateTime(DateOf(Subscription()->endTime))), nullptr,
                   {PresentLogin::Get(), [] { New<CheckForPlatinumClupUpgradeCommand>()->Execute(); }});
  } else if (GameState::user && Preferences::GetInt(KnownGuest) == GameState::user->guid) {
    if (OwnClub() == ClubType::TRILLIONAIRE) return Preferences::Delete(KnownGuest);
    if (!UnseenPopups::Contain(Name)) ShowUntilSeen(Name, [] { New<OpenBoughtClubEndCommand>()->Execute(); });
  }
}

void BoughtClubEndPopup::initPopup(const AnyData&) {
  Preferences::Delete(KnownGuest);
}

}  // namespace Vora::Clubs

/*
 * Keeps the platinum state in the user's record, tells listeners of each change and watches for
 * the end of the membership. After a login, InitializePostLogin publishes the state, checks what
 * the player should be shown and starts the watch. When the end passes or a gift is due,
 * CheckForPlatinumClupUpgradeCommand asks the server, TakeState compares the old state with the
 * new and opens at most one screen, and WatchAgain restarts the jobs.
 */
#include "features/clubs/PlatinumClubService.h"

#include "core/OfLogin.h"
#include "core/StartState.h"
#include "core/TimeLeft.h"
#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/platform/Preferences.h"
#include "features/clubs/BoughtClub.h"
#include "features/clubs/ClubCommands.h"
#include "features/clubs/PlatinumCommands.h"
#include "kit/AskUntilAnswered.h"
#include "kit/ShowUntilSeen.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/PlayState.h"
#include "records/User.h"
#include "shell/startup/GameManager.h"

namespace Vora::Clubs {

namespace {

using Service = PlatinumClubService;
constexpr double SecondsBetweenLooks = 3, SecondsBetweenQuestions = 30;

// Needs a state to be present, so callers test IsInPlatinumClub first. Zero days without a margin
// asks whether the end has already passed.
bool EndsWithin(int days, std::chrono::minutes margin = {}) {
  constexpr int Longest = 36'500;  // more would overflow the clock
  return Service::PlatinumClubData()->End() <
         Clock::Utc() + std::chrono::days(std::clamp(days, -Longest, Longest)) + margin;
}

// True only for the step that crosses a milestone, so reaching one counts once. With 200 to join
// and a milestone of 50 percent, the mark is 100: going from 80 to 100 points passes it, going
// from 100 to 120 does not. Without a design there are no milestones.
bool HasPassedMilestone(const PlatinumClubData& before, const PlatinumClubData& now) {
  auto design = PlatinumDesign();
  return design && std::ranges::any_of(design->UpgradeClubMilestones, [&](int percent) {
           float milestone = static_cast<float>(percent) / 100 * static_cast<float>(before.purchaseToJoin);
           return static_cast<float>(before.Joining().points) < milestone &&
                  milestone <= static_cast<float>(now.Joining().points);
         });
}

void TellOfEnd(const PlatinumState& state) {
  constexpr const char* Name = "PLATINUM_TIMEUP";
  if (UnseenPopups::Contain(Name)) return;
  ShowUntilSeen(Name, [=] {
    // Tested again at showing time, since the player may have rejoined while the page was waiting.
    if (!Service::IsInPlatinumClub()) New<OpenPlatinumTimeupPopupCommand>()->With(state).Execute();
  });
}

void TakeState(const PlatinumState& now) {
  // The old state and both flags must be read before UpdatePlatinumClub, which overwrites the
  // record they come from. The shared pointer keeps the old state alive for the milestone check.
  auto before = Service::PlatinumClubData();
  bool wasMember = Service::IsInPlatinumClub(), wasExtended = Service::IsPlatinumExtended();
  Service::UpdatePlatinumClub(now);
  if (!now) return;
  if (wasMember && !now->IsMember())
    TellOfEnd(now);
  else if (!wasMember && now->IsMember())
    ShowUntilSeen("WELCOME_PLATINUM", [=] { New<OpenPlatinumWelcomePopupCommand>()->With(now).Execute(); });
  else if (!wasExtended && Service::IsPlatinumExtended())
    ShowUntilSeen("PLATINUM_EXTENDED", [=] { New<OpenPlatinumClubExtendedPopupCommand>()->With(now).Execute(); });
  else if (!wasMember && before && OwnClub() == ClubType::TRILLIONAIRE && HasPassedMilestone(*before, *now))
    New<ShowClubPromoWidgetCommand>()->WithClubType(ClubType::TRILLIONAIRE).Execute();
}

// When the clock says the end has passed but the state still shows a member, a first look at once
// would ask the server again without a pause. The watch then waits 30 seconds; otherwise it looks
// immediately.
void WatchAgain() {
  bool isOverdue = Service::IsInPlatinumClub() && EndsWithin(0);
  Service::Instance().CheckPlatinumRoutine(isOverdue ? SecondsBetweenQuestions : 0);
}

}  // namespace

PlatinumState PlatinumClubService::PlatinumClubData() {
  return GameState::user ? GameState::user->platinumClubClientInfo : nullptr;
}

bool PlatinumClubService::HasDailyGift() {
  // Any other number of gifts counts as none ready; an empty list does so without an error in the
  // log.
  constexpr size_t Gifts = 7;
  auto state = PlatinumClubData();
  if (!state || state->dailyBonus.empty()) return false;
  if (state->dailyBonus.size() == Gifts)
    return std::ranges::any_of(state->dailyBonus, &PlatinumClubDailyBonus::IsReady);
  log::Error("Expecting exactly 7 bonuses to be configured, UI is set for this exact amount");
  return false;
}

void PlatinumClubService::UpdatePlatinumClub(PlatinumState state) {
  if (GameState::user) GameState::user->platinumClubClientInfo = std::move(state);
  // Follows the store and comes before the event, so listeners find the flag and the record in
  // agreement.
  PlayState::isInPlatinumClub = IsInPlatinumClub();
  // Written only for members, so the player's id outlasts the membership and
  // CheckDroppedPlatinumClub can find it at a later start.
  if (IsInPlatinumClub()) Preferences::SetInt(KnownMember, GameState::user->guid);
  VoraEventSystem::Instance().PlatinumClubUpdated.Invoke();
}

// ---- After each login

void PlatinumClubService::Initialize() {
  GameManager::OnInitDataReady.AddSingle({this, &Service::InitializePostLogin});
  StartState::OnUserReLogin.AddOnly(this, &Service::InitializePostLogin);
  // Stops both jobs before a new login; InitializePostLogin starts them again from the new state.
  VoraEventSystem::Instance().AboutToRelogin.AddSingle({this, &Service::ResetTimeupRoutine});
}

void PlatinumClubService::InitializePostLogin() {
  UpdatePlatinumClub(PlatinumClubData());  // the rooms below hear what the login has brought
  CheckSideButtonCreation();
  CheckDroppedPlatinumClub();
  CheckIfAboutToDrop();
  CheckPlatinumRoutine();
}

void PlatinumClubService::CheckSideButtonCreation() {
  if (!IsInPlatinumClub()) return;
  auto design = PlatinumDesign();
  // Without a design the whole club period counts as the last days. A setting of 3 brings the
  // button once less than 3 days and 5 minutes remain.
  int days = design ? design->DaysToStartShowingSideButton : PlatinumClubData()->clubPeriodInDays;
  if (EndsWithin(days, std::chrono::minutes(5))) CreateSideButton();
}

void PlatinumClubService::CreateSideButton() {
  if (SideButtonsManager::Instance) SideButtonsManager::Instance->CreatePlatinumClub();
}

// The server says it once, and the program may end before the page comes up.
void PlatinumClubService::CheckDroppedPlatinumClub() {
  auto state = PlatinumClubData();
  if (!state || state->IsMember()) return;
  // Compared with the player's id, so another account on the same device is not told of an end
  // that was not its own.
  bool isUntold = Preferences::GetInt(KnownMember) == GameState::user->guid;
  if (state->isDroppedPlatinumClubNow || isUntold) TellOfEnd(state);
}

void PlatinumClubService::CheckIfAboutToDrop() {
  if (!IsInPlatinumClub() || IsPlatinumExtended()) return;
  auto design = PlatinumDesign();
  if (EndsWithin(design ? design->DaysToWarnAboutDrop : PlatinumClubDesigner().DaysToWarnAboutDrop))
    New<OpenClubAboutToDropPopupCommand>()->With(PlatinumClubData()).Execute();
}

// ---- The watch

void PlatinumClubService::CheckPlatinumRoutine(double firstLook) {
  // Kills the earlier jobs first, so calling this again never leaves two watches running. A player
  // outside the club is left with none.
  ResetTimeupRoutine();
  if (!IsInPlatinumClub()) return;
  _watch = Every({.every = SecondsBetweenLooks, .first = firstLook}, nullptr,
                 {this, &Service::CheckupOnPlatinumTimeupRoutine});
  // Each day of the membership unlocks a gift. A moment later the server says so, whatever the phone's clock says.
  auto untilNextGift = (PlatinumClubData()->End() - Clock::Utc()) % std::chrono::days(1) + std::chrono::minutes(1);
  _nextGift = OnDate(Clock::Utc() + untilNextGift, nullptr,
                     {PresentLogin::Get(), [] { New<CheckForPlatinumClupUpgradeCommand>()->Execute(); }});
}

void PlatinumClubService::ResetTimeupRoutine() {
  _watch.Kill();
  _nextGift.Kill();
}

void PlatinumClubService::CheckupOnPlatinumTimeupRoutine() {
  if (IsInPlatinumClub() && !EndsWithin(0)) return;
  // Stopped before asking, so the looks do not send a question every 3 seconds while one is under
  // way. The answer restarts them through WatchAgain.
  ResetTimeupRoutine();
  if (IsInPlatinumClub()) New<CheckForPlatinumClupUpgradeCommand>()->Execute();
}

void CheckForPlatinumClupUpgradeCommand::InternalExecute() {
  auto take = [](std::shared_ptr<UserClubData> answer) {
    TakeBoughtClub(*answer);
    TakeState(answer->platinumClubClientInfo);
    // Must come last, as it decides from the state that TakeState has just stored.
    WatchAgain();
  };
  AskUntilAnswered([take](Action<> onFailed) {
    New<HttpGetUserClubCommand>()->WithResponseHandler(take).WithErrorHandler(onFailed).Execute();
  });
}

void CheckPlatinumDailyGiftCommand::InternalExecute() {
  if (Service::IsDailyGiftAvailable())
    New<OpenPlatinumDailyGiftPopupCommand>()->With(Service::PlatinumClubData()).Execute();
}

}  // namespace Vora::Clubs

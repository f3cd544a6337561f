/*
 * Carries the player through a change of coin club and shows how far the next one is.
 * UpgradeClubCommand applies the server's notice and chooses between a welcome followed by the
 * levels screen and the levels screen alone. CheckClubMilestoneCommand compares two balances and
 * may start ShowClubPromoWidgetCommand, which waits until pop-ups are out of the way.
 */
#include "features/clubs/ClubCommands.h"

#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "features/clubs/ClubPromoWidget.h"
#include "features/clubs/PlatinumClubService.h"
#include "features/clubs/WelcomeToClubPopup.h"
#include "kit/ShowUntilSeen.h"
#include "network/Neighbours.h"
#include "player/analytics/ClientEventManager.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "slots/engine/SlotPendingPopups.h"
#include "ui/PopupManager.h"

namespace Vora::Clubs {

namespace {

constexpr const char* Welcome = "WELCOME_CLUB_BONUS";

// 0 where coins lead no further.
double CoinsForClubAfter(ClubType club) {
  // A Millionaire needs 1e9 coins for the next club and a Billionaire 1e12. Callers treat 0 as
  // having no coin goal.
  return club == ClubType::MILLIONAIRE ? 1e9 : club == ClubType::BILLIONAIRE ? 1e12 : 0;
}

// The player's own club may be the new one by now, so only the notice tells. There is no club below the first.
bool IsLoss(const ClubInfo& notice) {
  // A win given as a number or as text marks a rise. With 0 and an empty string the notice counts
  // as a loss, provided its id lies below the bound.
  bool pays = notice.totalWinAfterUpgradeClub > 0 || !notice.totalWinStr.empty();
  return !pays && notice.id < static_cast<int>(ClubType::QUADRILLIONAIRECLUB);
}

}  // namespace

void UpgradeClubCommand::InternalExecute() {
  if (!_notice) return log::Error("no club info provided to UpgradeClubCommand");
  ClientEventManager::SendEvent(ClientEvents::CLUB_UPGRATE, AnalyticType::Attribution | AnalyticType::AnalyticsService);
  // Has to come before the OwnClub calls below, which are meant to see the new club.
  GameState::user->updateClub(*_notice);
  VoraEventSystem::Instance().ClubUpdated.Invoke();
  bool hasWelcome = OwnClub() == ClubType::BILLIONAIRE || OwnClub() == ClubType::TRILLIONAIRE;
  if (!hasWelcome) {
    log::Error("Could not resolve club popup from club id {0}", _notice->id);
    WelcomeToClubPopup::ShowReward(*_notice);
  }
  // A player who drops to Billionaire has a welcome by club, yet goes straight to the levels
  // screen, marked as a loss.
  if (!hasWelcome || IsLoss(*_notice))
    return New<OpenClubBenefitsPopupCommand>()->With(_state).AfterLoss(IsLoss(*_notice)).Execute();
  ShowUntilSeen(Welcome, [notice = _notice, state = _state, login = Ref<PresentLogin>(PresentLogin::Get())] {
    // The comma joins both assignments under the if, so they are cleared together or not at all.
    if (!login) notice->voraCoinsAfterUpgradeClub = 0, notice->voraCoinsStr = "";  // the new balance has it all
    New<WelcomeToClubCommand>(notice, state)->Execute();
  });
}

void WelcomeToClubCommand::InternalExecute() {
  // The second callback is for a failed load: the welcome is skipped, but the levels screen still
  // opens.
  LoadTemplateFromPackage(
      AssetBundleControllerType::CLUBS_WELCOME,
      OwnClub() == ClubType::BILLIONAIRE ? "ClubUpWelcome_BillionairesPopup" : "ClubUpWelcome_TrillionairesPopup",
      {this, &WelcomeToClubCommand::ShowWelcome}, {this, &WelcomeToClubCommand::ShowLevels});
}

void WelcomeToClubCommand::ShowWelcome(Ref<Object> prefab) {
  // Handed over before the levels screen, so that the welcome comes first.
  PopupManager::ShowPopupByState(Popup::New()->WithName(Welcome)->WithPrefab(prefab)->WithData(_notice), _state);
  ShowLevels();
}

void WelcomeToClubCommand::ShowLevels() {
  // The login was noted when the command was made. If it ended while the template was loading, the
  // levels screen is left out.
  if (_login) New<OpenClubBenefitsPopupCommand>()->With(_state).Execute();
}

void OpenClubBenefitsPopupCommand::InternalExecute() {
  auto request = Popup::New()
                     ->WithName("WELCOME_CLUB")
                     ->WithParent(neighbours::mainCanvas())
                     ->WithNotification(PopupShowNotification::All);
  if (_page != ClubType::NONE) request->WithData(_page);
  if (_isLost) request->WithData(LostClub());
  Open({.package = AssetBundleControllerType::USERCLUBS,
        .templateName = "UserClubsPopup.Controller",
        .request = request});
}

void OnClick_PqnClub() {
  if (!GameState::user || !GameState::user->club) return;
  New<OpenClubBenefitsPopupCommand>()->With(SHOW_POPUP_STATE::OPEN).Execute();
  ClientEventManager::SendEvent(ClientEvents::CLUB_ICON, AnalyticType::Attribution | AnalyticType::AnalyticsService);
}

void CheckClubMilestoneCommand::InternalExecute() {
  auto design = PlatinumDesign();
  if (!design) return log::Error("Missing milestones CheckClubMilestoneCommand");
  double next = CoinsForClubAfter(OwnClub()), before = static_cast<double>(_before),
         after = static_cast<double>(_after);
  auto isPassed = [=](int percent) {
    // For a Millionaire, 50 percent is 5e8: a rise from 4e8 to 6e8 passes it. A rise from 4e8 to
    // 1.2e9 doesn't count, because it is already beyond the next club. In a club without a coin
    // goal, next is 0 and the last test fails.
    double milestone = static_cast<float>(percent) / 100 * static_cast<float>(next);
    return before < milestone && milestone < after && after < next;
  };
  if (std::ranges::any_of(design->UpgradeClubMilestones, isPassed))
    New<ShowClubPromoWidgetCommand>()->WithClubType(OwnClub()).Execute();
}

void ShowClubPromoWidgetCommand::InternalExecute() {
  auto& widget = ClubPromoWidget::Instance;
  if (!widget || widget->IsShowingClubWidget()) return;
  // Remembered before _type is filled in, because afterwards a tap could not be told from a
  // milestone.
  _isTappedFor = _type == ClubType::NONE;
  if (_isTappedFor) _type = PlatinumClubService::IsInPlatinumClub() ? ClubType::PLATINUM : OwnClub();
  // Pop-ups still pending in the slot hold back a milestone but not a tap.
  bool willWinShow = !_isTappedFor && SlotPendingPopups::Instance().PendingPopupCount() > 0;
  if (PopupManager::CheckForExitingPopupsCount() < 1 && !willWinShow) return Show();
  // The flag is shared by all commands of this type, so while one is waiting, further ones that
  // would have to wait are dropped.
  if (std::exchange(_pendingShowOnPopups, true)) return;
  PopupManager::Instance->OnPopupDestroyed.Add(this, &ShowClubPromoWidgetCommand::OnPopupEnded);
}

void ShowClubPromoWidgetCommand::OnPopupEnded() {
  if (PopupManager::AnyPopupsLeft()) return;
  // Removing the subscription may release the last reference to this command, and Show still needs
  // it.
  auto kept = KeepAlive();
  PopupManager::Instance->OnPopupDestroyed.RemoveAllOf(this);
  Show();
}

void ShowClubPromoWidgetCommand::Show() {
  // Reset before the return for a missing widget, or later commands could not wait again.
  _pendingShowOnPopups = false;
  auto& widget = ClubPromoWidget::Instance;
  auto platinum = PlatinumClubService::PlatinumClubData();
  if (!widget) return;
  // A balance of 2.5e8 on the way to 1e9 shows as 0.25. Without a coin goal the share comes from
  // the platinum data, and if that is missing too, a tap opens the levels screen while a milestone
  // shows nothing.
  if (double next = CoinsForClubAfter(_type); next > 0)
    widget->ShowClubPromo(_type, static_cast<float>(static_cast<double>(OwnBalance()) / next));
  else if (platinum && _type == ClubType::TRILLIONAIRE)
    widget->ShowClubPromo(_type, platinum->Joining().Share());
  else if (platinum && _type == ClubType::PLATINUM)
    widget->ShowClubPromo(_type, platinum->Extending().Share());
  else if (_isTappedFor)  // no club lies ahead
    New<OpenClubBenefitsPopupCommand>()->With(SHOW_POPUP_STATE::ADD_AND_SHOW).Execute();
}

}  // namespace Vora::Clubs

/*
 * Connects the notification code to the hooks through which the shell, the developer tools and the
 * slots call it. PlugNotifications fills the hooks, sets the handler for one kind of server pop-up
 * and ends with the test hooks. The handlers run later, when a hook is called, so plugging has to
 * come before the first of those calls.
 */
#include "features/notifications/CollectCouponCommand.h"
#include "features/notifications/DynamicLinksManager.h"
#include "features/notifications/InviteFriendsService.h"
#include "features/notifications/NotificationManager.h"
#include "records/bonuses/TimedBonusRecords.h"
#include "records/pets/PetsNotificationsDesign.h"
#include "selling/sales/ServerPopups.h"
#include "shell/devtools/Neighbours.h"
#include "shell/startup/Neighbours.h"
#include "slots/engine/Neighbours.h"

namespace {

void CollectTestCoupon(const neighbours::TestCoupon& coupon) {
  // An empty text becomes nullopt, so the command can tell a missing value from a given one. A
  // coupon with id "A1" and an empty version passes the id and no version.
  auto given = [](const std::string& text) { return text.empty() ? std::nullopt : std::optional(text); };
  New<CollectCouponCommand>()
      ->WithCouponID(given(coupon.id))
      .WithCouponVersion(given(coupon.version))
      .WithSocialSource(given(coupon.facebookSource))
      .Execute();
}

// A pop-up that tells nothing of the gifts only says that they are to be shown.
void OpenInvitations(const Shared<objectLogic::InviteFriends_GetResponse>& state) {
  InviteFriendsService::Instance().OpenInviteFriendsPopup(state->rewardsStates.empty() ? AnyData() : state);
}

// The hooks for the hourly bonus and the cookies bring no arguments, so their handlers fill in
// zero and empty values themselves.
void PlugDeveloperTools(NotificationManager* manager) {
  neighbours::askForNotifications.Plug([=] { manager->OptIn(); });
  neighbours::scheduleTestNotification.Plug([=](const std::string& text) { manager->SetTestLocalNotification(text); });
  neighbours::scheduleHourlyBonusNotification.Plug([=] { manager->SetLocalNotificationForHourlyBonus({}); });
  neighbours::schedulePetsCookieNotification.Plug([=] { manager->SetLocalPetsStoreFreeCookiesNotification(0, {}); });
  neighbours::collectCoupon.Plug(&CollectTestCoupon);
}

}  // namespace

void PlugNotifications() {
  // The handlers copy this plain pointer, so the manager has to outlive the hooks.
  auto* manager = &NotificationManager::Instance();
  neighbours::startPushService.Plug([=] { manager->Start(); });
  neighbours::startNotifications.Plug([=] { manager->Initialize(); });
  neighbours::areNotificationsAllowed.Plug(&NotificationManager::IsNotificationsAuthorized);
  neighbours::switchNotifications.Plug(
      [=](bool isOn, const Action<>& onApproved) { manager->Switch(isOn, onApproved); });
  neighbours::openDynamicLink.Plug(&DynamicLinksManager::OnDynamicLink);
  neighbours::shareCouponLink.Plug([](ShareType way) { InviteFriendsService::Instance().ShareCouponLink(way); });
  neighbours::queueNotificationPermissionPopup.Plug(
      [=] { manager->ShowNotificationPermissionPopup(SHOW_POPUP_STATE::ADD_POPUP); });
  // The template argument names the record that the handler receives, so it has to agree with the
  // parameter of OpenInvitations.
  ServerPopups::SetKind<objectLogic::InviteFriends_GetResponse>(PopupKind::inviteFriendsReward, &OpenInvitations);
  PlugDeveloperTools(manager);
}

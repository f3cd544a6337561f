/*
 * Connects the game to push messages and to reminders planned on the phone, both depending on one
 * question: are notifications authorized? Start attaches the handlers once, and Initialize decides
 * after a loading when the player is asked. Asking has two steps, the game's own pop-up and then
 * the phone's question, whose answer is reported, sent on with the push token, and used to plan
 * waiting reminders. Those are kept in _reminders with the time they fall due, so that permission
 * given later still serves them. An opened push goes to the coupon command.
 */
#include "features/notifications/NotificationManager.h"

#include "core/ConstPlayerPrefs.h"
#include "core/TimeLeft.h"
#include "core/VoraEventSystem.h"
#include "core/configurationManager.h"
#include "core/log.h"
#include "engine/platform/Preferences.h"
#include "features/notifications/CollectCouponCommand.h"
#include "kit/ShowUntilSeen.h"
#include "network/Neighbours.h"
#include "network/socketProvidor.h"
#include "player/analytics/ClientEventManager.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/bonuses/TimedBonusRecords.h"
#include "records/pets/PetsNotificationsDesign.h"
#include "services/DeviceInfo.h"
#include "services/playerSettings.h"
#include "ui/PopupManager.h"
#include "ui/widgets/EmojiList.h"

namespace Vora::Notifications {
namespace {

constexpr const char* ReminderTitle = "Don’t miss out...";
// What counts is that the key exists, not its value: Switch deletes it to turn notifications on.
constexpr const char* SwitchedOff = "NotificationsSwitchedOff";  // a preference

NotificationService& Service() {
  return NotificationService::Get();
}

void Log(const std::string& text) {
  log::logMsg(LogLevel::Log, text);
}

const char* Masked(const std::string& token) {
  // Keeps the token itself out of the log, yet shows whether there is one.
  return token.empty() ? "none" : "***";
}

// A minute after the thing is ready.
TimeSpan ReminderDelay(std::int64_t millisecondsLeft) {
  constexpr std::int64_t Year = 365LL * 24 * 3600;
  // 90500 ms become 90 whole seconds, plus 60 makes 150. A negative time counts as zero and gives
  // 60; anything beyond a year is cut to a year before the minute is added.
  return std::chrono::seconds(std::clamp<std::int64_t>(millisecondsLeft / 1000, 0, Year) + 60);
}

// The phone doesn't ask its owner again.
void TellOfPhonesSettings() {
  PopupManager::OpenSystemPopup(
      Popup::New()
          ->WithName("NOTIFICATIONS_BLOCKED")
          ->WithPrefabResourcePath("Prefab/popups/NetworkErrorPopup")
          ->WithParent(neighbours::mainCanvas())
          ->WithData(objectLogic::ErrorPopupObj{"Notifications",
                                                "Your phone blocks them.\nYou can allow them in its settings.", "OK"}));
}

}  // namespace

void NotificationManager::Start() {
  // exchange sets the flag and returns its old value, so a second call ends here and doesn't
  // attach the handlers again.
  if (std::exchange(_isInit, true)) return;
  CollectCouponCommand::AskForKept();
  Service().SetPushConsent(IsNotificationsAuthorized());
  Service().SetPushConsentRequired(false);
  Service().StartPush(configurationManager::PushApplicationCode(),
                      StartState::CurrentEnvironment() != Environment::Production);
  Service().OnPushInForeground.Add(this, &NotificationManager::OnNotificationWillShow);
  Service().OnSubscriptionChanged.Add(this, &NotificationManager::OnPushSubscriptionStateChanged);
  Service().OnPermissionChanged.Add(this, &NotificationManager::OnPermissionChanged);
  Service().OnPushClicked.Add(this, &NotificationManager::OnNotificationOpened);
  socketProvidor::socketDelegate(socketDelegateEnum::AUTHORIZE_NOTIFICATIONS) = {
      this, &NotificationManager::OnAuthorizeNotificationsHandler};
  InitLocalNotification();
}

// Chooses the phone's own planner and owns it from then on. Before this has run, SendNotification
// finds no planner and does nothing.
void NotificationManager::InitLocalNotification() {
  if (Utils::IsIOS())
    _specificManager = std::make_unique<VoraIOSNotificationManager>();
  else
    _specificManager = std::make_unique<VoraAndroidNotificationManager>();
  _specificManager->Initialize();
}

void NotificationManager::Initialize() {
  // Three ways lead on. A known player, or nobody logged in, goes to OptIn at once. A new player
  // who has permission and a token is just reported as having accepted. Any other new player is
  // asked after a completed task.
  bool isAuthorized = IsNotificationsAuthorized();
  if (isAuthorized) InitNotificationAndAnalytics();
  if (!GameState::user || !GameState::user->isNewUser) return OptIn();
  if (isAuthorized && !Service().Subscription().token.empty()) return PlayerOptInEvent(true);
  // OptIn removes this listener when it runs, so later tasks don't ask again.
  VoraEventSystem::Instance().OnUserCompletedTask.AddSingle({this, &NotificationManager::OptIn});
}

// ---- Asking for permission ----

bool NotificationManager::IsNotificationsAuthorized() {
  // Both must agree: permission from the phone doesn't override the player's own switch, nor the
  // other way round.
  return Service().GetPermission() == Permission::Allowed && !Preferences::Has(SwitchedOff);
}

void NotificationManager::Switch(bool isOn, Action<> onApproved) {
  // Must come first, because the authorization read below depends on this preference.
  isOn ? Preferences::Delete(SwitchedOff) : Preferences::SetInt(SwitchedOff, 1);
  // Reminders already handed to the phone would still appear after switching off; their entries in
  // _reminders stay, ready for switching on again.
  if (!isOn) Service().CancelPlanned();
  Service().SetPushConsent(IsNotificationsAuthorized());
  // The rest is then left to AskThePhone, which reports and plans once the answer is known.
  if (isOn && !IsNotificationsAuthorized()) return AskThePhone(onApproved);
  // Has no effect when switching off, as PlanReminders checks the authorization itself.
  PlanReminders();
  PlayerOptInEvent(isOn);
  InitNotificationAndAnalytics();
}

void NotificationManager::OptIn() {
  // Reached from Initialize, from a completed task or from the server's event; whichever comes
  // first, the waiting listener goes.
  VoraEventSystem::Instance().OnUserCompletedTask.RemoveListener({this, &NotificationManager::OptIn});
  if (IsNotificationsAuthorized()) return;
  Service().SetPushConsentRequired(true);
  ShowNotificationPermissionPopup(SHOW_POPUP_STATE::ADD_POPUP);
}

void NotificationManager::ShowNotificationPermissionPopup(SHOW_POPUP_STATE state) {
  Permission permission = Service().GetPermission();
  // After the other refusals the phone would not ask again, so the game's own question would lead
  // nowhere.
  if (permission == Permission::NotRequested || permission == Permission::Denied) ShowAuthorizePopup(state);
}

// What can't be planned yet is as soon as the player allows it.
void NotificationManager::WhenAuthorized(const std::string& what, std::int64_t millisecondsLeft, Plan plan) {
  // Stored as a point in time, so the remainder is right whenever it is planned: a bonus an hour
  // away, allowed ten minutes later, is planned with 50 minutes. It is stored even when
  // authorized, for switching off and on again. The same name replaces the older entry.
  _reminders[what] = {Clock::Utc() + std::chrono::milliseconds(millisecondsLeft), plan};
  if (IsNotificationsAuthorized()) return plan(millisecondsLeft);
  ShowAuthorizePopup(SHOW_POPUP_STATE::ADD_AND_SHOW_NEXT);
}

void NotificationManager::PlanReminders() {
  if (!IsNotificationsAuthorized()) return;
  // What has become ready in the meantime is skipped, since a reminder a minute from now would be
  // of no use to a player who is here.
  for (auto& [what, reminder] : _reminders)
    if (auto left = MillisecondsUntil(reminder.readyAt); left > 0) reminder.plan(left);
}

void NotificationManager::ShowAuthorizePopup(SHOW_POPUP_STATE state) {
  if (Preferences::Has(SwitchedOff)) return;  // the player has answered already
  int days = playerSettings::DaysFromLastShownNotificationPopup();
  // -1 bypasses the waiting time. Otherwise five days is still too soon and six is enough.
  if (days != -1 && days <= _daysForShowingNotificationPopup) return;
  // Noted when the pop-up is requested and not when it is answered, so the waiting time counts
  // from here.
  playerSettings::SaveLastShownNotificationPopup();
  ForgetUnlessSeen("ALLOW_NOTIFICATION", ConstPlayerPrefs::NOTIFICATION_POP_UP);
  // Agreeing here is not yet permission; it only leads to the phone's question. Declining ends the
  // matter without one.
  auto onAnswer = [this](bool agrees) {
    Service().SetPushConsent(agrees);
    if (agrees) AskThePhone({});
  };
  PopupManager::ShowPopupByState(Popup::New()
                                     ->WithName("ALLOW_NOTIFICATION")
                                     ->WithPrefabResourcePath("prefab/popups/AllowNotificationPopup")
                                     ->WithParent(neighbours::mainCanvas())
                                     ->WithNotification(PopupShowNotification::All)
                                     ->WithDialogResponse(onAnswer),
                                 state);
}

void NotificationManager::AskThePhone(Action<> onApproved) {
  Service().AskPermission("android.permission.POST_NOTIFICATIONS", [this, onApproved](Permission answer) {
    // These two mean that asking again is useless, so the player is pointed to the settings and no
    // answer is reported. Other values that are neither yes nor no are ignored.
    if (answer == Permission::DeniedForGood || answer == Permission::Blocked) return TellOfPhonesSettings();
    if (answer != Permission::Allowed && answer != Permission::Denied) return;
    bool isGranted = answer == Permission::Allowed;
    Log(isGranted ? "NotificationManager: 'AskForIosNotificationRoutine android' result -> allow"
                  : "NotificationManager: 'AskForIosNotificationRoutine android' result -> disallow");
    PlayerOptInEvent(isGranted);
    InitNotificationAndAnalytics();
    // PlanReminders checks the authorization again, so after a refusal nothing is planned.
    PlanReminders();
    if (isGranted) onApproved();
  });
}

// Leaves a lasting tag for the push service's analytics and a single event for the others, both
// from the same answer.
void NotificationManager::PlayerOptInEvent(bool accepted) {
  ClientEventManager::AddTag("notificationAuthorized", accepted, AnalyticType::PushEvents);
  ClientEventManager::SendEvent(accepted ? ClientEvents::APPROVED_NOTFICATION : ClientEvents::DECLINED_NOTFICATION,
                                AnalyticType::Attribution | AnalyticType::AnalyticsService);
}

// Tells everybody of the subscription as it is by then, as soon as there is a player.
void NotificationManager::InitNotificationAndAnalytics() {
  // Built once for adding and removing alike: without a player it waits for the login and runs
  // this method again, and with one it takes itself off the list.
  Action<> again{this, &NotificationManager::InitNotificationAndAnalytics};
  if (!GameState::user) {
    Log("Waiting for user to log...");
    return StartState::OnUserLoginComplete.AddSingle(again);
  }
  StartState::OnUserLoginComplete.RemoveListener(again);
  Log("User logged!");
  auto [token, id] = Service().Subscription();
  // Without a token there is nothing to report yet; OnPushSubscriptionStateChanged calls this
  // again when the subscription changes.
  if (token.empty()) return;
  AttributionService::Get().SetPushToken(token);
  ClientEventManager::SetAnalyticStatus(AnalyticType::PushEvents, IsNotificationsAuthorized());
  GameState::user->CheckForNotificationStatusChanged(IsNotificationsAuthorized(), token, id);
}

// ---- What the push service and the server tell ----

void NotificationManager::OnPermissionChanged(Permission permission) {
  Log(fmt::format("{0} - Permission change to {1}", "NotificationManager", NameOf(permission)));
  // The phone's new permission alone is not enough: consent is worked out anew together with the
  // player's switch.
  Service().SetPushConsent(IsNotificationsAuthorized());
  PlanReminders();
  InitNotificationAndAnalytics();
}

void NotificationManager::OnPushSubscriptionStateChanged(const PushSubscription& from, const PushSubscription& to) {
  Log(fmt::format("{0} - Subscription change from ({1} : {2}), to  ({3} : {4})", "NotificationManager",
                  Masked(from.token), from.id, Masked(to.token), to.id));
  InitNotificationAndAnalytics();
}

// A push that arrives during play is just logged; collecting waits until the player opens it.
void NotificationManager::OnNotificationWillShow(const Values& data) {
  Log("NotificationManager: A push will show\n" + CollectCouponCommand::ForLog(data));
}

void NotificationManager::OnNotificationOpened(const Values& data) {
  Log("NotificationManager: A push was opened\n" + CollectCouponCommand::ForLog(data));
  HandlePushedNotification(data);
}

// The server decides what it grants, also when none of the keys is there.
void NotificationManager::HandlePushedNotification(const Values& data) {
  // The payload is passed on whole, and an empty one sends nothing.
  if (!data.empty()) New<CollectCouponCommand>()->WithPayload(data).Execute();
}

void NotificationManager::OnAuthorizeNotificationsHandler(const std::shared_ptr<convertableObjects>&,
                                                          const std::shared_ptr<objectLogic::SocketAPIerror>& error) {
  // The server's event carries nothing that is used here; its arrival without an error is the
  // signal to ask.
  if (!error) return OptIn();
  log::Error("{0}: Socket Error -> ex: {1}", "NotificationManager", error->ToString());
}

// ---- Reminders ----

void NotificationManager::SetLocalHourlyNotifications(const HourlyBonus& bonus) {
  // The plan may run much later, so it builds a new record from the time left by then. That is the
  // one field the reminder's text and delay need.
  WhenAuthorized("hourly bonus", bonus.timeLeft, [this](std::int64_t left) {
    HourlyBonus next;
    next.timeLeft = left;
    SetLocalNotificationForHourlyBonus(next);
  });
}

// Takes the place of the one before, which would come though its bonus was collected.
void NotificationManager::SetLocalNotificationForHourlyBonus(const HourlyBonus& bonus) {
  SendNotification(ReminderDelay(bonus.timeLeft), ReminderTitle,
                   fmt::format("{0} Your Hourly Bonus Is Ready {0} Tap & Collect it now!", EmojiList::MoneyBag),
                   "local_notification_hourly");
}

void NotificationManager::SetLocalPetsStoreFreeCookiesNotification(std::int64_t millisecondsLeft,
                                                                   const objectLogic::PetsNotificationsDesign& design) {
  // The design is copied into the plan, which outlives the caller's reference while it waits in
  // _reminders.
  WhenAuthorized("free cookies", millisecondsLeft,
                 [this, design](std::int64_t left) { CreateFreeCookieNotificationDataAndSend(left, design); });
}

void NotificationManager::CreateFreeCookieNotificationDataAndSend(std::int64_t millisecondsLeft,
                                                                  const objectLogic::PetsNotificationsDesign& design) {
  std::string heart = std::string(EmojiList::RedHeart) + " ";
  // The fixed source name sets cookies apart from the hourly and test reminders.
  SendNotification(ReminderDelay(millisecondsLeft), heart + design.FreeCookiesNotificationTitleText,
                   heart + design.FreeCookiesNotificationMsgText, "local_notification_cookie");
}

void NotificationManager::SetTestLocalNotification(const std::string& text) {
  // Goes straight to SendNotification with ten seconds, without the extra minute or an entry in
  // _reminders.
  SendNotification(std::chrono::seconds(10), ReminderTitle, Format(text), "local_notification_test");
}

void NotificationManager::SendNotification(TimeSpan delay, const std::string& title, const std::string& message,
                                           const std::string& source) {
  // The switch is checked here too, because the direct callers don't pass through WhenAuthorized.
  // The phone's own permission is not checked at this point.
  if (_specificManager && !Preferences::Has(SwitchedOff))
    _specificManager->SendNotification(delay, title, message, source);
}

}  // namespace Vora::Notifications

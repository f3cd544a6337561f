// The one place that talks to the push service and plans reminders. It asks the player for permission, at most every
// sixth day, and keeps the server told of the answer.
#pragma once

#include "core/VoraSingleton.h"
#include "engine/platform/OutsideServices.h"
#include "features/notifications/VoraNotificationManagers.h"
#include "ui/Popup.h"

namespace objectLogic {
struct HourlyBonusResponse;
struct PetsNotificationsDesign;
}  // namespace objectLogic

namespace Vora::Notifications {

class NotificationManager : public VoraSingleton<NotificationManager>, public IManageVoraNotifications {
 public:
  using HourlyBonus = objectLogic::HourlyBonusResponse;

  void Start();                // once, with the game
  void Initialize() override;  // after each loading: new players are asked after their first task, others at once

  static bool IsNotificationsAuthorized();      // by the phone, and by the player's own switch
  void Switch(bool isOn, Action<> onApproved);  // asks the phone, where it has not allowed them yet
  void OptIn();
  void ShowNotificationPermissionPopup(SHOW_POPUP_STATE state);

  // These ask for permission first, where it is missing.
  void SetLocalHourlyNotifications(const HourlyBonus& bonus);
  void SetLocalPetsStoreFreeCookiesNotification(std::int64_t millisecondsLeft,
                                                const objectLogic::PetsNotificationsDesign& design);
  // These don't.
  void SetLocalNotificationForHourlyBonus(const HourlyBonus& bonus);
  void SetTestLocalNotification(const std::string& text);
  void SendNotification(TimeSpan delay, const std::string& title, const std::string& message,
                        const std::string& source) override;

 private:
  using Plan = std::function<void(std::int64_t millisecondsLeft)>;
  struct Reminder {
    UtcTime readyAt;
    Plan plan;
  };
  static constexpr int _daysForShowingNotificationPopup = 5;

  void InitLocalNotification();
  void WhenAuthorized(const std::string& what, std::int64_t millisecondsLeft, Plan plan);
  void PlanReminders();
  void ShowAuthorizePopup(SHOW_POPUP_STATE state);
  void AskThePhone(Action<> onApproved);
  static void PlayerOptInEvent(bool accepted);
  void InitNotificationAndAnalytics();
  void CreateFreeCookieNotificationDataAndSend(std::int64_t millisecondsLeft,
                                               const objectLogic::PetsNotificationsDesign& design);

  void OnPermissionChanged(Permission permission);
  void OnPushSubscriptionStateChanged(const PushSubscription& from, const PushSubscription& to);
  void OnNotificationWillShow(const Values& data);
  void OnNotificationOpened(const Values& data);
  static void HandlePushedNotification(const Values& data);
  void OnAuthorizeNotificationsHandler(const std::shared_ptr<convertableObjects>& answer,
                                       const std::shared_ptr<objectLogic::SocketAPIerror>& error);

  std::unique_ptr<IManageVoraNotifications> _specificManager;
  std::map<std::string, Reminder> _reminders;  // the latest of each thing
  bool _isInit = false;
};

}  // namespace Vora::Notifications

using Vora::Notifications::NotificationManager;

// How each kind of phone is made to show a reminder later.
#pragma once

#include "core/TimeText.h"

namespace Vora::Notifications {

class IManageVoraNotifications {
 public:
  virtual ~IManageVoraNotifications() = default;
  virtual void Initialize() = 0;
  // The server hears of the source when the player opens the game from this reminder.
  virtual void SendNotification(TimeSpan delay, const std::string& title, const std::string& message,
                                const std::string& source) = 0;
};

class VoraAndroidNotificationManager : public IManageVoraNotifications {
 public:
  static constexpr const char* CHANNEL = "vora_notifications";

  void Initialize() override;
  void SendNotification(TimeSpan delay, const std::string& title, const std::string& message,
                        const std::string& source) override;

 private:
  static void ReportLaunchSource();
};

// There are no reminders on iOS.
class VoraIOSNotificationManager : public IManageVoraNotifications {
 public:
  void Initialize() override {}
  void SendNotification(TimeSpan, const std::string&, const std::string&, const std::string&) override {}
};

}  // namespace Vora::Notifications

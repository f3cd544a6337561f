/*
 * Schedules local reminders on Android and reports which of them started the game. Initialize
 * registers the channel that SendNotification later names, then looks at the launch source.
 * SendNotification stores the source as the reminder's data, and ReportLaunchSource passes on what
 * the service gives back at a later start.
 */
#include "features/notifications/VoraNotificationManagers.h"

#include "core/log.h"
#include "engine/basics/CorrectClock.h"
#include "engine/platform/OutsideServices.h"
#include "features/notifications/CollectCouponCommand.h"

namespace Vora::Notifications {

void VoraAndroidNotificationManager::Initialize() {
  // Recent Android shows nothing for a channel that was not registered, so this comes before the
  // first SendNotification.
  NotificationService::Get().AddChannel({.id = CHANNEL,
                                         .name = "Vora Notifications",
                                         .description = "Local Reminder Notifications for Voralia",
                                         .isImportant = true});
  ReportLaunchSource();
}

void VoraAndroidNotificationManager::ReportLaunchSource() {
  // A failure here is logged and goes no further, so Initialize still ends normally.
  try {
    std::string source = NotificationService::Get().LaunchedFrom();
    if (!source.empty()) New<CollectCouponCommand>()->WithSocialSource(source).Execute();
  } catch (const std::exception& error) {
    log::Error("{0}: Error in {1} android error!, ex -> {2}", "VoraAndroidNotificationManager", "ReportLaunchSource",
               ExceptionText(error));
  }
}

void VoraAndroidNotificationManager::SendNotification(TimeSpan delay, const std::string& title,
                                                      const std::string& message, const std::string& source) {
  // The service wants a moment, not a delay: two hours asked for at 10:00 UTC become 12:00 UTC.
  NotificationService::Get().Schedule({.title = title,
                                       .text = message,
                                       .channel = CHANNEL,
                                       .smallIcon = "small_icon",
                                       .largeIcon = "large_icon",
                                       .data = source,
                                       .at = DeviceUtc() + delay});
}

}  // namespace Vora::Notifications

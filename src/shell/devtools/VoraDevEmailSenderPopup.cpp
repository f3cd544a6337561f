/*
 * Sends the entries of the debug console as one mail to the address typed in. A press reads the
 * account from the settings file, builds the mail and hands it to the mail service, whose answer
 * ends up in the log.
 */
#include "shell/devtools/VoraDevEmailSenderPopup.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/platform/OutsideServices.h"
#include "engine/platform/Preferences.h"
#include "engine/records/Record.h"
#include "shell/devtools/DebugConsole.h"

REGISTER_COMPONENT(VoraDevEmailSenderPopup);
REGISTER_RECORD(VoraDevEmailSenderPopup::MailSettings);

namespace {

// "1.02:03:04.5000000"; without days or a fraction when there are none.
std::string TimeSpanText(double seconds) {
  constexpr std::int64_t Second = 10'000'000;
  // 93,784.5 seconds are 937,845,000,000 ticks: one day, 02:03:04 and a fraction of 5,000,000,
  // which gives the text above.
  auto ticks = std::llround(seconds * Second);
  auto whole = ticks / Second, fraction = ticks % Second, days = whole / 86'400;
  return (days ? fmt::format("{}.", days) : "") +
         fmt::format("{:02}:{:02}:{:02}", whole / 3600 % 24, whole / 60 % 60, whole % 60) +
         (fraction ? fmt::format(".{:07}", fraction) : "");
}

}  // namespace

void VoraDevEmailSenderPopup::RegisterToButtons() {
  VoraDevPopupBase::RegisterToButtons();
  sendBtn->OnPress.Add(this, &VoraDevEmailSenderPopup::OnClickedSendEmail);
}

void VoraDevEmailSenderPopup::OnClickedSendEmail() {
  std::string file = Files::DataFolder() + SettingsFile;
  if (!Files::Exists(file)) return log::Error("No mail goes out without {0}", file);
  MailSettings settings;
  // Read at each press, so a changed file counts without a restart.
  ReadRecord(Files::Read(file), settings);
  Mail mail{.server = settings.smtpHost,
            .port = settings.smtpPort,
            .account = settings.senderAddress,
            .password = settings.senderPassword,
            .to = inputField->Value(),
            .subject = "Debug log of the mobile app " + TimeSpanText(Clock::Time())};
  for (auto& entry : DebugConsole::Entries()) mail.text += entry.message + "\n\n";
  // Blocks a second press until the service has answered.
  sendBtn->SetInteractable(false);
  // The callback holds the button and not the page, because the page may be closed before the
  // answer comes.
  MailService::Get().Send(mail, [button = sendBtn](bool isSent, const std::string& problem) {
    if (button) button->SetInteractable(true);
    if (isSent)
      log::logMsg(LogLevel::Log, "success");
    else
      log::Error(problem);
  });
}

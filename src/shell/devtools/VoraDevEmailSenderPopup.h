// Mails the log of the console.
#pragma once

#include "engine/widgets/TextField.h"
#include "shell/devtools/VoraDevPopupBase.h"

class VoraDevEmailSenderPopup : public VoraDevPopupBase {
 public:
  // Through whom mails go. A file of the developers' own in the game's data folder tells it: the account's password has
  // no place in a build.
  struct MailSettings {
    std::string smtpHost;
    int smtpPort = 587;
    std::string senderAddress, senderPassword;
    BOOST_DESCRIBE_CLASS(MailSettings, (), (smtpHost, smtpPort, senderAddress, senderPassword), (), ())
  };
  static constexpr const char* SettingsFile = "mail_settings.json";

 protected:
  void RegisterToButtons() override;

 private:
  void OnClickedSendEmail();

  Ref<TextField> inputField;  // the recipients, with commas between them
  Ref<Button> sendBtn;
  BOOST_DESCRIBE_CLASS(VoraDevEmailSenderPopup, (VoraDevPopupBase), (), (), (inputField, sendBtn))
};

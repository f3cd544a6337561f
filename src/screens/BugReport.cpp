/*
 * Takes a typed message and sends it to the game server as an error record. SendReoprt copies the
 * fields into email and body, SendEmail builds the report from those two, and the form then
 * shrinks to make way for the success part.
 */
#include "screens/BugReport.h"

#include "core/applicationInfo.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"
#include "network/socketProvidor.h"
#include "records/GameState.h"
#include "records/User.h"
#include "services/DeviceInfo.h"

REGISTER_COMPONENT(BugReport);

void BugReport::OnEnabled() {
  // Clears the message at each enabling, but leaves the email text alone.
  userReportTxt->SetValue("");
}

void BugReport::SendReoprt() {
  email = userReportEmail->Value();
  body = userReportTxt->Value();
  // Only the message is required; an empty email passes.
  if (body.empty()) {
    userReportTxtPlaceHolder->Set("*Please enter your message");
    userReportTxtPlaceHolder->color = Color{1, 0, 0, 1};
    return;
  }
  // Stops a second press from sending the same report again while the form shrinks.
  sendBtn->SetInteractable(false);
  SendEmail();
  Tween::Scale(ContentWrapper, 0, 0.3).OnDone({this, [this] { SuccessWrapper->SetActive(true); }});
}

void BugReport::SendEmail() {
  try {
    auto report = std::make_shared<objectLogic::UnityError>();
    report->email = email;
    // The parts are joined with HTML breaks. A user ID of -1 means that no user was loaded.
    report->errorMsg = "Reported by: " + email +
                       "<br/>User ID: " + std::to_string(GameState::user ? GameState::user->guid : -1) +
                       " <br/>Comment:<br/>" + body + "<br/><br/>" + Utils::GetHardwareInfo() +
                       "<br/><hr>Build Version: " + config::applicationInfo::buildVersion() + " ";
    socketProvidor::emitSocket(socketAPI::socketAPIcommand::REPORTE_UNITY_BUG, report,
                               socketDelegateEnum::REPORTE_UNITY_BUG);
  } catch (const std::exception& error) {
    log::Error(error);
    DestroyPopup();
  }
}

void BugReport::SetEmailing(bool isOn) {
  // Leaving the field sets the scale to exactly 1, whatever it was before.
  Clock::SetScale(isOn ? 0 : 1);
}

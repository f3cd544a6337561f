#include "kit/EmailSender.h"

#include "engine/motion/Routine.h"
#include "engine/network/SocketIo.h"
#include "network/socketProvidor.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/design/ManagerSettingsUnity.h"
#include "services/DeviceInfo.h"

namespace {

// The support reads it as a web page: what the player typed must not become part of that.
std::string AsPlainText(const std::string& typed) {
  std::string text;
  for (char letter : typed) text += letter == '<' ? "&lt;" : letter == '>' ? "&gt;" : std::string(1, letter);
  return text;
}

std::string Report(const std::string& message, const std::string& email) {
  auto& user = GameState::user;
  std::string who = user ? fmt::format("{} - {} {}", user->guid, user->fname, user->lname) : "";
  return fmt::format("User: {} <br/>Email (From User): {}<br/>Message:<br/>{}<br/><br/>{}<br/><hr>", AsPlainText(who),
                     AsPlainText(email), AsPlainText(message), Utils::GetHardwareInfo());
}

bool IsConnected() {
  auto socket = socketProvidor::socketProvider();
  return socket && socket->IsOpen();
}

// The player is thanked at once, so that without a connection it waits for one, however long. One that has died seems
// open for a while, and nothing answers: what went into it shortly before its end goes again.
Routine Send(std::shared_ptr<objectLogic::UnityError> report) {
  constexpr double SeemsOpen = 60;
  do {
    if (!IsConnected()) co_await Until(&IsConnected);
    socketProvidor::emitSocket(socketAPI::socketAPIcommand::REPORTE_UNITY_BUG, report,
                               socketDelegateEnum::REPORTE_UNITY_BUG);
    co_await Until([until = Clock::Steady() + SeemsOpen] { return !IsConnected() || Clock::Steady() > until; });
  } while (!IsConnected());
}

}  // namespace

void EmailSender::SendMailToSupport(const std::string& title, const std::string& message, const std::string& email) {
  auto report = std::make_shared<objectLogic::UnityError>();
  report->title = title;
  report->email = email;
  report->errorMsg =
      objectLogic::ManagerSettingsUnity::Current().UseSupportSimpleFormatMessage ? message : Report(message, email);
  Send(report);
}

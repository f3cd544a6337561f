#include "kit/EmailSender.h"

#include "engine/motion/Routine.h"
#include "engine/network/SocketIo.h"
#include "kit/Errands.h"
#include "network/socketProvidor.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/design/ManagerSettingsUnity.h"
#include "services/DeviceInfo.h"

namespace {

constexpr Errands unsent("messages to support");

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

// The player is thanked at once, so that without a connection it waits for one, however long, and though the program
// ends meanwhile. One that has died seems open for a while, and nothing answers: what went into it shortly before its
// end goes again, but not with each tunnel that a train passes.
Routine Send(Values mail) {
  constexpr double SeemsOpen = 60;
  constexpr int MostTimes = 3;
  auto report = std::make_shared<objectLogic::UnityError>();
  report->title = mail["title"];
  report->email = mail["email"];
  report->errorMsg = mail["message"];
  for (int time = 0; time < MostTimes; ++time) {
    if (!IsConnected()) {
      unsent.Keep(mail);
      co_await Until(&IsConnected);
    }
    socketProvidor::emitSocket(socketAPI::socketAPIcommand::REPORTE_UNITY_BUG, report,
                               socketDelegateEnum::REPORTE_UNITY_BUG);
    unsent.Forget(mail);
    co_await Until([until = Clock::Steady() + SeemsOpen] { return !IsConnected() || Clock::Steady() > until; });
    if (IsConnected()) co_return;
  }
}

}  // namespace

void EmailSender::SendMailToSupport(const std::string& title, const std::string& message, const std::string& email) {
  bool isPlain = objectLogic::ManagerSettingsUnity::Current().UseSupportSimpleFormatMessage;
  Send({{"title", title}, {"email", email}, {"message", isPlain ? message : Report(message, email)}});
}

void EmailSender::SendUnsent() {
  for (const Values& mail : unsent.Left()) Send(mail);
}

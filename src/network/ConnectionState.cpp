#include "network/ConnectionState.h"

#include "engine/content/Describe.h"
#include "engine/motion/Job.h"
#include "engine/network/Http.h"
#include "network/socketProvidor.h"

REGISTER_COMPONENT(ConnectionState);

void ConnectionState::OnCreated() {
  LostConnection = false;
  Every({.every = 2}, this, {this, &ConnectionState::PingWeb});
}

void ConnectionState::PingWeb() {
  if (!socketProvidor::isConnected) return;
  // Whatever the host says, it was reached.
  Http::Send({.address = Host},
             {this, [this](const HttpAnswer& answer) { TakeAnswer(answer.answered, answer.problem); }});
}

void ConnectionState::TakeAnswer(bool isConnected, const std::string& problem) {
  if (!isConnected && !std::exchange(once, true)) Console::Error("Lost Connection, ex - {}", problem);
  if (isConnected) once = false;
  LostConnection = !isConnected;
}

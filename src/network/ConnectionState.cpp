#include "network/ConnectionState.h"

#include "core/configurationManager.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Job.h"
#include "engine/network/Http.h"
#include "network/socketProvidor.h"

REGISTER_COMPONENT(ConnectionState);

namespace {

// Any public one that answers.
std::string Host() {
  return configurationManager::GetConfigValue("probeHost").value_or("http://example.com/");
}

}  // namespace

void ConnectionState::OnCreated() {
  LostConnection = false;
  Every({.every = 2}, this, {this, &ConnectionState::PingWeb});
}

void ConnectionState::PingWeb() {
  if (!socketProvidor::isConnected) return;
  auto take = [this, probe = ++_lastSent](const HttpAnswer& answer) {
    if (probe < _lastEnded) return;  // it was given up long after the line had come back
    _lastEnded = probe;
    TakeAnswer(answer.answered, answer.problem);  // whatever the host says, it was reached
  };
  Http::Send({.address = Host()}, {this, take});
}

void ConnectionState::TakeAnswer(bool isConnected, const std::string& problem) {
  if (!isConnected && !std::exchange(once, true)) log::Error("Lost Connection, ex - {0}", problem);
  if (isConnected) once = false;
  LostConnection = !isConnected;
}

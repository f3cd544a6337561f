// Asks the internet every two seconds whether it is still there, while the game has a socket to its server.
#pragma once

#include "core/Names.h"

class ConnectionState : public Component {
 public:
  static inline bool LostConnection = false;

 protected:
  void OnCreated() override;

 private:
  void PingWeb();
  void TakeAnswer(bool isConnected, const std::string& problem);

  bool once = false;  // this loss was reported
  int _lastSent = 0, _lastEnded = 0;
  BOOST_DESCRIBE_CLASS(ConnectionState, (Component), (), (), ())
};

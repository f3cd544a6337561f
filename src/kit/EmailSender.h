// Sends what a player has written to the support, with who they are and what they play on.
#pragma once

#include <string>

class EmailSender {
 public:
  static void SendMailToSupport(const std::string& title, const std::string& message, const std::string& email);
  static void SendUnsent();  // what waited for a connection when the program ended
};

// A TLS certificate of one's own, made on the spot.
#pragma once

#include <string>

namespace desk {

struct Certificate {
  std::string certificate, key;  // PEM texts

  // For "localhost" it holds for 127.0.0.1, too.
  static Certificate Make(const std::string& host = "localhost");
};

}  // namespace desk

// Which servers are believed to be who they say they are: those that the device's own authorities vouch for.
#pragma once

#include <string>

struct ssl_ctx_st;

namespace engine {

class Certificates {
 public:
  // Trusts one more authority, or one server's own certificate, given as PEM text. For a server on one's own desk.
  static void TrustAlso(const std::string& pem);

  // Gives all of them to a TLS context; every transport passes through here.
  static void AddTo(ssl_ctx_st* context);
};

}  // namespace engine

// An absolute http or https address, taken apart the way the transports read it.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace engine {

struct WebAddress {
  bool secure = false;
  std::string host;  // an IPv6 address without its brackets
  std::uint16_t port = 80;
  std::string path = "/";  // encoded, as it travels
  std::string query;       // the same, without the question mark

  // None for anything else: another scheme, a relative address, a name or password inside it.
  static std::optional<WebAddress> Parse(const std::string& text);

  std::string Authority() const;  // the host, and the port when it is not the usual one
  std::string Text() const;
  std::string ForLog() const;  // without the query, which may hold secrets
};

}  // namespace engine

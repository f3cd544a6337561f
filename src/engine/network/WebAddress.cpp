/*
 * Takes an http or https address apart with libcurl's URL parser, and puts the parts together
 * again for the Host header and the log. Parse gives nothing for what it cannot use.
 */
#include "engine/network/WebAddress.h"

#include <curl/curl.h>

namespace engine {
namespace {

// Curl allocates the text, so it is copied and freed here; a part that is missing becomes empty.
std::string Part(CURLU* address, CURLUPart part, unsigned flags = 0) {
  char* text = nullptr;
  if (curl_url_get(address, part, &text, flags) != CURLUE_OK) return {};
  std::string copy = text;
  curl_free(text);
  return copy;
}

}  // namespace

std::optional<WebAddress> WebAddress::Parse(const std::string& text) {
  std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> address(curl_url(), curl_url_cleanup);
  constexpr unsigned Flags = CURLU_ALLOW_SPACE | CURLU_URLENCODE | CURLU_DISALLOW_USER;
  // c_str would end at the zero and hide the rest.
  if (text.find('\0') != std::string::npos) return {};
  if (curl_url_set(address.get(), CURLUPART_URL, text.c_str(), Flags) != CURLUE_OK) return {};

  WebAddress result;
  std::string scheme = Part(address.get(), CURLUPART_SCHEME);
  if (scheme != "http" && scheme != "https") return {};
  result.secure = scheme == "https";
  result.host = Part(address.get(), CURLUPART_HOST);
  if (result.host.starts_with('[')) result.host = result.host.substr(1, result.host.size() - 2);
  // The flag fills in the scheme's own port, so there are always digits to read.
  result.port = static_cast<std::uint16_t>(std::stoi(Part(address.get(), CURLUPART_PORT, CURLU_DEFAULT_PORT)));
  result.path = Part(address.get(), CURLUPART_PATH);
  result.query = Part(address.get(), CURLUPART_QUERY);
  return result;
}

std::string WebAddress::Authority() const {
  // A colon means IPv6, which needs its brackets back: "::1" becomes "[::1]".
  std::string text = host.find(':') == std::string::npos ? host : "[" + host + "]";
  if (port != (secure ? 443 : 80)) text += ":" + std::to_string(port);
  return text;
}

std::string WebAddress::Text() const {
  return ForLog() + (query.empty() ? "" : "?" + query);
}

std::string WebAddress::ForLog() const {
  return (secure ? "https://" : "http://") + Authority() + path;
}

}  // namespace engine

#include "network/TrafficLog.h"

#include "core/log.h"

namespace {

// The last one holds what players write to support, often with their address.
constexpr std::string_view SecretKeys[] = {"loginToken", "sessionToken", "pushToken", "passwordHash",
                                           "receipt",    "email",        "errorMsg"};

// Past the quote that ends the text which begins at the given one.
size_t EndOfText(std::string_view json, size_t quote) {
  size_t at = json.find_first_of("\"\\", quote + 1);
  while (at < json.size() && json[at] == '\\') at = json.find_first_of("\"\\", at + 2);
  return std::min(at, json.size() - 1) + 1;
}

}  // namespace

void LogTraffic(const std::string& heading, std::string_view json) {
  if (log::IsConsoleOn()) log::logMsg(LogLevel::Log, heading + MaskSecrets(json));
}

std::string MaskSecrets(std::string_view json) {
  std::string masked;
  size_t copied = 0;
  for (size_t quote = json.find('"'); quote < json.size();) {
    size_t end = EndOfText(json, quote);
    auto text = json.substr(quote + 1, end - quote - 2);
    size_t colon = json.find_first_not_of(" \t\r\n", end);
    size_t value = colon < json.size() ? json.find_first_not_of(" \t\r\n", colon + 1) : json.npos;
    bool isKey = value < json.size() && json[colon] == ':' && json[value] == '"';
    if (isKey && std::find(std::begin(SecretKeys), std::end(SecretKeys), text) != std::end(SecretKeys)) {
      masked.append(json.substr(copied, value - copied)).append("\"***\"");
      copied = end = EndOfText(json, value);
    }
    quote = json.find('"', end);
  }
  return masked.append(json.substr(copied));
}

#include "core/Secrets.h"

namespace {

// A guest logs in with no more than the device's id. The last one holds what players write to support, often with their
// address.
constexpr std::string_view SecretKeys[] = {
    "loginToken", "sessionToken", "pushToken", "passwordHash",   "mobileUID", "uid",
    "receipt",    "gift_coupon",  "couponId",  "friend_approve", "email",     "errorMsg"};

// Past the quote that ends the text which begins at the given one.
size_t EndOfText(std::string_view json, size_t quote) {
  size_t at = json.find_first_of("\"\\", quote + 1);
  while (at < json.size() && json[at] == '\\') at = json.find_first_of("\"\\", at + 2);
  return std::min(at, json.size() - 1) + 1;
}

}  // namespace

std::string MaskSecrets(std::string_view text) {
  std::string masked;
  size_t copied = 0;
  // Any quote may begin a key: the words before the JSON can hold an odd number of them.
  for (size_t quote = text.find('"'); quote < text.size(); quote = text.find('"', std::max(quote + 1, copied))) {
    size_t end = EndOfText(text, quote);
    if (std::ranges::find(SecretKeys, text.substr(quote + 1, end - quote - 2)) == std::end(SecretKeys)) continue;
    size_t colon = text.find_first_not_of(" \t\r\n", end);
    size_t value = colon < text.size() ? text.find_first_not_of(" \t\r\n", colon + 1) : text.npos;
    if (value >= text.size() || text[colon] != ':' || text[value] != '"') continue;
    masked.append(text.substr(copied, value - copied)).append("\"***\"");
    copied = EndOfText(text, value);
  }
  return masked.append(text.substr(copied));
}

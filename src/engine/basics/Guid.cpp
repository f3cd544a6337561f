/*
 * Makes, reads and writes 128-bit ids, and hashes texts to values of the same size. New fills the
 * bytes at random and Parse fills them from digits, while both kinds of ToText share Hexadecimal.
 * The std::hash specialisations at the end take the leading bytes as they are.
 */
#include "engine/basics/Guid.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

namespace engine {
namespace {

using Bytes = std::array<std::uint8_t, 16>;

std::string Hexadecimal(const Bytes& bytes) {
  std::string text;
  for (auto byte : bytes) text += fmt::format("{:02x}", byte);
  return text;
}

// Copied, since an array of bytes need not be aligned for a size_t.
size_t FirstBytes(const Bytes& bytes) {
  size_t value = 0;
  std::memcpy(&value, bytes.data(), sizeof value);
  return value;
}

}  // namespace

Guid Guid::New() {
  Guid guid;
  if (RAND_bytes(guid.bytes.data(), static_cast<int>(guid.bytes.size())) != 1) {
    throw std::runtime_error("The device gives no random bytes");
  }
  // Byte 6 keeps its low four bits and gets 4 as its first digit: 0xAB becomes 0x4B. Byte 8 then
  // begins with the bits 10, so its first digit is 8, 9, a or b.
  guid.bytes[6] = static_cast<std::uint8_t>((guid.bytes[6] & 0x0F) | 0x40);  // the marks of a random id
  guid.bytes[8] = static_cast<std::uint8_t>((guid.bytes[8] & 0x3F) | 0x80);
  return guid;
}

std::optional<Guid> Guid::Parse(std::string_view text) {
  // Braces count only as a pair around the form with hyphens; 32 digits in braces are refused.
  if (text.size() == 38 && text.front() == '{' && text.back() == '}') text = text.substr(1, 36);
  bool hasHyphens = text.size() == 36;
  if (!hasHyphens && text.size() != 32) return {};
  Guid guid;
  size_t digits = 0;
  for (size_t i = 0; i < text.size(); ++i) {
    if (hasHyphens && (i == 8 || i == 13 || i == 18 || i == 23)) {
      if (text[i] != '-') return {};
      continue;
    }
    // Setting this bit turns 'F' into 'f'. Digits are tested on the letter as it came, or the
    // control character 0x10 would pass for '0'.
    int letter = text[i] | 0x20;
    int value = text[i] >= '0' && text[i] <= '9' ? text[i] - '0'
                : letter >= 'a' && letter <= 'f' ? letter - 'a' + 10
                                                 : -1;
    if (value < 0) return {};
    // Two digits go into each byte, the high one first: "5b" gives 5, then 5 * 16 + 11 = 91.
    auto& byte = guid.bytes[digits++ / 2];
    byte = static_cast<std::uint8_t>(byte * 16 + value);
  }
  return guid;
}

std::string Guid::ToText() const {
  auto text = Hexadecimal(bytes);
  // From back to front, so that a hyphen doesn't shift the places still to come.
  for (size_t place : {20, 16, 12, 8}) text.insert(place, 1, '-');
  return text;
}

Hash128 Hash128::Of(std::string_view text) {
  Hash128 hash;
  // An MD5 digest has 16 bytes and fills the array exactly.
  if (EVP_Digest(text.data(), text.size(), hash.bytes.data(), nullptr, EVP_md5(), nullptr) != 1) {
    throw std::runtime_error("A text could not be hashed");
  }
  return hash;
}

std::string Hash128::ToText() const {
  return Hexadecimal(bytes);
}

}  // namespace engine

size_t std::hash<engine::Guid>::operator()(const engine::Guid& guid) const noexcept {
  return engine::FirstBytes(guid.bytes);
}
size_t std::hash<engine::Hash128>::operator()(const engine::Hash128& hash) const noexcept {
  return engine::FirstBytes(hash.bytes);
}

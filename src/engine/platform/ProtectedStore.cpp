/*
 * Keeps small texts as one JSON object, encrypted as a whole in the file "protected" under a
 * random key in "protected.key". The store is not held in memory between calls: each call reads
 * and decrypts it through ReadAll, and Set and Delete encrypt all of it again and write it back.
 * The helpers throw when random numbers, the key or the cipher fail, and the public methods run
 * them inside Guard.
 */
#include <openssl/evp.h>
#include <openssl/rand.h>

#include <boost/json.hpp>

#include "engine/basics/Console.h"
#include "engine/basics/Letters.h"
#include "engine/platform/KeptFile.h"
#include "engine/platform/Preferences.h"

namespace engine {
namespace {

namespace json = boost::json;

// AES-256-GCM: a file is a number used once, a seal, and the encrypted text.
constexpr size_t KeyLength = 32, OnceLength = 12, SealLength = 16;

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

const unsigned char* Bytes(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}
unsigned char* Bytes(std::string& text) {
  return reinterpret_cast<unsigned char*>(text.data());
}

std::string RandomBytes(size_t count) {
  std::string bytes(count, '\0');
  if (RAND_bytes(Bytes(bytes), static_cast<int>(count)) != 1) throw std::runtime_error("no random numbers");
  return bytes;
}

std::string StoreFile() {
  return Files::DataFolder() + "protected";
}

// Made at the first use, and readable by this user's account only, as all that Files writes.
std::string Key() {
  // A key of the wrong length, or none at all, is replaced by a new one; a store sealed with the
  // old key then counts as empty.
  std::string file = Files::DataFolder() + "protected.key", key = KeptFile::Read(file);
  if (key.size() == KeyLength) return key;
  key = RandomBytes(KeyLength);
  // No text may be encrypted under a key that is not on the disk: the next call could not read it.
  if (!KeptFile::Write(file, key)) throw std::runtime_error("the key can't be stored");
  return key;
}

// Returns number, seal and hidden text in a row: 20 bytes become 12 + 16 + 20 = 48. The number is
// drawn anew for each call, since GCM loses its protection when one is used twice with the same
// key.
std::string Encrypt(std::string_view text) {
  std::string once = RandomBytes(OnceLength), seal(SealLength, '\0'), hidden(text.size(), '\0');
  Cipher cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  int length = 0;
  // The seal exists only after Final, so it is fetched last.
  bool isDone =
      cipher && EVP_EncryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, Bytes(Key()), Bytes(once)) == 1 &&
      EVP_EncryptUpdate(cipher.get(), Bytes(hidden), &length, Bytes(text), static_cast<int>(text.size())) == 1 &&
      EVP_EncryptFinal_ex(cipher.get(), Bytes(hidden) + length, &length) == 1 &&
      EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, SealLength, seal.data()) == 1;
  if (!isDone) throw std::runtime_error("encryption failed");
  return once + seal + hidden;
}

// None when the file was changed or belongs to another key.
std::optional<std::string> Decrypt(std::string_view file) {
  // Fewer than 28 bytes can't hold number and seal, and substr could throw; exactly 28 are an
  // empty text.
  if (file.size() < OnceLength + SealLength) return {};
  std::string_view once = file.substr(0, OnceLength), hidden = file.substr(OnceLength + SealLength);
  std::string seal(file.substr(OnceLength, SealLength)), text(hidden.size(), '\0');
  Cipher cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  int length = 0;
  // Final compares the seal, so it must be set before. What Update has written is unproven until
  // then and is given out only on success.
  bool isSound =
      cipher && EVP_DecryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, Bytes(Key()), Bytes(once)) == 1 &&
      EVP_DecryptUpdate(cipher.get(), Bytes(text), &length, Bytes(hidden), static_cast<int>(hidden.size())) == 1 &&
      EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, SealLength, seal.data()) == 1 &&
      EVP_DecryptFinal_ex(cipher.get(), Bytes(text) + length, &length) == 1;
  return isSound ? std::optional(text) : std::nullopt;
}

json::object ReadAll() {
  std::string file = KeptFile::Read(StoreFile());
  if (file.empty()) return {};
  auto text = Decrypt(file);
  json::error_code error;
  json::value values = text ? json::parse(*text, error, {}, {.allow_invalid_utf8 = true}) : json::value();
  // Without a text, or after a parse error, the value is null and thus no object.
  if (values.is_object()) return values.as_object();
  Console::Warning("The protected store can't be read and counts as empty");
  return {};
}

}  // namespace

std::string ProtectedStore::Get(std::string_view key) {
  std::string found;
  Guard("reading the protected store", [&] {
    json::object values = ReadAll();
    if (auto* value = values.if_contains(key); value && value->is_string()) found = std::string(value->as_string());
  });
  return found;
}

void ProtectedStore::Set(std::string_view key, std::string_view value) {
  Guard("writing the protected store", [&] {
    json::object values = ReadAll();
    // JSON holds text, so bytes that are not UTF-8 don't come back as they were.
    values[key] = WholeLetters(value);
    KeptFile::Write(StoreFile(), Encrypt(json::serialize(values)));
  });
}

void ProtectedStore::Delete(std::string_view key) {
  Guard("writing the protected store", [&] {
    json::object values = ReadAll();
    if (values.erase(key) > 0) KeptFile::Write(StoreFile(), Encrypt(json::serialize(values)));
  });
}

}  // namespace engine

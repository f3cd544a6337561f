/*
 * Makes a certificate for one host that is signed with its own new P-256 key, and returns both as
 * PEM text. Make fills in the fields and signs last, since the signature covers them all. Text
 * then lends each PEM writer a buffer in memory and turns what it wrote into a string.
 */
#include "desk/server/Certificate.h"

#include <openssl/ec.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/rand.h>
#include <openssl/x509v3.h>

namespace desk {
namespace {

template <class Write>
std::string Text(Write write) {
  std::unique_ptr<BIO, decltype(&BIO_free)> memory(BIO_new(BIO_s_mem()), BIO_free);
  if (!write(memory.get())) throw std::runtime_error("A certificate could not be written");
  char* start = nullptr;
  // The start points into the buffer's own memory, so the string is copied out before the buffer
  // is freed on return.
  long length = BIO_get_mem_data(memory.get(), &start);
  return {start, static_cast<size_t>(length)};
}

}  // namespace

Certificate Certificate::Make(const std::string& host) {
  std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
  std::unique_ptr<X509, decltype(&X509_free)> certificate(X509_new(), X509_free);
  constexpr long Day = 24 * 60 * 60;
  std::uint32_t number = 0;
  RAND_bytes(reinterpret_cast<unsigned char*>(&number), sizeof(number));

  X509_set_version(certificate.get(), X509_VERSION_3);
  ASN1_INTEGER_set_uint64(X509_get_serialNumber(certificate.get()), number);
  // Valid since yesterday, so that a clock running a little behind accepts it, too.
  X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -Day);
  X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 365 * Day);
  X509_set_pubkey(certificate.get(), key.get());
  X509_NAME* name = X509_get_subject_name(certificate.get());
  X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_UTF8, reinterpret_cast<const unsigned char*>(host.c_str()), -1, -1,
                             0);
  X509_set_issuer_name(certificate.get(), name);

  std::string hosts = "DNS:" + host + (host == "localhost" ? ",IP:127.0.0.1" : "");
  X509_EXTENSION* extension = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, hosts.c_str());
  X509_add_ext(certificate.get(), extension, -1);
  // The certificate has taken a copy, so this one is still ours to free.
  X509_EXTENSION_free(extension);
  if (!X509_sign(certificate.get(), key.get(), EVP_sha256())) throw std::runtime_error("No certificate could be made");

  return {Text([&](BIO* text) { return PEM_write_bio_X509(text, certificate.get()); }), Text([&](BIO* text) {
            return PEM_write_bio_PrivateKey(text, key.get(), nullptr, nullptr, 0, nullptr, nullptr);
          })};
}

}  // namespace desk

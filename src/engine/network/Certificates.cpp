/*
 * Keeps a process-wide list of extra certificates, parsed from PEM text, and puts them into a TLS
 * context's store beside the default verify paths. A context gets only what the list held when
 * AddTo ran for it.
 */
#include "engine/network/Certificates.h"

#include <openssl/pem.h>
#include <openssl/ssl.h>

#include "engine/basics/Console.h"

namespace engine {
namespace {

using Certificate = std::unique_ptr<X509, decltype(&X509_free)>;

std::vector<Certificate>& Extra() {
  static std::vector<Certificate> extra;
  return extra;
}

}  // namespace

void Certificates::TrustAlso(const std::string& pem) {
  std::unique_ptr<BIO, decltype(&BIO_free)> text(BIO_new_mem_buf(pem.data(), static_cast<int>(pem.size())), BIO_free);
  Certificate certificate(PEM_read_bio_X509(text.get(), nullptr, nullptr, nullptr), X509_free);
  if (certificate) {
    Extra().push_back(std::move(certificate));
  } else {
    Console::Error("A certificate to trust could not be read");
  }
}

void Certificates::AddTo(ssl_ctx_st* context) {
  SSL_CTX_set_default_verify_paths(context);
  // The store takes its own reference, so the list keeps its certificates for the next context.
  for (const auto& certificate : Extra()) X509_STORE_add_cert(SSL_CTX_get_cert_store(context), certificate.get());
}

}  // namespace engine

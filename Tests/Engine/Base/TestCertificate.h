// A certificate for "localhost" that nobody but the test trusts, as PEM files that go with it.
#pragma once
#include <openssl/pem.h>
#include <openssl/x509v3.h>
#include <memory>
#include "Tests/Engine/Base/TestFolder.h"

namespace eng {
// The constructor makes a key and a certificate signed with that same key, then writes both into
// its own folder. The paths are good only as long as the object lives, because the folder goes
// with it.
class TestCertificate {
 public:
  TestCertificate() {
    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
    const std::unique_ptr<X509, decltype(&X509_free)> certificate(X509_new(), X509_free);
    X509* x = certificate.get();
    // The field counts from zero, so 2 means version 3, the one that may have extensions.
    X509_set_version(x, 2);
    ASN1_INTEGER_set(X509_get_serialNumber(x), 1);
    // Valid from an hour ago for two hours, which leaves room for clocks that differ a little.
    X509_gmtime_adj(X509_getm_notBefore(x), -3600);
    X509_gmtime_adj(X509_getm_notAfter(x), 3600);
    X509_set_pubkey(x, key.get());
    X509_NAME_add_entry_by_txt(X509_get_subject_name(x), "CN", MBSTRING_ASC,
                               reinterpret_cast<const unsigned char*>("localhost"), -1, -1, 0);
    X509_set_issuer_name(x, X509_get_subject_name(x));
    // Clients look for the host in this extension rather than in the common name.
    const std::unique_ptr<X509_EXTENSION, decltype(&X509_EXTENSION_free)> names(
        X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "DNS:localhost"), X509_EXTENSION_free);
    X509_add_ext(x, names.get(), -1);
    // The signature covers all that is set above, so it has to come last.
    X509_sign(x, key.get(), EVP_sha256());
    write(keyFile(), [&](BIO* to) { PEM_write_bio_PrivateKey(to, key.get(), nullptr, nullptr, 0, nullptr, nullptr); });
    write(file(), [&](BIO* to) { PEM_write_bio_X509(to, x); });
  }
  std::string file() const { return files_.folder / "certificate.pem"; }
  std::string keyFile() const { return files_.folder / "key.pem"; }
  std::string text() const {
    std::ifstream in(file());
    return {std::istreambuf_iterator<char>(in), {}};
  }

 private:
  // The BIO is closed on return, so the file is complete by then.
  template <class F>
  static void write(const std::string& file, F content) {
    const std::unique_ptr<BIO, decltype(&BIO_free)> to(BIO_new_file(file.c_str(), "w"), BIO_free);
    content(to.get());
  }
  const TestFolder files_;
};
}  // namespace eng

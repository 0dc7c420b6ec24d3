/*
 * Makes random secrets and salted scrypt hashes of passwords, and checks a password against such a
 * hash. Hashed takes a new salt each time; IsPassword reads the salt from the stored text and
 * hashes again with it.
 */
#include "Api/StandIn/Password.h"
#include <fmt/format.h>
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <random>
#include <stdexcept>

namespace Quarnel::Api::StandIn {
std::string NewSecret() {
  std::random_device device;
  return fmt::format("{:08x}{:08x}{:08x}{:08x}", device(), device(), device(), device());
}
static std::string HashedWith(const std::string& salt, const std::string& password) {
  unsigned char key[32];
  // These costs need 128 * 8 * 16384 bytes, 16 MiB, within the limit of 64 MiB. The stored text
  // doesn't name them, so after a change of them older hashes no longer match.
  if (EVP_PBE_scrypt(password.data(), password.size(), reinterpret_cast<const unsigned char*>(salt.data()), salt.size(),
                     1 << 14, 8, 1, 64 << 20, key, sizeof key) != 1)
    throw std::runtime_error("The password can't be hashed");
  std::string text = salt + ' ';
  for (const unsigned char byte : key)
    text += fmt::format("{:02x}", byte);
  return text;
}
std::string Hashed(const std::string& password) { return HashedWith(NewSecret(), password); }
bool IsPassword(const std::string& password, const std::string& hashed) {
  const std::string other = HashedWith(hashed.substr(0, hashed.find(' ')), password);
  // CRYPTO_memcmp takes as long wherever the texts differ, but needs equal lengths, hence the
  // sizes first.
  return other.size() == hashed.size() && CRYPTO_memcmp(other.data(), hashed.data(), other.size()) == 0;
}
}  // namespace Quarnel::Api::StandIn

// SipHash-2-4: nobody without the key can foresee or forge its results. For proofs that go through strangers' hands,
// and for tables whose keys strangers choose.
#pragma once
#include <array>
#include <bit>
#include <cstdint>
#include <random>
#include <span>
#include <utility>

namespace eng {
class KeyedHash {
 public:
  KeyedHash() {  // a key of its own, from the system
    std::random_device device;
    for (std::uint64_t& word : key_)
      word = std::uint64_t{device()} << 32 | device();
  }
  explicit KeyedHash(std::array<std::uint64_t, 2> key) : key_(key) {}

  std::uint64_t operator()(std::span<const std::uint8_t> bytes) const {
    std::array<std::uint64_t, 4> v{key_[0] ^ 0x736f6d6570736575, key_[1] ^ 0x646f72616e646f6d,
                                   key_[0] ^ 0x6c7967656e657261, key_[1] ^ 0x7465646279746573};
    std::uint64_t word = 0;
    for (std::size_t i = 0; i < bytes.size(); ++i) {
      word |= std::uint64_t{bytes[i]} << (i % 8 * 8);
      if (i % 8 == 7)
        mix(v, std::exchange(word, 0));
    }
    mix(v, word | std::uint64_t{bytes.size()} << 56);
    v[2] ^= 0xff;
    for (int i = 0; i < 4; ++i)
      round(v);
    return v[0] ^ v[1] ^ v[2] ^ v[3];
  }

 private:
  static void round(std::array<std::uint64_t, 4>& v) {
    v[0] += v[1];
    v[1] = std::rotl(v[1], 13) ^ v[0];
    v[0] = std::rotl(v[0], 32);
    v[2] += v[3];
    v[3] = std::rotl(v[3], 16) ^ v[2];
    v[0] += v[3];
    v[3] = std::rotl(v[3], 21) ^ v[0];
    v[2] += v[1];
    v[1] = std::rotl(v[1], 17) ^ v[2];
    v[2] = std::rotl(v[2], 32);
  }
  static void mix(std::array<std::uint64_t, 4>& v, std::uint64_t word) {
    v[3] ^= word;
    round(v);
    round(v);
    v[0] ^= word;
  }
  std::array<std::uint64_t, 2> key_;
};
}  // namespace eng

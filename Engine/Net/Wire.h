// How values travel: little-endian, one after the other, nothing between them. `Wire<T>` writes and reads a T and knows
// the name by which T stands in the signatures of remote calls.
//
//   WIRE_RECORD(TankDeathEvent, "Game.TankDeathEvent", &TankDeathEvent::attacker, &TankDeathEvent::weapon)
//   WIRE_ENUM(Direction, std::uint8_t, "Game.Direction")
//
// at namespace level, outside of every namespace. An optional record begins with a byte that tells whether it is there.
//
// `checkForWire` throws for what no reader would take. A value that travels later is checked when it is set.
#pragma once
#include <cstdint>
#include <cstring>
#include <map>
#include <optional>
#include <ranges>
#include <span>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>
#include "Engine/Base/Geometry.h"

namespace eng {
struct BadData : std::runtime_error {  // what came over the wire can't be read
  using std::runtime_error::runtime_error;
};

class Writer {
 public:
  std::vector<std::uint8_t> bytes;
  template <class T>
    requires(std::is_trivially_copyable_v<T> && !std::ranges::range<T>)
  void put(T value) {
    const std::size_t at = bytes.size();
    bytes.resize(at + sizeof value);
    std::memcpy(bytes.data() + at, &value, sizeof value);
  }
  void put(std::span<const std::uint8_t> more) { bytes.insert(bytes.end(), more.begin(), more.end()); }
  std::size_t size() const { return bytes.size(); }
  bool empty() const { return bytes.empty(); }
  void clear() { bytes.clear(); }
};

class Reader {  // throws BadData at the end of its bytes
 public:
  Reader(std::span<const std::uint8_t> bytes) : at_(bytes.data()), end_(bytes.data() + bytes.size()) {}
  template <class T>
    requires std::is_trivially_copyable_v<T>
  T get() {
    T value;
    std::memcpy(&value, take(sizeof value).data(), sizeof value);
    return value;
  }
  std::span<const std::uint8_t> take(std::size_t count) {
    if (left() < count)
      throw BadData("a message ends too early");
    return {std::exchange(at_, at_ + count), count};
  }
  std::size_t left() const { return static_cast<std::size_t>(end_ - at_); }
  const std::uint8_t* position() const { return at_; }

 private:
  const std::uint8_t *at_, *end_;
};

template <class T>
struct Wire;

template <class T>
void checkForWire(const T& v) {
  if constexpr (requires { Wire<T>::check(v); })
    Wire<T>::check(v);
}

template <class T>
struct PlainWire {
  static void write(Writer& w, const T& v) { w.put(v); }
  static void read(Reader& r, T& v) { v = r.get<T>(); }
};
#define WIRE_PLAIN(T, NAME)                    \
  template <>                                  \
  struct eng::Wire<T> : eng::PlainWire<T> {    \
    static std::string name() { return NAME; } \
  };

// An enumeration takes whatever value comes: the code that uses it must cope with unknown ones.
#define WIRE_ENUM(T, WIDTH, NAME)                                                  \
  template <>                                                                      \
  struct eng::Wire<T> {                                                            \
    static_assert(sizeof(T) == sizeof(WIDTH), "give the enumeration this type");   \
    static std::string name() { return NAME; }                                     \
    static void write(eng::Writer& w, T v) { w.put(static_cast<WIDTH>(v)); }       \
    static void read(eng::Reader& r, T& v) { v = static_cast<T>(r.get<WIDTH>()); } \
  };

template <class T, auto... Members>
struct RecordWire {
  template <class M>
  using Of = Wire<std::remove_cvref_t<M>>;
  static void write([[maybe_unused]] Writer& w, [[maybe_unused]] const T& v) {
    (Of<decltype(v.*Members)>::write(w, v.*Members), ...);
  }
  static void read([[maybe_unused]] Reader& r, [[maybe_unused]] T& v) {
    (Of<decltype(v.*Members)>::read(r, v.*Members), ...);
  }
  static void check([[maybe_unused]] const T& v) { (checkForWire(v.*Members), ...); }
};
#define WIRE_RECORD(T, NAME, ...)                                       \
  template <>                                                           \
  struct eng::Wire<T> : eng::RecordWire<T __VA_OPT__(, ) __VA_ARGS__> { \
    static std::string name() { return NAME; }                          \
  };

template <class T>
struct Wire<std::optional<T>> {
  static std::string name() { return Wire<T>::name(); }
  static void write(Writer& w, const std::optional<T>& v) {
    w.put<std::uint8_t>(v.has_value());
    if (v)
      Wire<T>::write(w, *v);
  }
  static void read(Reader& r, std::optional<T>& v) {
    if (r.get<std::uint8_t>())
      Wire<T>::read(r, v.emplace());
    else
      v.reset();
  }
  static void check(const std::optional<T>& v) {
    if (v)
      checkForWire(*v);
  }
};

inline constexpr std::size_t kLongestText = 32767;  // bytes
void checkTextForWire(std::string_view text);

// A text: its length + 1 in two bytes, 0 for none.
template <>
struct Wire<std::optional<std::string>> {
  static std::string name() { return "System.String"; }
  static void write(Writer& w, const std::optional<std::string>& v);
  static void read(Reader& r, std::optional<std::string>& v);
  static void check(const std::optional<std::string>& v) { checkTextForWire(v.value_or("")); }
};
template <>
struct Wire<std::string> {  // none reads as an empty text
  static std::string name() { return "System.String"; }
  static void write(Writer& w, const std::string& v);
  static void read(Reader& r, std::string& v);
  static void check(const std::string& v) { checkTextForWire(v); }
};
template <>
struct Wire<bool> {
  static std::string name() { return "System.Boolean"; }
  static void write(Writer& w, bool v) { w.put<std::uint8_t>(v); }
  static void read(Reader& r, bool& v) { v = r.get<std::uint8_t>() != 0; }
};

// Places, speeds and spans of time are small. One that no int can hold, or that is no number, is refused here, so that
// cells, clocks and pixels can be computed from all others.
template <>
struct Wire<float> {
  static constexpr float kLargest = 1e7f;
  static std::string name() { return "System.Single"; }
  static void write(Writer& w, float v) { w.put(v); }
  static void read(Reader& r, float& v) {
    v = r.get<float>();
    if (!fits(v))
      throw BadData("a number is far too large");
  }
  static void check(float v) {
    if (!fits(v))
      throw std::out_of_range("the number " + std::to_string(v) + " is too large to be sent");
  }
  static bool fits(float v) { return std::abs(v) <= kLargest; }  // no for what is no number
};
template <>
struct Wire<Vec3> : RecordWire<Vec3, &Vec3::x, &Vec3::y, &Vec3::z> {
  static std::string name() { return "Vector3"; }
};

// The hash that names messages and calls: the low 16 bits of the text's.
std::uint16_t wireId(std::string_view text);
template <class Message>
std::uint16_t messageId() {
  static const std::uint16_t id = wireId(Wire<Message>::name());
  return id;
}

// Packs bytes that are mostly zeros: a byte of flags for every eight, then those of them that are not zero.
void pack(Writer& into, std::span<const std::uint8_t> bytes);
void unpack(std::vector<std::uint8_t>& into, Reader& from);  // appends; may append up to seven zeros too many
}  // namespace eng

WIRE_PLAIN(std::uint8_t, "System.Byte")
WIRE_PLAIN(std::uint16_t, "System.UInt16")
WIRE_PLAIN(std::int32_t, "System.Int32")
WIRE_PLAIN(std::uint32_t, "System.UInt32")
WIRE_PLAIN(std::int64_t, "System.Int64")
WIRE_PLAIN(std::uint64_t, "System.UInt64")
WIRE_PLAIN(double, "System.Double")

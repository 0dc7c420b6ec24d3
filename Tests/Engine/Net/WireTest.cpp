#include <gtest/gtest.h>
#include <cmath>
#include "Engine/Net/NetHandlers.h"
#include "Engine/Net/SyncCollections.h"

namespace {
struct Greeting {
  std::optional<std::string> player;
  std::int32_t version = 0;
  bool operator==(const Greeting&) const = default;
};
enum class Side : std::uint8_t { Left = 1, Right };
struct Nested {
  std::optional<Greeting> greeting;
  Side side = Side::Left;
  bool yes = false;
  bool operator==(const Nested&) const = default;
};
struct First {};
struct Second {};
}  // namespace
WIRE_RECORD(First, "Aa")  // these two names have the same hash
WIRE_RECORD(Second, "BB")
WIRE_RECORD(Greeting, "Test.Greeting", &Greeting::player, &Greeting::version)
WIRE_ENUM(Side, std::uint8_t, "Test.Side")
WIRE_RECORD(Nested, "Test.Nested", &Nested::greeting, &Nested::side, &Nested::yes)

using eng::Wire, eng::Writer, eng::Reader;
using Bytes = std::vector<std::uint8_t>;

namespace {
template <class T>
Bytes written(const T& value) {
  Writer w;
  Wire<T>::write(w, value);
  return w.bytes;
}
TEST(Wire, WritesTheAgreedBytes) {
  EXPECT_EQ(written(std::optional<std::string>()), (Bytes{0, 0}));
  EXPECT_EQ(written(std::string()), (Bytes{1, 0}));
  EXPECT_EQ(written(Greeting{"p1", 15}), (Bytes{3, 0, 'p', '1', 15, 0, 0, 0}));
  EXPECT_EQ(written(Nested{{}, Side::Right, true}), (Bytes{0, 2, 1}));
  EXPECT_EQ(written(std::int32_t(-2)), (Bytes{0xFE, 0xFF, 0xFF, 0xFF}));
  EXPECT_EQ(eng::wireId("abc"), 60651);
  EXPECT_THROW(written(std::string(32768, 'a')), std::length_error);
}
TEST(Wire, ReadsWhatItWroteAndNothingThatIsCutOff) {
  const Nested value{Greeting{"Жук", -7}, Side::Left, true};
  const Bytes bytes = written(value);
  for (std::size_t length = 0; length <= bytes.size(); ++length) {
    Nested read;
    Reader r(std::span(bytes).first(length));
    if (length < bytes.size())
      EXPECT_THROW(Wire<Nested>::read(r, read), eng::BadData);
    else {
      Wire<Nested>::read(r, read);
      EXPECT_EQ(read, value);
      EXPECT_EQ(r.left(), 0u);
    }
  }
  std::string text;
  for (const Bytes& bad : {Bytes{0xFF, 0xFF}, Bytes{2, 0, 0xFF}}) {
    Reader r(bad);
    EXPECT_THROW(Wire<std::string>::read(r, text), eng::BadData);
  }
}
TEST(Wire, RefusesWildNumbers) {
  for (const float wild : {std::nanf(""), -INFINITY, 1e24f}) {
    const Bytes bytes = written(eng::Vec3(1, wild, 2));
    Reader r(bytes);
    eng::Vec3 read;
    EXPECT_THROW(Wire<eng::Vec3>::read(r, read), eng::BadData);
  }
}
TEST(Wire, RefusesChangesOfPlacesThatAListLacks) {
  using enum eng::SyncDid;
  for (const auto& [did, index] : {std::pair(Add, 2), std::pair(Set, 1), std::pair(Remove, 1)}) {
    eng::SyncList<std::int32_t> list;
    Writer state, changes;
    state.put(std::uint32_t(1));
    state.put(std::int32_t(7));
    Reader first(state.bytes);
    list.readState(first);
    changes.put(std::uint32_t(1));
    changes.put(did);
    changes.put(std::uint32_t(index));
    changes.put(std::int32_t(8));
    Reader r(changes.bytes);
    EXPECT_THROW(list.readChanges(r), eng::BadData) << index;
  }
}
TEST(Wire, MessagesWithTheSameNumberAreToldApart) {
  eng::NetHandlers<> handlers;
  handlers.set<First>([](const First&) {});
  handlers.set<First>([](const First&) {});
  EXPECT_THROW(handlers.set<Second>([](const Second&) {}), std::logic_error);
}
TEST(Wire, PackingLeavesZerosOut) {
  Bytes bytes(100);
  bytes[3] = 5;
  bytes[99] = 7;
  Writer w;
  eng::pack(w, bytes);
  EXPECT_EQ(w.size(), 13u + 2);
  Bytes back;
  Reader r(w.bytes);
  eng::unpack(back, r);
  back.resize(bytes.size());
  EXPECT_EQ(back, bytes);
}
}  // namespace

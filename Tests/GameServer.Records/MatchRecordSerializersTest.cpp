/*
 * Pins the binary form of the match records byte by byte and checks that reading reverses writing.
 * Values go through a serializer into an eng::Writer, whose bytes are compared as hex text; the
 * way back goes through an eng::Reader. The record named everything serves both directions, and
 * also as the raw material for shortened and damaged input, which may end only in a value or in
 * eng::BadData.
 */
#include <gtest/gtest.h>
#include "Engine/Base/Random.h"
#include "GameServer.Records/MatchRecordSerializers.h"

using namespace Quarnel::GameServer;
using Serializers = MatchRecordSerializers;

namespace {
std::string hex(const eng::Writer& writer) {
  std::string text;
  for (const std::uint8_t byte : writer.bytes)
    text += fmt::format("{:02x}", byte);
  return text;
}
// T is deduced from the function alone, since type_identity_t bars deduction from the value. That
// is what lets the calls below pass plain braces.
template <class T>
std::string written(void (*write)(eng::Writer&, const T&), const std::type_identity_t<T>& value) {
  eng::Writer writer;
  write(writer, value);
  return hex(writer);
}
// Holds a missing text, an empty one and filled ones, because the three differ on the wire.
const PlayerData everything{
    "nick", std::nullopt,
    "p1",   TankInfo{GameBulletType::Microstun, SuperBonusPerk::None, "", TankCharacteristics(), 7},
    true,   TankAIConfig(),
    -1};

std::string bytes(std::string spaced) {
  std::erase_if(spaced, [](char c) { return c == ' ' || c == '\n'; });
  return spaced;
}

TEST(MatchRecordSerializers, WriteTheAgreedBytes) {
  // A text starts with its length plus one in two bytes, low byte first: "p1" gives 0300. That
  // leaves 0000 for a missing text and 0100 for an empty one.
  EXPECT_EQ(written(Serializers::WriteClientAuthRequestMessage, {"p1", 15}), bytes("0300 7031 0f000000"));
  EXPECT_EQ(written(Serializers::WriteClientAuthResponseMessage, {2, std::nullopt}), bytes("02000000 0000"));
  EXPECT_EQ(written(Serializers::WriteAuthResponseMessage, {true}), "01");
  EXPECT_EQ(written(Serializers::WriteAnotherClientConnectMessage, {}), "");
  EXPECT_EQ(written(Serializers::WritePlayerInputMessage, {true, false, false, true, false}), bytes("01 00 00 01 00"));
  // Enumerations differ in width: Direction and GameAction take one byte, WeaponType four.
  EXPECT_EQ(written(Serializers::WriteDirection, Direction::Down), "04");
  EXPECT_EQ(written(Serializers::WriteGameAction, GameAction::UseSlot2), "06");
  EXPECT_EQ(written(Serializers::WriteWeaponType, WeaponType::DeathZone), "03000000");
  // 300 is 0x12c, so its low byte 2c comes first.
  EXPECT_EQ(written(Serializers::WriteTankDamageEvent, {300, true, {}, {7}, WeaponType::Bomb}),
            bytes("2c010000 01 00000000 07000000 01000000"));
  EXPECT_EQ(written(Serializers::WriteResurrectEvent, {}), "");
  EXPECT_EQ(written(Serializers::WriteTankCharacteristics, std::nullopt), "00");
  // The first 01 says that there is a value; nullopt above is a lone 00. The last four bytes are
  // the float 15.
  EXPECT_EQ(written(Serializers::WriteTankAIConfig, TankAIConfig()), bytes("01 01 01 00 01 00007041"));
  EXPECT_EQ(written(Serializers::WritePlayerData, everything), bytes(R"(
      01  0500 6e69636b  0000  0300 7031
          01  03000000 04000000 0100
              01 a0860100 a0860100 00000000 00000000 30750000 00000000 00000000
              07000000
          01  01 01 01 00 01 00007041
          ffffffff)"));
}
TEST(MatchRecordSerializers, ReadWhatTheyWroteAndNothingBeyond) {
  eng::Writer writer;
  Serializers::WritePlayerData(writer, everything);
  eng::Reader reader(writer.bytes);
  EXPECT_EQ(Serializers::ReadPlayerData(reader), everything);
  EXPECT_EQ(reader.left(), 0u);
  // No shorter length may pass for a whole record, not even one that ends between two fields.
  for (std::size_t length = 0; length < writer.size(); ++length) {
    eng::Reader cut(std::span(writer.bytes).first(length));
    EXPECT_THROW(Serializers::ReadPlayerData(cut), eng::BadData);
  }
  eng::Random random;
  for (int i = 0; i < 20000; ++i) {
    // Each round damages a fresh copy, so changes don't pile up. A result is as good as BadData
    // here; another exception would fail the test.
    auto noise = writer.bytes;
    for (int changes = random.between(1, 4); changes > 0; --changes)
      random.oneOf(noise) = static_cast<std::uint8_t>(random.bits());
    eng::Reader wild(noise);
    try {
      Serializers::ReadPlayerData(wild);
    } catch (const eng::BadData&) {
    }
  }
  const std::vector<std::uint8_t> unknown{0, 0, 0, 0};
  eng::Reader zero(unknown);
  // The number is passed on as it was read, without a BadData.
  EXPECT_EQ(int(Serializers::ReadGameBulletType(zero)), 0);
}
}  // namespace

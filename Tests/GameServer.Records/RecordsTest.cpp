/*
 * Pins what others rely on in the match records: their sizes on the wire, the ids of the messages
 * and the text forms used for logs. The values are compared with literals, so a changed field, id
 * or separator shows up here at once. The last test also covers the ping that ConnectionInfo works
 * out from round trips.
 */
#include <gtest/gtest.h>
#include "GameServer.Records/MatchMessages.h"
#include "GameServer.Records/PlayerData.h"
#include "GameServer.Records/PlayerState.h"
#include "GameServer.Records/RoomEvent.h"

using namespace Quarnel::GameServer;

TEST(MatchRecords, HaveTheirAgreedSizesAndIds) {
  const auto bytes = [](const auto& value) {
    eng::Writer w;
    // Wire is chosen by the bare type, so const and the reference have to be stripped from the
    // argument's type.
    eng::Wire<std::remove_cvref_t<decltype(value)>>::write(w, value);
    return w.size();
  };
  EXPECT_EQ(bytes(std::optional<TankCharacteristics>()), 1u);
  // One byte for being there and seven numbers of four bytes.
  EXPECT_EQ(bytes(std::optional(TankCharacteristics())), 29u);
  // One byte for being there, three missing texts of two bytes, one byte each for the missing
  // tank, the flag and the missing AI settings, and four for the number.
  EXPECT_EQ(bytes(std::optional(PlayerData())), 1u + 3 * 2 + 1 + 1 + 1 + 4);
  EXPECT_EQ(bytes(PlayerInputMessage()), 5u);
  EXPECT_EQ(eng::messageId<ClientAuthRequestMessage>(), 64115);
  EXPECT_EQ(eng::messageId<ClientAuthResponseMessage>(), 25579);
  EXPECT_EQ(eng::messageId<AuthResponseMessage>(), 52150);
  EXPECT_EQ(eng::messageId<AnotherClientConnectMessage>(), 38403);
  EXPECT_EQ(eng::messageId<AfterConnectMessage>(), 4785);
}
TEST(RoomEvent, IsLoggedAsOneLine) {
  EXPECT_EQ((RoomEvent{12, RoomEventData::PlayerConnect{"player_0"}}).ToString(), "Time: 12, EventData: PlayerConnect");
  EXPECT_EQ((RoomEvent{0, RoomEventData::PlayerConnect{"player_0"}}).LogText(),
            R"(PlayerConnect{"Time":0,"EventData":{"PlayerId":"player_0"}})");
  EXPECT_EQ(
      (RoomEvent{12, RoomEventData::TakeDamage{"", "b", true, 5, WeaponType::DeathZone}}).LogText(),
      R"(TakeDamage{"Time":12,"EventData":{"Weapon":3,"AttackerPlayerId":"","ReceiverPlayerId":"b","Crit":true,"Damage":5}})");
}
TEST(PlayerState, HasItsTextForm) {
  PlayerState state;
  state.playerId = "p1";
  EXPECT_EQ(state.ToString(),
            "playerId: p1, completed: False, destroyed: False,forceQuit: False,<color=red>position: 0</color>, "
            "damageProduced: 0, kills: 0, deaths: 0, killingSupport: 0, collectedBonuses: 0, damageReceived: 0, "
            "doubleExp: False, shotCount: 0");
  ConnectionInfo latency("a");
  EXPECT_EQ(latency.PingAvr(), 0);
  latency.AddRtt(5);
  latency.AddRtt(4);
  // This fits half the mean round trip, cut to a whole number: 4.5 / 2 = 2.25 gives 2.
  EXPECT_EQ(latency.PingAvr(), 2);
}

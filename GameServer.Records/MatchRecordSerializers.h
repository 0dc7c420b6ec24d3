// One writer and one reader by name for everything plain that travels in a match; `eng::Wire` knows how.
//
//   MatchRecordSerializers::WritePlayerData(writer, player);
//   const std::optional<PlayerData> player = MatchRecordSerializers::ReadPlayerData(reader);
#pragma once
#include "GameServer.Records/MatchMessages.h"
#include "GameServer.Records/PlayerData.h"
#include "GameServer.Records/TankEvents.h"

namespace Quarnel::GameServer {
struct MatchRecordSerializers {
#define SERIALIZERS_AS(NAME, T)                                                                \
  static void Write##NAME(eng::Writer& writer, const T& v) { eng::Wire<T>::write(writer, v); } \
  static T Read##NAME(eng::Reader& reader) {                                                   \
    T value{};                                                                                 \
    eng::Wire<T>::read(reader, value);                                                         \
    return value;                                                                              \
  }
#define SERIALIZERS(T) SERIALIZERS_AS(T, T)
#define SERIALIZERS_OR_NONE(T) SERIALIZERS_AS(T, std::optional<T>)
  SERIALIZERS_OR_NONE(TankCharacteristics)
  SERIALIZERS_OR_NONE(TankInfo)
  SERIALIZERS_OR_NONE(TankAIConfig)
  SERIALIZERS_OR_NONE(PlayerData)

  SERIALIZERS(Direction)
  SERIALIZERS(GameAction)
  SERIALIZERS(WeaponType)
  SERIALIZERS(GameBulletType)
  SERIALIZERS(SuperBonusPerk)
  SERIALIZERS(SoundEventType)
  SERIALIZERS(MatchModeType)
  SERIALIZERS(RoomStatus)
  SERIALIZERS(RoomGameSubStatus)

  SERIALIZERS(TankDamageEvent)
  SERIALIZERS(TankDeathEvent)
  SERIALIZERS(RicochetEvent)
  SERIALIZERS(ResurrectEvent)

  SERIALIZERS(ClientAuthRequestMessage)
  SERIALIZERS(ClientAuthResponseMessage)
  SERIALIZERS(AuthResponseMessage)
  SERIALIZERS(AnotherClientConnectMessage)
  SERIALIZERS(AfterConnectMessage)
  SERIALIZERS(ServerClientForceOutMessage)
  SERIALIZERS(ServerVersionRequestMessage)
  SERIALIZERS(ServerVersionResponseMessage)
  SERIALIZERS(PlayerInputMessage)
#undef SERIALIZERS_OR_NONE
#undef SERIALIZERS
#undef SERIALIZERS_AS
};
}  // namespace Quarnel::GameServer

#include "GameServer.Records/RoomEvent.h"
#include <fmt/format.h>
#include "Engine/Data/Json.h"

namespace Quarnel::GameServer {
using eng::JsonObject, eng::JsonValue;
namespace {
struct Described {
  const char *kind, *name;
  JsonObject members;
};
JsonValue number(auto value) { return static_cast<std::int32_t>(value); }

Described describe(const RoomEventData::PlayerConnect& e) {
  return {"PlayerConnect", "player_connect", {{"PlayerId", e.PlayerId}}};
}
Described describe(const RoomEventData::PlayerDisconnect& e) {
  return {"PlayerDisconnect", "player_disconnect", {{"PlayerId", e.PlayerId}}};
}
Described describe(const RoomEventData::Ricochet& e) {
  return {
      "Ricochet",
      "ricochet",
      {{"DamagerPlayerId", e.DamagerPlayerId}, {"ReceiverPlayerId", e.ReceiverPlayerId}, {"Weapon", number(e.Weapon)}}};
}
Described describe(const RoomEventData::TakeDamage& e) {
  return {"TakeDamage",
          "take_damage",
          {{"Weapon", number(e.Weapon)},
           {"AttackerPlayerId", e.AttackerPlayerId},
           {"ReceiverPlayerId", e.ReceiverPlayerId},
           {"Crit", e.Crit},
           {"Damage", e.Damage}}};
}
Described describe(const RoomEventData::TankDestroy& e) {
  return {"TankDestroy",
          "tank_destroy",
          {{"KillerPlayerId", e.KillerPlayerId}, {"TargetPlayerId", e.TargetPlayerId}, {"Weapon", number(e.Weapon)}}};
}
Described describe(const RoomEventData::TakeBonus& e) {
  return {"TakeBonus", "take_bonus", {{"PlayerId", e.PlayerId}, {"BonusType", number(e.BonusType)}}};
}
Described describe(const RoomEventData::UseBonus& e) {
  return {"UseBonus", "use_bonus", {{"PlayerId", e.PlayerId}, {"BonusType", number(e.BonusType)}}};
}
Described describe(const RoomEvent& e) {
  return std::visit([](auto& data) { return describe(data); }, e.EventData);
}
}  // namespace

std::string RoomEvent::Name() const { return describe(*this).name; }
std::string RoomEvent::ToString() const { return fmt::format("Time: {}, EventData: {}", Time, describe(*this).kind); }
std::string RoomEvent::LogText(const std::function<std::string(const std::string&)>& nameOf) const {
  Described d = describe(*this);
  for (auto& [name, value] : d.members)
    if (const auto* id = value.getIf<std::string>(); id && nameOf)  // no other texts are in events
      value = nameOf(*id);
  return d.kind + JsonValue(JsonObject{{"Time", Time}, {"EventData", std::move(d.members)}}).text();
}
}  // namespace Quarnel::GameServer

// The kinds of triggers and actions that can stand in JSON.
#pragma once
#include "GameServer.Tasks/ManagedTaskJsonConverter.h"

namespace Quarnel::GameServer {
struct ManagedTaskJsonSerializerSettings {
  static const ManagedTaskJsonConverter& Default();  // made once
  static ManagedTaskJsonConverter CreateDefaultManagedTaskConverter();
};
}  // namespace Quarnel::GameServer

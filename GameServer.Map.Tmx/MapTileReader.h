// The properties that a level designer gives to a tile in the editor.
#pragma once
#include <string_view>
#include "Engine/Data/Json.h"
#include "GameServer.Map.Core/MapInstance.h"

namespace Quarnel::GameServer {
// Names that the game doesn't know change nothing. A value that can't be read as what the property needs counts as 0,
// false or "indestructible"; so does a negative fraction.
void SetTileProperty(MapTile& tile, std::string_view name, const eng::JsonValue& value);
}  // namespace Quarnel::GameServer

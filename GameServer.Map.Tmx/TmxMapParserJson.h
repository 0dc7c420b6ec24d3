// Maps and tile sets as the Tiled editor saves them in JSON. Of a map counts its first tile layer; object and picture
// layers may stand beside it. An error tells the place in the text: "layers[0].data[17]: the number does not fit".
#pragma once
#include <functional>
#include <memory>
#include <string_view>
#include "GameServer.Map.Core/MapInstance.h"

namespace Quarnel::GameServer::TmxMapParserJson {
using TileSetSource = std::function<const MapTileSet&(const std::string& source)>;  // reads a tile set in a file apart
std::shared_ptr<const MapInstance> ParseMap(std::string_view json, const TileSetSource& tileSetOf);
MapTileSet ParseTileSet(std::string_view json);
}  // namespace Quarnel::GameServer::TmxMapParserJson

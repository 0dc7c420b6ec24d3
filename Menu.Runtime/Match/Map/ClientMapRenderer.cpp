/*
 * Builds and paints the tiles of a match's map. Init has to come first, as tiles are taken from
 * its pool; BindTileMap then builds a layer, or keeps the present one if the map is the same.
 * While bound, changes of the removed indexes take tiles away or bring them back, and the marks
 * follow the teams and the mode. lateUpdate paints the layer at the camera's present scale.
 */
#include "Menu.Runtime/Match/Map/ClientMapRenderer.h"
#include <algorithm>
#include <cmath>
#include <map>
#include "Engine/Application/Files.h"
#include "Engine/Application/Resources.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Workers.h"
#include "GameServer.Map/MapTileAnimated.h"
#include "GameServer.Map/MapTileStatic.h"
#include "Menu.Runtime/Match/Model/BattleDataModel.h"

namespace Quarnel::Menu {
using namespace GameServer;

CLASS(ClientMapRenderer, eng::Component) {
  c.field("mapTileStaticTemplate", &Self::mapTileStaticTemplate);
  c.field("mapTileAnimatedTemplate", &Self::mapTileAnimatedTemplate);
  c.field("tilesetTexture", &Self::tilesetTexture).field("groundTexture", &Self::groundTexture);
}

// ---- the map
// The large pictures that all maps share: read once, beside the frame loop, and kept for the next battle.
using Texture = std::shared_ptr<const eng::Texture>;
struct MapTextures {
  std::map<std::string, eng::Task<Texture>> byPath;
};
static const eng::Task<Texture>& readPicture(const std::string& path) {
  auto& reading = eng::the<MapTextures>().byPath[path];
  // A path asked for the first time gets an empty task here, and only such a task is started;
  // later calls share the reading already begun.
  if (!reading.state())
    reading = eng::beside([file = eng::the<eng::Resources>().find(path, eng::ResourceKind::Picture)]() -> Texture {
      const auto bytes = file ? eng::readFile(*file) : std::nullopt;
      const auto picture = bytes ? eng::decodePicture(*bytes) : nullptr;
      if (picture)
        picture->half();  // or the first small part of it would make it, in the middle of a frame
      return picture;
    });
  return reading;
}
static Texture pictureAt(const std::string& path) {
  // A file that is not found, not read or not decoded arrives here as null. Without the tileset
  // CreateMap makes no sprites, and CreateTile then makes no tiles.
  Texture picture = eng::the<eng::Workers>().outcome(readPicture(path));
  if (!picture)
    eng::logError("There is no picture {}", path);
  return picture;
}
void ClientMapRenderer::Init(GenericViewPool& viewPool, eng::Camera& camera, bool showHiddenTiles) {
  pool = &viewPool;
  _camera = &camera;
  _showHiddenTiles = showHiddenTiles;
}
void ClientMapRenderer::ReadPictures(const eng::Template& renderer) {
  eng::SceneObject& example = eng::Engine::current().makeInactive(renderer);  // knows their names
  // These calls only start the reading; pictureAt takes the results when a map is created.
  readPicture(example.get<ClientMapRenderer>()->tilesetTexture);
  readPicture(example.get<ClientMapRenderer>()->groundTexture);
  example.destroyAtOnce();
}
void ClientMapRenderer::BindTileMap(NetworkTileMap& tileMap) {
  UnBindTileMap();
  _tileMap = &tileMap;
  _whileBound.on(tileMap.RemovedLayerIndexes().changes,
                 [this](const eng::SyncChange<std::int32_t>& change) { OnRemovedIndexesChanged(change); });
  // _map names the map whose tiles still stand, so binding it again only fills the gaps.
  if (_map == tileMap.Map())
    CreateRenderTilesIfNotExists();
  else
    CreateMap(*tileMap.Map());
  // Set after CreateMap, because ReleaseLayer in there clears it.
  _map = tileMap.Map();
  _isPainted = false;
  // A kept layer can still show tiles that were removed while it was unbound. RemoveTile ignores
  // an index that has no tile.
  for (const std::int32_t index : tileMap.RemovedLayerIndexes())
    RemoveTile(index);
  _whileBound.on(
      [] {
        Marks marks;
        for (const auto& [id, tank] : eng::the<BattleDataModel>().Players)
          if (tank)
            marks.teams.insert(tank->TeamId());
        if (const auto room = eng::the<BattleDataModel>().Room())
          marks.mode = room->matchModeType();
        return marks;
      },
      [this](const Marks& marks) { ShowMarks(marks); });
}
// The layer and _map are kept, which lets the next BindTileMap use the tiles again.
void ClientMapRenderer::UnBindTileMap() {
  _whileBound.clear();
  _tileMap = nullptr;
}
// _tileMap must be set before this call, since the tiles are created from it. The sprites come
// before the tiles, as CreateTile gives up on an id without one.
void ClientMapRenderer::CreateMap(const MapInstance& map) {
  ReleaseLayer();
  _tileSetIdSprites.clear();
  if (const auto texture = pictureAt(tilesetTexture))
    for (const MapTileSet& tileSet : map.TileSets())
      CreateTileSprites(_tileSetIdSprites, tileSet, texture);
  eng::SceneObject& layer = eng::Engine::current().makeEmpty(map.Layer().Name, &object());
  layer.setWorldPosition(eng::Vec2{0.5f, -0.5f});
  _renderMapLayer = &layer.add<RenderTilesMapLayer>();
  _renderMapLayer->Init(map.Layer().Width, map.Layer().Height, pictureAt(groundTexture));
  CreateRenderTilesIfNotExists();
}
void ClientMapRenderer::ReleaseLayer() {
  _map = nullptr;
  if (!_renderMapLayer)
    return;
  // The tiles are collected before the layer forgets them, and released before the layer's object,
  // their parent, is destroyed.
  std::vector<RenderMapTile*> tiles;
  _renderMapLayer->GetAllTilesNonAlloc(tiles);
  _renderMapLayer->RemoveAllTiles();
  for (RenderMapTile* tile : tiles)
    tile->Release();
  _renderMapLayer->object().destroy();
  _renderMapLayer = nullptr;
}

// ---- its tiles
static constexpr Point kSides[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};  // as in MapTile::BesideGap

// Picks the variant of a tile that fits its open sides. A side counts as open when the cell beside
// it is within the map but has no tile; a negative BesideGap means no variant for that side.
std::int32_t ClientMapRenderer::ShownId(int index) const {
  const MapLayer& layer = *_tileMap->Layer();
  std::int32_t id = layer.Data.at(static_cast<std::size_t>(index));
  const MapTile* tile = _tileMap->Map()->TryGetTileById(id);
  for (std::size_t side = 0; tile && side < std::size(kSides); ++side) {
    const Point beside = layer.IndexToPoint(index) + kSides[side];
    if (tile->BesideGap[side] < 0 || !_tileMap->IsInMap(beside) || _tileMap->GetTileByPoint(beside))
      continue;
    // BesideGap counts as tile->Id does, so only the difference is added to the map's id: id 105
    // with Id 5 and a gap variant 8 gives 108. The next side starts from that variant, so several
    // open sides add up.
    id += tile->BesideGap[side] - tile->Id;
    tile = _tileMap->Map()->TryGetTileById(id);
  }
  return id;
}
// Filling or emptying a cell changes which sides its four neighbours have open, so their sprites
// are chosen anew. This relies on TryGetTile finding nothing at -1, the index used outside the
// map.
void ClientMapRenderer::ShowEdgesAround(int index) {
  const MapLayer& layer = *_tileMap->Layer();
  for (const Point side : kSides) {
    const Point beside = layer.IndexToPoint(index) + side;
    const int there = _tileMap->IsInMap(beside) ? layer.PointToIndex(beside.x, beside.y) : -1;
    RenderMapTile* tile = _renderMapLayer->TryGetTile(there);
    if (!tile || std::ranges::max(tile->MapTile.BesideGap) < 0)
      continue;
    const auto sprite = _tileSetIdSprites.find(ShownId(there));
    if (sprite == _tileSetIdSprites.end() || sprite->second == tile->sprite)
      continue;
    tile->sprite = sprite->second;
    _renderMapLayer->AddTile(there, *tile);
  }
}
void ClientMapRenderer::CreateRenderTilesIfNotExists() {
  const MapLayer& layer = *_tileMap->Layer();
  int count = 0;
  // Cells that already have a tile are passed over, so this serves a new layer, a repeated binding
  // and a cleared list of removals alike.
  for (int i = 0; i < std::ssize(layer.Data); ++i)
    if (!_renderMapLayer->TryGetTile(i) && _tileMap->GetTileByPoint(layer.IndexToPoint(i)))
      count += CreateTile(i);
  eng::logInfo("Create {} tiles", count);
}
bool ClientMapRenderer::CreateTile(int index) {
  const MapLayer& layer = *_tileMap->Layer();
  const std::int32_t id = layer.Data.at(static_cast<std::size_t>(index));
  const MapTile* tile = _tileMap->Map()->TryGetTileById(id);
  // Only the picture comes from the variant; layer, offset, animation and visibility are those of
  // the tile in the map's data.
  const auto sprite = _tileSetIdSprites.find(ShownId(index));
  if (!tile || sprite == _tileSetIdSprites.end())
    return false;

  const eng::Template& from = tile->Animation ? *mapTileAnimatedTemplate : *mapTileStaticTemplate;
  auto& view = *pool->Get<RenderMapTile>(from);
  // The static template has to carry a MapTileStatic, as the cast in the other branch doesn't
  // check it.
  if (auto* animated = dynamic_cast<MapTileAnimated*>(&view))
    animated->Init(*tile, sprite->second);
  else
    static_cast<MapTileStatic&>(view).Init(sprite->second);
  view.SetSortLayer(tile->SortLayer);
  view.MapTile = *tile;
  // RemoveTile and ReleaseLayer only call Release; this ties it to the pool.
  view.onRelease = pool->Releasing(view.object());

  const Point point = layer.IndexToPoint(index);
  eng::SceneObject& place = view.object();
  place.setParent(_renderMapLayer->object());
  place.name = fmt::format("id{} - xy{}.{}", id, point.x, point.y);
  place.position = NetworkTileMap::ConvertMapPointToWorldPosition(point) + eng::Vec2{tile->OffsetX, tile->OffsetY};
  place.setActive(!tile->Hide || _showHiddenTiles);
  _renderMapLayer->AddTile(index, view);
  ShowEdgesAround(index);
  return true;
}
void ClientMapRenderer::RemoveTile(int index) {
  RenderMapTile* tile = _renderMapLayer->TryGetTile(index);
  if (!tile)
    return;
  // Out of the layer first, so that it no longer holds a view that has been released.
  _renderMapLayer->RemoveTile(index);
  tile->Release();
  ShowEdgesAround(index);
}
// The list names removed cells, so an Add takes a tile away and a Clear brings all missing ones
// back. After other changes the tile of that index is created if it is missing.
void ClientMapRenderer::OnRemovedIndexesChanged(const eng::SyncChange<std::int32_t>& change) {
  if (change.did == eng::SyncDid::Add)
    RemoveTile(change.item);
  else if (change.did == eng::SyncDid::Clear)
    CreateRenderTilesIfNotExists();
  else if (!_renderMapLayer->TryGetTile(change.item))
    CreateTile(change.item);
}
void ClientMapRenderer::SetShowHiddenTiles(bool show) {
  // The new value is stored even when there is nothing to update yet, because CreateTile reads it
  // later.
  if (std::exchange(_showHiddenTiles, show) == show || !_renderMapLayer || !_tileMap)
    return;
  for (int i = 0; i < std::ssize(_tileMap->Layer()->Data); ++i)
    if (const RenderMapTile* tile = _renderMapLayer->TryGetTile(i); tile && tile->MapTile.Hide)
      _renderMapLayer->SetTileActive(i, show);
}

// Team 0 stands for no particular team. A flag base of team 2 is included only in CaptureFlag and
// while some tank is of team 2.
bool ClientMapRenderer::Marks::Include(const MapTile& mark) const {
  const bool isOfFlags = mark.FlagBase || mark.FlagSpawn;
  return (mark.Team == 0 || teams.contains(mark.Team)) && (!isOfFlags || mode == MatchModeType::CaptureFlag) &&
         (!mark.TeamBase || mode == MatchModeType::BaseCapture);
}
void ClientMapRenderer::ShowMarks(const Marks& marks) {
  // The pivot is not in the middle: x runs from -2 to 1 and y from -1 to 2, so a pivot at (5, 5)
  // covers (3, 4) to (6, 7).
  const RectInt mark{-2, -1, 4, 4};  // what is painted around the cell that stands for it
  const MapLayer& layer = *_tileMap->Layer();
  for (int i = 0; i < std::ssize(layer.Data); ++i) {
    const MapTile* tile = _tileMap->Map()->TryGetTileById(layer.Data[static_cast<std::size_t>(i)]);
    if (!tile || !tile->Pivot)
      continue;
    const Point at = layer.IndexToPoint(i);
    for (int y = mark.y; y < mark.yMax(); ++y)
      for (int x = mark.x; x < mark.xMax(); ++x)
        if (const Point part = at + Point{x, y}; _tileMap->IsInMap(part))
          if (const int index = layer.PointToIndex(part.x, part.y); _renderMapLayer->TryGetTile(index))
            _renderMapLayer->SetTileActive(index, marks.Include(*tile));
  }
}

void ClientMapRenderer::lateUpdate() {
  if (!_renderMapLayer || !_camera)
    return;
  const eng::Vec2 corner = _camera->toScreen({});
  const float pixelsPerCell = (_camera->toScreen(eng::Vec2{1, 0}) - corner).length();
  const eng::Vec2 whole{std::round(corner.x), std::round(corner.y)};
  // The shift puts the map's corner on a whole pixel: a corner at 100.4 with 20 pixels per cell
  // moves by -0.4 / 20 = -0.02 cells.
  _isPainted = _renderMapLayer->Refresh(pixelsPerCell, (whole - corner) / pixelsPerCell);
}
}  // namespace Quarnel::Menu

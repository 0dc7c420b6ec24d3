#include "GameServer.Map/RenderTilesMapLayer.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Tasks/Workers.h"
#include "GameServer.Map/MapTileAnimated.h"

namespace Quarnel::GameServer {
CLASS(RenderTilesMapLayer, eng::Component) {}

// A window gets its picture bit by bit; a program without one gets all of it at once.
static bool PaintsBitByBit() { return eng::the<eng::Workers>().threads; }
static bool Paint(MapPicture& picture, float pixelsPerCell) {
  if (!PaintsBitByBit())
    return picture.Refresh(pixelsPerCell);
  using Time = std::chrono::steady_clock;
  const auto end = Time::now() + std::chrono::milliseconds(3);
  bool isComplete = false;
  while (!isComplete && Time::now() < end)
    isComplete = picture.Refresh(pixelsPerCell, 1);  // a block takes about a millisecond
  return isComplete;
}

void RenderTilesMapLayer::Init(int width, int height, std::shared_ptr<const eng::Texture> ground) {
  _tiles.assign(static_cast<std::size_t>(width * height), nullptr);
  _width = width;
  _madeIn = eng::Context::current().clock.frame;
  _below = {.picture = std::make_unique<MapPicture>(width, height), .order = -1};  // moving cells lie over it
  _above = {.picture = std::make_unique<MapPicture>(width, height), .order = 2 * kTanks};
  _below.picture->SetGround(std::move(ground));
}

void RenderTilesMapLayer::AddTile(int tileIndex, RenderMapTile& tile) {
  if (std::exchange(_tiles[static_cast<std::size_t>(tileIndex)], &tile))
    std::erase(_moving, tileIndex);
  if (dynamic_cast<const MapTileAnimated*>(&tile))
    _moving.push_back(tileIndex);
  Show(tileIndex);
}
void RenderTilesMapLayer::RemoveTile(int tileIndex) {
  std::erase(_moving, tileIndex);
  _tiles[static_cast<std::size_t>(tileIndex)] = nullptr;
  Show(tileIndex);
}
RenderMapTile* RenderTilesMapLayer::TryGetTile(int tileIndex) const {
  return tileIndex >= 0 && tileIndex < std::ssize(_tiles) ? _tiles[static_cast<std::size_t>(tileIndex)] : nullptr;
}
void RenderTilesMapLayer::GetAllTilesNonAlloc(std::vector<RenderMapTile*>& tiles) const {
  std::ranges::copy_if(_tiles, std::back_inserter(tiles), [](const RenderMapTile* tile) { return tile; });
}
void RenderTilesMapLayer::RemoveAllTiles() {
  for (int i = 0; i < std::ssize(_tiles); ++i)
    if (TryGetTile(i))
      RemoveTile(i);
}
void RenderTilesMapLayer::SetTileActive(int tileIndex, bool yes) {
  TryGetTile(tileIndex)->object().setActive(yes);
  Show(tileIndex);
}
// Each frame moves a sixth of them, in stripes of two rows: so little has to be painted anew.
void RenderTilesMapLayer::update() {
  for (float& seconds : _sinceTurn)
    seconds += static_cast<float>(eng::Context::current().clock.frameTime);
  _turn = (_turn + 1) % kTurns;
  const float seconds = std::exchange(_sinceTurn[_turn], 0);
  for (const int tile : _moving)
    if (tile / _width / 2 % kTurns == _turn)
      TryGetTile(tile)->CustomUpdate(seconds);
}
void RenderTilesMapLayer::Show(int tileIndex) {
  const auto* tile = TryGetTile(tileIndex);
  const bool isShown = tile && tile->object().activeSelf(), isAbove = isShown && tile->SortLayer >= kTanks;
  const auto show = [&](Side& side, bool here) {
    if (here)
      side.picture->SetTile(tileIndex, tile->sprite, {tile->MapTile.OffsetX, tile->MapTile.OffsetY});
    else
      side.picture->SetTile(tileIndex, nullptr);
  };
  show(_below, isShown && !isAbove);
  show(_above, isAbove);
}

bool RenderTilesMapLayer::Refresh(float pixelsPerCell, eng::Vec2 corner) {
  if (PaintsBitByBit() && eng::Context::current().clock.frame == _madeIn)
    return false;  // the tiles have taken their time
  const auto before = _below.shown;
  return RefreshSide(_below, pixelsPerCell, corner) &&
         (before == _below.shown || !PaintsBitByBit()) &&  // one side a frame
         RefreshSide(_above, pixelsPerCell, corner);
}
bool RenderTilesMapLayer::RefreshSide(Side& side, float pixelsPerCell, eng::Vec2 corner) {
  if (!Paint(*side.picture, pixelsPerCell))
    return false;
  const auto& parts = side.picture->Parts();
  // One pixel of the picture is one of the screen, whatever that makes of the map's size.
  const float height = static_cast<float>(side.picture->Bitmap()->height) / pixelsPerCell;
  const auto put = [&] { side.sprites->setWorldPosition(eng::Vec2{0, -height} + corner); };
  if (side.shown == side.picture->Bitmap() && side.parts == parts) {
    if (side.sprites && std::exchange(side.corner, corner) != corner)
      put();
    return true;
  }
  side.shown = side.picture->Bitmap();
  side.parts = parts;
  if (side.sprites)
    side.sprites->destroyAtOnce();
  auto& engine = eng::Engine::current();
  side.sprites = &engine.makeEmpty(&side == &_above ? "above" : "below", &object());
  side.corner = corner;
  put();
  for (const eng::Rect& part : parts) {
    eng::SceneObject& place = engine.makeEmpty("part", side.sprites.get());
    place.position = eng::Vec2{part.x, part.y} / pixelsPerCell;
    auto& renderer = place.add<eng::SpriteRenderer>();
    renderer.sortingOrder = side.order;
    renderer.sprite = std::make_shared<const eng::Sprite>(
        eng::Sprite{.texture = side.shown, .part = part, .pivot = {0, 0}, .pixelsPerUnit = pixelsPerCell});
  }
  return true;
}
}  // namespace Quarnel::GameServer

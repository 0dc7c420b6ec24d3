/*
 * Plays the animation of a tile with two renderers, one over the other: the lower shows the
 * current frame, the upper fades in the next. `Init` sets the still sprite and clears old frames,
 * then `InitByProperty` finds the animation and this tile's part of it. If that fails, `_frames`
 * stays empty and moving the position changes no picture. Parts once cut are stored with the
 * animation.
 */
#include "GameServer.Map/MapTileAnimated.h"
#include <cmath>
#include "Engine/Base/Context.h"
#include "Engine/Base/Text.h"
#include "Engine/Draw/Pictures.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::GameServer {
CLASS(MapTileAnimated, RenderMapTile) {
  c.field("tileAnimationCollection", &Self::tileAnimationCollection);
  c.field("_frameRenderer1", &Self::_frameRenderer1).field("_frameRenderer2", &Self::_frameRenderer2);
}

// A picture that comes with the program becomes a part of its atlas, so that it can be cut.
static eng::Sprite asTexture(const eng::Sprite& sprite) {
  // A sprite that has a texture, or whose picture isn't found, is returned as it is.
  const eng::Picture* picture = sprite.texture ? nullptr : eng::the<eng::Pictures>().find(sprite.picture);
  if (!picture)
    return sprite;
  const auto& drawn = picture->sizes.back();
  return {.texture = eng::the<eng::Pictures>().bitmapNow(drawn),
          .part = drawn.part,
          .pixelsPerUnit = drawn.part.width / picture->size.x};
}
// The `index`-th of s x s equal parts of each frame, counted from the lower left one.
static TileAnimationsFrames::Sprites cut(const TileAnimationsFrames& animation, int index, int s) {
  TileAnimationsFrames::Sprites parts;
  const eng::Sprite first = asTexture(*animation.framesAnimation.front());
  const eng::Vec2 size = first.part.size() / static_cast<float>(s);
  // With s = 4, index 5 is column 1 of row 1; in a frame of 128 pixels its corner is at 32, 32.
  const eng::Vec2 corner = size * eng::Vec2{static_cast<float>(index % s), static_cast<float>(index / s)};
  for (const auto& frame : animation.framesAnimation) {
    eng::Sprite part = asTexture(*frame);
    // Size and corner come from the first frame, so all frames must be as large as that one.
    part.part = {part.part.x + corner.x, part.part.y + corner.y, size.x, size.y};
    part.pixelsPerUnit = first.pixelsPerUnit;
    parts.push_back(std::make_shared<const eng::Sprite>(std::move(part)));
  }
  return parts;
}

void MapTileAnimated::Init(const GameServer::MapTile& tile, std::shared_ptr<const eng::Sprite> still) {
  sprite = std::move(still);
  // Without this, a tile set up a second time could go on playing its former animation.
  _frames.clear();
  for (const auto& renderer : {_frameRenderer1, _frameRenderer2})
    renderer->sprite = nullptr;
  InitByProperty(tile);
}
void MapTileAnimated::InitByProperty(const GameServer::MapTile& tile) {
  const TileAnimationsFrames* animation =
      tileAnimationCollection ? tileAnimationCollection->GetAnimationsFrames(tile.Animation.value_or("")) : nullptr;
  const std::string rect = tile.Rect.value_or("");
  const auto numbers = eng::split(rect, '/');
  // `SetPosition` divides by the delay, so it must be above 0.
  if (!animation || animation->framesAnimation.empty() || animation->delay <= 0 || numbers.size() != 2)
    return;
  const auto k = eng::numberIn<int>(numbers[0]), n = eng::numberIn<int>(numbers[1]);
  // "6/16" means part 6 of 16, counted from 1: s is 4 and the index 5. An unusable second number
  // makes s 0, and then no k passes below.
  const int s = n && *n > 0 ? static_cast<int>(std::sqrt(static_cast<double>(*n))) : 0;
  if (!k || *k < 1 || *k > s * s)
    return;
  const auto* known = animation->GetSubFrames(*k - 1);
  _frames = known ? *known : animation->AddSubFrames(*k - 1, cut(*animation, *k - 1, s));
  _delay = animation->delay;
  SetPosition(0);
}
void MapTileAnimated::SetSortLayer(int layer) {
  RenderMapTile::SetSortLayer(layer);
  _frameRenderer1->sortingOrder = layer;
  // One layer higher, as the frame that fades in must cover the current one.
  _frameRenderer2->sortingOrder = layer + 1;
}

// The position must not be negative, as it becomes an unsigned index.
void MapTileAnimated::SetPosition(float position) {
  _position = position;
  if (_frames.empty())
    return;
  // Four frames with a delay of 0.5 at position 1.75 give index 3; the upper renderer wraps to
  // frame 0 with alpha 0.25 / 0.5 = 0.5. The limit catches a position at the very end.
  const std::size_t index = std::min(static_cast<std::size_t>(position / _delay), _frames.size() - 1);
  _frameRenderer1->sprite = _frames[index];
  _frameRenderer2->sprite = _frames[(index + 1) % _frames.size()];
  _frameRenderer2->colour = _frameRenderer2->colour.withAlpha(OldMode ? 0 : std::fmod(position, _delay) / _delay);
}
void MapTileAnimated::AddPosition(float step) {
  // The remainder starts the animation over, however large the step.
  if (!_frames.empty())
    SetPosition(std::fmod(_position + step, Duration()));
}
}  // namespace Quarnel::GameServer

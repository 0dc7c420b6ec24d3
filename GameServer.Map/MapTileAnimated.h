// A cell that shows a part of an animation over its still picture. Each frame blends into the next.
#pragma once
#include "Engine/Scene/SpriteRenderer.h"
#include "GameServer.Map/RenderMapTile.h"
#include "GameServer.Map/TileAnimationCollection.h"

namespace Quarnel::GameServer {
class MapTileAnimated : public RenderMapTile {
  DESCRIBED(MapTileAnimated)
 public:
  bool OldMode = false;  // without blending
  // Only the still picture shows when the tile's animation or part makes no sense.
  void Init(const GameServer::MapTile& tile, std::shared_ptr<const eng::Sprite> still = {});
  void SetSortLayer(int layer) override;
  void CustomUpdate(float seconds) override { AddPosition(seconds); }
  void SetPosition(float position);  // seconds since the beginning
  void AddPosition(float step);
  float Duration() const { return _delay * static_cast<float>(_frames.size()); }

 private:
  void InitByProperty(const GameServer::MapTile& tile);
  const TileAnimationCollection* tileAnimationCollection = nullptr;  // set by the template, as are the renderers
  eng::Ref<eng::SpriteRenderer> _frameRenderer1, _frameRenderer2;
  TileAnimationsFrames::Sprites _frames;
  float _position = 0, _delay = 0;
};
}  // namespace Quarnel::GameServer

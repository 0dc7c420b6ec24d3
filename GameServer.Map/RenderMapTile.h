// What shows one cell of a map. Most cells never move: MapTileStatic only says what is there, and its layer paints all
// of them into one picture. Those that move are sprites of their own.
#pragma once
#include "Engine/Reactive/Reactive.h"
#include "Engine/Scene/Component.h"
#include "GameServer.Map.Core/MapTile.h"

namespace Quarnel::GameServer {
class RenderMapTile : public eng::Component {
 public:
  static const eng::ClassInfo& info();
  eng::Event<eng::Ref<RenderMapTile>> onRelease;
  const eng::Template* viewTemplate = nullptr;  // that it was taken from, for its pool
  GameServer::MapTile MapTile;
  virtual void SetSortLayer(int) {}
  void Release();  // tells its owner, and then knows nobody any more
};
}  // namespace Quarnel::GameServer

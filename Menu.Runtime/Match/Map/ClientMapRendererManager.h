// Shows every tile map that this client sees. When none is left, the last one stays until the next has come: between
// two rooms, and after a lost line, one sees a field.
#pragma once
#include <vector>
#include "GameServer/Rooms/TileMapManager.h"
#include "Menu.Runtime/Match/Map/ClientMapRenderer.h"

namespace Quarnel::Menu {
class ClientMapRendererManager : public eng::Component {
  DESCRIBED(ClientMapRendererManager)
 public:
  bool ShowHiddenTiles() const { return _showHiddenTiles; }
  void SetShowHiddenTiles(bool show);
  bool AllPainted() const;

 protected:
  void created() override;

 private:
  using Map = eng::Ref<GameServer::NetworkTileMap>;
  void OnTileMapStartClient(const Map& map);
  void OnTileMapStopClient(const Map& map);
  static eng::Task<> BindInNextFrame(Map map, eng::Ref<ClientMapRenderer> renderer);
  // Set by the template:
  const eng::Template* rendererTemplate = nullptr;
  bool _showHiddenTiles = false;

  eng::Part<GenericViewPool> pool{this, "/"};
  eng::Part<eng::Camera> _camera{this, "/Camera"};
  std::vector<std::pair<Map, eng::Ref<ClientMapRenderer>>> _mapRenderers;
  eng::Ref<ClientMapRenderer> _left;  // by the last map, while there is none
};
}  // namespace Quarnel::Menu

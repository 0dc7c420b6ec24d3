// Shows one replicated tile map: a view for each cell that has a picture, until the cell is destroyed.
#pragma once
#include <set>
#include "Engine/Draw/Camera.h"
#include "GameServer.Map/RenderTilesMapLayer.h"
#include "GameServer.Map/TileSprites.h"
#include "GameServer/Rooms/NetworkTileMap.h"
#include "Menu.Runtime/Match/Effects/GenericViewPool.h"

namespace Quarnel::Menu {
class ClientMapRenderer : public eng::Component {
  DESCRIBED(ClientMapRenderer)
 public:
  void Init(GenericViewPool& viewPool, eng::Camera& camera, bool showHiddenTiles);  // first of all
  // Beside the frame loop, so that they are there when a map comes. `renderer` is the template of one.
  static void ReadPictures(const eng::Template& renderer);
  void BindTileMap(GameServer::NetworkTileMap& tileMap);  // of the last one, what is the same stays painted
  void UnBindTileMap();                                   // leaves the views as they are
  void SetShowHiddenTiles(bool show);
  void ReleaseLayer();
  bool IsPainted() const { return _isPainted; }  // all of it; a large one takes some frames
 protected:
  void lateUpdate() override;

 private:
  void CreateMap(const GameServer::MapInstance& map);
  void CreateRenderTilesIfNotExists();
  bool CreateTile(int index);
  void RemoveTile(int index);
  std::int32_t ShownId(int index) const;  // of a tile that looks right beside what has fallen
  void ShowEdgesAround(int index);
  struct Marks {  // what the match needs of those that are painted on the ground
    std::set<int> teams;
    GameServer::MatchModeType mode = GameServer::MatchModeType::Deathmatch;
    bool Include(const GameServer::MapTile& mark) const;
    bool operator==(const Marks&) const = default;
  };
  void ShowMarks(const Marks& marks);
  void OnRemovedIndexesChanged(const eng::SyncChange<std::int32_t>& change);

  // Set by the template:
  const eng::Template *mapTileStaticTemplate = nullptr, *mapTileAnimatedTemplate = nullptr;
  std::string tilesetTexture, groundTexture;

  eng::Ref<GenericViewPool> pool;
  eng::Ref<eng::Camera> _camera;
  eng::Ref<GameServer::RenderTilesMapLayer> _renderMapLayer;
  eng::Ref<GameServer::NetworkTileMap> _tileMap;
  std::shared_ptr<const GameServer::MapInstance> _map;  // whose tiles the layer has
  GameServer::TileSprites _tileSetIdSprites;
  bool _showHiddenTiles = false, _isPainted = false;
  eng::Subscriptions _whileBound;
};
}  // namespace Quarnel::Menu

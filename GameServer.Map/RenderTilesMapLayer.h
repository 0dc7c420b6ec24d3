// All tiles of a map that are shown. Their still pictures become two large ones, one below the tanks and one above.
#pragma once
#include "Engine/Scene/SpriteRenderer.h"
#include "GameServer.Map/MapPicture.h"
#include "GameServer.Map/RenderMapTile.h"

namespace Quarnel::GameServer {
class RenderTilesMapLayer : public eng::Component {
  DESCRIBED(RenderTilesMapLayer)
 public:
  static constexpr int kTanks = 5;  // the sorting order of tanks

  void Init(int width, int height, std::shared_ptr<const eng::Texture> ground);  // in cells; first of all
  void AddTile(int tileIndex, RenderMapTile& tile);                              // in the place of one that is there
  void RemoveTile(int tileIndex);
  RenderMapTile* TryGetTile(int tileIndex) const;
  void GetAllTilesNonAlloc(std::vector<RenderMapTile*>& tiles) const;  // appends
  void RemoveAllTiles();
  void SetTileActive(int tileIndex, bool yes);
  // Paints what has changed, and a new size over several frames: false until it is complete. `corner`: how far the
  // map's corner lies beside a whole pixel, in units of the world.
  bool Refresh(float pixelsPerCell, eng::Vec2 corner);

 protected:
  void update() override;

 private:
  struct Side {
    std::unique_ptr<MapPicture> picture;
    int order = 0;
    eng::Ref<eng::SceneObject> sprites{};  // one below it for each part of the picture
    std::shared_ptr<eng::Bitmap> shown{};
    std::vector<eng::Rect> parts{};
    eng::Vec2 corner{};  // where the sprites stand
  };
  void Show(int tileIndex);  // as its view says
  bool RefreshSide(Side& side, float pixelsPerCell, eng::Vec2 corner);
  static constexpr int kTurns = 6;
  std::vector<RenderMapTile*> _tiles;  // by cell
  int _width = 0;
  std::uint64_t _madeIn = 0;  // which frame
  std::vector<int> _moving;   // cells, which take turns
  int _turn = 0;
  float _sinceTurn[kTurns]{};  // seconds
  Side _below, _above;
};
}  // namespace Quarnel::GameServer

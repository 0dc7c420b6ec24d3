#include "GameServer.Map/RenderMapTile.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::GameServer {
const eng::ClassInfo& RenderMapTile::info() {
  static const eng::ClassInfo& type = []() -> const eng::ClassInfo& {
    eng::ClassInfo& c = eng::addClass("Quarnel.GameServer.Scripts.Map.RenderMapTile", &eng::Component::info());
    c.size = sizeof(RenderMapTile);
    return c;
  }();
  return type;
}
}  // namespace Quarnel::GameServer

// The marks that living tanks leave on the ground: one under each track where the tank stands, and those of the way
// behind it, which fade.
#pragma once
#include <map>
#include "GameServer/Tanks/NetworkTankMoving.h"
#include "Menu.Runtime/Match/Effects/GenericViewPool.h"
#include "Menu.Runtime/Match/Model/BattleDataModel.h"
#include "Menu.Runtime/Match/Tanks/TankTrackRender.h"
#include "Menu.Runtime/Match/Tanks/TrackSpriteRenderer.h"

namespace Quarnel::Menu {
class TrackRenderManager : public eng::Component {
  DESCRIBED(TrackRenderManager)
 public:
  struct TrackEntry {  // equal when both lie at the same hundredth of a cell and face the same way
    TrackEntry(eng::Vec2 position, GameServer::Direction direction);
    bool operator==(const TrackEntry& o) const { return PositionKey == o.PositionKey && Direction == o.Direction; }
    eng::Vec2 Position;
    GameServer::Direction Direction;
    GameServer::Point PositionKey;
  };
  // Appends the cells strictly between two points, for a tank that has moved further than to the next one. None, when
  // one of the two axes has moved by exactly one.
  static void GetGaps(eng::Vec2 last, eng::Vec2 now, std::vector<eng::Vec2>& gaps);

  void AddTank(GameServer::NetworkTank& tank);
  void RemoveTank(GameServer::NetworkTank& tank);

 protected:
  void becameActive() override;
  void becameInactive() override;

 private:
  using Mark = eng::Ref<TrackSpriteRenderer>;
  struct TankEntry {
    eng::Ref<GameServer::NetworkTank> Tank{};
    eng::Ref<TankTrackRender> TrackRender{};
    std::vector<std::pair<TrackEntry, Mark>> trackRenders{};  // the marks where it stands
    eng::Vec2 lastMapPoint{};
    eng::Subscriptions subscriptions{};
  };
  void UpdateTracks(TankEntry& entry, bool teleport);
  Mark AddTrack(const TrackEntry& track, eng::Vec2 size);
  static void RemoveTrack(const Mark& mark);     // it fades by itself
  const eng::Template* trackTemplate = nullptr;  // set by the template
  eng::Part<GenericViewPool> _pool{this, "/"};
  std::map<std::uint32_t, TankEntry> _cache;  // by the tanks' network ids
  eng::Dictionary<std::string, BattleDataModel::Tank> _living;
  eng::Subscriptions _onDisable;
  // Kept for their memory:
  std::vector<eng::Vec2> _gaps;
  std::vector<TrackEntry> _current;
};
}  // namespace Quarnel::Menu

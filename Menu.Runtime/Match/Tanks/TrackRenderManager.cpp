#include "Menu.Runtime/Match/Tanks/TrackRenderManager.h"
#include <cmath>
#include "Common/DictionaryViews.h"
#include "Engine/Scene/Describe.h"
#include "GameServer.Map.Core/MapUtils.h"

namespace Quarnel::Menu {
using namespace GameServer;

CLASS(TrackRenderManager, eng::Component) { c.field("trackTemplate", &Self::trackTemplate); }

TrackRenderManager::TrackEntry::TrackEntry(eng::Vec2 position, GameServer::Direction direction)
    : Position(position),
      Direction(direction),
      PositionKey{static_cast<std::int32_t>(std::nearbyint(position.x * 100)),
                  static_cast<std::int32_t>(std::nearbyint(position.y * 100))} {}

// ---- tanks
void TrackRenderManager::becameActive() {
  Common::WithReactiveFilter(
      _onDisable, eng::the<BattleDataModel>().Players,
      [](const BattleDataModel::Tank& tank) { return tank && !tank->TankStatus().onIsDead(); }, _living);
  _living.each(
      _onDisable, [this](const std::string&, const BattleDataModel::Tank& tank) { AddTank(*tank); },
      [this](const std::string&, const BattleDataModel::Tank& tank) { RemoveTank(*tank); });
}
void TrackRenderManager::becameInactive() {
  _onDisable.clear();
  _living.clear();
}

void TrackRenderManager::AddTank(NetworkTank& tank) {
  RemoveTank(tank);
  const auto trackRenders = tank.object().allBelow<TankTrackRender>();  // hidden too: it may only be coming back
  if (trackRenders.empty())
    return;
  TankEntry& entry = _cache[tank.netId()];
  entry.Tank = &tank;
  entry.TrackRender = trackRenders[0];
  NetworkTankMoving& moving = tank.TankMoving();
  entry.subscriptions.on(moving.onPointChanged, [this, &entry](const NetworkTankMoving::PointChange& change) {
    UpdateTracks(entry, change.teleport);
  });
  entry.subscriptions.on(moving.onViewDirectionChanged, [this, &entry](Direction) { UpdateTracks(entry, true); });
  UpdateTracks(entry, true);
}
void TrackRenderManager::RemoveTank(NetworkTank& tank) {
  const auto found = std::ranges::find(_cache, eng::Ref(&tank), [](const auto& entry) { return entry.second.Tank; });
  if (found == _cache.end())
    return;
  for (const auto& [track, mark] : found->second.trackRenders)
    RemoveTrack(mark);
  _cache.erase(found);
}

// ---- marks
void TrackRenderManager::GetGaps(eng::Vec2 last, eng::Vec2 now, std::vector<eng::Vec2>& gaps) {
  const auto dir = [](float value) { return value > 0 ? 1 : value < 0 ? -1 : 0; };
  const eng::Vec2 way = now - last;
  constexpr float kMostCells = 64;  // whoever gets further at once has not driven
  if (const float most = std::max(std::abs(way.x), std::abs(way.y)); most <= 1 || most > kMostCells)
    return;
  const int stepX = dir(way.x), stepY = dir(way.y);
  const int countX = stepX ? static_cast<int>(std::abs(way.x)) - 1 : 1;
  const int countY = stepY ? static_cast<int>(std::abs(way.y)) - 1 : 1;
  for (int i = 0; i < countX; ++i)
    for (int j = 0; j < countY; ++j)
      gaps.push_back(last + eng::Vec2{static_cast<float>(stepX * (i + 1)), static_cast<float>(stepY * (j + 1))});
}
void TrackRenderManager::UpdateTracks(TankEntry& entry, bool teleport) {
  const NetworkTankMoving& moving = entry.Tank->TankMoving();
  const Direction direction = moving.ViewDirection();
  const eng::Vec2 point = moving.Point();
  _gaps.clear();
  if (!teleport)
    GetGaps(entry.lastMapPoint, point, _gaps);
  entry.lastMapPoint = point;

  // The tank itself may turn only after this.
  const auto add = [&](const eng::Ref<eng::SceneObject>& anchor, eng::Vec2 at) {
    const eng::Vec2 offset = entry.Tank->object().toLocal(anchor->worldPosition());
    const TrackEntry track(at + turned(offset, MapUtils::ToAngle(direction)), direction);
    if (std::ranges::find(_current, track) == _current.end())
      _current.push_back(track);
  };
  _current.clear();
  for (const auto& anchor : entry.TrackRender->tracks)
    for (const eng::Vec2 gap : _gaps)
      add(anchor, gap);
  const std::size_t passed = _current.size();
  if (point != eng::Vec2())  // there a new tank waits for its place
    for (const auto& anchor : entry.TrackRender->tracks)
      add(anchor, point);

  auto& shown = entry.trackRenders;
  std::erase_if(shown, [&](const auto& mark) {
    const bool leaves = std::ranges::find(_current, mark.first) == _current.end();
    if (leaves)
      RemoveTrack(mark.second);
    return leaves;
  });
  for (std::size_t i = 0; i < _current.size(); ++i) {
    const auto found = std::ranges::find(shown, _current[i], &std::pair<TrackEntry, Mark>::first);
    const Mark mark = found == shown.end() ? AddTrack(_current[i], entry.TrackRender->trackSize) : found->second;
    if (i < passed) {
      RemoveTrack(mark);
      if (found != shown.end())
        shown.erase(found);
    } else if (found == shown.end()) {
      shown.emplace_back(_current[i], mark);
    }
  }
}
TrackRenderManager::Mark TrackRenderManager::AddTrack(const TrackEntry& track, eng::Vec2 size) {
  auto& mark = *_pool->Get<TrackSpriteRenderer>(*trackTemplate);
  mark.onRelease = [release = _pool->Releasing(mark.object())](TrackSpriteRenderer&) { release(); };
  mark.object().setWorldPosition(track.Position);
  mark.object().scale = size;
  mark.SetRotation(track.Direction);
  mark.Show();
  return &mark;
}
void TrackRenderManager::RemoveTrack(const Mark& mark) {
  if (mark)
    mark->Hide();
}
}  // namespace Quarnel::Menu

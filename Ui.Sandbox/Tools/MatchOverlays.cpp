#include "Ui.Sandbox/Tools/MatchOverlays.h"
#include <cmath>
#include "Common/SceneObjectExtensions.h"
#include "Engine/Net/NetClient.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Window/Input.h"
#include "GameServer.Map/RenderTilesMapLayer.h"
#include "GameServer/Rooms/NetworkTileMap.h"

namespace Quarnel::Menu {
CLASS(ShowInfoDebug, eng::Component) { c.field("cameraMain", &Self::cameraMain); }
CLASS(ShowPing, eng::Component) {}
CLASS(ShowHideDebug, eng::Component) {
  c.field("debugRoot", &Self::debugRoot).field("isShowDefault", &Self::isShowDefault);
  c.operation<&Self::OnPressButton>("OnPressButton");
}
CLASS(SurvivalPeriodTimingsDebug, eng::Component) {
  c.field("_timingsScriptable", &Self::_timingsScriptable).operation<&Self::TellHits>("TellHits");
}
CLASS(CustomLoggerManager, eng::Component) {}
CLASS(DebugRestartScene, eng::Component) { c.operation<&Self::OnRestartScene>("OnRestartScene"); }

static std::string fieldsOf(const GameServer::MapTile& tile) {
  std::string all;
  const auto line = [&all](const char* name, const auto& value) {
    using V = std::decay_t<decltype(value)>;
    std::string text;
    if constexpr (std::is_same_v<V, bool>)
      text = value ? "True" : "False";
    else if constexpr (std::is_same_v<V, std::optional<bool>>)
      text = !value ? "" : *value ? "True" : "False";
    else if constexpr (std::is_same_v<V, std::optional<std::string>>)
      text = value.value_or("");
    else
      text = fmt::format("{}", value);
    all += fmt::format("{} == {}\n", name, text);
  };
  line("Id", tile.Id);
  line("DownSpeed", tile.DownSpeed);
  line("Hide", tile.Hide);
  line("Respawn", tile.Respawn);
  line("Pivot", tile.Pivot);
  line("TeamBase", tile.TeamBase);
  line("FlagBase", tile.FlagBase);
  line("FlagSpawn", tile.FlagSpawn);
  line("Team", tile.Team);
  line("Destructible", static_cast<int>(tile.Destructible));
  line("CanBulletMove", tile.CanBulletMove);
  line("CanMove", tile.CanMove);
  line("Animation", tile.Animation);
  line("Distraction", tile.Distraction);
  line("Rect", tile.Rect);
  line("SortLayer", tile.SortLayer);
  line("OffsetX", tile.OffsetX);
  line("OffsetY", tile.OffsetY);
  return all;
}
static std::shared_ptr<const eng::Sprite> pictureAt(int tileIndex) {
  const auto* shown = eng::Engine::current().first<GameServer::RenderTilesMapLayer>();
  const auto* tile = shown ? shown->TryGetTile(tileIndex) : nullptr;
  return tile ? tile->sprite : nullptr;
}
void ShowInfoDebug::update() {
  auto* camera = cameraMain ? cameraMain.get() : eng::Engine::current().first<eng::Camera>();
  const auto* tileMap = eng::Engine::current().first<GameServer::NetworkTileMap>();
  if (!camera || !tileMap)
    return;
  const eng::Vec3 at = camera->toWorld(eng::the<eng::Input>().pointer());
  const GameServer::Point cell = tileMap->ConvertWorldPositionToMapPoint(at);
  const auto* tile = tileMap->GetTileByPoint(cell);
  label->text = fmt::format("{}_{}\n{}", at.x, at.y, tile ? fieldsOf(*tile) : "out\n");
  imagePreview->sprite = tile ? pictureAt(tileMap->Layer()->PointToIndex(cell.x, cell.y)) : nullptr;
  Common::Show(imagePreview, tile != nullptr);
}
void ShowPing::update() {
  label->text = fmt::format("RTT: {}ms", std::nearbyint(eng::the<eng::NetClient>().roundTrip() * 1000));
}

void ShowHideDebug::created() { debugRoot->setActive(isShowDefault); }
void ShowHideDebug::OnPressButton() {
  isShowDefault = !isShowDefault;
  debugRoot->setActive(isShowDefault);
}

void SurvivalPeriodTimingsDebug::update() {
  currentTime += static_cast<float>(eng::Context::current().clock.frameTime);
  for (const auto& range : _timingsScriptable->survivalTimings)
    if (range.startStopHit.IsInRange(currentTime) &&
        currentTime - lastDamageTime > static_cast<float>(range.everySeconds)) {
      lastDamageTime = currentTime;
      eng::logInfo("Hit {}-{}", range.countDamage, currentTime);
    }
}
void DebugRestartScene::OnRestartScene() {
  auto& engine = eng::Engine::current();
  engine.changeScene("scenes/" + engine.sceneName() + ".xml").forget();
}
}  // namespace Quarnel::Menu

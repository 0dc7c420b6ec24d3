// A mark for every flag, which goes where its holder goes.
#pragma once
#include "Engine/Draw/Camera.h"
#include "Menu.Runtime/Match/Effects/GenericViewPool.h"
#include "Menu.Runtime/Match/Model/GameTeamViewSettings.h"
#include "Menu.Runtime/Match/Modes/FlagOnMapView.h"

namespace Quarnel::Menu {
class ClientFlagManager : public eng::Component {
  DESCRIBED(ClientFlagManager)
 protected:
  void created() override;
  void lateUpdate() override;

 private:
  void CreateView(GameServer::NetworkFlagObject& flag, eng::Subscriptions& whileStarted);
  void DeleteView(FlagOnMapView& view);
  void Place(FlagOnMapView& view) const;
  // These are set by the scene.
  eng::Ref<GenericViewPool> _pool;
  eng::Ref<eng::SceneObject> _parent;
  eng::Ref<eng::Camera> _camera;
  const eng::Template* _flagViewTemplate = nullptr;
  const GameTeamViewSettings* _teamViewSettings = nullptr;
  std::shared_ptr<const eng::Sprite> _notCapturedFlagSprite;
  eng::Vec2 _flagPivot{0, 16};  // over a tank that carries it, in units of the interface, as the next one
  float _waveDistance = 1;      // up and down while it is carried
  std::vector<eng::Ref<FlagOnMapView>> _views;
};
}  // namespace Quarnel::Menu

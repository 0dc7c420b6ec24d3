// A mark for every flag, which goes where its holder goes.
#include <cmath>
#include "Engine/Draw/Camera.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Modes/NetworkFlagCapturedBaseRoomObject.h"
#include "GameServer/Tanks/NetworkTank.h"
#include "Menu.Runtime/Match/Effects/GenericViewPool.h"
#include "Menu.Runtime/Match/Map/OnScreen.h"
#include "Menu.Runtime/Match/Model/GameTeamViewSettings.h"
#include "Menu.Runtime/Match/Model/StartedObjects.h"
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
  // Set by the template:
  const eng::Template* _flagViewTemplate = nullptr;
  std::shared_ptr<const eng::Sprite> _notCapturedFlagSprite;
  eng::Vec2 _flagPivot{0, 16};  // over a tank that carries it, in units of the interface, as the next one
  float _waveDistance = 1;      // up and down while it is carried

  eng::Part<GenericViewPool> _pool{this, "/"};
  eng::Part<eng::SceneObject> _parent{this, "/Marks/flags"};
  eng::Part<eng::Camera> _camera{this, "/Camera"};
  eng::Asset<GameTeamViewSettings> _teamViewSettings{this, "match/TeamViews.xml"};
  std::vector<eng::Ref<FlagOnMapView>> _views;
};

using GameServer::NetworkFlagObject;

CLASS(ClientFlagManager, eng::Component) {
  c.field("_flagViewTemplate", &Self::_flagViewTemplate);
  c.field("_notCapturedFlagSprite", &Self::_notCapturedFlagSprite).field("_flagPivot", &Self::_flagPivot);
  c.field("_waveDistance", &Self::_waveDistance);
}
void ClientFlagManager::created() {
  WhileStarted<NetworkFlagObject>(whileAlive(), [this](NetworkFlagObject& flag, eng::Subscriptions& whileStarted) {
    CreateView(flag, whileStarted);
  });
}

void ClientFlagManager::CreateView(NetworkFlagObject& flag, eng::Subscriptions& whileStarted) {
  auto& view = *_pool->Get<FlagOnMapView>(*_flagViewTemplate);
  view.flag = &flag;
  view.object().setParent(*_parent);
  Place(view);
  _views.push_back(&view);
  whileStarted.atEnd([this, ref = _views.back()] {
    if (ref)
      DeleteView(*ref);
  });
  if (flag.room())
    flag.object().setParent(flag.room()->object(), eng::Keep::World);

  view.onClear.on(flag.onSpawn, [&view](const auto&) { view.SpawnAnimate(); });
  view.onClear.on(flag.onTeamIdChanged, [this, &view](int team) {
    view.SetSprite(team ? _teamViewSettings->GetTeamFlag(team) : _notCapturedFlagSprite);
  });
}
void ClientFlagManager::DeleteView(FlagOnMapView& view) {
  std::erase(_views, eng::Ref<FlagOnMapView>(&view));
  view.Clear();
  _pool->Release(view.object());
}

void ClientFlagManager::lateUpdate() {
  for (const auto& view : _views)
    if (view)
      Place(*view);
}
void ClientFlagManager::Place(FlagOnMapView& view) const {
  GameServer::NetworkBehaviourExt* holder = view.flag ? view.flag->parent() : nullptr;
  eng::Layout& mark = eng::Layout::of(view.object());
  eng::Vec2 offset;
  if (dynamic_cast<GameServer::NetworkTank*>(holder)) {
    const auto time = static_cast<float>(eng::Context::current().clock.time);
    offset = _flagPivot + eng::Vec2{0, _waveDistance * std::abs(std::sin(time))};
  } else if (!dynamic_cast<GameServer::NetworkFlagCapturedBaseRoomObject*>(holder)) {
    holder = nullptr;
  }
  if (!holder || !PlaceOnScreen(mark, *_camera, holder->object().worldPosition(), offset))
    mark.setLocalPosition(mark.parent()->fromScreen({}).value_or(eng::Vec2()));  // in a corner, below the display
}
}  // namespace Quarnel::Menu

#pragma once
#include "Engine/Draw/Camera.h"
#include "Menu.Runtime/Match/Effects/GenericViewPool.h"
#include "Menu.Runtime/Match/Modes/CapturedFlagOnMapView.h"

namespace Quarnel::Menu {
class ClientCaptureFlagManager : public eng::Component {  // a ring over every capture zone
  DESCRIBED(ClientCaptureFlagManager)
 protected:
  void created() override;

 private:
  void CreateView(GameServer::NetworkFlagCapturedBaseRoomObject& zone, eng::Subscriptions& whileStarted);
  // These are set by the scene.
  eng::Ref<GenericViewPool> _pool;
  eng::Ref<eng::SceneObject> _parent;
  eng::Ref<eng::Camera> _camera;
  const eng::Template* _capturedFlagViewTemplate = nullptr;
};
}  // namespace Quarnel::Menu

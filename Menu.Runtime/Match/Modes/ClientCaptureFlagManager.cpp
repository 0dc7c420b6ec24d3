#include "Engine/Draw/Camera.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Match/Effects/GenericViewPool.h"
#include "Menu.Runtime/Match/Map/OnScreen.h"
#include "Menu.Runtime/Match/Model/StartedObjects.h"
#include "Menu.Runtime/Match/Modes/CapturedFlagOnMapView.h"

namespace Quarnel::Menu {
class ClientCaptureFlagManager : public eng::Component {  // a ring over every capture zone
  DESCRIBED(ClientCaptureFlagManager)
 protected:
  void created() override;
  void lateUpdate() override;

 private:
  void CreateView(GameServer::NetworkFlagCapturedBaseRoomObject& zone, eng::Subscriptions& whileStarted);
  const eng::Template* _capturedFlagViewTemplate = nullptr;  // set by the template
  eng::Part<GenericViewPool> _pool{this, "/"};
  eng::Part<eng::SceneObject> _parent{this, "/Marks/captures"};
  eng::Part<eng::Camera> _camera{this, "/Camera"};
  std::vector<eng::Ref<CapturedFlagOnMapView>> _views;
};

using Zone = GameServer::NetworkFlagCapturedBaseRoomObject;

CLASS(ClientCaptureFlagManager, eng::Component) {
  c.field("_capturedFlagViewTemplate", &Self::_capturedFlagViewTemplate);
}
void ClientCaptureFlagManager::created() {
  WhileStarted<Zone>(whileAlive(),
                     [this](Zone& zone, eng::Subscriptions& whileStarted) { CreateView(zone, whileStarted); });
}
void ClientCaptureFlagManager::CreateView(Zone& zone, eng::Subscriptions& whileStarted) {
  auto& view = *_pool->Get<CapturedFlagOnMapView>(*_capturedFlagViewTemplate);
  view.object().setParent(*_parent);
  view.Bind(zone);
  _views.push_back(&view);
  whileStarted.atEnd([this, ref = _views.back()] {
    std::erase(_views, ref);
    if (!ref)
      return;
    ref->UnBind();
    _pool->Release(ref->object());
  });
}
void ClientCaptureFlagManager::lateUpdate() {  // zones stay, but the camera looks at the field later than they come
  const float scale = _camera->pixelsPerUnit / kUsualPixelsPerUnit;
  for (const auto& view : _views)
    if (view && view->Zone()) {
      eng::Layout& ring = eng::Layout::of(view->object());
      ring.scale = {scale, scale};
      PlaceOnScreen(ring, *_camera, view->Zone()->object().worldPosition());
    }
}
}  // namespace Quarnel::Menu

#include "Menu.Runtime/Match/Modes/CapturedFlagOnMapView.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(CapturedFlagOnMapView, eng::Component) {}
void CapturedFlagOnMapView::Bind(GameServer::NetworkFlagCapturedBaseRoomObject& zone) {
  UnBind();
  _flagCapturedBaseRoom = &zone;
  onUnBind.on(zone.onCaptureTeamChanged,
              [this](int team) { _progressImage->setTint(teamViewSettings->GetTeamColor(team)); });
  onUnBind.on(zone.onCaptureProgressCurrentChanged, [this, &zone](int progress) {
    const int most = zone.captureProgressMax();
    _progressImage->amount = most ? static_cast<float>(progress) / static_cast<float>(most) : 1;
  });
}
void CapturedFlagOnMapView::UnBind() {
  onUnBind.clear();
  _flagCapturedBaseRoom = nullptr;
}
}  // namespace Quarnel::Menu

#include "Menu.Runtime/Match/Hud/NetworkPingView.h"
#include "Engine/Net/NetClient.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(NetworkPingView, eng::Component) {}
void NetworkPingView::update() {
  const int now = static_cast<int>(eng::the<eng::NetClient>().roundTrip() * 1000);
  if (std::exchange(_rtt, now) != now)
    _value->text = std::to_string(now / 2);
}
}  // namespace Quarnel::Menu

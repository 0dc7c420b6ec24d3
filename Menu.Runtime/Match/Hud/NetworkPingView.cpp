#include "Engine/Net/NetClient.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Label.h"

namespace Quarnel::Menu {
class NetworkPingView : public eng::Component {  // the way to the server, in milliseconds
  DESCRIBED(NetworkPingView)
 protected:
  void update() override;

 private:
  eng::Part<eng::Label> _value{this, "ping"};
  int _rtt = -1;
};

CLASS(NetworkPingView, eng::Component) {}
void NetworkPingView::update() {
  const int now = static_cast<int>(eng::the<eng::NetClient>().roundTrip() * 1000);
  if (std::exchange(_rtt, now) != now)
    _value->text = std::to_string(now / 2);
}
}  // namespace Quarnel::Menu

#pragma once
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
}  // namespace Quarnel::Menu

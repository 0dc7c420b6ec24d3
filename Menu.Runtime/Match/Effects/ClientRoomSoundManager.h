#pragma once
#include "Engine/Scene/Component.h"

namespace Quarnel::Menu {
class ClientRoomSoundManager : public eng::Component {  // plays what the match server lets everybody hear
  DESCRIBED(ClientRoomSoundManager)
 protected:
  void created() override;
};
}  // namespace Quarnel::Menu

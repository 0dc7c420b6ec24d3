#pragma once
#include "Engine/Scene/Component.h"

namespace Quarnel::Menu {
class FlagSoundManager : public eng::Component {  // tells by ear what happens to the flags
  DESCRIBED(FlagSoundManager)
 protected:
  void created() override;
};
}  // namespace Quarnel::Menu

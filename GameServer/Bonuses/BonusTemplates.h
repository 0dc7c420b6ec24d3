#pragma once
#include "Engine/Scene/Component.h"

namespace Quarnel::GameServer {
struct BonusTemplates {  // all bonuses that rooms may spawn
  DESCRIBED(BonusTemplates)
  std::vector<const eng::Template*> templates;
};

// For settings of when bonuses come.
struct Range {
  float min = 0, max = 0;
};
struct TimeLaunch {
  float Time = 0;
  bool IsLaunched = false;
};
}  // namespace Quarnel::GameServer

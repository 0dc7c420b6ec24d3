#pragma once
#include "Engine/Scene/Component.h"

namespace Quarnel::GameServer {
struct BonusTemplates {  // all bonuses that rooms may spawn
  DESCRIBED(BonusTemplates)
  std::vector<const eng::Template*> templates;
};
}  // namespace Quarnel::GameServer

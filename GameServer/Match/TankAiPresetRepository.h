#pragma once
#include "Engine/Scene/ClassInfo.h"
#include "Engine/Scene/FieldText.h"
#include "GameServer.Records/PlayerData.h"

namespace Quarnel::GameServer {
struct TankAiPreset {  // settings for bots under a name
  std::string name;
  TankAIConfig data;
};
class TankAiPresetRepository {  // an asset
  DESCRIBED(TankAiPresetRepository)
 public:
  std::vector<TankAiPreset> presets;
  static std::optional<TankAIConfig> Random(const TankAiPresetRepository* from);  // none when there is none
};
}  // namespace Quarnel::GameServer

// "guard stays chases 8": its name, in which it differs from the usual settings, and for how many seconds it keeps a
// target.
template <>
struct eng::TextOf<Quarnel::GameServer::TankAiPreset> {
  static bool read(const Reading&, std::string_view text, Quarnel::GameServer::TankAiPreset& value);
  static std::string expected(const Reading&) { return "a name, and any of: stays holds-fire chases looks-ahead 15"; }
};

#pragma once
#include "GameServer.Ai.Core/AITask.h"

namespace Quarnel::GameServer::TankAIPresets {
AITaskPtr Default();  // how all bots play
}  // namespace Quarnel::GameServer::TankAIPresets

// How a movement is spread over its time.
#pragma once
#include "Engine/Base/Geometry.h"

namespace eng {
enum class Ease { SlowDown, SpeedUp, Soft, Linear, HardStop, HardStart, Overshoot, Elastic, Bounce };
constexpr const char* names(Ease) {
  return "slow-down speed-up soft linear hard-stop hard-start overshoot elastic bounce";
}
float eased(Ease ease, float t);  // from 0 at 0 to 1 at 1, exactly

// A push that swings out: `vibrations` half swings that fade until 1. With an elasticity of 0 it only swings to one
// side.
float punched(float t, int vibrations, float elasticity);
}  // namespace eng

#include "Api/Records/Tank.h"
#include <algorithm>
#include "Api/Records/RecordRules.h"

namespace Quarnel::Api {
Optional<eng::Ticks> TankDto::FuelResetDelayActual() const {
  if (!FuelResetDelaySeconds)
    return std::nullopt;
  constexpr std::int64_t century = 100LL * 366 * 24 * 3600;  // whatever the backend sends must not overflow
  const std::chrono::seconds delay(std::clamp(*FuelResetDelaySeconds, -century, century));
  return FuelResetDelayCountFrom + delay - eng::now();
}

RECORD_RULES(TankDto)
RECORD_RULES(PageDtoTankDto)
}  // namespace Quarnel::Api

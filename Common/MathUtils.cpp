/*
 * Draws a number below the sum and walks the weights until it is used up.
 */
#include "Common/MathUtils.h"
#include "Engine/Base/Context.h"

namespace Quarnel::Common {
int MathUtils::GetRandomIndexByWeight(std::span<const std::int32_t> weights) {
  std::int32_t total = 0;
  for (const std::int32_t weight : weights)
    total += std::max(0, weight);
  if (total == 0)
    return -1;
  std::int32_t rest = eng::Context::current().random.below(total);
  int index = -1;
  // For {2, 0, 3} a draw of 2 goes 0, 0, -3: index 2.
  while (rest >= 0)
    rest -= std::max(0, weights[static_cast<std::size_t>(++index)]);
  return index;
}
}  // namespace Quarnel::Common

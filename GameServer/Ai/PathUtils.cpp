#include "GameServer/Ai/PathUtils.h"
#include "Common/MathUtils.h"

namespace Quarnel::GameServer::PathUtils {
void NormalizePath(std::vector<Point>& path) {
  const auto step = [&](std::size_t i) { return Common::MathUtils::Sign(path[i + 1] - path[i]); };
  std::size_t kept = 1;  // overtaken by i: what it replaces is no longer needed
  for (std::size_t i = 1; i + 1 < path.size(); ++i)
    if (const Point corner = path[i]; !(step(i) == Common::MathUtils::Sign(corner - path[kept - 1])))
      path[kept++] = corner;
  if (kept < path.size()) {
    path[kept++] = path.back();
    path.resize(kept);
  }
}
}  // namespace Quarnel::GameServer::PathUtils

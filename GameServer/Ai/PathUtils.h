#pragma once
#include <vector>
#include "GameServer.Map.Core/Point.h"

namespace Quarnel::GameServer::PathUtils {
void NormalizePath(std::vector<Point>& path);  // keeps the first point, the corners and the last one
}  // namespace Quarnel::GameServer::PathUtils

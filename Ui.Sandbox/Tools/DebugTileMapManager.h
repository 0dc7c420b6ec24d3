#pragma once
#include "Ui.Sandbox/Tools/DebugTool.h"

namespace Quarnel::Menu {
class DebugTileMapManager : public DebugTool {  // brings destroyed tiles back, in every room
  DESCRIBED(DebugTileMapManager)
 public:
  void RestoreAll();
  void RestoreRandomPoint();
};
}  // namespace Quarnel::Menu

// Its object is only there in a wide window: for what a narrow bar can do without.
#pragma once
#include "Engine/Scene/Component.h"

namespace eng {
class WideOnly : public Component {
  DESCRIBED(WideOnly)
 private:
  void created() override;
  void show();
};
}  // namespace eng

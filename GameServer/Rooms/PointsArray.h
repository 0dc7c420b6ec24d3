#pragma once
#include "Engine/Scene/SceneObject.h"

namespace Quarnel::GameServer {
class PointsArray : public eng::Component {  // places of a scene, in an order
  DESCRIBED(PointsArray)
 public:
  const std::vector<eng::Ref<eng::SceneObject>>& Points() const { return points; }

 private:
  std::vector<eng::Ref<eng::SceneObject>> points;  // set by the scene
};
}  // namespace Quarnel::GameServer

#include "Engine/Scene/Describe.h"
#include "Engine/Scene/SceneObject.h"

namespace Quarnel::GameServer {
class PointsArray : public eng::Component {  // places of a scene, in an order
  DESCRIBED(PointsArray)
 public:
  const std::vector<eng::Ref<eng::SceneObject>>& Points() const { return points; }

 private:
  std::vector<eng::Ref<eng::SceneObject>> points;  // set by the scene
};

CLASS(PointsArray, eng::Component) { c.field("points", &Self::points); }
}  // namespace Quarnel::GameServer

#pragma once
#include "Engine/Draw/Camera.h"
#include "Engine/Ui/Image.h"
#include "Menu.Runtime/Match/Model/BattleDataModel.h"

namespace Quarnel::Menu {
class GameMyPlayerManager : public eng::Component {  // the ring around one's own tank, while it lives
  DESCRIBED(GameMyPlayerManager)
 protected:
  void display() override;
  void lateUpdate() override;

 private:
  eng::Ref<eng::Camera> _camera;  // these two: set by the scene
  eng::Ref<eng::SceneObject> _marker;
  BattleDataModel::Tank _tank;
};
}  // namespace Quarnel::Menu

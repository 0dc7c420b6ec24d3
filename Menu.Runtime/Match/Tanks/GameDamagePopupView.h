#pragma once
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/Group.h"
#include "Engine/Ui/Label.h"
#include "GameServer/Tanks/NetworkTank.h"

namespace Quarnel::Menu {
class GameDamagePopupView : public eng::Component {  // a number that rises and fades
  DESCRIBED(GameDamagePopupView)
 public:
  static std::string TextOf(int damage);  // of thousandths: one digit after the point, and none that says nothing
  void SetValue(int damage, bool crit);
  void Play(std::function<void()> onComplete);  // from where it stands
  void End() { _tween->complete(); }
  void Clear();

  eng::Ref<GameServer::NetworkTank> of;  // whose damage it tells, and where it began beside it
  eng::Vec2 offset;

 private:
  std::vector<eng::Ref<eng::Label>> _text;  // all say the same; set by the template
  eng::Part<eng::SceneObject> _crit{this, "crit"};
  eng::TweenSlot _tween;
};
}  // namespace Quarnel::Menu

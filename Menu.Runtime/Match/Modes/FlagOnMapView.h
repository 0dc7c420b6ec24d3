#pragma once
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/Image.h"
#include "GameServer/Tanks/NetworkFlagObject.h"

namespace Quarnel::Menu {
class FlagOnMapView : public eng::Component {  // the mark of one flag
  DESCRIBED(FlagOnMapView)
 public:
  eng::Ref<GameServer::NetworkFlagObject> flag;
  eng::Subscriptions onClear;
  void SetSprite(const std::shared_ptr<const eng::Sprite>& sprite) { _image->sprite = sprite; }
  void Clear();
  void SpawnAnimate();

 private:
  eng::Part<eng::Image> _image{this, "."};
  eng::TweenSlot _tween;
};
}  // namespace Quarnel::Menu

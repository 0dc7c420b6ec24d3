#pragma once
#include "Engine/Reactive/Shared.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/Widgets/RemotePicture.h"

namespace Quarnel::Menu {
// A tank's picture, name and tags, for windows about one tank: <object use="menu/economy/tank-short-info.xml"/>.
class TankShortInfoView : public eng::Component {
  DESCRIBED(TankShortInfoView)
 public:
  void Setup(const eng::Shared<Api::TankDto>& tank);  // none: everything stays as it is

 private:
  eng::Part<RemotePicture> _avatarImage{this, "tank"};
  eng::Part<eng::Label> _nameText{this, "name"}, _tagsText{this, "tags"};
};
}  // namespace Quarnel::Menu

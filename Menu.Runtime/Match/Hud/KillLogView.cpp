#include "Menu.Runtime/Match/Hud/KillLogView.h"
#include "Common/Bind.h"
#include "Common/Resource/ResourceManager.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(KillLogView, eng::Component) {}

eng::Task<Common::Sprite> KillLogView::Target::GetImageAsync() const {
  if (picture.empty())
    return Common::ResourceManager::Instance().LoadSpriteAsync(imageUrl);
  eng::Completion<Common::Sprite> known;
  known.set(std::make_shared<const eng::Sprite>(eng::Sprite{.picture = picture}));
  return known.task();
}
void KillLogView::Setup(const Target& killer, const Target& victim, const std::string& weapon) {
  _killerName->text = killer.Name;
  _victimName->text = victim.Name;
  _weaponImage->object().setActive(!weapon.empty());
  _weaponImage->picture = weapon;
  Show(*_killerImage, killer, _killerLoads);
  Show(*_victimImage, victim, _victimLoads);
}
void KillLogView::Show(eng::Image& image, const Target& target, eng::Latest& loads) {
  auto sprite = target.GetImageAsync();
  if (sprite.running())
    image.setEnabled(false);  // else the picture before would stand over this name
  loads = Common::BindToImage(std::move(sprite), eng::Ref(&image), {}, true);
}
}  // namespace Quarnel::Menu

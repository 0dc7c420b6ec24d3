#include "Menu.Runtime/Match/Hud/KillLogView.h"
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
  _setup = untilDestroyed(ShowImages(killer.GetImageAsync(), victim.GetImageAsync()));
}
eng::Task<> KillLogView::ShowImages(eng::Task<Common::Sprite> killer, eng::Task<Common::Sprite> victim) {
  const Common::Sprite killerImage = co_await std::move(killer), victimImage = co_await std::move(victim);
  const auto show = [](eng::Image& image, const Common::Sprite& sprite) {
    image.object().setActive(sprite != nullptr);
    image.sprite = sprite;
  };
  show(*_killerImage, killerImage);
  show(*_victimImage, victimImage);
}
}  // namespace Quarnel::Menu

#include "Menu.Runtime/Match/Tanks/BulletRender.h"
#include <algorithm>
#include "Engine/Base/Text.h"
#include "Engine/Scene/Describe.h"

using Quarnel::Menu::BulletByBuster;
bool eng::TextOf<BulletByBuster>::read(const Reading& reading, std::string_view text, BulletByBuster& value) {
  const auto words = split(text, ' ');
  return (words.size() == 2 || words.size() == 3) &&
         TextOf<Quarnel::GameServer::GameBulletType>::read(reading, words[0], value.Buster) &&
         TextOf<std::shared_ptr<const Sprite>>::read(reading, words[1], value.BulletImage) &&
         (words.size() == 2 || TextOf<float>::read(reading, words[2], value.Transparency));
}

namespace Quarnel::Menu {
CLASS(BulletRender, eng::Component) { c.field("bulletByBusters", &Self::bulletByBusters); }
void BulletRender::SetBuster(GameServer::GameBulletType booster) {
  if (bulletByBusters.empty())
    return;
  const auto found = std::ranges::find(bulletByBusters, booster, &BulletByBuster::Buster);
  const BulletByBuster& entry = found == bulletByBusters.end() ? bulletByBusters.front() : *found;
  bulletImage->sprite = entry.BulletImage;
  bulletImage->colour = eng::Colour().withAlpha(entry.Transparency);
}
}  // namespace Quarnel::Menu

#include "Menu.Runtime/Shared/Widgets/RemotePicture.h"
#include "Common/Resource/ResourceManager.h"
#include "Common/Resource/UntilLoaded.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Workers.h"
#include "Menu.Runtime/Shared/Widgets/Portrait.h"
#include "Menu.Runtime/Shared/Widgets/SpriteSwapView.h"

namespace Quarnel::Menu {
CLASS(RemotePicture, eng::Component) { c.field("instead", &Self::instead).field("portrait", &Self::portrait); }

void RemotePicture::ShowLarge(const Api::TankDto& tank) {
  tank.Image ? Show(tank.Image->Full ? tank.Image->Full : tank.Image->Half, tank.Image->Half) : Show(Api::Text());
}
void RemotePicture::Show(const Api::Text& address, const Api::Text& meanwhile) {
  if (_shown && *_shown == address)  // two optionals would be equal while nothing has been shown
    return;
  _shown = address;
  _loading = untilDestroyed(Load(address, meanwhile));
}

static eng::Task<Common::Sprite> Picture(Api::Text address) {
  if (!address)
    co_return nullptr;
  co_return co_await Common::UntilLoaded(
      [address] { return Common::ResourceManager::Instance().LoadSpriteAsync(address); });
}
static eng::Task<Common::Sprite> Portrait(Api::Text address) {
  const Common::Sprite whole = co_await Picture(address);
  // Only a bitmap can be cut; another texture, or no picture at all, is passed on as it came.
  const auto photo = std::dynamic_pointer_cast<const eng::Bitmap>(whole ? whole->texture : nullptr);
  if (!photo)
    co_return whole;
  co_return std::make_shared<eng::Sprite>(
      eng::Sprite::whole(co_await eng::beside([photo] { return PortraitOf(*photo); })));
}
eng::Task<> RemotePicture::Load(Api::Text address, Api::Text meanwhile) {
  eng::Task<Common::Sprite> loading = portrait ? Portrait(address) : Picture(address);
  const bool comesLater = loading.running();
  const auto showMeanwhile = [&] {
    Put(nullptr);
    _standIn = ShowMeanwhile(meanwhile);
  };
  if (comesLater)
    showMeanwhile();
  const Common::Sprite picture = co_await std::move(loading);  // which ends with this task, else it would ask for ever
  if (picture || !meanwhile) {
    // Stopped first, or a small picture that arrives late would be put over the large one.
    _standIn.cancel();
    Put(picture);
  } else if (!comesLater) {  // the small one has to do
    showMeanwhile();
  }
}
eng::Task<> RemotePicture::ShowMeanwhile(Api::Text address) {
  if (const Common::Sprite picture = co_await Picture(address))
    Put(picture);
}
void RemotePicture::Put(const Common::Sprite& sprite) {
  if (auto* swaps = get<SpriteSwapView>()) {
    // The fading view takes sprites only, so the name in `instead` is wrapped in one.
    swaps->SetSprite(sprite || instead.empty() ? sprite
                                               : std::make_shared<eng::Sprite>(eng::Sprite{.picture = instead}));
    return;
  }
  auto* image = get<eng::Image>();
  image->sprite = sprite;
  image->picture = sprite ? "" : instead;
}
}  // namespace Quarnel::Menu

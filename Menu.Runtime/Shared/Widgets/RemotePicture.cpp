#include "Menu.Runtime/Shared/Widgets/RemotePicture.h"
#include "Common/Bind.h"
#include "Common/Resource/ResourceManager.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(RemotePicture, eng::Component) { c.beside<eng::Image>().field("instead", &Self::instead); }
void RemotePicture::Show(const Api::Text& address) {
  if (_shown && *_shown == address)  // two optionals would be equal while nothing has been shown
    return;
  _shown = address;
  _loading = untilDestroyed(Load(address));
}
eng::Task<> RemotePicture::Load(Api::Text address) {
  const eng::Ref<eng::Image> image = get<eng::Image>();
  image->sprite = nullptr;
  image->picture = instead;
  co_await Common::BindToImage(Common::ResourceManager::Instance().LoadSpriteAsync(std::move(address)), image);
}
}  // namespace Quarnel::Menu

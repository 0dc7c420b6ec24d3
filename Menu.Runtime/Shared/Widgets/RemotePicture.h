#pragma once
#include "Api/Records/Tank.h"
#include "Common/Resource/IResourceProvider.h"
#include "Engine/Ui/Image.h"

namespace Quarnel::Menu {
// Beside an Image: fills it from an address. It may be told another one at any time, so cards of lists use it as it is;
// one that is equal costs nothing. Until the picture has come, and without one, it shows `instead`. Beside a
// SpriteSwapView it changes softly: <soft-picture name="avatar" instead="avatar-1"/>.
class RemotePicture : public eng::Component {
  DESCRIBED(RemotePicture)
 public:
  void Show(const Api::Text& address) { Show(address, {}); }
  void Show(const Api::TankDto& tank) { Show(tank.Image ? tank.Image->Half : Api::Text()); }  // on a card
  void ShowLarge(const Api::TankDto& tank);  // from 200 units on: the sharper one, and that of cards until it is here

 private:
  void Show(const Api::Text& address, const Api::Text& meanwhile);
  eng::Task<> Load(Api::Text address, Api::Text meanwhile);
  eng::Task<> ShowMeanwhile(Api::Text address);
  void Put(const Common::Sprite& sprite);
  // Set by the template:
  std::string instead;    // a picture of the program; none: it stays empty
  bool portrait = false;  // the face of a player, in the form of those that come with the program
  std::optional<Api::Text> _shown;
  eng::Latest _loading, _standIn;
};
}  // namespace Quarnel::Menu

// Shows a bullet as its shooter's booster makes it look.
#pragma once
#include "Engine/Scene/SpriteRenderer.h"
#include "GameServer.Records/MatchEnums.h"

namespace Quarnel::Menu {
struct BulletByBuster {
  GameServer::GameBulletType Buster = GameServer::GameBulletType::None;
  std::shared_ptr<const eng::Sprite> BulletImage;
  float Transparency = 1;  // as alpha: 1 is opaque
};

class BulletRender : public eng::Component {
  DESCRIBED(BulletRender)
 public:
  void SetBuster(GameServer::GameBulletType booster);  // the first entry, if it has none
 private:
  std::vector<BulletByBuster> bulletByBusters;  // set by the template
  eng::Part<eng::SpriteRenderer> bulletImage{this, "."};
};
}  // namespace Quarnel::Menu

template <>
struct eng::TextOf<Quarnel::Menu::BulletByBuster> {
  static bool read(const Reading&, std::string_view text, Quarnel::Menu::BulletByBuster& value);
  static std::string expected(const Reading&) { return "a booster, a picture and, if you like, an alpha"; }
};

#pragma once
#include "Common/Resource/IResourceProvider.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/Label.h"

namespace Quarnel::Menu {
class KillLogView : public eng::Component {  // who has destroyed whom, and with what
  DESCRIBED(KillLogView)
 public:
  struct Target {
    std::string Name;
    std::string imageUrl{};  // of a player's tank
    std::string picture{};   // else one that comes with the game, by its name
    eng::Task<Common::Sprite> GetImageAsync() const;
  };
  // Pictures follow when they have been loaded. One that can't be had is left out.
  void Setup(const Target& killer, const Target& victim, const std::string& weapon);  // no weapon: an empty name
 private:
  static void Show(eng::Image& image, const Target& target, eng::Latest& loads);
  eng::Part<eng::Image> _killerImage{this, "killer"}, _victimImage{this, "victim"}, _weaponImage{this, "weapon"};
  eng::Part<eng::Label> _killerName{this, "killer-name"}, _victimName{this, "victim-name"};
  eng::Latest _killerLoads, _victimLoads;
};
}  // namespace Quarnel::Menu

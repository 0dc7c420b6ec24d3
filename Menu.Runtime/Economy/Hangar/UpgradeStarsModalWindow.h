#pragma once
#include "Api/Records/Tank.h"
#include "Engine/Reactive/Shared.h"
#include "Menu.Runtime/Economy/Hangar/TankStarsView.h"
#include "Menu.Runtime/Shell/Windows/BuyButton.h"
#include "Menu.Runtime/Shell/Windows/ModalWindow.h"

namespace Quarnel::Menu {
struct StarOffer {
  Api::TankStarProduct star;
  bool locked = false;      // the tank's level is too low
  bool selectable = false;  // better than what is there
  bool operator==(const StarOffer&) const = default;
};
std::vector<StarOffer> StarOffers(const std::vector<Api::TankStarProduct>& stars, int tankLevel, int fromLevel);

class StarToggleView : public eng::Component {
  DESCRIBED(StarToggleView)
 public:
  void show(const StarOffer& offer);

 private:
  eng::Asset<StarRepository> _starRepository{this, "ui/stars.xml"};
  eng::Part<eng::Image> _starImage{this, "star"};
  eng::Part<eng::Label> _starNameText{this, "name"}, _starDescriptionText{this, "description"},
      _lockMessageText{this, "level"};
  eng::Part<eng::SceneObject> _lockContent{this, "lock"};
};

class UpgradeStarsModalWindow : public ModalWindow {  // sells a star for one place of a tank
  DESCRIBED(UpgradeStarsModalWindow)
 public:
  void Setup(const std::string& tankId, std::size_t slot);

 protected:
  void display() override;

 private:
  std::vector<StarOffer> Offers() const;
  const StarOffer* Chosen(const std::vector<StarOffer>& offers) const;
  void Choose(int index) { _chosen = index; }
  void Upgrade();
  std::string _tankId;
  std::size_t _slot = 0;
  eng::Property<int> _chosen{-1};  // the first that can be bought, until the player chooses
  eng::Part<eng::ItemList> _stars{this, "stars"};
  eng::Part<BuyButton> _upgradeButton{this, "buy"};
};
}  // namespace Quarnel::Menu

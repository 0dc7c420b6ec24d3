// The sample screen: many tanks, sorted by tabs and a search, and a dialog that sells one.
#pragma once
#include "Apps/Gallery/TankCard.h"

namespace Gallery {
class Depot : public eng::Component {
  DESCRIBED(Depot)
 private:
  void created() override;
  void display() override;
  void Choose(int index);
  void Sell();
  void Close();

  eng::Part<eng::ItemList> list{this, "tanks"};
  eng::Part<eng::Tabs> rarities{this, "rarities"};
  eng::Part<eng::TextField> search{this, "search"};
  eng::Part<eng::Label> count{this, "count"}, question{this, "question"}, rest{this, "rest"};
  eng::Part<eng::Image> picture{this, "picture"};
  eng::Part<eng::SceneObject> offer{this, "offer"};
  eng::Property<std::vector<Tank>> tanks;
  std::vector<Tank> shown;
};
}  // namespace Gallery

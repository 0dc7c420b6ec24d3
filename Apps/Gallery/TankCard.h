/*
 * Holds the plain data of a tank, comparable field by field, and the card whose parts, found by
 * name, display it.
 */
#pragma once
#include "Engine/Ui/Ui.h"

namespace Gallery {
struct Tank {
  std::string rarity, number;
  int level = 0, wear = 0, fuel = 0;
  std::shared_ptr<const eng::Sprite> picture;
  bool operator==(const Tank&) const = default;
};

class TankCard : public eng::Component {
  DESCRIBED(TankCard)
 public:
  void show(const Tank& tank);

 private:
  eng::Part<eng::Image> tank{this, "tank"};
  eng::Part<eng::Label> level{this, "level"}, wear{this, "wear"}, fuel{this, "fuel"};
};
}  // namespace Gallery

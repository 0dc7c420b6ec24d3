// The sample screen: many tanks, sorted by tabs and a search, and a dialog that sells one.
#include "Apps/Gallery/TankCard.h"
#include "Apps/Gallery/Tanks.h"

namespace Gallery {
// The property holds all tanks, and display derives from it the filtered copy that is on the
// screen. The indices in Choose and Sell count in that copy, not in the full list.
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

using namespace eng;
CLASS(Depot, Component) {
  c.operation<&Self::Choose>("Choose").operation<&Self::Sell>("Sell").operation<&Self::Close>("Close");
}

void Depot::created() { tanks = someTanks(200); }
void Depot::display() {
  // The order follows the tabs. The first gives an empty text, with which every rarity starts, so
  // it lets all tanks through.
  const std::string rarity =
      std::array{"", "common", "rare", "legendary"}[static_cast<std::size_t>(rarities->chosen())];
  shown = tanks();
  std::erase_if(shown, [&](const Tank& tank) {
    // An empty search is found at position 0 and so removes nothing.
    return !tank.rarity.starts_with(rarity) || tank.number.find(search->text()) == std::string::npos;
  });
  list->show<TankCard>(shown);
  count->text = fmt::format("{} tanks", shown.size());
}

void Depot::Choose(int index) {
  const Tank& tank = shown[static_cast<std::size_t>(index)];
  list->selected = index;
  picture->sprite = tank.picture;
  question->text = fmt::format("Sell tank {}?", tank.number);
  rest->text = fmt::format("It has reached level {}", tank.level);
  offer->setActive(true);
}
void Depot::Sell() {
  // Needs a chosen tank, as Close sets the selection to -1. The number is copied because it
  // identifies the tank in the full list, where its index may differ; someTanks makes each number
  // unique.
  const std::string number = shown[static_cast<std::size_t>(list->selected())].number;
  auto left = tanks();
  std::erase_if(left, [&](const Tank& tank) { return tank.number == number; });
  // The changed copy is assigned as a whole, so the property sees one change.
  tanks = std::move(left);
  Close();
}
void Depot::Close() {
  list->selected = -1;
  offer->setActive(false);
}
}  // namespace Gallery

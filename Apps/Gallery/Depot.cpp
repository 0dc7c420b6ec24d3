#include "Apps/Gallery/Depot.h"
#include "Apps/Gallery/Tanks.h"

namespace Gallery {
using namespace eng;
CLASS(Depot, Component) {
  c.operation<&Self::Choose>("Choose").operation<&Self::Sell>("Sell").operation<&Self::Close>("Close");
}

void Depot::created() { tanks = someTanks(200); }
void Depot::display() {
  const std::string rarity =
      std::array{"", "common", "rare", "legendary"}[static_cast<std::size_t>(rarities->chosen())];
  shown = tanks();
  std::erase_if(shown, [&](const Tank& tank) {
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
  const std::string number = shown[static_cast<std::size_t>(list->selected())].number;
  auto left = tanks();
  std::erase_if(left, [&](const Tank& tank) { return tank.number == number; });
  tanks = std::move(left);
  Close();
}
void Depot::Close() {
  list->selected = -1;
  offer->setActive(false);
}
}  // namespace Gallery

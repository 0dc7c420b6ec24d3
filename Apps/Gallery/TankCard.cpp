/*
 * Fills the card's widgets from one tank; the rarity picks the frame by name, so rare needs a look
 * called frame-rare.
 */
#include "Apps/Gallery/TankCard.h"
#include "Engine/Scene/Engine.h"

namespace Gallery {
CLASS(TankCard, eng::Component) {}

void TankCard::show(const Tank& t) {
  get<eng::Button>()->look = &eng::Engine::current().library().asset<eng::Look>("frame-" + t.rarity);
  tank->sprite = t.picture;
  level->text = std::to_string(t.level);
  wear->text = std::to_string(t.wear);
  fuel->text = std::to_string(t.fuel);
}
}  // namespace Gallery

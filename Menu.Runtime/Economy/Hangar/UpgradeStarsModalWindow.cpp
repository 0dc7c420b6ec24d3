#include "Menu.Runtime/Economy/Hangar/UpgradeStarsModalWindow.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Client/StaticDataSystem.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Economy/Hangar/TankStarsEditView.h"
#include "Menu.Runtime/Economy/PaymentNotices.h"

namespace Quarnel::Menu {
using Client::Game;

CLASS(StarToggleView, eng::Component) {}
CLASS(UpgradeStarsModalWindow, ModalWindow) {
  c.operation<&Self::Choose>("Choose").operation<&Self::Upgrade>("Upgrade");
}

std::vector<StarOffer> StarOffers(const std::vector<Api::TankStarProduct>& stars, int tankLevel, int fromLevel) {
  std::vector<StarOffer> offers;
  for (const Api::TankStarProduct& star : stars) {
    const bool locked = tankLevel < star.MinTankLevel;
    offers.push_back({star, locked, !locked && fromLevel < star.Level});
  }
  return offers;
}
void StarToggleView::show(const StarOffer& offer) {
  _starImage->picture = _starRepository->GetStarSprite(offer.star.Level);
  _starNameText->text = _starRepository->GetStarName(offer.star.Level);
  _starDescriptionText->text = StarDescription(offer.star.Gold, -1);
  _lockContent->setActive(offer.locked);
  _lockMessageText->text = std::to_string(offer.star.MinTankLevel);
  eng::Group& group = eng::Group::of(object());
  group.touchable = offer.selectable;
  group.alpha = offer.selectable ? 1 : 0.5f;
}

void UpgradeStarsModalWindow::Setup(const std::string& tankId, std::size_t slot) {
  _tankId = tankId;
  _slot = slot;
}
std::vector<StarOffer> UpgradeStarsModalWindow::Offers() const {
  const auto tank = Game::Get<Client::GarageSystem>()->GetTank(_tankId);
  return tank ? StarOffers(Game::Get<Client::StaticDataSystem>()->GetAllStars(), tank->Level,
                           StarLevel(tank->Stars, _slot))
              : std::vector<StarOffer>();
}
const StarOffer* UpgradeStarsModalWindow::Chosen(const std::vector<StarOffer>& offers) const {
  if (const auto chosen = static_cast<std::size_t>(_chosen()); chosen < offers.size() && offers[chosen].selectable)
    return &offers[chosen];
  const auto first = std::ranges::find(offers, true, &StarOffer::selectable);
  return first == offers.end() ? nullptr : &*first;
}
void UpgradeStarsModalWindow::display() {
  const auto offers = Offers();
  const StarOffer* chosen = Chosen(offers);
  _upgradeButton->interactable = chosen && !Game::Get<Client::PaymentSystem>()->Paying();
  if (!chosen && !offers.empty())
    return CloseWhenNothingIsPaid(*this);
  _stars->show<StarToggleView>(offers, [&](const StarOffer& offer) { return &offer == chosen; });
  _upgradeButton->SetPrice(chosen ? chosen->star.Gold : 0);
}
void UpgradeStarsModalWindow::Upgrade() {
  const auto offers = Offers();
  if (const StarOffer* chosen = Chosen(offers))
    run(Pay(*this, _upgradeButton,
            Game::Get<Client::PaymentSystem>()->BuyStarAsync(_tankId, static_cast<int>(_slot), chosen->star.Level)));
}
}  // namespace Quarnel::Menu

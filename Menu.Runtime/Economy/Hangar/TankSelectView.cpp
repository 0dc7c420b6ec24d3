#include "Menu.Runtime/Economy/Hangar/TankSelectView.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Common/ClientUtils.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Economy/Hangar/Rarity.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"
#include "Menu.Runtime/Shell/Motion/InterfaceAnimation.h"
#include "Menu.Runtime/Shell/Windows/HelpDialog.h"

namespace Quarnel::Menu {
using Client::Game;
using Tank = eng::Shared<Api::TankDto>;

CLASS(TankInfoCardView, eng::Component) {}
CLASS(TankSelectView, eng::Component) {
  c.operation<&Self::PreviousTank>("PreviousTank").operation<&Self::NextTank>("NextTank");
  c.operation<&Self::ShowHelp>("ShowHelp");
}

// ---- the card
void TankInfoCardView::Setup(const Api::TankDto& tank) {
  _copy->Tags = tank.Tags;
  _tankIcon->ShowLarge(tank);
  _flag->Show(tank.Country ? "resources://Flags/" + *tank.Country : Api::Text());
  ShowRarity(*_rarity, *_rarityText, tank.Rarity);
  _name->text = tank.ShortName.value_or("") + " " + tank.Tags.value_or("");
  const Api::TankStats none, &stats = tank.Stats ? *tank.Stats : none;
  _armor->text = NormalizeStat(stats.Armor);
  _damage->text = NormalizeStat(stats.Damage);
  _speed->text = NormalizeStat(stats.Speed);
  _durabilityText->text = fmt::format("{}/100", tank.Durability);
  _durabilityText->colour = eng::themed(tank.Durability >= 20 ? "text" : tank.Durability >= 1 ? "warn" : "coral");
  _durabilitySlider->value = static_cast<float>(tank.Durability) / 100;
  _expPerDayText->text = ToStringFormat(tank.ExpGainedPerDay) + "/" + ToStringFormat(tank.MaxExpPerDay);
  _expPerDaySlider->value =
      static_cast<float>(tank.ExpGainedPerDay) / static_cast<float>(std::max(1, tank.MaxExpPerDay));
}

// ---- the choice
std::vector<Tank> TankSelectView::Tanks() const {
  const bool onlyPaid = _onlyPaid();
  return SortedTanks(Game::Get<Client::GarageSystem>()->Tanks,
                     [onlyPaid](const Tank& tank) { return !onlyPaid || Common::NotFreeTankFilter(tank); });
}
Tank TankSelectView::OnTankSelect() const { return Game::Get<Client::GarageSystem>()->ChosenOf(Tanks()); }
Api::Text TankSelectView::SelectedTankId() const {
  const Tank tank = OnTankSelect();
  return tank ? tank->UniqueId : Api::Text();
}
void TankSelectView::display() {
  auto& garage = *Game::Get<Client::GarageSystem>();
  const Tank tank = OnTankSelect();
  garage.SelectShown(tank);
  const bool known = bool(garage.User());
  _selectedTankView->object().setActive(bool(tank));
  _noSelectedTankView->setActive(!tank && known);
  _previous->setActive(TankCount() > 1);
  _next->setActive(TankCount() > 1);
  if (tank)
    _selectedTankView->Setup(*tank);
}
void TankSelectView::Step(int by) {
  const auto tanks = Tanks();
  const auto count = static_cast<int>(tanks.size());
  if (count < 2)
    return;
  const auto shown = SelectedTankId();
  const auto at = std::ranges::find(tanks, shown, [](const Tank& tank) { return tank->UniqueId; }) - tanks.begin();
  Game::Get<Client::GarageSystem>()->SelectTank(
      tanks[static_cast<std::size_t>((static_cast<int>(at) + by + count) % count)]->UniqueId);
  eng::Layout& card = eng::Layout::of(_selectedTankView->object());
  const eng::Layout& place = eng::Layout::of(object());
  _moveTween = by > 0 ? InterfaceAnimation::MovingCardFromRight(card, place)
                      : InterfaceAnimation::MovingCardFromLeft(card, place);
}
void TankSelectView::ShowHelp() { ShowHelpDialog("", LocalizationManager::Translate("no_selected_tank_help")); }
}  // namespace Quarnel::Menu

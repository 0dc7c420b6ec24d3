#include "Menu.Runtime/Economy/Hangar/TankLevelUpModalWindow.h"
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Economy/PaymentNotices.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"
#include "Menu.Runtime/Shell/Windows/ModalWindowManager.h"

namespace Quarnel::Menu {
using Client::Game;

CLASS(TankLevelUpModalWindow, ModalWindow) { c.operation<&Self::LevelUp>("LevelUp"); }

// Ascending, from the next level on; none while the tank has earned none.
static std::vector<Api::TankLevelUpCostDto> CostsOf(const eng::Shared<Api::TankDto>& tank) {
  std::vector<Api::TankLevelUpCostDto> costs;
  if (tank && tank->Level < tank->LevelAvailable)
    for (const auto& cost : Api::Present(tank->LevelUpCosts))
      costs.push_back(cost);
  return costs;
}
eng::Task<> ShowLevelUpDialogAsync(eng::Shared<Api::TankDto> tank) {
  auto& windows = ModalWindowManager::Instance();
  if (!CostsOf(tank).empty())
    co_await windows.Open<TankLevelUpModalWindow>(windows, "menu/economy/level-up.xml", tank).WaitCloseAsync();
}
void TankLevelUpModalWindow::created() {
  on(_upSlider->changed, [this](float level) { _level = static_cast<int>(level); });
}
int TankLevelUpModalWindow::Chosen(const std::vector<Api::TankLevelUpCostDto>& costs) const {
  return std::clamp(_level(), costs.front().Level, costs.back().Level);
}
void TankLevelUpModalWindow::display() {  // levels and prices as they are now
  const auto costs = CostsOf(Game::Get<Client::GarageSystem>()->GetTank(_tankId));
  _levelUpButton->interactable = !costs.empty() && !Game::Get<Client::PaymentSystem>()->Paying();
  if (costs.empty())
    return CloseWhenNothingIsPaid(*this);
  _upSlider->minimum = static_cast<float>(costs.front().Level);
  _upSlider->maximum = static_cast<float>(costs.back().Level);
  _multipleBlock->setActive(costs.size() > 1);

  const int level = Chosen(costs);
  const auto found = std::ranges::find(costs, level, &Api::TankLevelUpCostDto::Level);
  const Api::TankLevelUpCostDto cost = found == costs.end() ? Api::TankLevelUpCostDto() : *found;
  const eng::Decimal given = cost.Efficiency.value_or(0);
  _upCountText->text = std::to_string(level - costs.front().Level + 1);
  _levelText->text = std::to_string(level);
  _pointsText->text = "+" + std::to_string(cost.Points);
  _efficiencyText->text = "+" + FormatCurrencyValue(given == 0 ? cost.Gold / 20 : given, 2, 6);
  _levelUpButton->SetPrice(cost.Gold);
}
void TankLevelUpModalWindow::LevelUp() {
  if (const auto costs = CostsOf(Game::Get<Client::GarageSystem>()->GetTank(_tankId)); !costs.empty())
    run(Pay(*this, _levelUpButton,
            Game::Get<Client::PaymentSystem>()->LevelUpAsync(_tankId.value_or(""), Chosen(costs))));
}
}  // namespace Quarnel::Menu

#include "Menu.Runtime/Economy/Hangar/TankLevelUpManager.h"
#include "Client/Game.h"
#include "Client/PaymentSystem.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"
#include "Menu.Runtime/Shell/Windows/ModalWindowManager.h"

namespace Quarnel::Menu {
using Client::Game;

CLASS(TankLevelUpModalWindow, ModalWindow, "Quarnel.Menu.Scripts.Runtime.Hangar.TankLevelUpModalWindow") {
  c.operation<&Self::LevelUp>("LevelUp");
}

static std::vector<Api::TankLevelUpCostDto> CostsOf(const Api::TankDto& tank) {
  std::vector<Api::TankLevelUpCostDto> costs;
  for (const auto& cost : Api::Present(tank.LevelUpCosts))
    costs.push_back(cost);
  return costs;
}
eng::Task<> ShowLevelUpDialogAsync(eng::Shared<Api::TankDto> tank) {
  auto& windows = ModalWindowManager::Instance();
  if (tank && tank->Level < tank->LevelAvailable && !CostsOf(*tank).empty())
    co_await windows.Open<TankLevelUpModalWindow>(windows, "menu/economy/level-up.xml", tank).WaitCloseAsync();
}
void TankLevelUpModalWindow::Setup(const eng::Shared<Api::TankDto>& tank) {
  _tankId = tank->UniqueId;
  _levelUpCosts = CostsOf(*tank);
  const auto first = static_cast<float>(_levelUpCosts.front().Level);
  _upSlider->minimum = first;
  _upSlider->maximum = static_cast<float>(_levelUpCosts.back().Level);
  _upSlider->setQuietly(first);
  _multipleBlock->setActive(_levelUpCosts.size() > 1);
}
const Api::TankLevelUpCostDto* TankLevelUpModalWindow::Chosen() const {
  const auto found =
      std::ranges::find(_levelUpCosts, static_cast<int>(_upSlider->value()), &Api::TankLevelUpCostDto::Level);
  return found == _levelUpCosts.end() ? nullptr : &*found;
}
void TankLevelUpModalWindow::display() {
  const int level = static_cast<int>(_upSlider->value());
  const auto* cost = Chosen();
  const eng::Decimal gold = cost ? cost->Gold : 0;
  const eng::Decimal given = cost ? cost->Efficiency.value_or(0) : 0;
  _upCountText->text = std::to_string(level - _levelUpCosts.front().Level + 1);
  _levelText->text = std::to_string(level);
  _pointsText->text = "+" + std::to_string(cost ? cost->Points : 0);
  _efficiencyText->text = "+" + FormatCurrencyValue(given == 0 ? gold / 20 : given, 2, 6);
  _levelUpButton->SetPrice(gold);
  _levelUpButton->interactable = !Game::Get<Client::PaymentSystem>()->Paying();
}
void TankLevelUpModalWindow::LevelUp() {
  run(Do(_levelUpButton, Game::Get<Client::PaymentSystem>()->LevelUpAsync(_tankId.value_or(""),
                                                                          static_cast<int>(_upSlider->value()))));
}
}  // namespace Quarnel::Menu

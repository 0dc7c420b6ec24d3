#include "Menu.Runtime/Economy/Hangar/TankInfoView.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Economy/Hangar/Rarity.h"
#include "Menu.Runtime/Economy/Hangar/RepairTankModalWindow.h"
#include "Menu.Runtime/Economy/Hangar/TankLevelUpModalWindow.h"
#include "Menu.Runtime/Economy/Hangar/TankRatingModalDialogManager.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"
#include "Menu.Runtime/Shell/Windows/HelpDialog.h"

namespace Quarnel::Menu {
CLASS(TankInfoView, eng::Component) {
  c.operation<&Self::LevelUp>("LevelUp").operation<&Self::Repair>("Repair");
  c.operation<&Self::ShowEfficiencyHelp>("ShowEfficiencyHelp").operation<&Self::ShowRankHelp>("ShowRankHelp");
}

eng::Colour DurabilityColour(int percent, std::string_view whole) {
  return eng::themed(percent <= 40 ? "coral" : percent <= 75 ? "warn" : whole);
}
static float Share(int part, int whole) { return static_cast<float>(part) / static_cast<float>(std::max(1, whole)); }

void TankInfoView::Setup(const eng::Shared<Api::TankDto>& tank) {
  const bool free = tank->IsFree;
  _data = tank;
  _iconImage->ShowLarge(*tank);
  _flagImage->Show(tank->Country ? "resources://Flags/" + *tank->Country : Api::Text());
  ShowRarity(*_rarity, *_rarityText, tank->Rarity);
  _nameText->text = free ? LocalizationManager::Translate("FREE TANK") : tank->ShortName.value_or("");
  _tagsText->text = tank->Tags.value_or("");
  _copy->Tags = tank->Tags;
  _tankStarsView->Setup(tank->Stars);
  _efficiencyText->text = free ? "-" : FormatCurrencyValue(tank->Efficiency2, 2, 6);
  _rankBlock->setActive(!free);
  _rankImage->picture = _rankViewRepository->GetRankSprite(tank->Rank);

  const int span = std::max(0, tank->NextLevelExp - tank->PrevLevelExp);
  _currentLevelText->text = LocalizationManager::Format("Level {}", free ? "-" : std::to_string(tank->Level));
  _experienceText->text = free        ? ""
                          : span == 0 ? "Max"
                                      : ToStringFormat(tank->Exp) + "/" + ToStringFormat(tank->NextLevelExp);
  _experienceSlider->value = free ? 0 : Share(tank->Exp - tank->PrevLevelExp, span);
  _durabilityText->text = free ? "" : fmt::format("{}/100", tank->Durability);
  _durabilityText->colour = DurabilityColour(tank->Durability, "text");
  _durabilitySlider->value = free ? 0 : Share(tank->Durability, 100);
  const bool canLevelUp = tank->Level < tank->LevelAvailable;
  _levelUpButton->interactable = canLevelUp;
  _levelUpIcon->colour = canLevelUp ? eng::Tint{eng::themed("mint")} : eng::Tint::inherited();
  _repairButton->interactable = !free && tank->Durability < 100;
  ShowFuel(*tank);
}
void TankInfoView::ShowFuel(const Api::TankDto& tank) {
  _fuelText->text = tank.IsFree ? "" : fmt::format("{}/{}", tank.Fuel, tank.FuelMax);
  _fuelText->colour = eng::themed(tank.Fuel <= 0 ? "coral" : tank.Fuel <= 5 ? "warn" : "text");
  _fuelSlider->value = tank.IsFree ? 0 : Share(tank.Fuel, tank.FuelMax);
  const auto delay = tank.FuelResetDelayActual();
  const bool counts = delay && tank.Fuel <= tank.FuelMax / 2;
  _fuelReset->setActive(counts);
  if (counts)
    _fuelResetTimer->SetDelay(std::chrono::duration<double>(*delay).count());
}

void TankInfoView::LevelUp() { ShowLevelUpDialogAsync(_data).forget(); }
void TankInfoView::Repair() { ShowRepairDialogAsync(_data).forget(); }
void TankInfoView::ShowEfficiencyHelp() {
  ShowHelpDialog(LocalizationManager::Translate("efficiency_title"), LocalizationManager::Translate("efficiency_help"));
}
void TankInfoView::ShowRankHelp() { TankRatingModalDialogManager::ShowAsync(*this).forget(); }
}  // namespace Quarnel::Menu

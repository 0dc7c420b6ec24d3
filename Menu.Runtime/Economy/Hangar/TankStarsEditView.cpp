#include "Menu.Runtime/Economy/Hangar/TankStarsEditView.h"
#include "Api/Records/Present.h"
#include "Client/Game.h"
#include "Client/StaticDataSystem.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Economy/Hangar/UpgradeStarsModalWindow.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"
#include "Menu.Runtime/Shell/Windows/HelpDialog.h"
#include "Menu.Runtime/Shell/Windows/ModalWindowManager.h"

namespace Quarnel::Menu {
using eng::Decimal;

CLASS(StarRowView, eng::Component) {}
CLASS(TankStarsEditView, eng::Component) { c.operation<&Self::ShowHelp>("ShowHelp"); }

std::string StarDescription(const Decimal& gold, int minDigits) {
  return LocalizationManager::Format("Increase efficiency by {} points", FormatCurrencyValue(gold / 20, minDigits, 6));
}
void StarRowView::Setup(const StarRepository& stars, int level, const Decimal& gold, Upgrade upgrade,
                        int fromTankLevel) {
  _starImage->picture = stars.GetStarSprite(level);
  _starNameText->text = stars.GetStarName(level);
  _starNameText->type = eng::typeOf(level > 0 ? "bold" : "body");
  _starNameText->colour = eng::themed(level > 0 ? "text" : "quiet");
  _starDescriptionText->object().setActive(level > 0);
  _starDescriptionText->text = StarDescription(gold, 0);
  AddButton->object().setActive(upgrade != Upgrade::Never && level == 0);
  AddButton->look = eng::lookOf(upgrade == Upgrade::Next ? "amber" : "raised");
  EditButton->object().setActive(upgrade != Upgrade::Never && level > 0);
  _locked->setActive(fromTankLevel > 0);
  _fromTankLevelText->text = std::to_string(fromTankLevel);
}

void TankStarsEditView::created() {
  for (std::size_t slot = 0; StarRowView * row : object().allBelow<StarRowView>()) {
    on(row->AddButton->click, [this, slot] { EditStar(slot); });
    on(row->EditButton->click, [this, slot] { EditStar(slot); });
    ++slot;
  }
}
void TankStarsEditView::Setup(const Api::TankDto& tank) {
  using enum StarRowView::Upgrade;
  _tankId = tank.UniqueId.value_or("");
  Decimal total = 0;
  bool nextFound = false;
  const auto all = Client::Game::Get<Client::StaticDataSystem>()->GetAllStars();
  for (std::size_t slot = 0; StarRowView * row : object().allBelow<StarRowView>()) {
    const int level = StarLevel(tank.Stars, slot);
    const auto offers = StarOffers(all, tank.Level, level);
    const bool better = !tank.IsFree && std::ranges::count(offers, true, &StarOffer::selectable) > 0;
    const bool next = level == 0 && better && !nextFound;
    nextFound = nextFound || next;
    int fromTankLevel = 0;
    for (const StarOffer& offer : offers)
      if (!tank.IsFree && !better && offer.star.Level > level)
        fromTankLevel = std::min(fromTankLevel == 0 ? offer.star.MinTankLevel : fromTankLevel, offer.star.MinTankLevel);
    const Decimal gold = level > 0 ? (*tank.Stars)[slot]->Gold : 0;
    row->Setup(*_starRepository, level, gold, !better ? Never : next ? Next : Can, fromTankLevel);
    ++slot;
  }
  for (const Api::TankStar& star : Api::Present(tank.Stars))
    total = total + star.Gold;
  _summaryValueText->text = FormatCurrencyValue(total / 20, 0, 6);
  _summaryBlock->setActive(!tank.IsFree);
  _lockedBlock->setActive(tank.IsFree);
}
void TankStarsEditView::EditStar(std::size_t slot) {
  ModalWindowManager::Instance().Open<UpgradeStarsModalWindow>(*this, "menu/economy/buy-star.xml", _tankId, slot);
}
void TankStarsEditView::ShowHelp() { ShowHelpDialog("", LocalizationManager::Translate("stars_help")); }
}  // namespace Quarnel::Menu

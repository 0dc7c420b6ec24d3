#include "Menu.Runtime/Economy/Hangar/TankRatingModalDialogManager.h"
#include "Client/Game.h"
#include "Client/StaticDataSystem.h"
#include "Menu.Runtime/Shell/Windows/ModalWindowManager.h"

namespace Quarnel::Menu {
CLASS(TankRatingModalWindow, ModalWindow) {}

eng::Task<std::string> TankRatingModalDialogManager::ShowAsync(eng::Component& owner) {
  const auto data = Client::Game::Get<Client::StaticDataSystem>()->GetStaticData();
  return ModalWindowManager::Instance()
      .Open<TankRatingModalWindow>(owner, "menu/economy/ranks.xml",
                                   data ? Client::ItemsOf(data->RankRatings) : std::vector<Api::RatingScalePair>())
      .WaitCloseAsync();
}
}  // namespace Quarnel::Menu

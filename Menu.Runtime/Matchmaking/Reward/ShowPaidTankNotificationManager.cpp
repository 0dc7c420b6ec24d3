#include "Menu.Runtime/Matchmaking/Reward/ShowPaidTankNotificationManager.h"
#include <ranges>
#include "Client/Game.h"
#include "Client/GarageSystem.h"
#include "Client/StaticDataSystem.h"
#include "Common/ClientUtils.h"
#include "Engine/Application/Preferences.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Economy/Store/OfferToBuyTank.h"
#include "Menu.Runtime/Shell/Frames/FrameOpener.h"

namespace Quarnel::Menu {
using Client::Game;

CLASS(ShowPaidTankNotificationManager, eng::Component) {}

void ShowPaidTankNotificationManager::Process() {
  const auto& garage = *Game::Get<Client::GarageSystem>();
  if (!garage.User() ||
      std::ranges::any_of(garage.Tanks, [](const auto& tank) { return Common::NotFreeTankFilter(tank.second); }))
    return;
  auto& preferences = eng::the<eng::Preferences>();
  int battles = preferences.getInt(PREFS_KEY, 0) + 1;
  const auto data = Game::Get<Client::StaticDataSystem>()->GetStaticData();
  if (data && battles >= data->ShowTankPurchaseNotificationAfterBattles) {
    run(ShowNotificationAsync());
    battles = 0;
  }
  preferences.setInt(PREFS_KEY, battles);
  preferences.save();
}
eng::Task<> ShowPaidTankNotificationManager::ShowNotificationAsync() {
  if (co_await OfferToBuyTankAsync(*this))
    FrameOpener::Current().Open("store");
}
}  // namespace Quarnel::Menu

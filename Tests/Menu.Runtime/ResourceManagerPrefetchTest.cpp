/*
 * Checks that the half pictures of a player's tanks are asked for ahead of use, and no longer once
 * prefetching is switched off. A fake resource manager installed as the instance records the
 * sprite paths, while tank lists and tank events go in through the fixture's backend.
 */
#include "Client/GarageSystem.h"
#include "Common/Resource/ResourceManager.h"
#include "Menu.Runtime/ResourceManagerPrefetch.h"
#include "Tests/Client/ClientFixture.h"

namespace Quarnel::Menu {
namespace {
struct Pictures final : Common::IResourceManager {
  std::vector<std::string> asked;
  eng::Task<Common::Sprite> LoadSpriteAsync(std::optional<std::string> path) override {
    // Noted before the empty sprite is returned, so the list keeps order and repeats, and a
    // picture asked for twice would fail the comparison.
    asked.push_back(*path);
    co_return nullptr;
  }
  eng::Task<Common::Texture> LoadTextureAsync(std::optional<std::string>) override { co_return nullptr; }
};
class ResourceManagerPrefetchTest : public Client::ClientFixture {
 protected:
  static Api::TankDto Tank(const std::string& id, Api::Text half) {
    return {.UniqueId = id, .Image = Api::TankImage{.Full = "full", .Half = std::move(half)}};
  }
  void Reload(std::vector<Api::Optional<Api::TankDto>> tanks) {
    backend.Answer("GetMeTanks", Api::PageDtoTankDto{.Content = std::move(tanks)});
  }
};

TEST_F(ResourceManagerPrefetchTest, LoadsThePicturesOfAllTanksWhileItIsActive) {
  const auto pictures = std::make_shared<Pictures>();
  Common::ResourceManager::SetInstance(pictures);
  using Paths = std::vector<std::string>;

  Connect();
  Reload({Tank("a", "half-a"), Tank("b", ""), Tank("c", {})});
  auto& prefetch = ResourceManagerPrefetch::Instance();
  // Only "a" counts: the half picture of "b" is empty and that of "c" is missing.
  EXPECT_EQ(pictures->asked, Paths({"half-a"}));
  Receive(Api::UserEventType::Tank, Api::UserEventDataTank{.TankId = "d", .Add = true});
  backend.Answer("GetMeTankByUniqueId d", Tank("d", "half-d"));
  EXPECT_EQ(pictures->asked, Paths({"half-a", "half-d"}));

  prefetch.setEnabled(false);
  Receive(Api::UserEventType::Tank, Api::UserEventDataTank{.TankId = "e", .Add = true});
  backend.Answer("GetMeTankByUniqueId e", Tank("e", "half-e"));
  // Tank "e" arrived just as "d" did, but the count stays at 2 because prefetching was off.
  EXPECT_EQ(pictures->asked.size(), 2u);
}
}  // namespace
}  // namespace Quarnel::Menu

#include "Client/DummyGameClientProvider.h"
#include <array>
#include "Api/Offline/GameClientClientDummy.h"
#include "Common/Settings/ExtendedPlayerPrefs.h"

namespace Quarnel::Client {
using namespace Api;

static std::int32_t Some() { return eng::Context::current().random.below(100); }

static TankStats CreateTempStats() {
  return {.Speed = Some(),
          .Armor = Some(),
          .Ricochet = Some(),
          .ShootSpeed = Some(),
          .Damage = Some(),
          .Luck = Some(),
          .TimeBonus = Some()};
}
static TankImage CreateTempImageData(std::size_t id) {
  constexpr std::array images{"common/21047", "rare/103000", "legendary/200000"};
  const std::string folder = std::string("resources://images/tanks/generated/") + images[id % images.size()];
  return {.Full = folder + "/full.png",
          .Trimmed = folder + "/trimmed.png",
          .Half = folder + "/half.png",
          .Small = folder + "/small.png"};
}
static List<Optional<TankEffectInfo>> CreateEffects() {
  const TankEffectInfo effect{.Source = "",
                              .Effect = TankEffect{.Speed = Some(),
                                                   .Armor = Some(),
                                                   .Ricochet = Some(),
                                                   .ShootSpeed = Some(),
                                                   .Damage = Some(),
                                                   .Luck = Some(),
                                                   .TimeBonus = Some(),
                                                   .MaxSpeed = Some(),
                                                   .MaxArmor = Some(),
                                                   .MaxRicochet = Some(),
                                                   .MaxShootSpeed = Some(),
                                                   .MaxDamage = Some(),
                                                   .MaxLuck = Some(),
                                                   .MaxTimeBonus = Some()}};
  return {{effect, effect, effect}};
}
static TankStatisticDto CreateFmStats() {
  return {.DamageProduced = Some(), .Kill = Some(), .Death = Some(), .Bonus = Some(), .DamageReceived = Some()};
}
static TankDto CreateTankData(std::int32_t id) {
  constexpr std::array countries{"ru", "de", "fr", "cn"};
  const auto index = static_cast<std::size_t>(id);
  const std::string name = "T-" + std::to_string(id);
  const TankStats base = CreateTempStats(), levelUp = CreateTempStats();
  return {.UniqueId = std::to_string(id),
          .Rarity = id % 3,
          .Name = name,
          .ShortName = name,
          .Level = id * 10,
          .Exp = id,
          .NextLevelExp = id * 100,
          .Durability = id == 1 ? 0 : std::max(0, 100 - id),
          .Tags = "IMMRR",
          .Country = countries[index % countries.size()],
          .Image = CreateTempImageData(index),
          .Model = TankModel(),
          .BaseStats = base,
          .LevelUpStats = levelUp,
          .Stats = base + levelUp,
          .MaxBaseStats = CreateTempStats(),
          .MaxStats = CreateTempStats(),
          .Perks = {{TankPerkType::None}},
          .Effects = CreateEffects(),
          .BaseEffects = CreateEffects(),
          .TagWeights = CreateTempStats(),
          .FmStats = CreateFmStats(),
          .RftStats = CreateFmStats(),
          .Fuel = 10,
          .FuelMax = 20,
          .Deposit = Decimal(5'000'000'000) + Decimal(10'000'000) * id,
          .Rating = id * 10};
}
std::unique_ptr<IGameClient> DummyGameClientProvider::Get() {
  auto client = std::make_unique<GameClientClientDummy>();
  client->User = UserDto{.UniqueId = "u1",
                         .Gold = 42,
                         .Usd = *Decimal::parse("142.0001"),
                         .BoosterImproveDamage = 2,
                         .BoosterMicroStun = 3,
                         .BoosterSlowdown = 1,
                         .BoosterTransparentBullets = 4,
                         .LoginMethods = {{}}};
  const std::int32_t count = Common::ExtendedPlayerPrefs::GetInt("dummy.game.tank_count", 3);
  for (std::int32_t id = 0; id < count; ++id)
    client->Tanks.put(std::to_string(id), CreateTankData(id));
  return client;
}
}  // namespace Quarnel::Client

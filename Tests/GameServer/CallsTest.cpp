// Clients in other languages know a remote call by its id, which comes from the names in its signature.
#include <gtest/gtest.h>
#include <map>
#include <set>
#include "Engine/Net/NetClass.h"

TEST(RemoteCallsTest, KeepTheirIds) {
  eng::completeNetClasses();
  const std::string prefix = "System.Void Quarnel.GameServer.Scripts.";
  std::map<std::string, int> calls;
  std::set<std::string> commands;
  for (const eng::ClassInfo* type : eng::classes()) {
    if (!type->net)
      continue;
    for (const eng::NetCall& call : type->net->calls)
      if (call.signature.starts_with(prefix) && calls.emplace(call.signature.substr(prefix.size()), call.id).second &&
          call.command)
        commands.insert(fmt::format("{} on channel {}", call.name, call.channel));
  }
  EXPECT_EQ(commands, (std::set<std::string>{"CmdClientToServerInputSync on channel 1", "DoActionCmd on channel 0"}));
  EXPECT_EQ(calls,
            (std::map<std::string, int>{
                {"RoomScripts.Bonus.Bonuses.AutoBonuses.NetworkShieldTankBonus::StartAnimation", 36623},
                {"RoomScripts.Bonus.Bonuses.AutoBonuses.NetworkShieldTankBonus::StopAnimation", 54103},
                {"RoomScripts.Bonus.Bonuses.AutoBonuses.NetworkSuperPowerTankBonus::PlayAnimationClient", 6383},
                {"RoomScripts.Bonus.Bonuses.AutoBonuses.NetworkSuperPowerTankBonus::StopPlayAnimationClient", 20109},
                {"RoomScripts.Bonus.Bonuses.ManualBonuses.Mine.NetworkBombOnMap::RpcOnDetonate", 9378},
                {"RoomScripts.Bonus.Bonuses.ManualBonuses.Mine.NetworkExplosionObject::RpcExplode", 37866},
                {"RoomScripts.Bonus.Bonuses.NetworkBonusContainer::RpcExpired", 36147},
                {"RoomScripts.Bonus.Bonuses.NetworkBonusContainer::RpcTaken", 46739},
                {"RoomScripts.Bonus.Bonuses.NetworkTankBonus::CmdSetSlotIndex", 16825},
                {"RoomScripts.Bonus.Bonuses.NetworkTankBonus::RpcSetup", 59804},
                {"RoomScripts.NetworkFlagObject::RpcDelivered", 937},
                {"RoomScripts.NetworkFlagObject::RpcSpawn", 23522},
                {"RoomScripts.NetworkRoom::ClientCompleteGame", 15570},
                {"RoomScripts.NetworkRoom::RpcPlaySound", 26467},
                {"RoomScripts.NetworkRoomObject::RpcOnSpawn", 57202},
                {"RoomScripts.NetworkRoomObject::RpcOnUnSpawn", 58649},
                {"Tanks.NetworkBullet::RpcAnimationDestroy", 14948},
                {"Tanks.NetworkTank::ClientPlayTankOnDead", 18483},
                {"Tanks.NetworkTank::DoActionCmd", 3637},
                {"Tanks.NetworkTank::InitRender", 34957},
                {"Tanks.NetworkTank::RpcOnDeath", 44565},
                {"Tanks.NetworkTank::RpcOnResurrect", 41023},
                {"Tanks.NetworkTank::RpcOnRicochet", 17129},
                {"Tanks.NetworkTank::RpcOnTakeDamage", 53450},
                {"Tanks.NetworkTank::ShowTank", 60558},
                {"Tanks.NetworkTankBonuses::ClientPlaySoundTakeBonus", 63920},
                {"Tanks.NetworkTankMoving::RpcSetPosition", 34166},
                {"Tanks.NetworkTankMoving::RpcTeleportAt", 41650},
                {"Tanks.NetworkTankPlayerInput::CmdClientToServerInputSync", 35689},
                {"Tanks.NetworkTankRenderer::PlayAnimationInvincibility", 22815},
                {"Tanks.NetworkTankRenderer::PlaySurvivalHitClient", 4420},
                {"Tanks.NetworkTankRenderer::StartFreeze", 60817},
                {"Tanks.NetworkTankRenderer::StopFreezeAsync", 34491},
                {"Tanks.NetworkTankRenderer::StopPlayInvincibility", 60231},
                {"Tanks.NetworkTankShooting::OnShot", 62484},
            }));
}

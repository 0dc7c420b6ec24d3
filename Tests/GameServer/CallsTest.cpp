// Clients in other languages know a remote call by its id, which comes from the names in its signature.
#include <gtest/gtest.h>
#include <map>
#include <set>
#include "Engine/Net/NetClass.h"

TEST(RemoteCallsTest, KeepTheirIds) {
  eng::completeNetClasses();
  std::map<std::string, const eng::NetCall*> calls;
  std::set<std::string> commands;
  for (const eng::ClassInfo* type : eng::classes()) {
    if (!type->net || !type->wireName.starts_with("Quarnel."))
      continue;
    for (const eng::NetCall& call : type->net->calls)
      if (calls.emplace(call.signature, &call).second && call.command)
        commands.insert(fmt::format("{} on channel {}", call.name, call.channel));
  }
  EXPECT_EQ(calls.size(), 35u);
  EXPECT_EQ(commands, (std::set<std::string>{"CmdClientToServerInputSync on channel 1", "DoActionCmd on channel 0"}));
  const std::pair<const char*, int> ids[] = {{"Tanks.NetworkTank::DoActionCmd", 3637},
                                             {"Tanks.NetworkTankPlayerInput::CmdClientToServerInputSync", 35689},
                                             {"Tanks.NetworkTank::RpcOnDeath", 44565},
                                             {"RoomScripts.NetworkRoomObject::RpcOnSpawn", 57202},
                                             {"RoomScripts.NetworkRoomObject::RpcOnUnSpawn", 58649},
                                             {"RoomScripts.NetworkRoom::ClientCompleteGame", 15570}};
  for (auto& [name, id] : ids) {
    const auto found = calls.find(std::string("System.Void Quarnel.GameServer.Scripts.") + name);
    ASSERT_NE(found, calls.end()) << name;
    EXPECT_EQ(found->second->id, id) << name;
  }
}

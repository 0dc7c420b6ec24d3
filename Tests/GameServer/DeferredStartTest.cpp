// On a client a behaviour starts when what it refers to is there.
#include <gtest/gtest.h>
#include "Engine/Net/Describe.h"
#include "GameServer/Network/NetworkClientManager.h"
#include "Tests/Engine/Net/NetWorld.h"

namespace Quarnel::GameServer {
static std::string seen;  // on the client

class Patient : public NetworkBehaviourExt {
  DESCRIBED(Patient)
  eng::Sync<bool> ready;

 private:
  bool IsReadyStartClient() override { return ready(); }
  void OnStartClientExt() override {
    NetworkBehaviourExt::OnStartClientExt();
    seen += "start ";
  }
  void OnStopClientExt() override {
    NetworkBehaviourExt::OnStopClientExt();
    seen += "stop ";
  }
};
CLASS(Patient, NetworkBehaviourExt) { c.sync(&Self::ready); }

struct DeferredStartTest : testing::Test, NetWorld {
  DeferredStartTest() {
    seen.clear();
    write("Patient.xml", "<object><NetObject/><Patient/></object>");
    start({"Patient.xml"});
    join();
    run(0.1);
    eng::Context::Scope scope(*engine);
    onServer = engine->make("Patient.xml").get<Patient>();
    onServer->net()->setMatchId({1});
    server().spawn(onServer->object());
    server().setPlayer(server().connection(1), onServer->net());
    run(0.1);
    onClient = players[0]->first<Patient>();
  }
  void queue(const std::string& what) {
    onClient->InvokeActionAfterClientStart(
        [this, what] { seen += what + (onClient->ClientStarted() ? " late " : " "); });
  }
  std::size_t started() { return players[0]->engine.service<NetworkClientManager>().GetCollection<Patient>().size(); }
  void unspawn() {
    eng::Context::Scope scope(*engine);
    server().unspawn(onServer->object());
  }
  eng::Ref<Patient> onServer, onClient;
};

TEST_F(DeferredStartTest, ActionsRunAtItsEnd) {
  queue("one");
  queue("two");
  EXPECT_EQ(seen, "");
  EXPECT_EQ(started(), 0u);
  {
    eng::Context::Scope scope(*engine);
    onServer->ready = true;
  }
  run(0.1);
  EXPECT_EQ(seen, "one two start ");
  EXPECT_EQ(started(), 1u);
  queue("three");
  unspawn();
  run(0.1);
  EXPECT_EQ(seen, "one two start three late stop ");
  EXPECT_EQ(started(), 0u);
}
TEST_F(DeferredStartTest, WhatNeverStartedIsNotStopped) {
  queue("one");
  unspawn();
  run(0.1);
  EXPECT_EQ(seen, "");
}
}  // namespace Quarnel::GameServer

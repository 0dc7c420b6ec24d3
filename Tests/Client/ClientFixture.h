// The client's systems over a backend that the test plays, on a clock that the test steps.
#pragma once
#include <gtest/gtest.h>
#include "Api/Client/ApiResponse.h"
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Client/UserEventSystem.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Application/Preferences.h"
#include "Engine/Scene/Engine.h"
#include "Tests/Client/FakeGameClient.h"

namespace Quarnel::Client {
class ClientFixture : public testing::Test {
 protected:
  ClientFixture() {
    engine.log.target = [this](eng::LogLevel level, const std::string& text) {
      (level == eng::LogLevel::Error ? errors : log).push_back(text);
    };
    Game::Build(std::unique_ptr<IGameClient>(&backend));
  }
  void Step(double seconds) { engine.step(seconds); }
  void SignIn(int lifetime = 3600) {
    authorization().SignInOverEmailAsync("a@b", "secret").forget();
    backend.Answer(
        "UserSignIn",
        AccessRefreshToken{
            .AccessToken = "access-1", .RefreshToken = "refresh-1", .TokenType = "bearer", .ExpiresIn = lifetime});
  }
  void Receive(UserEvent event) { backend.streams.back()->put(std::move(event)); }
  template <class P>
  void Receive(UserEventType type, P payload) {
    Receive({.Event = type, .Data = std::move(payload)});
  }
  void Connect() {
    SignIn();
    Receive({.Event = UserEventType::Connected});
  }
  std::ptrdiff_t Asked(const std::string& call) const {  // how often, without an answer yet
    return std::ranges::count_if(backend.asked, [&](const std::string& each) { return each.starts_with(call); });
  }
  static std::string KeysOf(const auto& dictionary) {
    std::string keys;
    for (const auto& [key, value] : dictionary)
      keys += fmt::format("{} ", key);
    return keys;
  }
  static AuthorizationSystem& authorization() { return *Game::Get<AuthorizationSystem>(); }
  static UserEventSystem& events() { return *Game::Get<UserEventSystem>(); }

  eng::Engine engine;
  eng::Context::Scope scope{engine};
  std::vector<std::string> log, errors;
  FakeGameClient& backend = *new FakeGameClient;  // belongs to the engine
};
}  // namespace Quarnel::Client

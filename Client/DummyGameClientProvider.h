#pragma once
#include "Api/Client/IGameClient.h"

namespace Quarnel::Client {
// A backend inside the program, to try screens without any server: one player with a few made-up tanks.
struct DummyGameClientProvider {
  static std::unique_ptr<Api::IGameClient> Get();
};
}  // namespace Quarnel::Client

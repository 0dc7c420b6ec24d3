#pragma once
#include "Api/Client/IGameClient.h"

namespace Quarnel::Client {
// The backend over HTTP, at the address that the settings give; without one, a stand-in on this machine.
struct HttpGameClientProvider {
  static std::unique_ptr<Api::IGameClient> Get();
  static bool IsChosen();  // the settings give an address
  static std::string GetApiBasePath();
  static std::string GetApiOwner();  // a name for the backend, also when its address changes: its tokens belong to it
};
}  // namespace Quarnel::Client

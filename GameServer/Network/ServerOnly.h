#pragma once
#include "Engine/Base/Log.h"
#include "Engine/Net/NetServer.h"

namespace Quarnel::GameServer {
// For operations that only a server may do: elsewhere they warn and do nothing.
inline bool IsServerActive(const char* operation) {
  if (eng::the<eng::NetServer>().active())
    return true;
  eng::logWarning("{} was called while the server was not active", operation);
  return false;
}
}  // namespace Quarnel::GameServer

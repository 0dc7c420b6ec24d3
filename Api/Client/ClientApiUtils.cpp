/*
 * Translates the engine's platform into the ClientType that the backend knows, and a ClientType
 * into its text.
 */
#include "Api/Client/ClientApiUtils.h"
#include "Engine/Application/ApplicationServices.h"

namespace Quarnel::Api::ClientApiUtils {
ClientType GetClientType() {
  // There is no default case, so a compiler can warn when the engine gains a platform. Until it is
  // listed here, it counts as Unknown, like Other.
  switch (eng::the<eng::ApplicationServices>().platform) {
    case eng::Platform::Android: return ClientType::Android;
    case eng::Platform::WebPage: return ClientType::Webgl;
    case eng::Platform::Windows: return ClientType::DesktopWindows;
    case eng::Platform::Ios: return ClientType::Ios;
    case eng::Platform::Other: break;
  }
  return ClientType::Unknown;
}
std::string GetClientTypeString() { return ClientTypeToString(GetClientType()); }
std::string ClientTypeToString(ClientType clientType) {
  // Takes Unknown as the lowest and Ios as the highest value. A number from outside that range
  // becomes "unknown" and never reaches WireText. A type added after Ios needs this bound moved.
  return clientType < ClientType::Unknown || clientType > ClientType::Ios ? "unknown" : WireText(clientType);
}
}  // namespace Quarnel::Api::ClientApiUtils

#include "Client/HttpGameClientProvider.h"
#include "Api/Client/AsyncHttpClientLogger.h"
#include "Api/Client/GameClientHttp.h"
#include "Api/Client/PlatformAsyncHttpClient.h"
#include "Common/Settings/ExtendedPlayerPrefs.h"

namespace Quarnel::Client {
using namespace Api;
using Common::ExtendedPlayerPrefs;

constexpr auto DEFAULT_BASE_PATH = "http://127.0.0.1:18080";  // of Apps/Backend
constexpr auto SERVER_API_URL_KEY = "server_api_url";
constexpr auto SERVER_API_URL_OWNER_KEY = "server_api_url_owner";
constexpr auto SERVER_API_URL_OVERRIDE_KEY = "server_api_url_override";
constexpr auto SERVER_API_URL_OVERRIDE_ENABLED_KEY = "server_api_url_override_enabled";

std::unique_ptr<IGameClient> HttpGameClientProvider::Get() {
  const std::string address = GetApiBasePath();
  eng::logInfo("api_server_url: {}", address);
  auto transport = std::make_shared<AsyncHttpClientLogger>(std::make_shared<PlatformAsyncHttpClient>());
  return std::make_unique<GameClientHttp>(std::move(transport), address);
}
static std::string Override() {
  return ExtendedPlayerPrefs::GetInt(SERVER_API_URL_OVERRIDE_ENABLED_KEY, 0) == 1
             ? ExtendedPlayerPrefs::GetString(SERVER_API_URL_OVERRIDE_KEY, "")
             : "";
}
bool HttpGameClientProvider::IsChosen() {
  return !Override().empty() || !ExtendedPlayerPrefs::GetString(SERVER_API_URL_KEY, "").empty();
}
std::string HttpGameClientProvider::GetApiBasePath() {
  if (const std::string other = Override(); !other.empty())
    return other;
  const std::string address = ExtendedPlayerPrefs::GetString(SERVER_API_URL_KEY, "");
  return address.empty() ? DEFAULT_BASE_PATH : address;
}
std::string HttpGameClientProvider::GetApiOwner() {  // that of `server_api_url` gets nothing of the other's
  const std::string other = Override();
  return other.empty() ? ExtendedPlayerPrefs::GetString(SERVER_API_URL_OWNER_KEY, GetApiBasePath()) : other;
}
}  // namespace Quarnel::Client

#include "Client/AuthorizationSystem.h"
#include <fmt/chrono.h>
#include "Api/Client/ApiResponse.h"
#include "Api/Client/ClientApiUtils.h"
#include "Client/HttpGameClientProvider.h"
#include "Client/UntilAnswered.h"
#include "Common/Settings/ExtendedPlayerPrefs.h"
#include "Common/Settings/PlayerPrefsStorageImpl.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Tasks/Waits.h"

namespace Quarnel::Client {
using Api::ClientApiUtils::GetClientType;
using Seconds = std::chrono::duration<double>;

constexpr auto KEY_REFRESH_TOKEN = "auth.refresh_token";
constexpr auto KEY_ACCESS_TOKEN = "auth.access_token";
constexpr auto KEY_ACCESS_TOKEN_EXPIRED_AT = "auth.access_token_expired_at";
constexpr auto refreshedBeforeEnd = std::chrono::minutes(5);
constexpr double betweenRefreshes = 5;  // seconds, at least

static bool IsBlank(const Text& text) { return !text || text->empty(); }

// ---- the tokens
void AuthorizationSystem::OnInit() {
  const bool isInside = Common::ExtendedPlayerPrefs::GetInt("debug.dummy_mode", 0) == 1;
  _owner = isInside ? "dummy" : HttpGameClientProvider::GetApiOwner();
}
// Tokens of the command line win over stored ones, and those over the built-in settings.
bool AuthorizationSystem::TakesGiven() const {
  const auto& commandLine = eng::the<eng::ApplicationServices>().startSettings;
  const Common::PlayerPrefsStorageImpl stored;
  const auto isGiven = [&](const char* key) { return commandLine.contains(key); };
  const auto isStored = [&](const char* key) { return stored.HasKey(key + ('@' + _owner)); };
  return _takesGiven && (isGiven(KEY_ACCESS_TOKEN) || isGiven(KEY_REFRESH_TOKEN) ||
                         !(isStored(KEY_ACCESS_TOKEN) || isStored(KEY_REFRESH_TOKEN)));
}
void AuthorizationSystem::Load() {
  const auto read = [this, isGiven = TakesGiven()](const std::string& key) {
    return isGiven ? Common::ExtendedPlayerPrefs::GetString(key)
                   : Common::PlayerPrefsStorageImpl().GetString(key + '@' + _owner);
  };
  _refreshToken = read(KEY_REFRESH_TOKEN);
  _accessToken = read(KEY_ACCESS_TOKEN);
  if (const Text text = read(KEY_ACCESS_TOKEN_EXPIRED_AT))
    if (const auto expiry = DateTime::parse(*text); expiry && expiry->instant())
      SetExpiry(*expiry->instant());
  Backend().SetAccessToken(_accessToken);
}
void AuthorizationSystem::SetExpiry(Instant expiry) {
  _accessTokenExpiredAt = expiry;
  _refreshAt = eng::Context::current().clock.realTime + Seconds(expiry - refreshedBeforeEnd - eng::now()).count();
}
void AuthorizationSystem::Save() {
  _takesGiven = false;
  Common::PlayerPrefsStorageImpl stored;
  const auto store = [&](std::string key, const Text& value) {
    key += '@' + _owner;
    value ? stored.SetString(key, *value) : stored.DeleteKey(key);
  };
  store(KEY_REFRESH_TOKEN, _refreshToken);
  store(KEY_ACCESS_TOKEN, _accessToken);
  store(KEY_ACCESS_TOKEN_EXPIRED_AT,
        _accessTokenExpiredAt ? Text(DateTime::local(*_accessTokenExpiredAt).text()) : Text());
  stored.Save();
}
void AuthorizationSystem::ApplyAccessRefreshToken(const AccessRefreshToken& reply, Text refreshToken) {
  if (IsBlank(reply.AccessToken))
    throw std::runtime_error("The backend has sent no access token");
  _refreshToken = std::move(refreshToken);
  _accessToken = reply.AccessToken;
  SetExpiry(eng::now() + std::chrono::seconds(reply.ExpiresIn));
  Backend().SetAccessToken(_accessToken);
  Save();
}

// ---- staying signed in
void AuthorizationSystem::SetAuthorized(bool authorized) {
  if (authorized)
    _scheduleRefresh = RefreshInTimeAsync();
  else
    _scheduleRefresh.cancel();
  Authorized = authorized;
}
Task<bool> AuthorizationSystem::AuthorizeAsync() {
  if (Authorized())
    co_return true;
  Load();
  if (IsBlank(_accessToken))
    co_return false;
  if (!_accessTokenExpiredAt || *_accessTokenExpiredAt <= eng::now()) {
    if (IsBlank(_refreshToken))
      co_return false;
    const Task<> refresh = RefreshTokenAsync();
    try {
      co_await refresh;
    } catch (const eng::Cancelled&) {
      if (refresh.running())  // the caller has given up waiting
        throw;
      co_return !IsBlank(_accessToken);  // the player has signed in or out meanwhile
    } catch (const ApiException& e) {
      if (!e.IsRefusal())
        throw;
      eng::logError("The stored tokens can't be refreshed: {}", e.what());
      SetAuthorized(false);
      co_return false;
    }
  }
  SetAuthorized(true);
  co_return true;
}
Task<> AuthorizationSystem::RefreshInTimeAsync() {
  const auto left = [this] {
    const Seconds due = *_accessTokenExpiredAt - refreshedBeforeEnd - eng::now();
    return std::min(due.count(), _refreshAt - eng::Context::current().clock.realTime);
  };
  for (;;) {
    eng::logInfo("AM: delay={}", std::chrono::round<std::chrono::seconds>(Seconds(left())));
    while (left() > 0)  // in short steps: the date goes on while the computer sleeps
      co_await eng::realDelay(std::min(left(), 10.0));
    if (IsBlank(_refreshToken))
      co_return;
    do {  // again after a failure, and for tokens that hardly live
      co_await FailureOf(RefreshTokenAsync());
      co_await eng::realDelay(betweenRefreshes);
    } while (left() <= 0);
  }
}
// One request for all who need it, which nobody but Logout and a new sign-in can stop: the backend may accept a refresh
// token only once.
Task<> AuthorizationSystem::RefreshTokenAsync() {
  if (!_refreshing.running()) {
    _refreshing = SendRefreshTokenAsync();
    owned += _refreshing;
  }
  return _refreshing;
}
Task<> AuthorizationSystem::SendRefreshTokenAsync() {
  const auto request =
      Backend().Auth().RefreshTokenAsync(TokenRefreshCommand{.RefreshToken = _refreshToken}, GetClientType());
  const auto reply = co_await request;  // which is still held here: this ends at once when it is cancelled
  ApplyAccessRefreshToken(*reply, reply->RefreshToken ? reply->RefreshToken : _refreshToken);
}

// ---- signing in and out
Task<> AuthorizationSystem::SignInAsync(Reply<AccessRefreshToken> reply) {
  const auto tokens = co_await std::move(reply);
  ApplyAccessRefreshToken(*tokens, tokens->RefreshToken);
  _refreshing.cancel();  // of the player who was signed in before
  SetAuthorized(true);
}
Task<> AuthorizationSystem::SignInOverEmailAsync(std::string email, std::string password) {
  return SignInAsync(
      Backend().Auth().UserSignInAsync(SignInByEmailCommand{.Email = email, .Password = password}, GetClientType()));
}
Task<> AuthorizationSystem::SignInOverGpgAsync(std::string authorizationCode) {
  return SignInAsync(Backend().Auth().AuthOverGpgAuthCodeAsync(authorizationCode, GetClientType()));
}
Task<> AuthorizationSystem::AuthOverSignInWithAppleAsync(AppleAuthRequest request) {
  return SignInAsync(Backend().Auth().AuthOverSignInWithAppleAsync(request, GetClientType()));
}
Task<> AuthorizationSystem::AuthOverDeviceIdAsync(DeviceIdAuthRequest request) {
  return SignInAsync(Backend().Auth().AuthOverDeviceIdAsync(request, GetClientType()));
}
Task<> AuthorizationSystem::AcceptAuthCodeAsync(std::string code) {
  return SignInAsync(Backend().Auth().AcceptAuthCodeAsync(code, GetClientType()));
}
void AuthorizationSystem::Logout() {
  _refreshToken = _accessToken = {};
  _refreshing.cancel();
  _accessTokenExpiredAt = {};
  Backend().SetAccessToken({});
  Save();
  SetAuthorized(false);
}

Task<> AuthorizationSystem::AddEmailAuthAsync(std::string email, std::string password, Text nickname) {
  co_await Backend().Auth().AddEmailAuthAsync(
      AddEmailPasswordAuthRequest{.Nickname = nickname, .Password = password, .Email = email});
}
Task<> AuthorizationSystem::AddGpgAuthAsync(std::string authorizationCode) {
  co_await Backend().Auth().AddGpgAuthAsync(authorizationCode);
}
Task<> AuthorizationSystem::AddSignInWithAppleAuthAsync(AppleAuthRequest request) {
  co_await Backend().Auth().AddSignInWithAppleAuthAsync(request);
}
}  // namespace Quarnel::Client

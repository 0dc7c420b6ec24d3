// Keeps the player signed in, also over restarts: it stores the tokens and refreshes them in time.
#pragma once
#include "Client/AbstractSystem.h"

namespace Quarnel::Client {
class AuthorizationSystem final : public AbstractSystem, Publishes<AuthorizationSystem> {
 public:
  Property<bool> Authorized;

  // Signs in with the stored tokens and tells whether that went well. If not, they stay stored for the next start.
  Task<bool> AuthorizeAsync();

  Task<> SignInOverEmailAsync(std::string email, std::string password);
  Task<> SignInOverGpgAsync(std::string authorizationCode);
  Task<> AuthOverSignInWithAppleAsync(AppleAuthRequest request);
  Task<> AuthOverDeviceIdAsync(DeviceIdAuthRequest request);
  Task<> AcceptAuthCodeAsync(std::string code);

  // Further ways to sign in to the account that is signed in now.
  Task<> AddEmailAuthAsync(std::string email, std::string password, Text nickname);
  Task<> AddGpgAuthAsync(std::string authorizationCode);
  Task<> AddSignInWithAppleAuthAsync(AppleAuthRequest request);

  void Logout();  // forgets the tokens; the backend isn't told

 private:
  void OnInit() override {}
  void SetAuthorized(bool authorized);
  void Load();
  void Save() const;
  Task<> SignInAsync(Reply<AccessRefreshToken> reply);
  Task<> RefreshTokenAsync();
  Task<> SendRefreshTokenAsync();
  Task<bool> TryRefreshTokenAsync();
  Task<> RefreshInTimeAsync();
  void ApplyAccessRefreshToken(const AccessRefreshToken& reply, Text refreshToken);

  Text _refreshToken, _accessToken;
  Optional<Instant> _accessTokenExpiredAt;
  double _refreshedAt = -1e9;  // real time; at first long ago
  Task<> _refreshing;
  eng::Latest _scheduleRefresh;
};
}  // namespace Quarnel::Client

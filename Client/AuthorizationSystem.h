// Keeps the player signed in, also over restarts: it stores the tokens and refreshes them in time. Each backend has
// tokens of its own.
#pragma once
#include "Client/AbstractSystem.h"

namespace Quarnel::Client {
class AuthorizationSystem final : public AbstractSystem, Publishes<AuthorizationSystem> {
 public:
  Property<bool> Authorized;

  // Signs in with the stored tokens, unless somebody is signed in. False when there are none or the backend refuses
  // them; without a clear answer it fails, and may be asked again. The tokens stay stored in any case.
  Task<bool> AuthorizeAsync();
  Task<> RefreshTokenAsync();  // happens in time by itself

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
  void OnInit() override;
  void SetAuthorized(bool authorized);
  bool TakesGiven() const;
  void Load();
  void SetExpiry(Instant expiry);
  void Save();
  Task<> SignInAsync(Reply<AccessRefreshToken> reply);
  Task<> SendRefreshTokenAsync();
  Task<> RefreshInTimeAsync();
  void ApplyAccessRefreshToken(const AccessRefreshToken& reply, Text refreshToken);

  std::string _owner;       // of the tokens: the backend
  bool _takesGiven = true;  // tokens from the settings, until somebody signs in or out
  Text _refreshToken, _accessToken;
  Optional<Instant> _accessTokenExpiredAt;
  double _refreshAt = 0;  // real time, at the latest: the date may be set back
  Task<> _refreshing;
  eng::Latest _scheduleRefresh;
};
}  // namespace Quarnel::Client

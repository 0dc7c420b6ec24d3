#pragma once
#include <map>
#include "Api/StandIn/PublicData.h"
#include "Api/StandIn/World.h"

namespace Quarnel::Api::StandIn {
// All accounts, each in a world of its own, and who may enter which. Answers whatever needs no signed-in player.
class Accounts : public PublicData {
 public:
  using Send = std::function<void(const std::string& account, const std::string& event)>;
  Accounts(Send send, MatchHost* host, Instant now, SavedGame saved = {});  // without any, the established player's

  World& Of(const std::string& id);
  World& Established() { return *_worlds.front(); }
  World& Playing();  // whose client has called last; at first the established player's
  World& AddNewcomer();
  World* SignedIn(std::string_view authorization);  // the header's value; none for a token that has ended
  std::size_t Count() const { return _worlds.size(); }
  void Advance(Instant now);
  SavedGame Save() const;
  std::vector<UserWalletHistoryRow> Transaction(const std::string& id) const;  // all payments with this `TxId`

  void VersionAppears(std::string latest);
  void LogOut(World& who, LogoutCause cause, std::string message);  // the tokens end
  void Ban(World& who, std::string why);
  GenerateAuthCodeResponse MakeCode(const World& who);  // signs in once

  AccessRefreshToken UserSignIn(SignInByEmailCommand command, Optional<ClientType>);
  AccessRefreshToken AuthOverDeviceId(DeviceIdAuthRequest request, Optional<ClientType>);
  AccessRefreshToken AuthOverGpgAuthCode(std::string code, Optional<ClientType>) { return Enter("gpg " + code); }
  AccessRefreshToken AuthOverSignInWithApple(AppleAuthRequest request, Optional<ClientType>);
  AccessRefreshToken AcceptAuthCode(std::string code, Optional<ClientType>);
  AccessRefreshToken RefreshToken(TokenRefreshCommand command, Optional<ClientType>);
  GenerateAuthCodeResponse GenerateAuthCodeByUser(LoginCommand command);

 private:
  World& Add(Account account);
  World* Find(auto matches);
  World* With(const std::string& signIn);
  AccessRefreshToken Enter(const std::string& signIn);
  AccessRefreshToken SignIn(World& who);
  Instant _now;
  const Send _send;
  MatchHost* const _host;
  std::vector<std::unique_ptr<World>> _worlds;
  struct Code {
    std::string account;
    Instant ends;
  };
  std::map<std::string, Code> _codes;
};
}  // namespace Quarnel::Api::StandIn

#include "Api/StandIn/Accounts.h"
#include <random>
#include "Api/Records/UserEventData.h"
#include "Api/StandIn/Password.h"
#include "Engine/Base/Text.h"

namespace Quarnel::Api::StandIn {
Accounts::Accounts(Send send, MatchHost* host, Instant now, SavedGame saved)
    : _now(now), _send(std::move(send)), _host(host) {
  if (!saved.Accounts.empty())
    _now = saved.Time;  // what has passed since then passes with the first step
  for (Account& account : saved.Accounts)
    Add(std::move(account));
  if (_worlds.empty())
    Add(Tables::EstablishedPlayer(now));
}
// The others have e-mails as well: "anna@example.org".
static bool IsOfPerson(const std::string& signIn) {
  return std::ranges::any_of(
      Tables::people, [&](const Tables::Person& person) { return signIn == "email " + person.id + "@example.org"; });
}
World& Accounts::Add(Account account) {
  if (account.TokenKey.empty())
    account.TokenKey = NewSecret();
  const std::string id = *account.User.UniqueId;
  return *_worlds.emplace_back(std::make_unique<World>(
      std::move(account), _now,
      World::Surroundings{.send = [this, id](const std::string& event) { _send(id, event); },
                          .host = _host,
                          .isTaken = [this](const std::string& signIn) { return With(signIn) || IsOfPerson(signIn); },
                          .beside = [this](const std::function<void()>& work) { beside(work); }}));
}
World* Accounts::Find(auto matches) {
  const auto found = std::ranges::find_if(_worlds, [&](const auto& world) { return matches(world->account); });
  return found != _worlds.end() ? found->get() : nullptr;
}
World* Accounts::With(const std::string& signIn) {
  return Find([&](const Account& account) { return std::ranges::count(account.SignIns, signIn); });
}
World& Accounts::Playing() {
  return **std::ranges::max_element(_worlds, {}, [](const auto& world) { return world->lastCall; });
}
World& Accounts::Of(const std::string& id) {
  World* world = Find([&](const Account& account) { return account.User.UniqueId == id; });
  return world ? *world : throw Refusal{404, "user_not_found:" + id};
}
void Accounts::Advance(Instant now) {
  _now = now;
  for (const auto& world : _worlds)
    world->Advance(now);
}
SavedGame Accounts::Save() const {
  SavedGame game{.Version = SavedGame::version, .Time = _now};
  for (const auto& world : _worlds)
    game.Accounts.push_back(world->account);
  return game;
}
std::vector<UserWalletHistoryRow> Accounts::Transaction(const std::string& id) const {
  std::vector<UserWalletHistoryRow> rows;
  for (const auto& world : _worlds)
    std::ranges::copy_if(world->account.Payments, std::back_inserter(rows),
                         [&](const UserWalletHistoryRow& row) { return row.TxId == id; });
  return rows;
}
void Accounts::VersionAppears(std::string latest) {
  version.LatestVersion = std::move(latest);
  for (const auto& world : _worlds)
    world->Tell("version_updated");
}

// ---- tokens follow from the account's secret, so that they outlive the program; a new secret ends them
static AccessRefreshToken TokensOf(const Account& account) {
  if (!account.BannedFor.empty())
    throw Refusal{403, "This account is banned (" + account.BannedFor + ")"};
  return {.AccessToken = "access-" + account.TokenKey,
          .RefreshToken = "refresh-" + account.TokenKey,
          .TokenType = "bearer",
          .ExpiresIn = 3600};
}
World* Accounts::SignedIn(std::string_view authorization) {
  World* world = Find([&](const Account& account) { return authorization == "Bearer access-" + account.TokenKey; });
  if (world)
    world->lastCall = _now;
  return world;
}
void Accounts::LogOut(World& who, LogoutCause cause, std::string message) {
  who.account.TokenKey = NewSecret();
  who.Tell(UserEventDataLogout{.Cause = cause, .Message = std::move(message)});
}
void Accounts::Ban(World& who, std::string why) {
  who.account.BannedFor = why;
  LogOut(who, LogoutCause::Banned, std::move(why));
}
AccessRefreshToken Accounts::RefreshToken(TokenRefreshCommand command, Optional<ClientType>) {
  const World* world =
      Find([&](const Account& account) { return command.RefreshToken == "refresh-" + account.TokenKey; });
  return world ? TokensOf(world->account) : throw Refusal{401, "The refresh token is not valid"};
}

// ---- ways to sign in
// One client at a time: two would take the tank of a battle from each other.
AccessRefreshToken Accounts::SignIn(World& who) {
  LogOut(who, LogoutCause::EnterFromAnotherDevice, "");
  return TokensOf(who.account);
}
AccessRefreshToken Accounts::UserSignIn(SignInByEmailCommand command, Optional<ClientType>) {
  World* world = With("email " + eng::lowered(command.Email.value_or("")));
  if (!world || !world->HasPassword(command.Password))
    throw Refusal{400, "Bad credentials"};
  return SignIn(*world);
}
AccessRefreshToken Accounts::AuthOverDeviceId(DeviceIdAuthRequest request, Optional<ClientType>) {
  if (request.DeviceId.value_or("").empty())
    throw Refusal{400, "Bad credentials"};
  return Enter("device " + *request.DeviceId);
}
AccessRefreshToken Accounts::AuthOverSignInWithApple(AppleAuthRequest request, Optional<ClientType>) {
  return Enter("apple " + request.IdentityToken.value_or(""));
}
// The first device belongs to the established player, and each further one to a newcomer.
AccessRefreshToken Accounts::Enter(const std::string& signIn) {
  constexpr std::size_t longest = 4096;
  if (signIn.size() > longest)
    throw Refusal{400, "Bad credentials"};
  World* world = With(signIn);
  const auto isDevice = [](const std::string& way) { return way.starts_with("device "); };
  if (!world && isDevice(signIn) && std::ranges::none_of(Established().account.SignIns, isDevice))
    world = &Established();
  if (!world)
    world = &AddNewcomer();
  if (!std::ranges::count(world->account.SignIns, signIn))
    world->account.SignIns.push_back(signIn);
  return SignIn(*world);
}
World& Accounts::AddNewcomer() { return Add(Tables::Newcomer(static_cast<int>(_worlds.size()))); }
GenerateAuthCodeResponse Accounts::MakeCode(const World& who) {
  constexpr std::string_view signs = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";  // none looks like another
  std::random_device device;
  std::string code;
  while (code.size() < 6)
    code += signs[device() % signs.size()];
  const Instant ends = _now + Tables::codeLasts;
  std::erase_if(_codes, [&](const auto& old) { return old.second.ends <= _now; });
  _codes[code] = {who.Id(), ends};
  return {.Code = code, .ExpiredAt = DateTime::utc(ends)};
}
GenerateAuthCodeResponse Accounts::GenerateAuthCodeByUser(LoginCommand command) {
  const World* world = Find([&](const Account& account) { return account.User.Nickname == command.Nickname; });
  if (!world || !world->HasPassword(command.Password))
    throw Refusal{400, "Bad credentials"};
  return MakeCode(*world);
}
AccessRefreshToken Accounts::AcceptAuthCode(std::string code, Optional<ClientType>) {
  const auto found = _codes.extract(eng::uppered(eng::trimmed(code)));
  if (!found || found.mapped().ends <= _now)
    throw Refusal{400, "auth_code_not_found_or_expired:unknown code"};
  return SignIn(Of(found.mapped().account));
}
}  // namespace Quarnel::Api::StandIn

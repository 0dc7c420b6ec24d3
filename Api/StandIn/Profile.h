/*
 * Reads and changes one player's data and the ways to sign in to them. The caller hands in how to
 * find out whether a way to sign in is taken, and how to do slow work. GPG and Apple go straight
 * to the private Add, while e-mail also brings a password.
 */
#pragma once
#include "Api/Records/SignIn.h"
#include "Api/StandIn/Password.h"
#include "Api/StandIn/Player.h"

namespace Quarnel::Api::StandIn {
// The player's own data, and the ways to sign in to them.
class Profile {
 public:
  using IsTaken = std::function<bool(const std::string& signIn)>;  // by any account
  Profile(Player& player, IsTaken isTaken, Beside beside)
      : _player(player), _isTaken(std::move(isTaken)), _beside(std::move(beside)) {}
  bool HasPassword(const Text& password) const;

  UserDto ProfileGet() { return _player.account.User; }
  void ProfileChangeRegion(std::string region) { _player.account.User.Region = region; }
  void UserChangePassword(UserChangePasswordCommand command);
  void AddEmailAuth(AddEmailPasswordAuthRequest request);
  void AddGpgAuth(std::string code) { Add("gpg", code); }
  void AddSignInWithAppleAuth(AppleAuthRequest request) { Add("apple", request.IdentityToken.value_or("")); }

 private:
  void Add(const std::string& method, const std::string& proof);
  std::string HashedBeside(const Text& password) const;
  // Not owned, so the Player has to outlive this object.
  Player& _player;
  const IsTaken _isTaken;
  const Beside _beside;
};
}  // namespace Quarnel::Api::StandIn

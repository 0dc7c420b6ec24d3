// Signing in with Google Play Games.
#pragma once
#include "Api/Records/Record.h"
#include "Engine/Tasks/Task.h"

namespace Quarnel::Menu {
// The calls of the system's own service. As it stands there is none; a port to a system that has one provides it, and
// the buttons for it appear.
class GooglePlayGames {
 public:
  enum class Status { Success, InternalError, Canceled, NotAvailable };
  GooglePlayGames() = default;
  GooglePlayGames(const GooglePlayGames&) = delete;
  virtual ~GooglePlayGames() = default;
  virtual bool IsAvailable() const { return false; }
  virtual eng::Task<Status> AuthenticateAsync(bool mayAskThePlayer);
  virtual eng::Task<Api::Text> RequestServerAuthCodeAsync();  // none: refused
};

struct SignInByGooglePlayGames {
  // The backend takes this code as proof of the player's identity. Cancelled if the player has cancelled it.
  static eng::Task<std::string> GetAuthCodeAsync();
};
}  // namespace Quarnel::Menu

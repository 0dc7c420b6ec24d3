// Looks other players up. None when there is no such player, or no line to the backend; while live events tell that it
// stands, a lost reply is asked for again.
#pragma once
#include <functional>
#include "Client/AbstractSystem.h"

namespace Quarnel::Client {
class OtherProfileSystem final : public AbstractSystem {
 public:
  Reply<UserProfileDto> GetProfileAsync(std::string userUniqueId);
  Reply<UserProfileDto> FindProfileAsync(std::string query);

 private:
  void OnInit() override {}
  static Reply<UserProfileDto> OrNone(std::function<Reply<UserProfileDto>()> ask);
};
}  // namespace Quarnel::Client

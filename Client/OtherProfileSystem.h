// Looks other players up. None when there is no such player or the backend does not answer: while live events tell that
// the line stands, it is asked three times.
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

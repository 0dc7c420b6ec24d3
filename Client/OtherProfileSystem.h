// Looks other players up. None when there is no such player or the backend does not answer.
#pragma once
#include "Client/AbstractSystem.h"

namespace Quarnel::Client {
class OtherProfileSystem final : public AbstractSystem {
 public:
  Reply<UserProfileDto> GetProfileAsync(std::string userUniqueId);
  Reply<UserProfileDto> FindProfileAsync(std::string query);

 private:
  void OnInit() override {}
};
}  // namespace Quarnel::Client

// The match modes that are offered, by their match type.
#pragma once
#include "Client/DataSystem.h"

namespace Quarnel::Client {
class MatchModeSystem final : public DataSystem, Publishes<MatchModeSystem> {
 public:
  MatchModeSystem() : DataSystem(WhenCut::DropsReload, {UserEventType::MatchModes}) {}

  Records<MatchInfoDto> MatchTypes;
  Shared<MatchInfoDto> GetMatchInfo(const Text& matchType) const {
    return matchType ? MatchTypes[*matchType] : nullptr;
  }

 private:
  Task<> RefreshAsync() override;
  void OnUserEvent(const UserEvent&) override { Refresh(); }
};
}  // namespace Quarnel::Client

// A kind of battle to choose. It is locked when the backend doesn't offer it, when the player has no tank for it, or
// when the player's group is too large; a press then tells why, or how to get a tank.
#pragma once
#include "Api/Records/Matchmaking.h"
#include "Client/LoadingSystem.h"
#include "Engine/Reactive/Shared.h"
#include "Engine/Ui/Ui.h"

namespace Quarnel::Menu {
struct MatchTypeLock {
  bool Inactive = true;               // not offered now
  bool IsDirectory = false;           // leads to further kinds of battles
  bool TankRequired = false;          // and there is none that may take part
  bool HaveGroupRequirements = true;  // the group fits into a team
  bool Locked() const { return Inactive || (!IsDirectory && (TankRequired || !HaveGroupRequirements)); }
};
MatchTypeLock LockOf(const eng::Shared<Api::MatchInfoDto>& matchInfo, bool haveAnyTanks, bool havePaidTanks,
                     int groupSize);

class MatchTypeButton : public eng::Component {
  DESCRIBED(MatchTypeButton)
 public:
  const std::string& MatchType() const { return _matchType; }
  bool Locked() const { return Lock().Locked(); }

 protected:
  void created() override;
  void display() override;

 private:
  MatchTypeLock Lock() const;
  void Press();
  static Client::LoadingSystem* MissingData();  // for the lock: the system that still loads it, or none
  void AskAgain(Client::LoadingSystem& missing);
  eng::Task<> OfferTankAsync();
  eng::Task<> TellGroupIsTooLargeAsync();

  // Set by the template:
  std::string _matchType;
  const eng::Look *_usual = nullptr, *_closed = nullptr;  // of the button beside it

  eng::Part<eng::Image> _image{this, "kind"};
  eng::Part<eng::SceneObject> _lock{this, "lock"}, _stripes{this, "stripes", eng::Optional};
};
}  // namespace Quarnel::Menu

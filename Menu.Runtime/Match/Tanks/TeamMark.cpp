#include "Engine/Scene/Describe.h"
#include "Engine/Scene/SpriteRenderer.h"
#include "Menu.Runtime/Match/Model/BattleDataModel.h"
#include "Menu.Runtime/Match/Model/GameTeamViewSettings.h"

namespace Quarnel::Menu {
class TeamMark : public eng::Component {  // the shape of its team, on the ground below a tank
  DESCRIBED(TeamMark)
 protected:
  void created() override { _tank = object().getAbove<GameServer::NetworkTank>(); }
  void display() override {
    const bool isSeen = eng::the<BattleDataModel>().IsSeen(*_tank);
    _picture->sprite = isSeen ? _teamViewSettings->GetTeamMark(_tank->TeamId()) : nullptr;
  }

 private:
  eng::Part<eng::SpriteRenderer> _picture{this, "."};
  eng::Asset<GameTeamViewSettings> _teamViewSettings{this, "match/TeamViews.xml"};
  eng::Ref<GameServer::NetworkTank> _tank;
};

CLASS(TeamMark, eng::Component) {}
}  // namespace Quarnel::Menu

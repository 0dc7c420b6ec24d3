#pragma once
#include "Engine/Ui/Image.h"
#include "Menu.Runtime/Shared/Widgets/TextSwapView.h"

namespace Quarnel::Menu {
class TeamScoreView : public eng::Component {
  DESCRIBED(TeamScoreView)
 public:
  void SetScore(int score) { _teamValueText->SetText(std::to_string(score)); }
  void SetTeamFlagSprite(const std::shared_ptr<const eng::Sprite>& sprite) { _teamFlagImage->sprite = sprite; }

 private:
  eng::Part<TextSwapView> _teamValueText{this, "score"};
  eng::Part<eng::Image> _teamFlagImage{this, "flag"};
};
}  // namespace Quarnel::Menu

// The reward of a match. The notices about the tank that follow from it come once this has gone.
#pragma once
#include "Api/Records/MatchResult.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Matchmaking/Reward/RewardCard.h"
#include "Menu.Runtime/Shared/RankViewRepository.h"
#include "Menu.Runtime/Shell/Frames/FrameViewBase.h"

namespace Quarnel::Menu {
struct MatchPlayerResultData {
  Api::MatchPlayerResult result;
  Api::Text tankUniqueId;  // that has played
};

class RewardView : public TabbedFrameViewBase {
  DESCRIBED(RewardView)
 public:
  void Setup(const MatchPlayerResultData& data, const Api::Text& matchType);

 protected:
  void display() override;
  void destroyed() override;

 private:
  void ShowTitle();
  MatchPlayerResultData _data;
  Api::Text _matchType;
  eng::Asset<RankViewRepository> _rankViewRepository{this, "ui/ranks.xml"};
  eng::Part<eng::SceneObject> _winTitle{this, "victory"}, _loseTitle{this, "defeat"}, _drawTitle{this, "draw"};
  eng::Part<eng::SceneObject> _expBlock{this, "experience"}, _ratingBlock{this, "rating"},
      _firstPositionBlock{this, "first-place"}, _unranked{this, "unranked"};
  eng::Part<eng::Label> _expChangeText{this, "experience-change"};
  eng::Part<RewardCard> _rating{this, "rating-change"}, _gold{this, "gold"}, _damage{this, "damage"},
      _kills{this, "kills"};
  eng::Part<eng::Image> _rankImage{this, "rank"};
};
}  // namespace Quarnel::Menu

// The names above the other players' tanks.
#pragma once
#include "Engine/Draw/Camera.h"
#include "Menu.Runtime/Match/Effects/GenericViewPool.h"
#include "Menu.Runtime/Match/Model/BattleDataModel.h"
#include "Menu.Runtime/Match/Model/GameTeamViewSettings.h"
#include "Menu.Runtime/Match/Tanks/InGamePlayerNameView.h"

namespace Quarnel::Menu {
class GamePlayerNamesManager : public eng::Component {
  DESCRIBED(GamePlayerNamesManager)
 public:
  struct Seen {
    bool isDead = false, isLocalPlayer = false, isOverlapped = false, isSameTeam = false;
  };
  // Friends are named wherever they are; others only when the player wants it, and under cover only when he wants that.
  static bool IsShowPlayerName(Seen tank, bool showPlayerNames, bool alwaysShowPlayerNames);

 protected:
  void becameActive() override;
  void lateUpdate() override;
  void becameInactive() override;

 private:
  struct Plate {
    BattleDataModel::Tank tank;
    eng::Ref<InGamePlayerNameView> view;
    eng::Rect place{};  // clear of other plates; it moves there softly. Both in units of the interface
    float lift = 0;     // how far above its usual place it is
  };
  bool IsShown(const BattleDataModel::Tank& tank) const;  // reactive
  void CreateView(const BattleDataModel::Tank& tank);
  void DeleteView(const BattleDataModel::Tank& tank);
  void LiftPlates(float frameTime);
  void UpdatePosition(const Plate& plate) const;
  float AlphaOf(const Plate& plate) const;
  bool CoversATank(const Plate& plate) const;
  // Set by the template:
  const eng::Template* _nameTemplate = nullptr;
  eng::Vec2 _offset;  // of a plate's lower edge from the middle of its tank, in units of the world

  eng::Part<GenericViewPool> _pool{this, "/"};
  eng::Part<eng::SceneObject> _parent{this, "/Marks/names"};
  eng::Part<eng::Camera> _camera{this, "/Camera"};
  eng::Asset<GameTeamViewSettings> _teamViewSettings{this, "match/TeamViews.xml"};
  eng::Subscriptions _show;
  eng::Dictionary<std::string, BattleDataModel::Tank> _shown;
  std::vector<Plate> _plates;
};
}  // namespace Quarnel::Menu

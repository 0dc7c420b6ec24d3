// Leaves only a window around one's own tank, when a darkness lies on it.
#pragma once
#include "Engine/Draw/Camera.h"
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/Group.h"
#include "Engine/Ui/Layout.h"
#include "Menu.Runtime/Match/Model/BattleDataModel.h"

namespace Quarnel::Menu {
class DarknessManagerView : public eng::Component {
  DESCRIBED(DarknessManagerView)
 public:
  void SetVisible(bool visible, int range, bool animated);
  void Show(int range);  // in cells
  void Hide();
  void ShowAnimated(int range);
  void HideAnimated();

 protected:
  void becameActive() override;
  void lateUpdate() override;
  void becameInactive() override;

 private:
  void OnLiveLocalPlayerChanged(const BattleDataModel::Tank& tank);
  void Animate(eng::Vec2 window, float alpha);
  void SurroundHole();
  eng::Vec2 WindowOf(int range) const { return rangeToSize * static_cast<float>(range); }
  eng::Vec2 WholeSize() const { return eng::Layout::of(*_root).size(); }
  // Set by the template:
  std::vector<eng::Ref<eng::SceneObject>> _shades;  // left of the hole, right, below and above
  eng::Vec2 rangeToSize{40, 40};                    // units of the interface for a cell of range

  eng::Part<eng::SceneObject> _root{this, "all"}, _viewRect{this, "all/window"},
      _hole{this, "all/window/hole"};  // round, also while the window grows to the screen's proportions
  eng::Part<eng::Camera> _camera{this, "/Camera"};
  BattleDataModel::Tank _localPlayer;
  eng::Subscriptions _limitedVisibleSubscription;
  eng::TweenSlot _tween;
};
}  // namespace Quarnel::Menu

#include "Menu.Runtime/Match/Tanks/DarknessManagerView.h"
#include <cmath>
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Match/Map/OnScreen.h"

namespace Quarnel::Menu {
CLASS(DarknessManagerView, eng::Component) {
  c.field("_shades", &Self::_shades);
  c.field("rangeToSize", &Self::rangeToSize);
}

void DarknessManagerView::becameActive() {
  SurroundHole();
  on([] { return eng::the<BattleDataModel>().LivingLocalPlayer(); },
     [this](const BattleDataModel::Tank& tank) { OnLiveLocalPlayerChanged(tank); });
}
void DarknessManagerView::becameInactive() {
  _tween.stop();
  _limitedVisibleSubscription.clear();
}
// The shades reach from the hole's edges to far beyond those of the screen.
void DarknessManagerView::SurroundHole() {
  constexpr float kFar = 8000;
  struct Side {
    eng::Vec2 anchorMin, anchorMax, pivot, size;
  };
  constexpr Side kSides[] = {{{0, 0}, {0, 1}, {1, 0.5f}, {kFar, kFar}},
                             {{1, 0}, {1, 1}, {0, 0.5f}, {kFar, kFar}},
                             {{0, 0}, {1, 0}, {0.5f, 1}, {0, kFar}},
                             {{0, 1}, {1, 1}, {0.5f, 0}, {0, kFar}}};
  eng::Layout::of(*_hole).moves();
  for (std::size_t i = 0; i < std::min(_shades.size(), std::size(kSides)); ++i) {
    const Side& side = kSides[i];
    eng::Layout& shade = eng::Layout::of(*_shades[i]);
    shade.setAnchorMin(side.anchorMin);
    shade.setAnchorMax(side.anchorMax);
    shade.setPivot(side.pivot);
    shade.setSizeDelta(side.size);
    shade.setAnchoredPosition({});
  }
}

void DarknessManagerView::OnLiveLocalPlayerChanged(const BattleDataModel::Tank& tank) {
  _localPlayer = tank;
  _limitedVisibleSubscription.clear();
  if (!tank)
    return HideAnimated();
  const auto& range = tank->TankStatus().LimitVisibleRange;
  SetVisible(range() > 0, range(), false);
  _limitedVisibleSubscription.on(range, [this](int now, int) { SetVisible(now > 0, now, true); });
}
void DarknessManagerView::SetVisible(bool visible, int range, bool animated) {
  if (visible)
    return animated ? ShowAnimated(range) : Show(range);
  animated ? HideAnimated() : Hide();
}
void DarknessManagerView::Show(int range) {
  _tween.stop();  // one that hides it would go on
  _root->setActive(true);
  eng::Group::of(*_root).alpha = 1;
  eng::Layout::of(*_viewRect).setSize(WindowOf(range));
}
void DarknessManagerView::Hide() { _root->setActive(false); }
void DarknessManagerView::ShowAnimated(int range) {
  _tween.stop();
  _root->setActive(true);
  eng::Group::of(*_root).alpha = 0;
  eng::Layout::of(*_viewRect).setSize(WholeSize());
  Animate(WindowOf(range), 1);
}
void DarknessManagerView::HideAnimated() {
  _tween.stop();
  _root->setActive(true);
  Animate(WholeSize(), 0);
}
void DarknessManagerView::Animate(eng::Vec2 window, float alpha) {
  constexpr double kSeconds = 0.5;
  eng::Sequence change;
  change.append(eng::tween(&eng::Layout::of(*_viewRect), &eng::Layout::size, &eng::Layout::setSize, window, kSeconds));
  _tween = change.join(eng::tween(&eng::Group::of(*_root), &eng::Group::alpha, alpha, kSeconds));
}

void DarknessManagerView::lateUpdate() {
  if (!_root->active())
    return;
  const eng::Vec2 window = eng::Layout::of(*_viewRect).size();
  const float scale = eng::the<eng::Screen>().scale(), side = std::max(window.x, window.y);
  const float whole = std::round(side * scale) / scale;  // pixels, so that the shades join it without a seam
  eng::Layout::of(*_hole).setSize({whole, whole});
  if (_localPlayer)
    PlaceOnScreen(eng::Layout::of(*_viewRect), *_camera, _localPlayer->object().worldPosition());
}
}  // namespace Quarnel::Menu

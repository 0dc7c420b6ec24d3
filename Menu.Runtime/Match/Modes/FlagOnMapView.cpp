#include "Menu.Runtime/Match/Modes/FlagOnMapView.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Layout.h"

namespace Quarnel::Menu {
CLASS(FlagOnMapView, eng::Component) {}
void FlagOnMapView::Clear() {
  _tween.stop();
  onClear.clear();
  eng::Layout::of(object()).scale = {1, 1};
  _image->setAlpha(1);
}
void FlagOnMapView::SpawnAnimate() {
  constexpr double kSeconds = 0.3;
  eng::Layout& layout = eng::Layout::of(object());
  layout.scale = {2, 2};
  _image->setAlpha(0);
  eng::Sequence appear;
  appear.append(eng::tween(&layout, &eng::Layout::scale, eng::Vec2{1, 1}, kSeconds));
  _tween = appear.join(eng::tween(_image, &eng::Image::alpha, &eng::Image::setAlpha, 1.f, kSeconds));
}
}  // namespace Quarnel::Menu

#include "Menu.Runtime/Shell/Windows/ModalLoader.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Focus.h"

namespace Quarnel::Menu {
CLASS(ModalLoader, eng::Component) {}

void ModalLoader::OnCreated() {
  _originalSpinnerAnchoredPosition = _spinner->anchoredPosition();
  _originalLabelAnchoredPosition = _label->anchoredPosition();
  object().setActive(false);
}
// The spinner comes from below and the label from above, both from near to far.
eng::Sequence ModalLoader::Fly(float alpha, float scale, float away) {
  constexpr double kDuration = 1;
  eng::Sequence all;
  all.append(eng::tween(&eng::Group::of(object()), &eng::Group::alpha, alpha, kDuration));
  for (eng::Layout* part : {_spinner.get(), _label.get()})
    all.join(eng::tween(part, &eng::Layout::scale, eng::Vec2{scale, scale}, kDuration));
  all.join(
      eng::tween(_spinner, &eng::Layout::y, &eng::Layout::setY, _originalSpinnerAnchoredPosition.y - away, kDuration));
  all.join(eng::tween(_label, &eng::Layout::y, &eng::Layout::setY, _originalLabelAnchoredPosition.y + away, kDuration));
  all.inRealTime();
  return all;
}
eng::Task<> ModalLoader::ShowAsync() {
  if (_state == State::Show)
    co_return;
  _state = State::Show;
  eng::the<eng::Focus>().onEscape(_whileShown, [] {});  // nothing below it hears of the key
  SetMessage("", false);
  object().setActive(true);
  eng::Group& group = eng::Group::of(object());
  group.touchable = true;
  group.alpha = 0;
  Fly(0, 3, _spinner->parent()->size().y).complete();
  _spinnerTween =
      eng::tween(_spinner, &eng::Layout::angle, -360, 1).relative().ease(eng::Ease::Linear).repeat().inRealTime();
  _shown = eng::Completion<void>();
  const auto shown = _shown.task();
  _tween = Fly(1, 1, 0).then([this] { _shown.set(); });
  co_await shown;
}
void ModalLoader::ShowAtOnce() {
  ShowAsync().forget();
  _tween->complete();
}
void ModalLoader::Hide() {
  if (_state != State::Show)
    return;
  _state = State::Hide;
  _whileShown.clear();
  _shown.set();
  eng::Group::of(object()).touchable = false;
  _tween = Fly(0, 3, _spinner->parent()->size().y).then([this] {
    _spinnerTween.stop();
    object().setActive(false);
  });
}
}  // namespace Quarnel::Menu

#include "Menu.Runtime/Match/Tanks/GameDamagePopupView.h"
#include <fmt/format.h>
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Layout.h"

namespace Quarnel::Menu {
CLASS(GameDamagePopupView, eng::Component) { c.field("_text", &Self::_text); }
std::string GameDamagePopupView::TextOf(int damage) { return fmt::format("{}", static_cast<float>(damage / 100) / 10); }
void GameDamagePopupView::SetValue(int damage, bool crit) {
  for (const auto& label : _text)
    label->text = TextOf(damage);
  _crit->setActive(crit);
}
void GameDamagePopupView::Clear() {
  for (const auto& label : _text)
    label->text = "";
  _crit->setActive(false);
  of = nullptr;
}
void GameDamagePopupView::Play(std::function<void()> onComplete) {
  constexpr double kAppear = 0.5, kRise = 1, kVanish = 0.5;  // seconds
  constexpr float kHeight = 20;
  eng::Layout& layout = eng::Layout::of(object());
  eng::Group& fade = eng::Group::of(object());
  layout.scale = {};
  fade.alpha = 0;
  const auto scale = [&](float to, double seconds) {
    return eng::tween(&layout, &eng::Layout::scale, eng::Vec2{to, to}, seconds);
  };
  eng::Sequence course;
  course.append(scale(1, kAppear)).join(eng::tween(&fade, &eng::Group::alpha, 1.f, kAppear));
  course.join(eng::tween(&layout, &eng::Layout::y, &eng::Layout::setY, kHeight, kRise).relative());
  course.insert(kRise, scale(0, kVanish)).insert(kRise, eng::tween(&fade, &eng::Group::alpha, 0.f, kVanish));
  _tween = course.call(std::move(onComplete));
}
}  // namespace Quarnel::Menu

#include "Menu.Runtime/Shell/Windows/WaitingSign.h"
#include <algorithm>
#include <array>
#include "Engine/Scene/Describe.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Ui/Interaction.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shell/Windows/DefaultExceptionHandlerManager.h"
#include "Menu.Runtime/Shell/Windows/PopupManager.h"

namespace Quarnel::Menu {
class WaitingLinks : public eng::Widget {  // not as faint as other pictures on a button that is off
  DESCRIBED(WaitingLinks)
 public:
  void enter(eng::Inside& inside) const override { inside.pictures = 1; }
};
CLASS(WaitingLinks, eng::Widget) {}
CLASS(Loader, eng::Component) {}

eng::Task<> Loader::TurnAsync() {
  static constexpr std::array kLight{1.f, 0.6f, 0.35f, 0.15f, 0.15f};  // of the link that is lit, then of those behind
  for (std::size_t lit = 3;; ++lit) {
    const std::vector<eng::Plate*> links = object().allBelow<eng::Plate>();
    for (std::size_t i = 0; i < links.size(); ++i)
      links[i]->setAlpha(kLight[(lit + kLight.size() - i) % kLight.size()]);
    co_await eng::realDelay(0.15);
  }
}

eng::Task<> WaitingSign::AppearAsync() {
  co_await eng::realDelay(0.4);
  auto& engine = eng::Engine::current();
  if (!_button)
    co_return;
  _links = &engine.make(engine.library().load("menu/shell/waiting-sign.xml"), &_button->object());
  constexpr float kWide = 152, kLargest = 0.75f, kMargin = 8;
  const float fits = std::min(kLargest, (_button->layout().size().x - 2 * kMargin) / kWide);
  eng::Layout::of(*_links->find("loader")).scale = eng::Vec2{fits, fits};
}
bool TellFailureAt(const eng::Ref<eng::Widget>& button) {
  const auto text = DefaultExceptionHandlerManager::TryGetExceptionMessage(std::current_exception());
  if (text)
    PopupManager::Instance().Show({.Message = *text, .At = button});
  return text.has_value();
}
WaitingSign::~WaitingSign() {
  if (_links)
    _links->destroy();
  if (_button)
    eng::the<eng::Interaction>().comes(_button->layout());
}
}  // namespace Quarnel::Menu

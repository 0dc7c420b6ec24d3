#include "Menu.Runtime/Shell/Windows/WaitingSign.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Ui/Interaction.h"

namespace Quarnel::Menu {
class WaitingLinks : public eng::Widget {  // not as faint as other pictures on a button that is off
  DESCRIBED(WaitingLinks)
 public:
  void enter(eng::Inside& inside) const override { inside.pictures = 1; }
};
CLASS(WaitingLinks, eng::Widget) {}

eng::Task<> WaitingSign::AppearAsync() {
  co_await eng::realDelay(0.4);
  auto& engine = eng::Engine::current();
  if (_button)
    _links = &engine.make(engine.library().load("menu/shell/waiting-sign.xml"), &_button->object());
}
WaitingSign::~WaitingSign() {
  if (_links)
    _links->destroy();
  if (_button)
    eng::the<eng::Interaction>().comes(_button->layout());
}
}  // namespace Quarnel::Menu

#include "Menu.Runtime/Match/Hud/MatchTopBarView.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(MatchTopBarView, eng::Component) {}
void MatchTopBarView::created() {
  const auto press = [this](const eng::Ref<eng::Button>& button, std::function<void()> MatchTopBarView::* action) {
    whileAlive().on(button->click, [this, action] {
      if (this->*action)
        (this->*action)();
    });
  };
  press(_back, &MatchTopBarView::OnBack);
  press(_options, &MatchTopBarView::OnOpenSettings);
}
}  // namespace Quarnel::Menu

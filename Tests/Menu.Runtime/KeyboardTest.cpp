// The game without a mouse. Hands that only have keys: Tab and the arrows lead to a widget, Return presses it.
#include <set>
#include "Menu.Runtime/Shared/GlobalSettings.h"
#include "Menu.Runtime/Shared/Keys/GameInputKeyboardMapping.h"
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
namespace {
using eng::Key;

class KeyboardTest : public ScreenTest {
 protected:
  void Start() {
    SignIn();
    engine.changeScene("scenes/1_Menu.xml").forget();
    Pass(5);
  }
  static const eng::Selectable* Marked() {
    const auto& interaction = eng::the<eng::Interaction>();
    return interaction.showsFocus() ? interaction.focused() : nullptr;
  }
  // All that a mouse could press now.
  std::set<const eng::Selectable*> Pressable() {
    std::set<const eng::Selectable*> all;
    for (const eng::Selectable* widget : engine.root().allBelow<eng::Selectable>(false)) {
      const auto under =
          eng::the<eng::Interaction>().under(widget->layout().toScreen(widget->layout().rect().centre()));
      if (widget->isUsable() && !under.empty() && under.front()->object().isBelow(widget->object()))
        all.insert(widget);
    }
    return all;
  }
  void Walk(const std::string& route) {
    SCOPED_TRACE(route);
    MenuViewChanger::Current().Open(route);
    Pass(2);
    auto left = Pressable();
    EXPECT_GT(left.size(), 5u);
    for (std::size_t i = 2 * left.size(); i > 0; --i) {
      Press(Key::Tab);
      left.erase(Marked());
    }
    for (const eng::Selectable* widget : left)
      ADD_FAILURE() << "keys never get to " << widget->object().path();
  }
};

TEST_F(KeyboardTest, TabGetsToAllThatAMouseCouldPress) {
  Start();
  for (const char* route : {"main", "hangar", "store", "wallet", "friends", "leaderboards", "options/general",
                            "options/controls", "options/region", "options/account"})
    Walk(route);
}
}  // namespace
}  // namespace Quarnel::Menu

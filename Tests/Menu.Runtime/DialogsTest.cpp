#include <set>
#include "Engine/Application/Files.h"
#include "Menu.Runtime/Shell/Windows/ModalWindow.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
namespace {
class DialogsTest : public ScreenTest {};

TEST_F(DialogsTest, EachHasAWayOutByTheEscapeKey) {
  // Answers that come later, and a window that closes without one: they have tests of their own.
  const std::set<std::string> others{"menu/shell/question.xml", "menu/social/group-invite.xml"};
  int windows = 0;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder / "menu")) {
    if (entry.is_directory())
      continue;
    const std::string file = entry.path().lexically_relative(folder);
    if (!eng::readFile(entry.path()).value_or("").starts_with("<dialog ") || others.contains(file))
      continue;
    const eng::SceneObject& window = engine.makeInactive(engine.library().load(file), nullptr);
    int answers = 0, ways = 0;
    for (const eng::Button* button : window.allBelow<eng::Button>()) {
      ways += button->object().name == "close" || button->object().name == "cancel";
      answers += button->get<AnswerButton>() != nullptr;
    }
    EXPECT_TRUE(ways > 0 || answers == 1) << file << " needs a button called \"close\" or \"cancel\"";
    ++windows;
  }
  EXPECT_GT(windows, 10);
}
}  // namespace
}  // namespace Quarnel::Menu

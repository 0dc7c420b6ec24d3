// The game without a mouse. Hands that only have keys: Tab and the arrows lead to a widget, Return presses it.
#include <set>
#include "Client/GarageSystem.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"
#include "Menu.Runtime/Shared/Keys/GameInputKeyboardMapping.h"
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"
#include "Tests/Menu.Runtime/Shell/ScreenFixture.h"

namespace Quarnel::Menu {
namespace {
using eng::Key;

class KeyboardTest : public ScreenTest {
  static std::string TextOf(const eng::Label* label) { return label->text(); }
  static std::string PictureOf(const eng::Image* image) { return image->picture(); }

 protected:
  void Start() {
    SignIn();
    engine.changeScene("scenes/1_Menu.xml").forget();
    Pass(5);
  }
  static eng::Selectable* Marked() {
    const auto& focus = eng::the<eng::Focus>();
    return focus.isShown() ? focus.focused() : nullptr;
  }
  // Tab until the keys have got to something with this name, text or icon; and press it.
  void Mark(const std::string& what) {
    for (int i = 0; i < 100; ++i) {
      Press(Key::Tab);
      if (IsMarked(what))
        return;
    }
    FAIL() << "keys never get to " << what;
  }
  static bool IsMarked(const std::string& what) {
    const eng::Selectable* marked = Marked();
    return marked && (marked->object().name == what ||
                      std::ranges::count(marked->object().allBelow<eng::Label>(), what, &TextOf) ||
                      std::ranges::count(marked->object().allBelow<eng::Image>(), what, &PictureOf));
  }
  void Use(const std::string& what) {
    Mark(what);
    Press(Key::Return);
    Pass(1.5);
  }
  // All that a mouse could press now.
  std::set<eng::Selectable*> Pressable() {
    std::set<eng::Selectable*> all;
    for (eng::Selectable* widget : engine.root().activeBelow<eng::Selectable>()) {
      const auto under = eng::the<eng::Canvases>().under(widget->layout().toScreen(widget->layout().rect().centre()));
      if (widget->isUsable() && !under.empty() && under.front()->object().isBelow(widget->object()))
        all.insert(widget);
    }
    return all;
  }
  void Walk(const std::string& route) {
    SCOPED_TRACE(route);
    MenuViewChanger::Current().Open(route);
    Pass(2);
    const auto all = Pressable();
    EXPECT_GT(all.size(), 5u);
    std::set<eng::Selectable*> byTab, byArrows;
    while (byTab.size() < 2 * all.size()) {
      Press(Key::Tab);
      if (!byTab.insert(Marked()).second)
        break;
    }
    std::vector<eng::Selectable*> open{Marked()};
    while (!open.empty()) {
      eng::Selectable* from = open.back();
      open.pop_back();
      for (const Key way : {Key::LeftArrow, Key::RightArrow, Key::UpArrow, Key::DownArrow}) {
        from->focus();
        Press(way);
        if (byArrows.insert(Marked()).second)
          open.push_back(Marked());
      }
    }
    for (eng::Selectable* widget : all) {
      EXPECT_TRUE(byTab.contains(widget)) << widget->object().path();
      EXPECT_TRUE(byArrows.contains(widget)) << widget->object().path();
    }
  }
};

TEST_F(KeyboardTest, KeysGetToAllThatAMouseCouldPress) {
  Start();
  for (const char* route : {"main", "hangar", "store", "wallet", "friends", "leaderboards", "options/general",
                            "options/controls", "options/region", "options/account"})
    Walk(route);
}
TEST_F(KeyboardTest, AnEmailSignsIn) {
  engine.changeScene("scenes/1_Menu.xml").forget();
  Pass(2);
  Use("E-mail");
  Type("marlow@example.org");
  Press(Key::Return);
  Type("secret");
  Press(Key::Return);
  Pass(4);
  EXPECT_TRUE(Client::Game::Get<Client::AuthorizationSystem>()->Authorized());
  EXPECT_EQ(errors, std::vector<std::string>());
}
TEST_F(KeyboardTest, FromTheSettingsToANewTank) {
  Start();
  Press(Key::Tab);
  EXPECT_TRUE(IsMarked("Quick battle")) << "keys begin at the amber button";
  Use("gear");
  Mark("music");
  Press(Key::LeftArrow);
  Press(Key::LeftArrow);
  Use("Controls");
  Use("Space");
  Press(Key::F);
  Use("Save");
  EXPECT_NEAR(GlobalSettings::Instance().MusicVolume(), 0.9f, 0.001f);
  EXPECT_EQ(eng::the<GameInputKeyboardMapping>().TryGetActionKey(GameServer::GameAction::Fire, true), Key::F);

  const auto& tanks = Client::Game::Get<Client::GarageSystem>()->Tanks;
  const std::size_t owned = tanks.size();
  Use("Store");
  Use("buy");
  EXPECT_FALSE(Marked()) << "a window marks nothing";
  Press(Key::Escape);
  Pass(1);
  EXPECT_TRUE(IsMarked("buy")) << "what the window covered has the focus again";
  Press(Key::Return);
  Pass(1);
  Press(Key::DownArrow);
  EXPECT_TRUE(IsMarked("mint"));
  Press(Key::Return);
  Pass(3);
  EXPECT_EQ(tanks.size(), owned + 1);
  for (const char* left : {"the tank's window", "the store", "nothing more"}) {
    SCOPED_TRACE(left);
    Press(Key::Escape);
    Pass(1);
  }
  EXPECT_TRUE(Sees("Quick battle"));
  EXPECT_EQ(errors, std::vector<std::string>());
}
}  // namespace
}  // namespace Quarnel::Menu

#include <gtest/gtest.h>
#include "Menu.Runtime/Shared/Keys/InputSystem.h"
#include "Menu.Runtime/Shared/Keys/KeyCodeDictionary.h"

namespace Quarnel::Menu {
using eng::InputEvent;
using eng::Key;

TEST(HotKeyTest, IsReadFromTexts) {
  constexpr int kControl = eng::Modifier::Control, kShift = eng::Modifier::Shift, kAlt = eng::Modifier::Alt;
  const HotKey all{.Modifiers = kControl | kShift, .IsKey = true, .Key = Key::T};
  const std::pair<const char*, std::optional<HotKey>> cases[] = {
      {"ctrl+shift+T", all},
      {"CTRL+Shift+t", all},
      {"shift+A+b", HotKey{.Modifiers = kShift, .IsKey = true, .Key = Key::B}},
      {"alt+MB0", HotKey{.Modifiers = kAlt, .IsMouse = true}},
      {"command+mb2", HotKey{.Modifiers = eng::Modifier::Command, .IsMouse = true, .MouseButton = 2}},
      {"97", HotKey{.IsKey = true, .Key = Key::A}},
      {"nonsense++leftarrow", HotKey{.IsKey = true, .Key = Key::LeftArrow}},
      {"ctrl", {}},
      {"ctrl+mbx", {}},
      {"", {}}};
  for (const auto& [text, expected] : cases)
    EXPECT_EQ(HotKey::TryParse(text), expected) << text;
  EXPECT_EQ(all.ToString(), "ctrl+shift+T");
  EXPECT_EQ(HotKey::TryParse("MB1+alt")->ToString(), "alt+MB1");
  EXPECT_EQ((HotKey{.IsKey = true, .Key = static_cast<Key>(1000)}.ToString()), "1000");
}

TEST(HotKeyTest, KeysHaveShortLabels) {
  eng::Engine engine;
  const eng::Context::Scope scope(engine);
  eng::the<eng::Input>().caps = {{Key::Semicolon, "Ö"}};
  const std::pair<Key, const char*> cases[] = {
      {Key::None, "-"},   {Key::LeftControl, "L Ctrl"},   {Key::KeypadEnter, "K Enter"},
      {Key::Alpha0, "0"}, {Key::Keypad9, "9 Num"},        {Key::Space, "Space"},
      {Key::F12, "F12"},  {static_cast<Key>(999), "999"}, {Key::Semicolon, "Ö"}};
  for (const auto& [key, label] : cases)
    EXPECT_EQ(KeyCodeDictionary::ShortName(key), label);
}

struct InputSystemTest : testing::Test {
  eng::Engine engine;
  eng::Context::Scope scope{engine};
  InputSystem& input = InputSystem::Instance();
  std::string heard;
  eng::Subscriptions owner;

  void bind(eng::Subscriptions& by, const char* hotkey, const char* name, std::function<void()> also = {}) {
    input.Bind(by, hotkey, name, [this, name, also] {
      heard += name;
      if (also)
        also();
    });
  }
  std::string after(InputEvent event) {
    heard.clear();
    eng::the<eng::Input>().put(std::move(event));
    engine.step(0.02);
    return heard;
  }
  std::string press(Key key, int modifiers = 0) {
    return after({.kind = InputEvent::KeyDown, .key = key, .modifiers = modifiers});
  }
};

TEST_F(InputSystemTest, APressRunsWhatIsBoundToExactlyIt) {
  bind(owner, "ctrl+T", "a");
  bind(owner, "ctrl+T", "b");
  bind(owner, "T", "c");
  bind(owner, "alt+MB1", "d");
  EXPECT_EQ(press(Key::T, eng::Modifier::Control), "ab");
  EXPECT_EQ(press(Key::T, 16 | 64), "c");  // with flags that no hot key knows
  EXPECT_EQ(after({.kind = InputEvent::PointerDown, .modifiers = eng::Modifier::Alt, .button = 1}), "d");
  EXPECT_EQ(after({.kind = InputEvent::KeyRepeat, .key = Key::T}), "");
  EXPECT_EQ(after({.kind = InputEvent::KeyUp, .key = Key::T}), "");
  EXPECT_EQ(after({.kind = InputEvent::PointerDown, .modifiers = eng::Modifier::Alt, .pointer = 1, .button = 1}), "");
  EXPECT_THROW(bind(owner, "ctrl+", "e"), std::invalid_argument);
}

TEST_F(InputSystemTest, BindingsMayComeAndGoWhileAPressIsHandled) {
  eng::Subscriptions first, second;
  bind(first, "T", "a", [&] {
    first.clear();
    second.clear();
    bind(owner, "T", "d");
  });
  bind(second, "T", "b");  // what it would use may be gone with its owner
  bind(owner, "T", "c");
  EXPECT_EQ(press(Key::T), "ac");
  EXPECT_EQ(press(Key::T), "cd");
}

TEST_F(InputSystemTest, HandlersSeePressesFirst) {
  eng::Subscriptions taking;
  input.AddHandler(taking, [&](const InputEvent& event) {
    heard += "1";
    return event.key == Key::Q;
  });
  input.AddHandler(owner, [&](const InputEvent&) {
    heard += "2";
    return false;
  });
  bind(owner, "Q", "a");
  EXPECT_EQ(press(Key::Q), "1a");
  EXPECT_EQ(press(Key::W), "12");
  taking.clear();
  EXPECT_EQ(press(Key::Q), "2a");
}
}  // namespace Quarnel::Menu

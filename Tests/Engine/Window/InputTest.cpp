/*
 * Checks the way of input from SDL to the game in three layers. SystemEvents turns SDL events into
 * InputEvents, KeyboardLayout decides which Key a place on the keyboard is and what stands on its
 * cap, and Input holds events back until the engine steps and then tells listeners and keeps the
 * state of the keys. Only the tests of Input need an engine; the others work on plain values.
 */
#include <SDL_keyboard.h>
#include <gtest/gtest.h>
#include "Engine/Scene/Engine.h"
#include "Engine/Window/Input.h"
#include "Engine/Window/SystemEvents.h"

using namespace eng;

TEST(KeyTest, NumbersAndNamesAreThoseOfStoredMappings) {
  // The pairs are plain integers, so renumbering Key breaks this test even if its names stay the
  // same. Stored mappings depend on both.
  constexpr std::pair<int, const char*> known[] = {{0, "None"},          {97, "A"},
                                                   {122, "Z"},           {48, "Alpha0"},
                                                   {57, "Alpha9"},       {32, "Space"},
                                                   {13, "Return"},       {9, "Tab"},
                                                   {45, "Minus"},        {61, "Equals"},
                                                   {306, "LeftControl"}, {308, "LeftAlt"},
                                                   {304, "LeftShift"},   {305, "RightControl"},
                                                   {307, "RightAlt"},    {303, "RightShift"},
                                                   {271, "KeypadEnter"}, {276, "LeftArrow"},
                                                   {275, "RightArrow"},  {273, "UpArrow"},
                                                   {274, "DownArrow"},   {256, "Keypad0"},
                                                   {265, "Keypad9"},     {282, "F1"},
                                                   {293, "F12"},         {107, "K"}};
  for (auto [number, name] : known) {
    EXPECT_EQ(nameOf(static_cast<Key>(number)), name);
    EXPECT_EQ(keyNamed(name), static_cast<Key>(number));
  }
  // Case counts unless AnyCase is asked for, and a number without a key has an empty name instead
  // of failing.
  EXPECT_EQ(keyNamed("leftcontrol"), std::nullopt);
  EXPECT_EQ(keyNamed("leftcontrol", Letters::AnyCase), Key::LeftControl);
  EXPECT_EQ(nameOf(static_cast<Key>(1234)), "");
}

struct InputTest : testing::Test {
  Engine engine;
  Context::Scope scope{engine};
  // Taken from the current context, so it must come after the scope.
  Input& input = the<Input>();
};

TEST_F(InputTest, APressIsSeenInOneFrameAndHeldUntilItsEnd) {
  input.put({.kind = InputEvent::KeyDown, .key = Key::W});
  input.put({.kind = InputEvent::KeyDown, .key = Key::Q});
  input.put({.kind = InputEvent::KeyUp, .key = Key::Q});
  // Nothing has happened yet: put only queues, and the step applies it.
  EXPECT_FALSE(input.isHeld(Key::W));
  engine.step(0.1);
  EXPECT_TRUE(input.wentDown(Key::W) && input.isHeld(Key::W));
  // Q went down and up within one frame. It still counts as pressed in that frame, or quick taps
  // would be lost, but it is not held.
  EXPECT_TRUE(input.wentDown(Key::Q) && !input.isHeld(Key::Q));
  engine.step(0.1);
  EXPECT_TRUE(!input.wentDown(Key::W) && input.isHeld(Key::W));
}

TEST_F(InputTest, EventsGoOnAfterAFailure) {
  std::string seen;
  engine.log.target = [&](LogLevel, const std::string& text) { seen += "[" + text + "]"; };
  Subscriptions subscriptions;
  subscriptions.on(input.events, [&](const InputEvent& event) {
    if (event.text == "b")
      throw std::runtime_error("bad");
    seen += event.text;
    if (event.text == "a")
      input.put({.kind = InputEvent::Text, .text = "next frame"});
  });
  for (const char* text : {"a", "b", "c"})
    input.put({.kind = InputEvent::Text, .text = text});
  engine.step(0.1);
  EXPECT_EQ(seen, "a[After an event of the input: bad]c");
}

static KeyboardLayout keyboard(std::initializer_list<std::pair<SDL_Scancode, SDL_Keycode>> typed) {
  // Places that are not listed stay 0, SDL's value for an unknown key.
  KeyboardLayout::Signs signs{};
  for (const auto& [place, sign] : typed)
    signs[place] = sign;
  return KeyboardLayout(signs);
}

TEST(KeyboardLayoutTest, EachPlaceIsOneKeyWithWhatIsPrintedOnIt) {
  const auto english = keyboard({{SDL_SCANCODE_SEMICOLON, ';'},
                                 {SDL_SCANCODE_KP_3, SDLK_KP_3},
                                 {SDL_SCANCODE_UP, SDLK_UP},
                                 {SDL_SCANCODE_DELETE, SDLK_DELETE}});
  // Here signs have moved. The place of the slash types '-' and becomes Minus, so the place of the
  // minus, which types ß, gets the number 0xdf and no two places share a key. The ö finds no such
  // rival and keeps Semicolon with a cap of its own.
  const auto german = keyboard({{SDL_SCANCODE_MINUS, 0xdf},
                                {SDL_SCANCODE_SLASH, '-'},
                                {SDL_SCANCODE_SEMICOLON, 0xf6},
                                {SDL_SCANCODE_Y, 'z'},
                                {SDL_SCANCODE_NONUSBACKSLASH, '<'}});
  // Letters outside the Latin ones leave a place its usual key: W stays W without a cap, the comma
  // shows "Б". A digit stays a digit whatever it types.
  const auto russian = keyboard({{SDL_SCANCODE_W, 0x446}, {SDL_SCANCODE_COMMA, 0x431}, {SDL_SCANCODE_0, 0xe0}});
  struct {
    KeyboardLayout layout;
    SDL_Scancode place;
    Key key;
    const char* cap;
  } cases[] = {{english, SDL_SCANCODE_SEMICOLON, Key::Semicolon, ";"},
               {english, SDL_SCANCODE_KP_3, Key::Keypad3, ""},
               {english, SDL_SCANCODE_UP, Key::UpArrow, ""},
               {english, SDL_SCANCODE_DELETE, Key::Delete, ""},
               {german, SDL_SCANCODE_SEMICOLON, Key::Semicolon, "Ö"},
               {german, SDL_SCANCODE_SLASH, Key::Minus, "-"},
               {german, SDL_SCANCODE_MINUS, static_cast<Key>(0xdf), "ß"},
               {german, SDL_SCANCODE_NONUSBACKSLASH, static_cast<Key>('<'), "<"},
               {german, SDL_SCANCODE_Y, Key::Z, ""},
               {russian, SDL_SCANCODE_W, Key::W, ""},
               {russian, SDL_SCANCODE_COMMA, Key::Comma, "Б"},
               {russian, SDL_SCANCODE_0, Key::Alpha0, ""}};
  for (const auto& [layout, place, key, cap] : cases) {
    EXPECT_EQ(layout.keyAt(place), key) << SDL_GetScancodeName(place);
    const auto found = layout.caps().find(key);
    // No entry in caps counts as "", the sign in the table for a key whose own name will do.
    EXPECT_EQ(found == layout.caps().end() ? "" : found->second, cap) << SDL_GetScancodeName(place);
  }
}

struct SystemEventsTest : testing::Test {
  // The size by which the fractions that SDL gives for fingers are multiplied.
  SystemEventsTest() { events.pixels = {200, 100}; }
  InputEvent key(Uint32 type, SDL_Scancode place, int modifiers = 0) {
    SDL_Event e{};
    e.type = type;
    // The sym stays 0, so the key has to come from the place alone.
    e.key.keysym = {.scancode = place, .sym = 0, .mod = static_cast<Uint16>(modifiers), .unused = 0};
    // An event that yields nothing makes value() throw, and the test fails.
    return events.read(e).value();
  }
  InputEvent finger(Uint32 type, SDL_FingerID id, float x, float y) {
    SDL_Event e{};
    e.type = type;
    e.tfinger.fingerId = id;
    e.tfinger.x = x;
    e.tfinger.y = y;
    return events.read(e).value();
  }
  // One object for the whole test, since it remembers held keys and fingers from one event to the
  // next.
  SystemEvents events;
};

TEST_F(SystemEventsTest, KeysArePressedHeldAndReleased) {
  const InputEvent press = key(SDL_KEYDOWN, SDL_SCANCODE_T, KMOD_LCTRL | KMOD_CAPS);
  EXPECT_EQ(press.kind, InputEvent::KeyDown);
  EXPECT_EQ(press.key, Key::T);
  EXPECT_EQ(press.modifiers, Modifier::Control);
  // The repeat flag of the SDL event is 0 here too. That T is still down is known from the first
  // event.
  EXPECT_EQ(key(SDL_KEYDOWN, SDL_SCANCODE_T).kind, InputEvent::KeyRepeat);
  EXPECT_EQ(key(SDL_KEYUP, SDL_SCANCODE_T).kind, InputEvent::KeyUp);
}

TEST_F(SystemEventsTest, FingersKeepTheirNumbers) {
  EXPECT_EQ(finger(SDL_FINGERDOWN, 70, 0, 0).pointer, 1);
  const InputEvent second = finger(SDL_FINGERDOWN, 71, 0.25f, 0.25f);
  EXPECT_EQ(second.pointer, 2);
  // 0.25 * 200 = 50, and y is turned over: (1 - 0.25) * 100 = 75.
  EXPECT_EQ(second.at, (Vec2{50, 75}));
  finger(SDL_FINGERUP, 70, 0, 0);
  EXPECT_EQ(finger(SDL_FINGERMOTION, 71, 0, 0).pointer, 2);
  // Finger 71 keeps 2 after the first is lifted, and a new finger takes the free 1.
  EXPECT_EQ(finger(SDL_FINGERDOWN, 72, 0, 0).pointer, 1);
}

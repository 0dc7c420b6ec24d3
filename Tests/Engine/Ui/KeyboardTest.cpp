/*
 * Feeds simulated keys, typed text and clicks to small screens written as XML, and checks who has
 * the focus, what text results and in which order handlers run. A test builds its screen with
 * show(), finds widgets by path with get(), and lets frames pass with step() where a result needs
 * them. Handlers write into local variables by reference, and these are declared before the
 * Subscriptions, so that they outlive the handlers. Many checks compare one collected string,
 * which proves order and absence at once.
 */
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Window/Devices.h"
#include "Tests/Engine/Ui/UiFixture.h"

using namespace eng;

// Arrows move by position and Tab by order, while Return and Space press what has the focus.
TEST_F(UiTest, KeysMoveTheFocusAndPressButtons) {
  show(R"(<row name='row' gap='10'><button name='a' text='A'/><button name='b' text='B'/></row>
          <button name='c' text='C' bottom='10'/>)");
  std::string pressed;
  Subscriptions all;
  // A handler adds the last letter of its button's path, so "row/a" adds "a".
  for (const char* name : {"row/a", "row/b", "c"})
    all.on(get<Button>(name).click, [&, name] { pressed += name[std::string_view(name).size() - 1]; });
  // Nothing has the focus yet, so Return presses nothing.
  key(Key::Return);
  EXPECT_EQ(pressed, "");
  for (const Key k : {Key::Tab, Key::Return, Key::RightArrow, Key::Return, Key::DownArrow, Key::Space, Key::UpArrow,
                      Key::Return, Key::Tab, Key::Tab, Key::Return})
    key(k);
  // Right leads from a to b and Down to c. Which button of the row Up reaches is left open, so the
  // last two presses are only counted.
  EXPECT_EQ(pressed.substr(0, 3), "abc");
  EXPECT_EQ(pressed.size(), 5u);

  // A window over everything keeps the keys to itself.
  pressed.clear();
  engine->make(shown);
  for (int i = 0; i < 4; ++i)
    key(Key::Tab);
  key(Key::Return);
  // The handlers hang on the buttons of the first screen, so the string stays empty whatever is
  // pressed in the new one.
  EXPECT_EQ(pressed, "");
}

TEST_F(UiTest, TextIsTypedEditedAndChecked) {
  show("<text-field name='x' width='400' placeholder='Name'/>");
  auto& field = get<TextField>("x");
  std::string submitted;
  Subscriptions all;
  all.on(field.submitted, [&](const std::string& text) { submitted = text; });
  // Typed before any field has the focus, so it goes nowhere.
  type("lost");
  EXPECT_EQ(field.text(), "");
  click(field);
  type("Пе");
  type("тя!");
  // Backspace takes the "!", Home and Delete take the "П", and the "В" goes in its place: "Петя!"
  // becomes "Ветя".
  key(Key::Backspace);
  key(Key::Home);
  key(Key::Delete);
  type("В");
  EXPECT_EQ(field.text(), "Ветя");
  // The caret counts letters, not bytes: the "В" before it takes two bytes in UTF-8.
  EXPECT_EQ(field.caret(), 1);
  key(Key::A, eng::Modifier::Control);
  key(Key::C, eng::Modifier::Control);
  // End drops the selection made by Control+A. Otherwise the pasted text would replace it instead
  // of following it.
  key(Key::End);
  key(Key::V, eng::Modifier::Control);
  EXPECT_EQ(field.text(), "ВетяВетя");
  EXPECT_EQ(the<ApplicationServices>().clipboard, "Ветя");
  key(Key::Return);
  EXPECT_EQ(submitted, "ВетяВетя");

  field.text = "";
  // Returns the sign to insert, which may be another one than was typed, or 0 to refuse it. A
  // digit passes only at the end of the text, and a comma becomes a dot anywhere: "1a2,5" loses
  // its "a" and gives "12.5".
  field.validator = [](const std::string& text, int place, char32_t sign) -> char32_t {
    return sign >= '0' && sign <= '9' && place == static_cast<int>(text.size()) ? sign : sign == ',' ? '.' : 0;
  };
  type("1a2,5");
  EXPECT_EQ(field.text(), "12.5");
  click({10, 10});
  EXPECT_FALSE(field.hasFocus());
  // Reaching a field by Tab selects its whole text, so the "7" replaces "12.5".
  key(Key::Tab);
  type("7");
  EXPECT_EQ(field.text(), "7") << "in place of what stood there";
  click({10, 10});
}

// A screen that checks its form while it is typed.
class SignUp : public Component {
  DESCRIBED(SignUp)
  Part<TextField> name{this, "name"};
  Part<Button> go{this, "go"};
  // Reading the text here makes display() run again as it is typed. The size is in bytes, so "Eve"
  // passes with 3.
  void display() override { go->interactable = name->text().size() > 2; }
};
CLASS(SignUp, Component) {}

TEST_F(UiTest, AScreenFollowsItsFields) {
  show("<SignUp/><text-field name='name' width='400'/><button name='go' text='Go' bottom='0'/>");
  EXPECT_FALSE(get<Button>("go").interactable());
  click(get<TextField>("name"));
  type("Eve");
  EXPECT_TRUE(get<Button>("go").interactable());
}

TEST_F(UiTest, ADropDownOpensAndKeepsItsChoice) {
  show("<drop-down name='x' width='300' bottom='0' options='one, two, three'/>");
  auto& field = get<DropDown>("x");
  int told = -1;
  Subscriptions all;
  all.on(field.changed, [&](int index) { told = index; });
  click(field);
  ASSERT_TRUE(field.isOpen());
  // The popup's list needs a frame before it has items to click.
  step();
  const auto* list = canvas->find("x/popup/panel/list")->get<ItemList>();
  click(*list->at(1)->get<Button>());
  EXPECT_FALSE(field.isOpen());
  EXPECT_EQ(told, 1);
  EXPECT_EQ(field.chosenText(), "two");
  // The same options keep the choice, index 1. Further down, options without "two" replace it by
  // what they offer.
  field.setOptions({"one", "two", "three"});
  EXPECT_EQ(field.chosen(), 1);
  click(field);
  // A click outside the popup closes it.
  click({10, 1000});
  EXPECT_FALSE(field.isOpen());
  field.setOptions({"four"});
  EXPECT_EQ(field.chosenText(), "four");
}

// Follows one field through the ways in which it can lose its keys: a window above it, a locked
// group, a click elsewhere, and a page that is left while covered. The text grows only by letters
// typed while the field has the focus.
TEST_F(UiTest, WhatIsCoveredHearsNoKeys) {
  show(R"(<text-field name='x' width='400'/><button name='below' text='Below' bottom='0'/>
          <object name='over' active='no' fill='0'><Plate/>
            <button name='no' text='No' top='0'/><button name='yes' look='amber' text='Yes'/></object>)");
  auto& field = get<TextField>("x");
  SceneObject& over = *canvas->find("over");
  std::string told;
  Subscriptions all;
  all.on(field.submitted, [&](const std::string&) { told += "submitted "; });
  all.on(get<Button>("over/yes").click, [&] { told += "yes "; });
  click(field);
  type("a");
  over.setActive(true);
  type("b");
  key(Key::Return);
  key(Key::Space);
  // Text and told are checked together: neither the "b" nor a press of Return or Space got through
  // to either side.
  EXPECT_EQ(field.text() + told, "a") << "a window marks nothing by itself";
  key(Key::DownArrow);
  EXPECT_TRUE(get<Button>("over/yes").hasFocus()) << "keys begin at the amber button";
  key(Key::Return);
  EXPECT_EQ(told, "yes ");
  over.setActive(false);
  type("c");
  EXPECT_EQ(field.text(), "ac") << "what was covered has the focus again";

  // Locking holds the focus back without giving it up: "d" is lost, but "e" arrives with no new
  // click.
  Group::of(field.object()).interactable = false;  // locked while a request runs
  type("d");
  Group::of(field.object()).interactable = true;
  type("e");
  EXPECT_EQ(field.text(), "ace");
  click(get<Button>("below"));
  type("f");
  EXPECT_EQ(field.text(), "ace");
  click(field);
  over.setActive(true);
  step();
  // The first pass hides the field and closes the window, the second shows the field again. As it
  // was hidden when the window closed, it doesn't get the focus back, and "g" is lost.
  for (const bool there : {false, true}) {  // its page is left, and opened again later
    field.object().setActive(there);
    over.setActive(false);
    step();
  }
  type("g");
  EXPECT_EQ(field.text(), "ace");
}

TEST_F(UiTest, AWindowShowsAtOnceWhereTheFocusIs) {  // with a window, the screen is painted in each frame
  // SDL's dummy drivers let the test run without a display or sound device. They must be set
  // before Devices starts SDL.
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  Devices devices({.title = "Test", .width = 640, .height = 360});
  // Replaces the fixture's engine by one with a real Screen. The scope refers to the engine, so it
  // is made anew after it.
  engine.emplace(themed());
  scope.emplace(*engine);
  devices.serve(*engine);
  engine->provide(std::make_unique<Screen>(devices));
  show("<button name='x' text='X'/><object name='over' active='no' fill='0'><Plate/></object>");
  key(Key::Tab);
  for (const bool covered : {true, false}) {
    canvas->find("over")->setActive(covered);
    step();
    EXPECT_EQ(get<Button>("x").hasFocus(), !covered);
  }
  // The engine's Screen was built on devices, a local variable, so both are taken down before the
  // test ends and devices goes.
  scope.reset();
  engine.reset();
}

TEST_F(UiTest, WhereKeysDriveSomethingOnlyTabBegins) {
  show("<text-field name='chat' width='400'/>");
  // With keys off, arrows and Space are left to the game while nothing has the focus. Tab still
  // enters the interface.
  canvas->get<Canvas>()->keys = false;
  write("window.xml", "<canvas client='yes' order='5'><button name='stay' text='Stay'/></canvas>");
  SceneObject& window = engine->make("window.xml");
  auto& stay = *window.find("stay")->get<Button>();
  auto& focus = the<Focus>();
  key(Key::UpArrow);
  key(Key::Space);
  EXPECT_FALSE(stay.hasFocus());
  // took() tells whether the interface used the key, so that the game can leave it alone.
  EXPECT_FALSE(focus.took(Key::UpArrow)) << "it drives the tank";
  key(Key::Tab);
  EXPECT_TRUE(stay.hasFocus());
  EXPECT_TRUE(focus.took(Key::Tab));
  key(Key::Space);
  EXPECT_TRUE(focus.took(Key::Space));
  // The focused button goes with its window, and Space is free for the game again.
  window.destroy();
  step();
  key(Key::Space);
  EXPECT_FALSE(focus.took(Key::Space));
  get<TextField>("chat").focus();
  // A focused text field takes letters too, so W can't drive while someone types.
  key(Key::W);
  EXPECT_TRUE(focus.took(Key::W));
}

TEST_F(UiTest, EscapeEndsTheLatest) {
  show("<drop-down name='x' width='300' options='one, two'/><text-field name='y' width='400' top='0'/>");
  std::string ended;
  Subscriptions page, window;
  // Clears its own subscription, so it runs once and the next Escape reaches the page.
  the<Focus>().onEscape(window, [&] {
    ended += "window ";
    window.clear();
  });
  // Subscribed later, yet called after the window's handler because of Focus::Lowest.
  the<Focus>().onEscape(page, [&] { ended += "page "; }, Focus::Lowest);  // it opens below the window
  click(get<DropDown>("x"));
  key(Key::Escape);
  EXPECT_FALSE(get<DropDown>("x").isOpen());
  EXPECT_EQ(ended, "");
  click(get<TextField>("y"));
  // Four presses make three calls: the first is used up by the focused field, then the window
  // ends, then the page hears two.
  for (int i = 0; i < 4; ++i)
    key(Key::Escape);
  EXPECT_EQ(ended, "window page page ");
}

TEST_F(UiTest, ButtonsClickUnlessTheyAreSilent) {
  show(R"(<button name='a' text='A'/><button name='b' text='B' top='0' silent='yes'/><switch name='c' left='0'/>
          <slider name='d' bottom='0' width='240' clicks='yes'/>)");
  std::string order;
  Subscriptions all;
  all.on(the<Interaction>().clicked, [&] { order += "click "; });
  all.on(get<Button>("a").click, [&] { order += "a "; });
  all.on(get<Button>("b").click, [&] { order += "b "; });
  click(get<Button>("a"));
  click(get<Button>("b"));
  click(get<Toggle>("c"));
  get<Button>("a").click();
  // The click comes before the button's own handler. The silent button and the switch add no
  // click, and neither does the press made from code.
  EXPECT_EQ(order, "click a b a ");
  order.clear();
  // Setting a value from code is silent even with clicks='yes'. Moving it by key is not.
  get<Slider>("d").value = 0.5f;
  EXPECT_EQ(order, "");
  key(Key::Tab);
  get<Slider>("d").focus();
  key(Key::RightArrow);
  EXPECT_EQ(order, "click ");
}

TEST_F(UiTest, ASliderTellsOfTheValueThatItHas) {
  show("<slider name='x'/>");
  auto& slider = get<Slider>("x");
  std::string shown, told;
  Subscriptions all;
  all.show([&] { shown = fmt::format("{}", slider.value()); });
  all.on(slider.changed, [&](float value) { told += fmt::format("{} ", value); });
  slider.minimum = 5;  // the value follows
  slider.maximum = 9;
  EXPECT_EQ(shown, "5");
  slider.value = 20;
  EXPECT_EQ(shown, "9");
  slider.value = 30;
  slider.maximum = 7;
  // The value is held to its limits at once: 5 from the new minimum, 9 from 20, 7 from the new
  // maximum. Assigning 30 tells nothing, as the value stays at 9.
  EXPECT_EQ(shown + " after " + told, "7 after 5 9 7 ");
}

TEST_F(UiTest, TypingIsToldApartFromCode) {
  show("<text-field name='x' width='400'/>");
  auto& field = get<TextField>("x");
  std::string told;
  Subscriptions all;
  all.on(field.typed, [&](const std::string& text) { told += text + " "; });
  all.on(field.submitted, [&](const std::string&) { told += "submitted "; });
  field.text = "0";
  click(field);
  click(field);
  key(Key::End);
  type("1");
  key(Key::LeftArrow);
  key(Key::Backspace);
  // Neither the "0" set by code nor the clicks are told. "01" comes from typing, and "1" from
  // deleting the "0" before the caret.
  EXPECT_EQ(told, "01 1 ");
}

#include "Engine/Application/ApplicationServices.h"
#include "Tests/Engine/Ui/UiFixture.h"

using namespace eng;

TEST_F(UiTest, KeysMoveTheFocusAndPressButtons) {
  show(R"(<row name='row' gap='10'><button name='a' text='A'/><button name='b' text='B'/></row>
          <button name='c' text='C' bottom='10'/>)");
  std::string pressed;
  Subscriptions all;
  for (const char* name : {"row/a", "row/b", "c"})
    all.on(get<Button>(name).click, [&, name] { pressed += name[std::string_view(name).size() - 1]; });
  key(Key::Return);
  EXPECT_EQ(pressed, "");
  for (const Key k : {Key::Tab, Key::Return, Key::RightArrow, Key::Return, Key::DownArrow, Key::Space, Key::UpArrow,
                      Key::Return, Key::Tab, Key::Tab, Key::Return})
    key(k);
  EXPECT_EQ(pressed.substr(0, 3), "abc");
  EXPECT_EQ(pressed.size(), 5u);

  // A window over everything keeps the keys to itself.
  pressed.clear();
  engine->make(shown);
  for (int i = 0; i < 4; ++i)
    key(Key::Tab);
  key(Key::Return);
  EXPECT_EQ(pressed, "");
}

TEST_F(UiTest, TextIsTypedEditedAndChecked) {
  show("<text-field name='x' width='400' placeholder='Name'/>");
  auto& field = get<TextField>("x");
  std::string submitted;
  Subscriptions all;
  all.on(field.submitted, [&](const std::string& text) { submitted = text; });
  type("lost");
  EXPECT_EQ(field.text(), "");
  click(field);
  type("Пе");
  type("тя!");
  key(Key::Backspace);
  key(Key::Home);
  key(Key::Delete);
  type("В");
  EXPECT_EQ(field.text(), "Ветя");
  EXPECT_EQ(field.caret(), 1);
  key(Key::A, eng::Modifier::Control);
  key(Key::C, eng::Modifier::Control);
  key(Key::End);
  key(Key::V, eng::Modifier::Control);
  EXPECT_EQ(field.text(), "ВетяВетя");
  EXPECT_EQ(the<ApplicationServices>().clipboard, "Ветя");
  key(Key::Return);
  EXPECT_EQ(submitted, "ВетяВетя");

  field.text = "";
  field.validator = [](const std::string& text, int place, char32_t sign) -> char32_t {
    return sign >= '0' && sign <= '9' && place == static_cast<int>(text.size()) ? sign : sign == ',' ? '.' : 0;
  };
  type("1a2,5");
  EXPECT_EQ(field.text(), "12.5");
  key(Key::Tab);
  click({10, 10});
  EXPECT_FALSE(field.hasFocus());
}

// A screen that checks its form while it is typed.
class SignUp : public Component {
  DESCRIBED(SignUp)
  Part<TextField> name{this, "name"};
  Part<Button> go{this, "go"};
  void display() override { go->interactable = name->text().size() > 2; }
};
CLASS(SignUp, Component, "Test.SignUp") {}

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
  step();
  const auto* list = canvas->find("x/popup/panel/list")->get<ItemList>();
  click(*list->at(1)->get<Button>());
  EXPECT_FALSE(field.isOpen());
  EXPECT_EQ(told, 1);
  EXPECT_EQ(field.chosenText(), "two");
  field.setOptions({"one", "two", "three"});
  EXPECT_EQ(field.chosen(), 1);
  click(field);
  click({10, 1000});
  EXPECT_FALSE(field.isOpen());
  field.setOptions({"four"});
  EXPECT_EQ(field.chosenText(), "four");
}

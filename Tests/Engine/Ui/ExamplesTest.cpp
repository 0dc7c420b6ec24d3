// The examples of Engine/Ui/README.md.
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Ui.h"

namespace Game {
struct Tank {
  std::string name, picture;
  int level;
  bool operator==(const Tank&) const = default;
};

// One entry of the tank list. GarageView::display() names this type in show<GarageCard>(), and
// show() copies one tank's values into the parts that have the names "tank" and "level".
class GarageCard : public eng::Component {
  DESCRIBED(GarageCard)
  eng::Part<eng::Image> tank{this, "tank"};
  eng::Part<eng::Label> level{this, "level"};
  void show(const Tank& t) {
    tank->picture = t.picture;
    level->text = std::to_string(t.level);
  }
};
CLASS(GarageCard, eng::Component) {}

// State lives in two properties, owned and the list's selected. Choose() and Sell() change only
// these, and display() derives the cards and the button from them again.
class GarageView : public eng::Component {
  DESCRIBED(GarageView)
  eng::Part<eng::ItemList> tanks{this, "tanks"};
  eng::Part<eng::Button> sell{this, "sell"};
  eng::Property<std::vector<Tank>> owned;
  void created() override { owned = std::vector<Tank>{{"Wasp", "wrench", 3}, {"Moth", "fuel", 7}}; }
  void display() override {  // runs again when anything changes that it has read
    tanks->show<GarageCard>(owned());
    // An index of -1 stands for no selection, so the button works only while a tank is chosen.
    sell->interactable = tanks->selected() >= 0;
  }
  void Choose(int index) { tanks->selected = index; }
  // Needs a selection, since -1 would give an iterator before begin(). The button that display()
  // disables keeps that case away.
  void Sell() {
    // A copy is edited and then assigned as a whole, so the property sees one change.
    auto left = owned();
    left.erase(left.begin() + tanks->selected());
    // Cleared before the shorter list is assigned: with two tanks and index 1 sold, index 1 would
    // lie past the end of the one that is left.
    tanks->selected = -1;
    owned = left;
  }
};
// The test calls neither method itself, so its clicks must arrive through these names, which the
// readme's XML uses.
CLASS(GarageView, eng::Component) { c.operation<&Self::Choose>("Choose").operation<&Self::Sell>("Sell"); }
}  // namespace Game

#include "Engine/Draw/Camera.h"
#include "Tests/Engine/Base/Document.h"
#include "Tests/Engine/Ui/UiFixture.h"

namespace eng {
// Holds the readme's C++ snippets as compiled code, grouped by subject. The parameters and parts
// exist to give the snippets something to work on.
class UiExample : public Component {
  DESCRIBED(UiExample)
  Part<Label> name{this, "name"}, title{this, "title"};
  Part<Button> sell{this, "sell"}, card{this, "card"};
  Part<TextField> field{this, "field"};
  Part<ItemList> list{this, "list"};
  Part<Label> label{this, "label"};
  Part<ToggleGroup> toggles{this, "toggles"};
  Part<Slider> slider{this, "slider"};
  Part<DropDown> choice{this, "choice"};
  Part<Canvas> canvas{this, "canvas"};
  Subscriptions subscriptions;
  void display() override {}
  void Close() {}

  void widgets(const std::vector<Game::Tank>& values, const std::string& chosen, std::size_t index,
               const std::string& name, const std::string& value) {
    using Game::Tank;
    using Card = Game::GarageCard;
    const auto isSelected = [&](const Tank& tank) { return tank.level > 1; };
    list->show<Card>(values, [&](const Tank& tank) { return tank.name == chosen; });
    list->show<Card>(values, isSelected);
    list->show<Card>(values);
    list->at(index)->setActive(true);
    list->reveal(index);
    list->scrollTo(list->position());
    list->setPosition(0);
    label->setValue(name, value);
    sell->click();
    label->layout().object().get<Label>()->setEnabled(label->preferredSize().x > 0);
    toggles->chosen()->press();
    slider->setQuietly(1);
    choice->setOptions({choice->chosenText()});
  }
  void fields() {
    on(field->text, [this](const std::string&) { Close(); });
    on(sell->click, [this] { Close(); });
    field->submit();
    field->setCaret(field->caret());
    field->hasFocus() ? field->blur() : field->focus();
    // Both handlers belong to subscriptions, so clearing it ends them.
    the<Focus>().onReturn(subscriptions, [this] { Close(); });
    the<Focus>().onEscape(subscriptions, [this] { Close(); });
    if (const Key key = Key::A; the<Focus>().took(key))
      the<Interaction>().clicked();
  }
  static std::size_t templates() { return Library("Resources", Library::Client, {"ui/theme.xml"}).count(); }
  void looks(Layout& layout) {
    the<Interaction>().comes(layout);
    name->colour = themed("coral");
    card->look = lookOf("frame-rare");
    title->type = typeOf("title");
  }
  void moves(Camera* camera, const Vec3& tank, SceneObject& object, Widget* widget, Colour colour) {
    // The result of fromScreen() is dereferenced unchecked, so the snippet needs a point that it
    // can convert.
    name->layout().setAnchoredPosition(*canvas->layout().fromScreen(camera->toScreen(tank)));
    tween(&Group::of(object), &Group::alpha, 1, 0.3).inRealTime();
    // A tween takes a getter with its setter here, where the call above names a single member.
    tween(&widget->layout(), &Layout::x, &Layout::setX, 0, 0.3);
    tween(label.get(), &Graphic::tint, &Graphic::setTint, colour, 0.5);
    on(HitArea::of(object).click, [this](const PointerEvent&) { Close(); });
    if (the<Canvases>().under({}).empty())
      subscriptions.clear();
  }
};
CLASS(UiExample, Component) {}
}  // namespace eng

TEST_F(UiTest, TheExamplesOfItsReadmeWork) {
  const Document readme("Engine/Ui/README.md");
  // The set of examples that this source file lacks must be empty, so a snippet changed here or in
  // the readme has to be changed in both.
  EXPECT_EQ(readme.examplesMissingIn({__FILE__}), Examples());

  write("garage.xml", readme.block("xml"));
  show("<object use='garage.xml' fill='0'/>");
  auto& garage = *canvas->getBelow<Game::GarageView>();
  step(2);
  EXPECT_FALSE(garage.sell->interactable());
  // Index 1 is Moth. Selling it leaves Wasp alone and the selection at -1, so the button is
  // disabled again at the end.
  click(*garage.tanks->at(1)->get<eng::Button>());
  step();
  click(*garage.sell);
  step(2);
  EXPECT_EQ(garage.owned().size(), 1u);
  EXPECT_EQ(garage.tanks->count(), 1u);
  EXPECT_FALSE(garage.sell->interactable());
}

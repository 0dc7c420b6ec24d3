// The screen in Engine/Ui/README.md, word by word, so that it can be copied from there.
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Ui.h"

namespace Game {
struct Tank {
  std::string name, picture;
  int level;
  bool operator==(const Tank&) const = default;
};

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

class GarageView : public eng::Component {
  DESCRIBED(GarageView)
  eng::Part<eng::ItemList> tanks{this, "tanks"};
  eng::Part<eng::Button> sell{this, "sell"};
  eng::Property<std::vector<Tank>> owned;
  // Two tanks to begin with, at indices 0 and 1.
  void created() override { owned = std::vector<Tank>{{"Wasp", "wrench", 3}, {"Moth", "fuel", 7}}; }
  void display() override {  // runs again when anything changes that it has read
    tanks->show<GarageCard>(owned());
    sell->interactable = tanks->selected() >= 0;
  }
  void Choose(int index) { tanks->selected = index; }
  // Needs a selection, which display ensures by switching the button off at -1. The index is used
  // before it is cleared, and the shortened copy is assigned back, since a change of owned is what
  // makes display run again.
  void Sell() {
    auto left = owned();
    left.erase(left.begin() + tanks->selected());
    tanks->selected = -1;
    owned = left;
  }
};
// No C++ here calls these two; the clicks in the test reach them by these names.
CLASS(GarageView, eng::Component) { c.operation<&Self::Choose>("Choose").operation<&Self::Sell>("Sell"); }
}  // namespace Game

#include "Tests/Engine/Base/Readme.h"
#include "Tests/Engine/Ui/UiFixture.h"

TEST_F(UiTest, TheScreenOfTheReadmeWorks) {
  const Readme readme("Engine/Ui/README.md");
  if (readme.text.empty())
    GTEST_SKIP() << "the build folder lies elsewhere";
  EXPECT_TRUE(readme.codeStandsIn("Tests/Engine/Ui/ReadmeTest.cpp")) << "This file and the README differ";

  // The markup is taken from the README itself, so what a reader copies is what runs here.
  write("garage.xml", readme.block("xml"));
  show("<object use='garage.xml' fill='0'/>");
  auto& garage = *canvas->getBelow<Game::GarageView>();
  step(2);
  EXPECT_FALSE(garage.sell->interactable());
  // Selects Moth at index 1. The frame after it lets display switch the sell button on before it
  // is clicked.
  click(*garage.tanks->at(1)->get<eng::Button>());
  step();
  click(*garage.sell);
  step(2);
  EXPECT_EQ(garage.owned().size(), 1u);
  EXPECT_EQ(garage.tanks->count(), 1u);
  EXPECT_FALSE(garage.sell->interactable());
}

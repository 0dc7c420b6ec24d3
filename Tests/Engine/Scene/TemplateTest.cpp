// The language of templates, and its errors.
#include "Engine/Scene/Describe.h"
#include "Tests/Engine/Scene/SceneFixture.h"

namespace {
enum class Side { Left, Right };
// The words stand in the order of the values, so 'right' is Side::Right; an error lists them as
// they are here. The parameter just selects the enum.
constexpr const char* names(Side) { return "left right"; }

class Timings {
  DESCRIBED(Timings)
  float reload = 1;
  const eng::Template* wreck = nullptr;
};
// Makes the fields settable from a file of their own, such as Timings.xml, whose root element is
// the name of the class.
ASSET(Timings) { c.field("reload", &Self::reload).field("wreck", &Self::wreck); }

class Sign : public eng::Component {
  DESCRIBED(Sign)
  std::string text;
  eng::Colour colour;
  eng::Stream<> click;
  eng::Stream<int> chosen;
};
// A stream is a field like the others, but its text in a template names the operation to call.
CLASS(Sign, eng::Component) {
  c.field("text", &Self::text).field("colour", &Self::colour).field("click", &Self::click);
  c.field("chosen", &Self::chosen);
}

// Gathers the kinds of members that a template can fill: references by path, lists, an enum, an
// asset and a template. TemplateTest writes a Tank.xml that sets them.
class Cannon : public eng::Component {
  DESCRIBED(Cannon)
  eng::Ref<eng::SceneObject> muzzle;
  eng::Ref<Sign> sign;
  std::vector<eng::Ref<eng::SceneObject>> wheels;
  std::vector<float> delays;
  Side side = Side::Left;
  const Timings* timings = nullptr;
  const eng::Template* shell = nullptr;
  // Tank.xml has nothing called 'label', so the part has to be optional.
  eng::Part<Sign> label{this, "label", eng::Optional};
  // Names its file here, so no template sets it; a Timings.xml has to be in the folder wherever a
  // Cannon is used.
  eng::Asset<Timings> always{this, "Timings.xml"};
  int shots = 0, lastChoice = 0;

 private:
  // Private, yet templates reach both by the names that operation() gives them below.
  void Fire() { ++shots; }
  void Choose(int what) { lastChoice = what; }
};
CLASS(Cannon, eng::Component) {
  c.field("muzzle", &Self::muzzle).field("sign", &Self::sign).field("wheels", &Self::wheels);
  c.field("delays", &Self::delays).field("side", &Self::side).field("timings", &Self::timings);
  c.field("shell", &Self::shell);
  c.operation<&Self::Fire>("Fire").operation<&Self::Choose>("Choose");
}

// Asks for a file that no test here writes, so using it in a template has to end in an error.
class Forgetful : public eng::Component {
  DESCRIBED(Forgetful)
  eng::Asset<Timings> lost{this, "Lost.xml"};
};
CLASS(Forgetful, eng::Component) {}

struct TemplateTest : SceneTest {
  TemplateTest() {
    // Defines the colour name amber and the element sign, whose text and tint have defaults that a
    // user may replace.
    write("theme.xml", R"(<theme><colours amber="#FFB629"/>
      <define name="sign" text="" tint="amber"><Sign text="$text" colour="$tint"/></define></theme>)");
    write("Gun.xml", "<object><object name='Muzzle' position='0 1'/></object>");
    write("Timings.xml", "<Timings reload='1.25' wreck='Gun.xml'/>");
    // The cannon names objects that stand further down, so paths can't be resolved until the tree
    // is there. armour is a value of the root: delays become 0.5 and 5, and "$armour $$" becomes
    // "5 $", as a doubled sign stands for one. The Sign exists on the client only.
    write("Tank.xml", R"(<object name="Tank" armour="5">
      <Cannon muzzle="Gun/Muzzle" sign="Sign" wheels="A, B" delays="0.5, $armour" side="right" timings="Timings.xml"
              shell="Gun.xml"/>
      <object name="Gun" use="Gun.xml"><change name="Muzzle" position="0 2.5"/></object>
      <object name="A"/><object name="B" active="no"/>
      <sign name="Sign" client="yes" text="$armour $$"><Sign click="Fire" chosen="/:Choose"/></sign></object>)");
  }
  const std::vector<std::string> theme{"theme.xml"};
};

TEST_F(TemplateTest, SetsWhatTheTextSays) {
  for (auto side : {eng::Library::Client, eng::Library::Server}) {
    eng::Engine engine(library(side, theme));
    auto& tank = engine.make("Tank.xml");
    auto& cannon = *tank.get<Cannon>();
    EXPECT_EQ(cannon.muzzle.get(), tank.find("Gun/Muzzle"));
    // The gun's own file says 0 1; the change in Tank.xml wins.
    EXPECT_EQ(cannon.muzzle->position, eng::Vec3(0, 2.5));
    EXPECT_EQ(cannon.wheels.size(), 2u);
    EXPECT_FALSE(cannon.wheels[1]->active());
    EXPECT_EQ(cannon.delays, (std::vector{0.5f, 5.0f}));
    EXPECT_EQ(cannon.side, Side::Right);
    EXPECT_EQ(cannon.timings->reload, 1.25f);
    // The asset found by the class and the one named in the template are the same object, so a
    // file is shared and not read into two copies.
    EXPECT_EQ(&*cannon.always, cannon.timings);
    EXPECT_EQ(cannon.timings->wreck, &engine.library().load("Gun.xml"));
    EXPECT_EQ(cannon.shell, engine.library().withId(cannon.shell->id));
    // On the server the object is left out, and the reference to it stays empty without an error.
    ASSERT_EQ(bool(cannon.sign), side == eng::Library::Client);
    if (!cannon.sign)
      continue;
    EXPECT_EQ(cannon.sign->text, "5 $");
    EXPECT_EQ(cannon.sign->colour, (eng::Colour{0xFF, 0xB6, 0x29}));
    // Calling the streams as a click would do has to reach the operations of the cannon, the
    // second one with its argument.
    cannon.sign->click();
    cannon.sign->chosen(3);
    EXPECT_EQ(cannon.shots, 1);
    EXPECT_EQ(cannon.lastChoice, 3);
  }
}
TEST_F(TemplateTest, ChangesPartsAndTakesMadeTemplatesFurther) {
  // offer builds on dialog and each use builds on offer, so a change may reach parts that were
  // defined two levels down. The price "5 $$" becomes "5 $" first, and the title then reads "Buy
  // for 5 $?".
  write("a.xml", R"(<object>
    <define name="dialog" title="Question"><sign name="title" text="$title"/><sign name="ok" text="OK"/>
      <object name="content"/><sign name="mark" text="!"/></define>
    <define name="offer" use="dialog" price="" title="Buy for $price?"><change name="ok" text="Buy"/></define>
    <offer name="first" price="5 $$"><change name="mark" if="no"/><object name="more"/></offer>
    <offer name="second" price="7"><change name="ok" use="Gun.xml"/></offer></object>)");
  eng::Engine engine(library(eng::Library::Client, theme));
  auto& o = engine.make("a.xml");
  EXPECT_EQ(o.find("first/title")->get<Sign>()->text, "Buy for 5 $?");
  EXPECT_EQ(o.find("first/ok")->get<Sign>()->text, "Buy");
  // A change with a false condition takes the part out.
  EXPECT_FALSE(o.find("first/mark"));
  // What is put inside an offer without being a change lands in the object named content.
  EXPECT_TRUE(o.find("first/content/more"));
  // The change gave this part another template, so it now has the gun's child.
  EXPECT_TRUE(o.find("second/ok/Muzzle"));
}
TEST_F(TemplateTest, ErrorsNameThePlaceAndWhatCouldBeMeant) {
  // The texts are read as bad.xml, which is why that name stands in the errors and why using
  // bad.xml inside it is a circle. The mistake is mostly in the second line, hence the 2. An
  // expected text need only be a piece of the message.
  const std::pair<const char*, const char*> cases[] = {
      {"<object>\n <sign txet='Go'/>\n</object>", "bad.xml:2: <sign> has no 'txet'; it has text tint"},
      {"<object>\n <sing/>\n</object>", "bad.xml:2: <sing>: there is no template 'sing'"},
      {"<object>\n <sign tint='ambr'/>\n</object>", "bad.xml:2: <sign> Sign.colour can't be 'ambr'"},
      {"<object>\n <Cannon side='top'/>\n</object>", "Cannon.side can't be 'top'; it is one of left right"},
      {"<object>\n <Canon/>\n</object>", "there is no component 'Canon'; the nearest are"},
      {"<object>\n <Cannon muzzle='Gun/Muzle'/>\n <object name='Gun' use='Gun.xml'/>\n</object>",
       "there is no object 'Muzle'; there are Gun Muzzle"},
      {"<object>\n <Cannon sign='.'/>\n</object>", "the object '.' has no Sign; it has Cannon object"},
      {"<object>\n <Sign click='Fire'/>\n</object>", "there is no operation 'Fire'"},
      {"<object>\n <sign text='$gold'/>\n</object>", "there is no value $gold"},
      {"<object>\n <sign text='a' text='b'/>\n</object>", "<sign> has 'text' twice"},
      {"<object postion='0 1'/>", "nothing uses the value 'postion'"},
      {"<object>\n <object scale='1,5'/>\n</object>", "object.scale can't be '1,5'; it is two numbers"},
      {"<object>\n <object use='bad.xml'/>\n</object>", "the template 'bad' contains itself"},
      {"<object>\n <object use='gone.xml'/>\n</object>", "gone.xml\n  in bad.xml:2: <object>"},
      {"<object>\n <object>\n</object>", "bad.xml:"},
      {"<object>\n <Forgetful/>\n</object>", "<Forgetful> Forgetful wants an asset: there is no file "},
      {"<object>\n <sign name='a'/><sign name='a'/><Cannon sign='a'/>\n</object>", "'a' stands there twice"},
      {"", "bad.xml:1: No document element found"},
  };
  for (auto& [text, expected] : cases) {
    const std::string found = error(text, eng::Library::Client, theme);
    // A text that is read without complaint gives "no error", which contains none of the pieces
    // and so fails too.
    EXPECT_NE(found.find(expected), std::string::npos) << text << "\n" << found;
  }
}
TEST_F(TemplateTest, DamagedFilesEndInErrorsOnly) {
  std::ifstream in(folder / "Tank.xml");
  const std::string whole(std::istreambuf_iterator<char>(in), {});
  // A fixed seed, so that the damage is the same in each run.
  eng::Random random(1);
  // Finds a place where a piece of the language begins or ends. The start stays 40 characters away
  // from the end, so that the closing tags there still offer a match.
  const auto at = [&](const std::string& text) {
    return text.find_first_of(" \"'<>", static_cast<std::size_t>(random.below(int(text.size()) - 40)));
  };
  for (int i = 0; i < 300; ++i) {
    std::string text = whole;
    for (int k = 0; k < 2; ++k) {
      const auto from = at(text), to = at(text);
      // Writes up to 11 characters from one place over up to 11 at another, so the result still
      // looks much like a template and gets deep into the reader.
      text.replace(to, static_cast<std::size_t>(random.below(12)), text.substr(from, std::size_t(random.below(12))));
    }
    // The result doesn't matter, as some texts may still be valid. The test asks that reading ends
    // normally or with a std::exception, on both sides.
    error(text, i % 2 ? eng::Library::Client : eng::Library::Server, theme);
  }
}
}  // namespace

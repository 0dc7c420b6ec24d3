// Screens of the game over the stand-in's world, and hands that use them: without a window, without a network, on a
// clock that the test steps.
//
//   TEST_F(StoreTest, ATankIsSold) {
//     Open("store");
//     Click("buy");                      // by its name, with the pointer: nothing may lie over it
//     EXPECT_EQ(Text("card/name"), "Hornbeam");
//   }
//
// A test may add or replace templates: write("menu/example.xml", "<screen ..."). Save("store") writes what is seen as
// FOLDER/store.png if the test runs with PICTURES=FOLDER; SIZE=1024x768 gives it another screen.
#pragma once
#include <gtest/gtest.h>
#include <ranges>
#include <set>
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Draw/Bitmap.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Ui/Canvases.h"
#include "Engine/Ui/Focus.h"
#include "Engine/Ui/Interaction.h"
#include "Engine/Ui/Ui.h"
#include "Engine/Window/Input.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"
#include "Menu.Runtime/Shared/TextureLoader.h"
#include "Menu.Runtime/Shell/Frames/FrameOpener.h"
#include "Tests/Client/WorldClient.h"
#include "Tests/Engine/Scene/TemplateFolder.h"

namespace Quarnel::Menu {
// All resources, by links, so that a test can put files of its own beside them.
struct ResourcesWithMore : TemplateFolder {
  ResourcesWithMore() {
    namespace fs = std::filesystem;
    const fs::path real = fs::read_symlink("/proc/self/exe").replace_filename("Resources");
    for (const auto& entry : fs::recursive_directory_iterator(real)) {
      const fs::path here = folder / fs::relative(entry.path(), real);
      entry.is_directory() ? void(fs::create_directories(here)) : fs::create_symlink(entry.path(), here);
    }
  }
  void write(const std::string& name, const std::string& text) const {
    std::filesystem::remove(folder / name);
    TemplateFolder::write(name, text);
  }
};

class GameTest : public testing::Test, public ResourcesWithMore {  // the game's engine, and hands that use it
 protected:
  GameTest() {
    engine.log.target = [this](eng::LogLevel level, const std::string& text) {
      if (level == eng::LogLevel::Error)
        errors.push_back(text);
    };
    engine.provide<Common::ITextureLoader>(std::make_unique<TextureLoader>());
    LocalizationManager::SetLanguage("en");
    int width = 1920, height = 1080;
    if (const char* size = std::getenv("SIZE"))
      std::sscanf(size, "%dx%d", &width, &height);
    eng::the<eng::Screen>().resize(width, height);
    eng::the<eng::ApplicationServices>().home = folder / "home";
  }

  void TearDown() override {
    if (HasFailure())
      for (const std::string& error : std::set(errors.begin(), errors.end()))
        ADD_FAILURE() << "logged: " << error;
  }
  void Pass(double seconds) {
    for (int frames = static_cast<int>(seconds * 50 + 0.5); frames > 0; --frames)
      Step();
  }
  virtual void Step() { engine.step(0.02); }

  // ---- what is seen. "info/level" is the first `level` in sight below the first `info`, at any depth.
  using Fits = bool(const eng::SceneObject&);
  static eng::SceneObject* Find(eng::SceneObject& in, std::string_view path, Fits fits = Any) {
    const std::size_t slash = path.find('/');
    const std::string_view name = path.substr(0, slash);
    for (eng::SceneObject* child : in.children()) {
      if (!child->active())
        continue;
      if (child->name == name && slash != path.npos)
        return Find(*child, path.substr(slash + 1), fits);
      if (child->name == name && fits(*child))
        return child;
      if (eng::SceneObject* found = Find(*child, path, fits))
        return found;
    }
    return nullptr;
  }
  static bool Any(const eng::SceneObject&) { return true; }
  eng::SceneObject* Find(std::string_view path, Fits fits = Any) {  // what lies on top comes first
    auto layers = engine.root().activeBelow<eng::Canvas>();
    std::ranges::sort(layers, std::greater(), [](const eng::Canvas* canvas) { return canvas->order(); });
    for (const eng::Canvas* layer : layers)
      if (eng::SceneObject* found = Find(layer->object(), path, fits))
        return found;
    return nullptr;
  }
  bool Has(std::string_view path) { return Find(path); }
  template <class T>
  T& The(std::string_view path) {
    eng::SceneObject* found = Find(path, [](const eng::SceneObject& object) { return object.get<T>() != nullptr; });
    return found ? *found->get<T>() : throw std::runtime_error("nothing like that is in sight: " + std::string(path));
  }
  std::string Text(std::string_view path) {
    const eng::Label& label = The<eng::Label>(path);
    return label.term().empty() ? label.text() : LocalizationManager::Translate(label.term());
  }
  bool Sees(const std::string& text) { return LabelWith(text); }
  void Save(const std::string& name) {
    if (const char* folder = std::getenv("PICTURES"))
      std::ofstream(fmt::format("{}/{}.png", folder, name)) << eng::encodePicture(*eng::the<eng::Screen>().picture());
  }

  // ---- hands
  void Click(const eng::Layout& layout) { ClickAt(layout.toScreen(layout.rect().centre())); }
  void ClickAt(eng::Vec2 at) {
    for (const auto kind : {eng::InputEvent::PointerDown, eng::InputEvent::PointerUp})
      Put({.kind = kind, .at = at});
  }
  void Click(std::string_view path) { Click(The<eng::Layout>(path)); }
  void ClickText(const std::string& text) {
    const eng::Label* label = LabelWith(text);
    ASSERT_TRUE(label) << text;
    Click(label->layout());
  }
  void Press(eng::Key key, int modifiers = 0) {
    Put({.kind = eng::InputEvent::KeyDown, .key = key, .modifiers = modifiers});
    Put({.kind = eng::InputEvent::KeyUp, .key = key, .modifiers = modifiers});
  }
  void Type(const std::string& text) { Put({.kind = eng::InputEvent::Text, .text = text}); }
  void Put(eng::InputEvent event) {
    eng::the<eng::Input>().put(std::move(event));
    Step();
  }

  std::vector<std::string> errors;  // that were logged, also while the engine ends
  eng::Engine engine{library(eng::Library::Client, {"ui/theme.xml"})};
  eng::Context::Scope scope{engine};

 private:
  const eng::Label* LabelWith(const std::string& text) {
    for (const eng::Label* label : engine.root().activeBelow<eng::Label>())
      if (label->text() == text || (!label->term().empty() && LocalizationManager::Translate(label->term()) == text))
        return label;
    return nullptr;
  }
};

class ScreenTest : public GameTest {  // over the stand-in's world
 protected:
  // Without somebody who plays them, matches are only noted: see `backend.matches`.
  explicit ScreenTest(Api::StandIn::MatchHost* host = nullptr) : backend(*new Client::WorldClient(host)) {
    Client::Game::Build(std::unique_ptr<Client::IGameClient>(&backend));
  }
  void SignIn() {
    Client::Game::Get<Client::AuthorizationSystem>()->SignInOverEmailAsync("marlow@example.org", "secret").forget();
    Pass(3);
  }
  void SignInWithoutData() {  // since nothing is answered from then on
    auto& authorization = *Client::Game::Get<Client::AuthorizationSystem>();
    authorization.Logout();
    authorization.SignInOverEmailAsync(backend.emails[0], backend.password).forget();
    while (!authorization.Authorized())
      Step();
    backend.losses = 1;
    Pass(1.5);
  }
  FrameViewBase& Open(const std::string& route) {  // signed in, unless the test has signed out
    if (!engine.first<FrameOpener>()) {
      write("scenes/Screens.xml", kScreens);
      engine.changeScene("scenes/Screens.xml").forget();
      SignIn();
    }
    FrameViewBase& frame = FrameOpener::Current().Open(route);
    Pass(1);
    return frame;
  }
  Client::WorldClient& backend;  // belongs to the engine

 private:
  static constexpr const char* kScreens = R"(<canvas client="yes"><FrameOpener/>
    <object name="root" fill="0"><FrameManagerBehaviour/>
      <object name="host" fill="0"><FrameViewBase stays="yes"/><object name="tabbed" fill="0 96 0 0"><FrameManagerBehaviour/></object></object>
    </object></canvas>)";
};
}  // namespace Quarnel::Menu

// An engine with the real theme and no window, and hands that use it.
#pragma once
#include "Engine/Ui/Canvases.h"
#include "Engine/Ui/Focus.h"
#include "Engine/Ui/Interaction.h"
#include "Engine/Ui/Ui.h"
#include "Tests/Engine/Ui/ThemedFolder.h"

// The engine is made by the first show, not by the constructor, so a test calls show before
// anything else here. Further calls keep the engine and point canvas at the new screen.
struct UiTest : testing::Test, ThemedFolder {
  // Makes what stands in a canvas: "<button name='go' text='Go'/>".
  eng::SceneObject& show(const std::string& text) {
    shown = "test" + std::to_string(++count) + ".xml";  // files are read once
    write(shown, "<canvas client='yes'>" + text + "</canvas>");
    if (!engine)
      engine.emplace(themed());
    // On a second call emplace ends the old scope before it enters the new one.
    scope.emplace(*engine);
    engine->log.target = [this](eng::LogLevel, const std::string& line) { log.push_back(line); };
    canvas = &engine->make(shown);
    step();
    return *canvas;
  }
  template <class T>
  T& get(std::string_view path) {
    // A wrong path or a missing component throws with the path in the text, so a test can use the
    // reference without a check.
    eng::SceneObject* object = canvas->find(path);
    T* found = object ? object->get<T>() : nullptr;
    return found ? *found : throw std::runtime_error("no " + std::string(path));
  }
  // At 0.02 s a frame, step(25) is half a second.
  void step(int frames = 1) {
    for (int i = 0; i < frames; ++i)
      engine->step(0.02);
  }

  // In units of the canvas, from its middle.
  eng::Vec2 pixels(eng::Vec2 at) { return canvas->get<eng::Canvas>()->toScreen()(at); }
  // The event waits in Input until the step, so a click takes two frames.
  void put(eng::InputEvent event) {
    eng::the<eng::Input>().put(std::move(event));
    step();
  }
  void press(eng::Vec2 at) { put({.kind = eng::InputEvent::PointerDown, .at = at}); }
  void drag(eng::Vec2 to) { put({.kind = eng::InputEvent::PointerMove, .at = to}); }
  void release(eng::Vec2 at) { put({.kind = eng::InputEvent::PointerUp, .at = at}); }
  void click(eng::Vec2 at) { press(at), release(at); }
  // The point is worked out before the press, so the widget may vanish during the click.
  void click(const eng::Widget& widget) { click(widget.layout().toScreen(widget.layout().rect().centre())); }
  void key(eng::Key key, int modifiers = 0) {
    put({.kind = eng::InputEvent::KeyDown, .key = key, .modifiers = modifiers});
    put({.kind = eng::InputEvent::KeyUp, .key = key, .modifiers = modifiers});
  }
  void type(const std::string& text) { put({.kind = eng::InputEvent::Text, .text = text}); }

  std::optional<eng::Engine> engine;
  // Declared after the engine, so it ends first.
  std::optional<eng::Context::Scope> scope;
  eng::SceneObject* canvas = nullptr;
  std::string shown;
  int count = 0;
  std::vector<std::string> log;
};

/*
 * Shows one screen of the list at a time and makes the next when a key is pressed. Show destroys
 * the old screen before makeScreen builds the new one, on a canvas of its own or an added one.
 */
#include "Apps/Gallery/Pages.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Ui/Ui.h"
#include "Engine/Window/Input.h"

namespace Gallery {
CLASS(Pages, eng::Component) {}

eng::SceneObject& makeScreen(const std::string& name) {
  eng::Engine& engine = eng::Engine::current();
  eng::SceneObject& made = engine.make(name);
  if (made.getBelow<eng::Canvas>())
    return made;
  eng::SceneObject& canvas = engine.makeEmpty("canvas");
  canvas.add<eng::Canvas>();
  made.setParent(canvas);
  return canvas;
}

void Pages::Show(std::size_t page) {
  if (screen)
    screen->destroy();
  const auto& all = eng::the<Screens>().all;
  // Wraps at both ends, for a list that isn't empty: with five screens, Page Up on 0 asks for 0 +
  // 5 - 1 = 4, and Page Down on 4 asks for 5, which becomes 0.
  shown = page % all.size();
  screen = &makeScreen(all[shown]);
}
void Pages::update() {
  const auto& input = eng::the<eng::Input>();
  if (input.wentDown(eng::Key::PageDown))
    Show(shown + 1);
  else if (input.wentDown(eng::Key::PageUp))
    Show(shown + eng::the<Screens>().all.size() - 1);
}
}  // namespace Gallery

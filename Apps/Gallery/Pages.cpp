#include "Apps/Gallery/Pages.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Window/Input.h"

namespace Gallery {
CLASS(Pages, eng::Component) {}

const std::vector<std::string>& Pages::All() {
  static const std::vector<std::string> all{"gallery/widgets.xml", "gallery/sample.xml", "gallery/toasts.xml",
                                            "gallery/swaps.xml", "gallery/backend.xml"};
  return all;
}
void Pages::Show(std::size_t page) {
  if (screen)
    screen->destroy();
  shown = page % All().size();
  screen = &eng::Engine::current().make(All()[shown]);
}
void Pages::update() {
  const auto& input = eng::the<eng::Input>();
  if (input.wentDown(eng::Key::PageDown))
    Show(shown + 1);
  else if (input.wentDown(eng::Key::PageUp))
    Show(shown + All().size() - 1);
}
}  // namespace Gallery

#include "Menu.Runtime/Shell/Program/DebugConsoleManager.h"
#include "Engine/Draw/Markup.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"

namespace Quarnel::Menu {
CLASS(DebugConsoleManager, eng::Component) {}
CLASS(DebugConsoleView, eng::Component) {}

void DebugConsoleManager::OnCreated() {
  eng::Log& log = eng::Engine::current().log;
  log.target = [lines = _lines, target = log.target](eng::LogLevel level, const std::string& text) {
    if (target)
      target(level, text);
    static constexpr const char* kColours[] = {"grey", "white", "warn", "red"};
    lines->last.push_back(eng::coloured(text, kColours[static_cast<int>(level)]));
    if (lines->last.size() > 16)
      lines->last.pop_front();
    ++lines->count;
  };
}
void DebugConsoleManager::becameActive() {
  on(GlobalSettings::Instance().DebugConsole, [this](bool yes) { ShowConsole(yes); });
}
void DebugConsoleManager::ShowConsole(bool yes) {
  if (_console)
    _console->destroy();
  if (yes)
    _console = &eng::Engine::current().make("menu/shell/debug-console.xml", &eng::Engine::current().root());
}
void DebugConsoleView::update() {
  const LogLines& lines = DebugConsoleManager::Instance().Lines();
  if (std::exchange(_shown, lines.count) != lines.count)
    _text->text = fmt::format("{}", fmt::join(lines.last, "\n"));
}
}  // namespace Quarnel::Menu

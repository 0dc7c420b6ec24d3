/*
 * Hooks into the engine's log, keeps its latest entries in a short queue, and makes or destroys
 * the console as the setting changes. The view compares the running count with the one it showed
 * last, and fills its list again only when they differ.
 */
#include "Menu.Runtime/Shell/Program/DebugConsoleManager.h"
#include <algorithm>
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/GlobalSettings.h"

namespace Quarnel::Menu {
CLASS(DebugConsoleManager, eng::Component) {}
CLASS(LogEntryView, eng::Component) {}
CLASS(DebugConsoleView, eng::Component) {}

static constexpr std::size_t kEntries = 16, kLongest = 400;  // characters, which no line has room for

void DebugConsoleManager::OnCreated() {
  eng::Log& log = eng::Engine::current().log;
  // Wraps the target that was there before, which still gets the whole text first.
  log.target = [entries = _entries, target = log.target](eng::LogLevel level, const std::string& text) {
    if (target)
      target(level, text);
    std::string line = text.substr(0, kLongest);
    std::ranges::replace(line, '\n', ' ');
    entries->last.push_back({level, std::move(line)});
    if (entries->last.size() > kEntries)
      entries->last.pop_front();
    ++entries->count;
  };
}
void DebugConsoleManager::becameActive() {
  on(GlobalSettings::Instance().DebugConsole, [this](bool yes) { ShowConsole(yes); });
}
void DebugConsoleManager::ShowConsole(bool yes) {
  // The old console goes first, so a repeated "on" leaves just one.
  if (_console)
    _console->destroy();
  if (yes)
    _console = &eng::Engine::current().make("menu/shell/debug-console.xml", &eng::Engine::current().root());
}
void LogEntryView::show(const LogEntry& entry) {
  // Indexed by the level's number: a new or moved log level needs its colour at the same place
  // here.
  static constexpr const char* kColours[] = {"quiet", "text", "warn", "coral"};
  _text->text = entry.text;
  _text->colour = eng::themed(kColours[static_cast<int>(entry.level)]);
}
void DebugConsoleView::update() {
  const LogEntries& entries = DebugConsoleManager::Instance().Entries();
  // The count tells of new entries even when the queue stays at 16. Since _shown starts at -1, the
  // first update always fills the list.
  if (std::exchange(_shown, entries.count) == entries.count)
    return;
  _entries->show<LogEntryView>(entries.last);
}
}  // namespace Quarnel::Menu

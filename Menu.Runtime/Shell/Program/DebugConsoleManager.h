// Shows the last entries of the log over everything while the setting "debug_console" is on, each on one line.
#pragma once
#include <deque>
#include "Common/Singleton.h"
#include "Engine/Ui/Ui.h"

namespace Quarnel::Menu {
struct LogEntry {
  eng::LogLevel level{};
  std::string text;
  bool operator==(const LogEntry&) const = default;
};
struct LogEntries {
  std::deque<LogEntry> last;
  int count = 0;  // of all that were written
};

class DebugConsoleManager : public Common::Singleton<DebugConsoleManager> {
  DESCRIBED(DebugConsoleManager)
 public:
  const LogEntries& Entries() const { return *_entries; }

 protected:
  void OnCreated() override;
  void becameActive() override;
  void becameInactive() override { ShowConsole(false); }

 private:
  void ShowConsole(bool yes);
  std::shared_ptr<LogEntries> _entries = std::make_shared<LogEntries>();  // the log may outlive this
  eng::Ref<eng::SceneObject> _console;
};

class LogEntryView : public eng::Component {
  DESCRIBED(LogEntryView)
 public:
  void show(const LogEntry& entry);

 private:
  eng::Part<eng::Label> _text{this, "text"};
};
class DebugConsoleView : public eng::Component {  // polls: a follower of the log would log itself
  DESCRIBED(DebugConsoleView)
 protected:
  void update() override;

 private:
  eng::Part<eng::ItemList> _entries{this, "entries"};
  int _shown = -1;
};
}  // namespace Quarnel::Menu

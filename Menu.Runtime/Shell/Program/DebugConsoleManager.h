// Shows the last lines of the log over everything while the setting "debug_console" is on.
#pragma once
#include <deque>
#include "Common/Singleton.h"
#include "Engine/Ui/Label.h"

namespace Quarnel::Menu {
struct LogLines {
  std::deque<std::string> last;  // as markup
  int count = 0;                 // of all that were written
};

class DebugConsoleManager : public Common::Singleton<DebugConsoleManager> {
  DESCRIBED(DebugConsoleManager)
 public:
  const LogLines& Lines() const { return *_lines; }

 protected:
  void OnCreated() override;
  void becameActive() override;
  void becameInactive() override { ShowConsole(false); }

 private:
  void ShowConsole(bool yes);
  std::shared_ptr<LogLines> _lines = std::make_shared<LogLines>();  // the log may outlive this
  eng::Ref<eng::SceneObject> _console;
};

class DebugConsoleView : public eng::Component {  // polls: a follower of the log would log itself
  DESCRIBED(DebugConsoleView)
 protected:
  void update() override;

 private:
  eng::Part<eng::Label> _text{this, "lines"};
  int _shown = -1;
};
}  // namespace Quarnel::Menu

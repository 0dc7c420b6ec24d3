// Tells the player of what troubles the program, such as a full disk: each once, when nothing else wants an answer.
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Menu.Runtime/Shell/Scenes/MenuViewChanger.h"
#include "Menu.Runtime/Shell/Windows/Ask.h"

namespace Quarnel::Menu {
class TroubleManager : public eng::Component {
  DESCRIBED(TroubleManager)
 protected:
  void becameActive() override { _tells = TellAsync(); }
  void becameInactive() override { _tells.cancel(); }

 private:
  eng::Task<> TellAsync();
  eng::Latest _tells;
};
CLASS(TroubleManager, eng::Component) {}

struct Told {  // since the program began
  std::string trouble;
};
eng::Task<> TroubleManager::TellAsync() {
  for (;;) {
    const auto trouble = [] { return eng::the<eng::ApplicationServices>().trouble(); };
    co_await eng::until([=] { return trouble() != eng::the<Told>().trouble && MenuViewChanger::MayNotify(); });
    const std::string now = trouble();
    if (now.empty() || co_await Ask({.Message = now, .Answers = {"OK"}, .ComesByItself = true}) == "OK")
      eng::the<Told>().trouble = now;  // else nobody has read it: the scene has changed
  }
}
}  // namespace Quarnel::Menu

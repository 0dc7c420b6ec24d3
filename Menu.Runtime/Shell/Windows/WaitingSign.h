#pragma once
#include "Engine/Tasks/Task.h"
#include "Engine/Ui/Widget.h"

namespace Quarnel::Menu {
// Five links of a track, which light up in turn: the sign for waiting. In templates <loader/>.
class Loader : public eng::Component {
  DESCRIBED(Loader)
 protected:
  void becameActive() override { _turns = TurnAsync(); }
  void becameInactive() override { _turns.cancel(); }

 private:
  eng::Task<> TurnAsync();
  eng::Latest _turns;
};

// A loader on a button, in place of what it says, as long as this lives: something that was begun there is under way.
// A quick request comes without it. At the end the button is a new one: a double click doesn't begin it once more.
class WaitingSign {
 public:
  explicit WaitingSign(const eng::Ref<eng::Widget>& button) : _button(button) { _appears = AppearAsync(); }
  ~WaitingSign();
  WaitingSign(const WaitingSign&) = delete;

 private:
  eng::Task<> AppearAsync();
  const eng::Ref<eng::Widget> _button;
  eng::Ref<eng::SceneObject> _links;
  eng::Latest _appears;
};

bool TellFailureAt(const eng::Ref<eng::Widget>& button);  // the one that is being caught, if players have a text for it

// The request of a button: the sign stands there meanwhile, and then why it has failed. A failure that stands there is
// told, and this ends as cancelled; others go on.
template <class T>
eng::Task<T> WaitAt(eng::Ref<eng::Widget> button, eng::Task<T> request) {
  const WaitingSign sign(button);
  try {
    co_return co_await std::move(request);
  } catch (const std::exception&) {
    if (TellFailureAt(button))
      throw eng::Cancelled();
    throw;
  }
}
}  // namespace Quarnel::Menu

// The widget that keys go to, and what they do elsewhere. Each engine has one, made with its first canvas.
//
// Keys go only where the pointer could get, too. A widget that a window, the loader or a lock covers loses the focus,
// and has it again once it is free. Tab and the arrow keys lead from widget to widget; where nothing has the focus, as
// in a window that has just opened, they begin at the one whose look `leads`. While a canvas has `keys="no"`, only Tab
// begins.
//
// An exception of a widget is logged, and everything goes on.
#pragma once
#include <algorithm>
#include <functional>
#include <memory>
#include <vector>
#include "Engine/Ui/Selectable.h"
#include "Engine/Window/Input.h"

namespace eng {
class Focus {
 public:
  Focus();
  Selectable* focused() const { return focused_.get(); }
  void focus(Selectable* widget);          // none: the keys go to nobody
  bool isShown() const { return shown_; }  // since the keyboard was used to get about
  void follow(Selectable* pressed);        // by the pointer: it gets the focus, which is no longer shown
  void settle();                           // after something has come over the widget, or has gone from it

  // Escape ends one thing: the latest that follows it here, whether that does something or not. An open list, a text
  // field, a window and a page do so while they stand. Pages follow as the `Lowest`: one that opens below a window ends
  // after it.
  enum Place { Latest, Lowest };
  void onEscape(Subscriptions& owner, std::function<void()> ends, Place place = Latest);
  // Return answers for the latest that follows it here, unless it was meant for what has the focus. Windows do so.
  void onReturn(Subscriptions& owner, std::function<void()> answers);
  // Each press goes to the latest that follows here, before any widget hears of it. True: it was meant for this.
  void onPress(Subscriptions& owner, std::function<bool(const InputEvent&)> hears);
  // The latest press of this key was meant for the interface: a poller of keys leaves it alone.
  bool took(Key key) const { return std::ranges::count(taken_, key, &Taken::key); }

 private:
  struct Taken {
    Key key;
    bool leads;          // from widget to widget, or it ended something
    Ref<Selectable> by;  // else
  };
  using Followers = std::vector<std::shared_ptr<std::function<bool(const InputEvent&)>>>;  // the latest last
  enum class Way { Next, Previous, Left, Right, Up, Down };
  void keyDown(const InputEvent& event);
  void keyRepeat(const InputEvent& event);
  Selectable* hearer();
  bool lead(const InputEvent& event);
  static void follow(const std::shared_ptr<Followers>& all, Subscriptions& owner,
                     std::function<bool(const InputEvent&)> call, Place place = Latest);
  static bool tellLatest(const Followers& all, const InputEvent& event);
  bool go(Way way);
  static float distance(const Rect& from, const Rect& to, Way way);
  Ref<Selectable> focused_;
  std::vector<Ref<Selectable>> covered_;  // had the focus when something came over them, the latest last
  std::shared_ptr<Followers> ends_ = std::make_shared<Followers>(), answers_ = std::make_shared<Followers>(),
                             hears_ = std::make_shared<Followers>();
  std::vector<Taken> taken_;
  bool shown_ = false;
  Subscriptions subscriptions_;
};
}  // namespace eng

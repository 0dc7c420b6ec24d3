// Turns what the player does into events of widgets, and knows which one the keys go to. Each engine has one, made with
// its first canvas. It hears of everything through the Input, so that is how tests drive it:
//
//   the<Input>().put({.kind = InputEvent::PointerDown, .at = button->layout().toScreen({})});
//   engine.step(0.02);
//
// An event goes to the topmost widget under the pointer that takes it, then outwards until one says that it was meant
// for it. What a widget throws is logged, and everything goes on.
//
// Keys go only where the pointer could get, too. What a window, the loader or a lock covers loses the focus, and has it
// again once it is free. Tab and the arrow keys lead from widget to widget; where nothing has the focus, as in a window
// that has just opened, they begin at the one whose look `leads`. While a canvas has `keys="no"`, only Tab begins.
#pragma once
#include <algorithm>
#include <functional>
#include <memory>
#include <vector>
#include "Engine/Ui/Selectable.h"
#include "Engine/Window/Input.h"

namespace eng {
class Canvas;

class Interaction {
 public:
  Interaction();

  std::vector<Layout*> under(Vec2 pixels) const;  // all that takes the pointer there, the topmost first

  Selectable* focused() const { return focus_.get(); }
  void focus(Selectable* widget);                  // none: the keys go to nobody
  bool showsFocus() const { return showsFocus_; }  // since the keyboard was used to get about

  // Escape ends one thing: the latest that follows it here, whether that does something or not. An open list, a text
  // field, a window and a page do so while they stand. Pages are the `lowest`: one that opens below a window ends after
  // it.
  void onEscape(Subscriptions& owner, std::function<void()> ends, bool lowest = false);
  // Return answers for the latest that follows it here, unless it was meant for what has the focus. Windows do so.
  void onReturn(Subscriptions& owner, std::function<void()> answers);
  // The latest press of this key was meant for the interface: whoever polls keys leaves it alone.
  bool took(Key key) const { return std::ranges::count(taken_, key, &Taken::key); }
  // What lies in it has just come, or is something else now. For a moment it takes no press: the player has aimed at
  // what stood there before. What comes to lie under a resting pointer needs no call.
  void comes(Layout& layout);
  Stream<> clicked;  // before a button does what it does, and while a slider that `clicks` is moved: for a sound

 private:
  friend class Canvas;
  using Chain = std::vector<Ref<Layout>>;  // an object and what it lies in, outwards
  struct Press {
    int pointer, button;
    Vec2 from, last;
    Chain chain;
    Ref<Layout> pressed;  // took the press
    Ref<Layout> drags;    // gets all movements until the end
  };
  struct Taken {
    Key key;
    Ref<Selectable> by;  // none: it led from widget to widget, or ended something
  };
  struct Newcomer {
    Ref<Layout> layout;
    double since;  // real time
  };
  enum class Way { Next, Previous, Left, Right, Up, Down };
  using Followers = std::vector<std::shared_ptr<std::function<void()>>>;  // the latest last

  void add(Canvas& canvas);
  void remove(Canvas& canvas);
  void settle() const;
  void handle(const InputEvent& event);
  void down(const InputEvent& event);
  void move(const InputEvent& event);
  void up(const InputEvent& event);
  void hover(Chain chain);
  void note(const InputEvent& event);
  void aim(const Chain& chain, Vec2 at);
  bool isNew(const Chain& chain) const;
  void keyDown(const InputEvent& event);
  void keyRepeat(const InputEvent& event);
  Selectable* hearer();
  bool lead(const InputEvent& event);
  static void follow(const std::shared_ptr<Followers>& all, Subscriptions& owner, std::function<void()> call,
                     bool lowest);
  static bool tellLatest(const Followers& all, const char* key);
  void settleFocus();
  bool go(Way way);
  bool isReachable(const Selectable& widget) const;
  Chain chainAt(Vec2 pixels) const;
  static void collect(const Layout& layout, Vec2 local, std::vector<Layout*>& found);
  Ref<Layout> bubble(const Chain& chain, const PointerEvent& event, std::size_t from = 0) const;
  bool tell(const Ref<Layout>& target, const PointerEvent& event) const;

  std::vector<Canvas*> canvases_;  // from below
  std::vector<Press> presses_;
  Chain hovered_;
  std::optional<Vec2> mouse_;  // none while fingers are used
  std::optional<Vec2> aim_;    // where the pointer was last
  Newcomer aimed_{};           // what lies there on top; long ago, unless it has come there by itself
  Vec2 aimedFrom_;             // where the pointer was at that time
  std::vector<Newcomer> newcomers_;
  Ref<Selectable> focus_;
  std::vector<Ref<Selectable>> covered_;  // had the focus when something came over them, the latest last
  std::shared_ptr<Followers> ends_ = std::make_shared<Followers>(), answers_ = std::make_shared<Followers>();
  std::vector<Taken> taken_;
  bool showsFocus_ = false, uncovers_ = false;
  Subscriptions subscriptions_;
};
}  // namespace eng

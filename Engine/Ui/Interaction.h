// Turns what mouse and fingers do into events of widgets. Each engine has one, made with its first canvas; Focus does
// the same for keys. Both hear of everything through the Input, so that is how tests drive them:
//
//   the<Input>().put({.kind = InputEvent::PointerDown, .at = button->layout().toScreen({})});
//   engine.step(0.02);
//
// An event goes to the topmost widget under the pointer that takes it, then outwards until one says that it was meant
// for it. An exception of a widget is logged, and everything goes on.
#pragma once
#include <optional>
#include <vector>
#include "Engine/Ui/Selectable.h"
#include "Engine/Window/Input.h"

namespace eng {
class Interaction {
 public:
  Interaction();
  // Call it for a place whose contents have just come, or have become others: for a moment it takes no press, since the
  // player has aimed at what stood there before. A widget that comes to lie under a resting pointer needs no call.
  void comes(Layout& layout);
  Stream<> clicked;  // before a button does what it does, and while a slider that `clicks` is moved: for a sound

 private:
  using Chain = std::vector<Ref<Layout>>;  // an object and what it lies in, outwards
  struct Press {
    int pointer, button;
    Vec2 from, last;
    Chain chain;
    Ref<Layout> pressed;  // took the press
    Ref<Layout> drags;    // gets all movements until the end
  };
  struct Newcomer {
    Ref<Layout> layout;
    double since;  // real time
  };
  void handle(const InputEvent& event);
  void down(const InputEvent& event);
  void move(const InputEvent& event);
  void up(const InputEvent& event);
  void settle();
  void hover(Chain chain);
  void note(const InputEvent& event);
  void aim(const Chain& chain, Vec2 at);
  bool isNew(const Chain& chain) const;
  static Chain chainAt(Vec2 pixels);
  static Ref<Layout> bubble(const Chain& chain, const PointerEvent& event, std::size_t from = 0);
  static bool tell(const Ref<Layout>& target, const PointerEvent& event);

  std::vector<Press> presses_;
  Chain hovered_;
  std::optional<Vec2> mouse_;  // none while fingers are used
  std::optional<Vec2> aim_;    // where the pointer was last
  Newcomer aimed_{};           // what lies there on top; long ago, unless it has come there by itself
  Vec2 aimedFrom_;             // where the pointer was at that time
  std::vector<Newcomer> newcomers_;
  Subscriptions subscriptions_;
};
}  // namespace eng

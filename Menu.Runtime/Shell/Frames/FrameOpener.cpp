/*
 * Opens frames from templates, puts them on one of two stacks and goes back through them. Frames
 * derived from TabbedFrameViewBase go to Tabbed, if there is one, which counts as the upper stack
 * while Host is on top of Root; others go to Root. The stacks only announce changes, and the
 * listeners set up in Follow hide, move and destroy the frames.
 */
#include "Menu.Runtime/Shell/Frames/FrameOpener.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Button.h"
#include "Engine/Ui/Focus.h"
#include "Menu.Runtime/Shell/Motion/InterfaceAnimation.h"

namespace Quarnel::Menu {
CLASS(FrameOpener, eng::Component) {}
CLASS(RouteLink, eng::Component) { c.field("to", &Self::to); }

void RouteLink::created() {
  on(get<eng::Button>()->click, [this] {
    FrameOpener& frames = FrameOpener::Above(*this);
    to == "back" ? void(frames.GoBack()) : void(frames.Open(to));
  });
}

FrameOpener& FrameOpener::Above(const eng::Component& component) {
  FrameOpener* nearest = component.object().getAbove<FrameOpener>();
  return nearest ? *nearest : Current();
}
void FrameOpener::created() {
  Follow(*Root);
  if (Tabbed)
    Follow(*Tabbed);
}
void FrameOpener::Follow(FrameManagerBehaviour& stack) {
  on(stack.ActiveFrame, [this, &stack](const eng::Ref<FrameViewBase>& now, const eng::Ref<FrameViewBase>& before) {
    // A covered frame is still on its stack and is merely hidden. One that was removed and leaves
    // to the left stays active, by which the OnDetach listener knows that it has to move before it
    // is destroyed. This needs ActiveFrame to change before OnDetach is told.
    if (before && (stack.Has(*before) || !before->leavesToLeft))  // else it slides out of sight
      before->object().setActive(false);
    if (now && &stack == Tabbed.get())
      InterfaceAnimation::MovingFromLeft(now->layout());
    _escape.clear();
    if (Top())
      eng::the<eng::Focus>().onEscape(_escape, [this] { Escape(); }, eng::Focus::Lowest);
  });
  on(stack.OnDetach, [this](const eng::Ref<FrameViewBase>& frame) {
    // Host is kept, since Uncover pushes it again.
    if (frame == Host)
      return;
    if (frame->leavesToLeft && frame->active())
      InterfaceAnimation::MovingToLeft(frame->layout()).then([frame] { frame->object().destroy(); });
    else
      frame->object().destroy();
  });
}

FrameViewBase& FrameOpener::Make(const std::string& file) {
  auto& engine = eng::Engine::current();
  eng::SceneObject& object = engine.makeInactive(engine.library().load(file), &this->object());
  if (auto* frame = object.get<FrameViewBase>())
    return *frame;
  object.destroy();
  throw std::logic_error(file + " is no frame: none of its components derives from FrameViewBase");
}
void FrameOpener::Push(FrameViewBase& frame) {
  if (!Tabbed || !dynamic_cast<TabbedFrameViewBase*>(&frame))
    return Root->Push(frame);
  Uncover();
  Tabbed->Push(frame);
  // Comes after Tabbed->Push, whose change of ActiveFrame has already asked for a move from the
  // left.
  InterfaceAnimation::MovingFromRight(frame.layout());
}
void FrameOpener::Uncover() {
  if (!Root->Has(*Host))
    Root->Push(*Host);
  while (Root->PeekFrame() != Host.get())
    Root->PopFrame();
}
FrameViewBase& FrameOpener::Open(const std::string& file, const std::string& rest) {
  const eng::Template& from = eng::Engine::current().library().load(file);
  FrameViewBase* frame = nullptr;
  // Only the two tops are compared, and Root comes last, so its top wins if both were made from
  // this template.
  for (const auto* stack : {Tabbed.get(), Root.get()})
    if (FrameViewBase* top = stack ? stack->PeekFrame() : nullptr; top && top->object().madeFrom() == &from)
      frame = top;
  const bool isNew = !frame;
  if (isNew)
    frame = &Make(file);
  // Before the push, so that a new frame has its route when it is activated.
  if (!rest.empty())
    frame->HandleRoute(rest);
  if (isNew)
    Push(*frame);
  else if (dynamic_cast<TabbedFrameViewBase*>(frame))
    Uncover();
  return *frame;
}
FrameViewBase& FrameOpener::Open(const std::string& route) {
  const std::size_t slash = route.find('/');
  // "shop/item/3" opens menu/shop.xml with "item/3" as the rest; without a slash the rest is
  // empty.
  return Open("menu/" + route.substr(0, slash) + ".xml", slash == std::string::npos ? "" : route.substr(slash + 1));
}
FrameManagerBehaviour& FrameOpener::TopStack() { return Host && Root->PeekFrame() == Host.get() ? *Tabbed : *Root; }
bool FrameOpener::GoBack() {
  const FrameViewBase* top = Top();
  const bool leaves = top && !top->stays;
  if (leaves)
    TopStack().PopFrame();
  return leaves;
}
void FrameOpener::Escape() {
  // GoBack runs only if CloseLatest returns false.
  if (FrameViewBase* top = Top(); top && !top->CloseLatest())
    GoBack();
}
}  // namespace Quarnel::Menu

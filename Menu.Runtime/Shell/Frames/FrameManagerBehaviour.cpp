/*
 * Keeps frames in a stack and activates the one that comes to its top. A push deactivates the old
 * top first; a removal, by PopFrame or by the frame's own close request, activates the one below
 * if the top has gone. In a removal detaching comes last, so listeners of ActiveFrame hear of it
 * before those of OnDetach.
 */
#include "Menu.Runtime/Shell/Frames/FrameManagerBehaviour.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(FrameManagerBehaviour, eng::Component) {}

void FrameManagerBehaviour::Push(FrameViewBase& frame) {
  if (FrameViewBase* top = PeekFrame())
    top->OnDeactivate();
  auto follows = std::make_unique<eng::Subscriptions>();
  follows->on(frame.OnCloseRequested, [this, closes = eng::Ref(&frame)] { RemoveFrame(closes); });
  _frames.push_back({&frame, std::move(follows)});
  ActivateFrame(frame);
}
void FrameManagerBehaviour::ActivateFrame(FrameViewBase& frame) {
  frame.object().setParent(object());
  frame.layout().setAnchoredPosition({});  // where a move may have left it
  frame.object().setActive(true);
  frame.OnActivate();
  ActiveFrame = eng::Ref(&frame);
}
void FrameManagerBehaviour::DetachFrame(Entry entry) {
  if (!entry.frame)
    return;
  entry.frame->OnDetach();
  OnDetach(entry.frame);
}
void FrameManagerBehaviour::PopFrame() {
  if (!_frames.empty())
    RemoveFrame(_frames.back().frame);
}
void FrameManagerBehaviour::RemoveFrame(const eng::Ref<FrameViewBase>& frame) {
  const auto at = std::ranges::find(_frames, frame, &Entry::frame);
  if (at == _frames.end())
    return;
  const bool wasTop = at + 1 == _frames.end();
  // Moved out before the erasing: the entry holds the subscription whose handler may be running
  // this very method, and so it lasts until the frame is detached.
  Entry gone = std::move(*at);
  _frames.erase(at);
  if (gone.frame)
    gone.frame->OnDeactivate();
  // A frame removed from further down leaves the top and ActiveFrame as they are.
  if (FrameViewBase* top = PeekFrame(); wasTop && top)
    ActivateFrame(*top);
  else if (wasTop)
    ActiveFrame = eng::Ref<FrameViewBase>();
  DetachFrame(std::move(gone));
}
void FrameManagerBehaviour::DetachAll() {
  while (!_frames.empty()) {
    Entry gone = std::move(_frames.back());
    _frames.pop_back();
    DetachFrame(std::move(gone));
  }
  ActiveFrame = eng::Ref<FrameViewBase>();
}
}  // namespace Quarnel::Menu

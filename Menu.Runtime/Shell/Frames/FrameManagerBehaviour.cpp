#include "Menu.Runtime/Shell/Frames/FrameManagerBehaviour.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
CLASS(FrameManagerBehaviour, eng::Component, "Quarnel.Menu.FrameManagerBehaviour") {}

void FrameManagerBehaviour::Push(FrameViewBase& frame) {
  if (FrameViewBase* top = PeekFrame())
    top->OnDeactivate();
  auto follows = std::make_unique<eng::Subscriptions>();
  follows->on(frame.OnCloseRequested, [this, closes = eng::Ref(&frame)] { RemoveFrame(closes); });
  frames_.push_back({&frame, std::move(follows)});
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
  if (!frames_.empty())
    RemoveFrame(frames_.back().frame);
}
void FrameManagerBehaviour::RemoveFrame(const eng::Ref<FrameViewBase>& frame) {
  const auto at = std::ranges::find(frames_, frame, &Entry::frame);
  if (at == frames_.end())
    return;
  const bool wasTop = at + 1 == frames_.end();
  Entry gone = std::move(*at);
  frames_.erase(at);
  if (gone.frame)
    gone.frame->OnDeactivate();
  if (FrameViewBase* top = PeekFrame(); wasTop && top)
    ActivateFrame(*top);
  else if (wasTop)
    ActiveFrame = eng::Ref<FrameViewBase>();
  DetachFrame(std::move(gone));
}
void FrameManagerBehaviour::DetachAll() {
  while (!frames_.empty()) {
    Entry gone = std::move(frames_.back());
    frames_.pop_back();
    DetachFrame(std::move(gone));
  }
  ActiveFrame = eng::Ref<FrameViewBase>();
}
}  // namespace Quarnel::Menu

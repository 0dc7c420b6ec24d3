// A stack of frames. Its object is the place that each of them fills. It neither makes nor destroys any: see
// FrameOpener.
#pragma once
#include <algorithm>
#include <memory>
#include "Menu.Runtime/Shell/Frames/FrameViewBase.h"

namespace Quarnel::Menu {
class FrameManagerBehaviour : public eng::Component {
  DESCRIBED(FrameManagerBehaviour)
 public:
  eng::Property<eng::Ref<FrameViewBase>> ActiveFrame;  // the one on top
  eng::Stream<eng::Ref<FrameViewBase>> OnDetach;       // each frame that has left, after its own OnDetach

  void Push(FrameViewBase& frame);
  void PopFrame();
  void DetachAll();  // from the top down; nobody is deactivated
  FrameViewBase* PeekFrame() const { return _frames.empty() ? nullptr : _frames.back().frame.get(); }
  bool Has(const FrameViewBase& frame) const {
    return std::ranges::any_of(_frames, [&](const Entry& entry) { return entry.frame.get() == &frame; });
  }

 private:
  struct Entry {
    eng::Ref<FrameViewBase> frame;
    std::unique_ptr<eng::Subscriptions> follows;
  };
  void ActivateFrame(FrameViewBase& frame);
  void DetachFrame(Entry entry);
  void RemoveFrame(const eng::Ref<FrameViewBase>& frame);
  std::vector<Entry> _frames;  // the lowest first
};
}  // namespace Quarnel::Menu

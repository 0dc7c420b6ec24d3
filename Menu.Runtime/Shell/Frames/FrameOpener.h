// Opens screens by their routes and destroys those that are left. The menu's scene has one, and the match's.
//
//   FrameOpener::Current().Open("store");            // menu/store.xml, unless it is on top already
//   FrameOpener::Current().Open("hangar/stars");     // menu/hangar.xml, which is told "stars"
//   FrameOpener::Current().Push<RewardView>("menu/matchmaking/reward.xml", result);   // new each time: Setup(result)
//
// In templates a button leads there by <RouteLink to="store"/>.
#pragma once
#include "Engine/Scene/Engine.h"
#include "Menu.Runtime/Shell/Frames/FrameManagerBehaviour.h"

namespace Quarnel::Menu {
class FrameOpener : public eng::Component {
  DESCRIBED(FrameOpener)
 public:
  static FrameOpener& Current() { return *eng::Engine::current().first<FrameOpener>(); }
  static FrameOpener& Above(const eng::Component& component);  // the nearest one; windows have none above them

  // Throws a TemplateError for a name that no file has. Never give it what came from outside: see RouteManager.
  virtual FrameViewBase& Open(const std::string& route);
  template <class T, class... Data>
  T& Push(const std::string& file, const Data&... data) {
    T& frame = dynamic_cast<T&>(Make(file));
    frame.Setup(data...);
    Push(frame);
    return frame;
  }
  virtual eng::Task<bool> MayLeaveAsync() { co_return true; }  // to another scene; a match asks the player

  bool GoBack();  // from a screen to the one before; false: the lowest stays

 protected:
  void created() override;
  void becameInactive() override { _escape.clear(); }

  void Escape();                                 // closes what is open in the frame on top, or leaves it
  FrameViewBase& Make(const std::string& file);  // inactive until it is pushed
  void Push(FrameViewBase& frame);
  void Uncover();  // brings the host to the top: settings that lie over it close
  FrameViewBase& Open(const std::string& file, const std::string& rest);

  // Frames of the whole screen; and those below the top bar, which lie in the host, itself a frame of the first stack.
  // A match has only the first.
  eng::Part<FrameManagerBehaviour> Root{this, "root"}, Tabbed{this, "tabbed", eng::Optional};
  eng::Part<FrameViewBase> Host{this, "host", eng::Optional};

 private:
  void Follow(FrameManagerBehaviour& stack);
  FrameManagerBehaviour& TopStack();
  FrameViewBase* Top() { return TopStack().PeekFrame(); }
  eng::Subscriptions _escape;  // while there is one
};

class RouteLink : public eng::Component {  // the button beside it leads to a screen; to="back" to the one before
  DESCRIBED(RouteLink)
 protected:
  void created() override;

 private:
  std::string to;  // set by the template
};
}  // namespace Quarnel::Menu

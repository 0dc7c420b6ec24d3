// A list of actions below a button, or above it when there is more room. It goes with a choice, a press elsewhere, the
// escape key, and with the button, which is selected meanwhile. One about something that may change gets a condition as
// well, and goes once that is false.
//
//   ContextMenuManager::Instance().Show(*_portrait, {{name, {}}, {"Leave group", [this] { Leave(); }}});
#pragma once
#include "Common/Singleton.h"
#include "Engine/Ui/Ui.h"

namespace Quarnel::Menu {
struct ContextItemData {
  std::string text;
  std::function<void()> action;  // may be none
};

class ContextMenuManager : public Common::ResourceSingleton<ContextMenuManager> {
  DESCRIBED(ContextMenuManager)
 public:
  void Show(eng::Selectable& context, const std::vector<ContextItemData>& menuItems,
            std::function<bool()> holds = {});  // in place of an open one
  void Hide();

 protected:
  void OnCreated() override;
  void becameInactive() override { _whileOpen.clear(); }
  void update() override;

 private:
  void Place();
  eng::Part<eng::HitArea> _blocker{this, "blocker"};
  eng::Part<eng::Layout> _frameRect{this, "frame"}, _content{this, "items"};
  const eng::Template* _itemButtonTemplate = nullptr;  // set by the template
  eng::Ref<eng::Selectable> _context;
  std::function<bool()> _holds;
  eng::Subscriptions _whileOpen;
};
}  // namespace Quarnel::Menu

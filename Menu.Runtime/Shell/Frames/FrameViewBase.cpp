/*
 * Finds the tab that a route names, and hands the escape key down to the parts of a screen. Both
 * searches go through the objects below the frame and end at the first that answers. The texts of
 * a tabbed frame come from its term.
 */
#include "Menu.Runtime/Shell/Frames/FrameViewBase.h"
#include <algorithm>
#include "Engine/Base/Log.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Tabs.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"

namespace Quarnel::Menu {
CLASS(FrameViewBase, eng::Component) {
  c.field("stays", &Self::stays).field("leavesToLeft", &Self::leavesToLeft).field("takesNotices", &Self::takesNotices);
  c.operation<&Self::Close>("Close");
}
CLASS(TabbedFrameViewBase, FrameViewBase) { c.field("term", &Self::term); }

void FrameViewBase::HandleRoute(const std::string& rest) {
  // "account/x" and "account" both give "account": without a slash, the whole route is taken.
  const std::string first = rest.substr(0, rest.find('/'));
  for (eng::Tabs* tabs : object().allBelow<eng::Tabs>())
    if (const eng::SceneObject* tab = tabs->object().find(first)) {
      tabs->chosen = tab->indexInParent();
      return;
    }
  eng::logWarning("{} has no tab '{}'", object().path(), first);
}

bool FrameViewBase::CloseLatest() {
  // Were the frame found among its own parts, it would call itself without end.
  return std::ranges::any_of(object().activeBelow<IClosedByEscape>(),
                             [this](IClosedByEscape* part) { return part != this && part->CloseLatest(); });
}

std::string TabbedFrameViewBase::Title() const { return LocalizationManager::Translate(term + "_title"); }
std::string TabbedFrameViewBase::Help() const { return LocalizationManager::Translate(term + "_help", ""); }
}  // namespace Quarnel::Menu

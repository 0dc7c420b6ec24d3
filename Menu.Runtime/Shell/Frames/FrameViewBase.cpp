#include "Menu.Runtime/Shell/Frames/FrameViewBase.h"
#include "Engine/Base/Log.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Tabs.h"
#include "Menu.Runtime/Shared/LocalizationManager.h"

namespace Quarnel::Menu {
CLASS(FrameViewBase, eng::Component) {
  c.field("stays", &Self::stays).field("leavesToLeft", &Self::leavesToLeft).operation<&Self::Close>("Close");
}
CLASS(TabbedFrameViewBase, FrameViewBase) { c.field("term", &Self::term); }

void FrameViewBase::HandleRoute(const std::string& rest) {
  const std::string first = rest.substr(0, rest.find('/'));
  for (eng::Tabs* tabs : object().allBelow<eng::Tabs>())
    if (const eng::SceneObject* tab = tabs->object().find(first)) {
      tabs->chosen = tab->indexInParent();
      return;
    }
  eng::logWarning("{} has no tab '{}'", object().path(), first);
}

std::string TabbedFrameViewBase::Title() const { return LocalizationManager::Translate(term + "_title"); }
std::string TabbedFrameViewBase::Help() const { return LocalizationManager::Translate(term + "_help", ""); }
}  // namespace Quarnel::Menu

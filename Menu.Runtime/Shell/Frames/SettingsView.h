// The settings: a frame of tabs. Changes last after "Save"; every other way out undoes them.
//
// Each page is a template of any folder, named in menu/options.xml. Pages with changes of their own to keep or to drop
// have an IOptionsController among their components.
#pragma once
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shell/Frames/FrameViewBase.h"

namespace Quarnel::Menu {
class IOptionsController {
 public:
  virtual ~IOptionsController() = default;
  virtual void Save() = 0;
  virtual void Cancel() = 0;
};

class SettingsView : public FrameViewBase {
  DESCRIBED(SettingsView)
 public:
  eng::Property<bool> FormIsOpen;  // on a page, with an amber button of its own: "Save" would lose what was typed

 protected:
  void created() override;
  void display() override;
  void destroyed() override;

 private:
  void Save();
  std::vector<IOptionsController*> Controllers() const;  // also of the pages that are not shown
  eng::Part<eng::Tabs> _tabPanel{this, "tabs"};
  eng::Part<eng::Layout> _content{this, "content"};
  eng::Part<eng::Button> _saveButton{this, "save"};
  bool _saved = false;
};
}  // namespace Quarnel::Menu

// The bar above the screens of the signed-in player: where one is, who one is, what one owns, and the ways elsewhere.
#pragma once
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shell/Frames/FrameManagerBehaviour.h"

namespace Quarnel::Menu {
class MainMenuTopBarView : public eng::Component {
  DESCRIBED(MainMenuTopBarView)
 protected:
  void display() override;

 private:
  const TabbedFrameViewBase* Frame() const { return dynamic_cast<TabbedFrameViewBase*>(_frames->ActiveFrame().get()); }
  void ShowHelp();

  eng::Ref<FrameManagerBehaviour> _frames;  // set by the template
  eng::Part<eng::SceneObject> _backButton{this, "back"}, _mark{this, "mark"}, _helpButton{this, "help"};
  eng::Part<eng::Label> _viewTitle{this, "title"}, _tokens{this, "amount"}, _nickname{this, "nickname"};
  eng::Part<eng::Button> _hangarButton{this, "hangar"}, _storeButton{this, "store"};
};
}  // namespace Quarnel::Menu

#pragma once
#include "Engine/Ui/Button.h"

namespace Quarnel::Menu {
class MatchTopBarView : public eng::Component {  // the way out of the match, and to the options
  DESCRIBED(MatchTopBarView)
 public:
  std::function<void()> OnBack, OnOpenSettings;  // of whoever runs the scene
  void SetBackgroundVisible(bool yes) { _background->setActive(yes); }
  void SetBackVisible(bool yes) { _back->object().setActive(yes); }
  void SetOptionsVisible(bool yes) { _options->object().setActive(yes); }

 protected:
  void created() override;

 private:
  eng::Part<eng::Button> _back{this, "back"}, _options{this, "options"};
  eng::Part<eng::SceneObject> _background{this, "background"};
};
}  // namespace Quarnel::Menu

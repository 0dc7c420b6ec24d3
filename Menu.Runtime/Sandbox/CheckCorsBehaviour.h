#pragma once
#include "Engine/Ui/Ui.h"

namespace Quarnel::Menu {
class CheckCorsBehaviour : public eng::Component {  // tells whether the image server's pictures can be read here
  DESCRIBED(CheckCorsBehaviour)
 public:
  enum class State { Pending, Success, Failed };
  void Check();  // also when it appears; a check that still runs ends

 protected:
  void started() override { Check(); }

 private:
  eng::Task<> CheckAsync();
  void SetState(State state);
  eng::Part<eng::Label> stateText{this, "state"};
  eng::Part<eng::Image> stateGraphic{this, "light"};
  eng::Latest _check;
};
}  // namespace Quarnel::Menu

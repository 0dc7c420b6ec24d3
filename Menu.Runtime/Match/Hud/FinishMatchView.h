// The banner with the result. It shows itself soon after the match is over for the own tank, and goes when another
// match begins. Return continues at once; Space, which has just fired, only after it has rested for a second.
#pragma once
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/Button.h"
#include "Engine/Ui/Layout.h"
#include "Menu.Runtime/Match/Model/BattleDataModelViewBase.h"

namespace Quarnel::Menu {
class FinishMatchView : public BattleDataModelViewBase {
  DESCRIBED(FinishMatchView)
 public:
  // None: a draw.
  static std::optional<bool> IsVictory(int position);  // the final standing
  void SetVictory(std::optional<bool> victory);        // and plays its sound
  void Show();
  void Hide();
  eng::Event<> OnQuit;  // the player has seen enough
 protected:
  void created() override;
  void becameActive() override;
  void becameInactive() override { _result.cancel(); }
  void update() override;

 private:
  eng::Task<> ShowResultAsync();
  void Continue();
  // Set by the template:
  float duration1 = 1, duration2 = 1, duration3 = 1;  // seconds: the label, a pause, the button
  eng::Ease _ease1 = eng::Ease::Linear, _ease2 = eng::Ease::Linear;
  float _labelStart = 0, _bottomStart = -300;  // where they come from, in units above their places

  eng::Part<eng::SceneObject> _content{this, "finish"}, _victory{this, "victory"}, _defeat{this, "defeat"},
      _draw{this, "draw"};
  eng::Part<eng::Layout> _labelFadeGroup{this, "result"}, _bottom{this, "bottom"};
  eng::Part<eng::Button> _quitButton{this, "continue"};
  double _spaceRestsSince = 0;  // in the game's time
  eng::Latest _result;
  eng::TweenSlot _tween;
  eng::Subscriptions _keys;
};
}  // namespace Quarnel::Menu

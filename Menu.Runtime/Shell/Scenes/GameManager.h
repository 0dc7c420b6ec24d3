// Switches between the menu, "1_Menu", and the match, "GameScene", under the loader.
//
// A wish for the scene to which the last one leads joins it; another one waits its turn. When a change begins, the
// loader covers the screen, all windows close with the empty answer, and notices wait until the menu is back.
#pragma once
#include "Engine/Base/Context.h"
#include "Engine/Tasks/Task.h"

namespace Quarnel::Menu {
class GameManager {
 public:
  static GameManager& Instance() { return eng::the<GameManager>(); }

  // The old scene goes once `waitTask`, if there is one, has ended.
  eng::Task<> LoadMenuSceneAsync(eng::Task<> waitTask = {}) { return Load("1_Menu", std::move(waitTask)); }
  eng::Task<> LoadGameSceneAsync() { return Load("GameScene", {}); }  // the match itself hides the loader

  bool Changing() const { return _changing(); }  // reactive: nothing new should open now

 private:
  eng::Task<> Load(const std::string& scene, eng::Task<> waitTask);
  eng::Task<> LoadSceneAsync(std::string scene, eng::Task<> waitTask, eng::Task<> before);
  std::string _leadsTo;  // the last wish; empty: to where we are
  eng::Task<> _last;
  eng::Property<bool> _changing;
};
}  // namespace Quarnel::Menu

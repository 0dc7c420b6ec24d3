/*
 * Changes scenes one after another behind the loader. Load() starts a change or joins the one that
 * already leads there; LoadSceneAsync() waits for the change before it, covers the screen, closes
 * the windows and switches, while music and notifications follow the scene.
 */
#include "Menu.Runtime/Shell/Scenes/GameManager.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Tasks/Waits.h"
#include "Menu.Runtime/Shared/SoundManager.h"
#include "Menu.Runtime/Shell/Windows/ModalLoader.h"
#include "Menu.Runtime/Shell/Windows/ModalWindowManager.h"
#include "Menu.Runtime/Shell/Windows/NotificationQueueManager.h"
#include "Menu.Runtime/Shell/Windows/PopupManager.h"

namespace Quarnel::Menu {
eng::Task<> GameManager::Load(const std::string& scene, eng::Task<> waitTask) {
  // While a change runs, its goal counts and not the present scene: a second request for the same
  // scene joins it, and its waitTask is dropped.
  if ((_last.running() ? _leadsTo : eng::Engine::current().sceneName()) != scene) {
    _leadsTo = scene;
    _last = LoadSceneAsync(scene, std::move(waitTask), _last);
    _last.state()->expectNobody();  // a failure is told at once, though it is still held here
  }
  // A finished task stands in for a load that has ended, so its failure is not thrown at a later
  // caller.
  return _last.running() ? _last : []() -> eng::Task<> { co_return; }();
}
static bool IsInMenu() { return eng::Engine::current().sceneName() == "1_Menu"; }
static void PlayMusic(bool ofMenu) {
  ofMenu ? SoundManager::Instance().PlayMenuMusic() : SoundManager::Instance().PlayMatchMusic();
}
eng::Task<> GameManager::LoadSceneAsync(std::string scene, eng::Task<> waitTask, eng::Task<> before) {
  try {
    if (before.running())
      co_await before;
  } catch (const std::exception& failure) {
    // A failed change before this one doesn't stop it.
    eng::logError("{}", failure.what());
  }
  // Asked again after the wait: if a change from the menu to a match failed, a queued return to
  // the menu has nothing to do.
  if (eng::Engine::current().sceneName() == scene)
    co_return;
  const bool toMenu = scene == "1_Menu";
  PlayMusic(toMenu);
  _changing = true;
  NotificationQueueManager::Instance().Rest(true);
  try {
    const eng::Task<> covered = ModalLoader::Instance().ShowAsync();  // first: from now on nothing opens by itself
    ModalWindowManager::Instance().CloseAll();
    co_await covered;
    if (waitTask.state())
      co_await std::move(waitTask);
    co_await eng::Engine::current().changeScene("scenes/" + scene + ".xml");
    co_await eng::delay(0.002);
  } catch (const std::exception&) {
    PopupManager::Instance().Show({.Message = toMenu ? "The menu can't be opened" : "The battle can't be opened"});
    _changing = false;
    // Goes by the scene that is really there, since the change may have failed with the old one
    // still in place.
    NotificationQueueManager::Instance().Rest(!IsInMenu());
    PlayMusic(IsInMenu());
    ModalLoader::Instance().Hide();
    throw;
  }
  _changing = false;
  NotificationQueueManager::Instance().Rest(!toMenu);
  // For any other scene the loader is still up when this ends.
  if (toMenu)
    ModalLoader::Instance().Hide();
}
}  // namespace Quarnel::Menu

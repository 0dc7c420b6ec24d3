#include "Menu.Runtime/Shell/Windows/ModalWindowManager.h"
#include "Client/AuthorizationSystem.h"
#include "Client/Game.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shell/Windows/NotificationQueueManager.h"

namespace Quarnel::Menu {
CLASS(ModalWindowManager, eng::Component) {}

static void CloseEach(const eng::SceneObject& in, bool signedOut) {
  for (ModalWindow* window : in.allBelow<ModalWindow>())
    if (!signedOut || !window->outlivesSignOut)
      window->SetResultAndClose("");
}
void ModalWindowManager::OnCreated() {
  on(Client::Game::Get<Client::AuthorizationSystem>()->Authorized, [this](bool now, bool before) {
    if (!before || now)
      return;
    NotificationQueueManager::Instance().Forget();  // first: the end of one notice begins the next
    CloseEach(object(), true);
  });
}
void ModalWindowManager::CloseAll() const { CloseEach(object(), false); }

ModalWindow& ModalWindowManager::Make(const std::string& file) const {
  auto& engine = eng::Engine::current();
  eng::SceneObject& object = engine.makeInactive(engine.library().load(file), &this->object());
  if (auto* window = object.get<ModalWindow>())
    return *window;
  object.destroy();
  throw std::logic_error(file + " is no window: none of its components derives from ModalWindow");
}
}  // namespace Quarnel::Menu

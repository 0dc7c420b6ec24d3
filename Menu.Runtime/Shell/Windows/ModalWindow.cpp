#include "Menu.Runtime/Shell/Windows/ModalWindow.h"
#include "Engine/Base/Text.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Ui/Canvases.h"
#include "Engine/Ui/Focus.h"
#include "Engine/Ui/Interaction.h"
#include "Menu.Runtime/Shell/Motion/InterfaceAnimation.h"
#include "Menu.Runtime/Shell/Windows/DefaultExceptionHandlerManager.h"
#include "Menu.Runtime/Shell/Windows/PopupManager.h"
#include "Menu.Runtime/Shell/Windows/WaitingSign.h"

namespace Quarnel::Menu {
CLASS(ModalWindow, eng::Component) {
  c.field("outlivesSignOut", &Self::outlivesSignOut).field("takesReturn", &Self::takesReturn);
  c.operation<&Self::Close>("Close");
}
CLASS(AnswerButton, eng::Component) { c.beside<eng::Button>(); }

using InterfaceAnimation::FadeInAnimation, InterfaceAnimation::FadeOutAnimation;

struct OpenWindows {  // of this engine
  eng::Property<int> count;
};
bool ModalWindow::AnyOpen() { return eng::the<OpenWindows>().count() > 0; }

void ModalWindow::Show(eng::Component& owner) {
  _owner = &owner;
  if (IsClosing())  // there was nothing to show
    return;
  auto& open = eng::the<OpenWindows>().count;
  open = open() + 1;
  _whileOpen.atEnd([&open] { open = open() - 1; });
  auto& focus = eng::the<eng::Focus>();
  const auto answers = [this](void (ModalWindow::*how)()) {
    return [this, how] {
      if (!_tween->running() && _lock != Lock::Locked)  // while it opens, a key was meant for what stood there before
        (this->*how)();
    };
  };
  focus.onEscape(_whileOpen, answers(&ModalWindow::Escape));
  focus.onReturn(_whileOpen, answers(&ModalWindow::AnswerReturn));
  _whileOpen.on(_wayOut->click, [this] { Escape(); });
  if (!takesReturn)
    FollowPointer();
  eng::the<eng::Interaction>().comes(*_window);
  eng::Sequence all;
  all.append(FadeInAnimation(eng::Group::of(_substrate->object())));
  all.join(FadeInAnimation(eng::Group::of(_window->object())));
  all.join(InterfaceAnimation::ZoomInAnimation(*_window)).inRealTime();
  _tween = all;
}
std::vector<eng::Button*> ModalWindow::UsableButtons() const {
  auto buttons = object().activeBelow<eng::Button>();
  std::erase_if(buttons, [](const eng::Button* button) { return !button->isUsable(); });
  return buttons;
}
void ModalWindow::PressOnlyAnswer() const {
  auto answers = UsableButtons();
  std::erase_if(answers, [](const eng::Button* button) { return !button->get<AnswerButton>(); });
  if (answers.size() == 1)
    answers.front()->press();
}
void ModalWindow::Escape() {
  if (_lock == Lock::MayBeLeft)
    return Close();
  const auto buttons = UsableButtons();
  for (const char* name : {"cancel", "close"})
    for (eng::Button* button : buttons)
      if (eng::lowered(button->object().name) == name)
        return button->press();
  PressOnlyAnswer();
}
bool ModalWindow::IsCovered() const {
  for (const eng::SceneObject* next = object().next(); next; next = next->next())
    if (const auto* window = next->get<ModalWindow>(); window && window->active())
      return true;
  return false;
}
void ModalWindow::AnswerReturn() {
  if (!takesReturn || IsCovered())  // by one that still closes: the key was meant for that
    return;
  for (eng::Button* button : UsableButtons())
    if (button->look() && button->look()->leads)
      return button->press();
  PressOnlyAnswer();
}
void ModalWindow::FollowPointer() {
  _whileOpen.on(eng::the<eng::Input>().events, [this](const eng::InputEvent& event) {
    if (event.kind != eng::InputEvent::PointerMove && event.kind != eng::InputEvent::PointerDown)
      return;
    const auto under = eng::the<eng::Canvases>().under(event.at);
    takesReturn |= !under.empty() && under.front()->object().isBelow(_window->object());
  });
}
void ModalWindow::becameInactive() {
  _whileOpen.clear();
  _closed.set(Result);
}
void ModalWindow::update() {
  if (!_owner || !_owner->active())
    Close();
}
// All open windows share one darkness, below the uppermost: each adds only what is missing to that of those above it.
float ModalWindow::Light() const {
  const float shade = static_cast<float>(eng::themed("shade").a) / 255;
  return 1 - shade * eng::Group::of(_substrate->object()).alpha();
}
void ModalWindow::lateUpdate() {
  float above = 1;
  for (const eng::SceneObject* next = object().next(); next; next = next->next())
    if (const auto* window = next->get<ModalWindow>(); window && window->active())
      above = std::min(above, window->Light());
  const float wanted = eng::Group::of(_substrate->object()).alpha(), missing = 1 - std::min(1.f, Light() / above);
  _substrate->get<eng::Plate>()->setAlpha(wanted > 0 ? missing / wanted : 0);
}
void ModalWindow::SetResultAndClose(std::string result) {
  if (IsClosing())
    return;
  Result = std::move(result);
  Close();
}
void ModalWindow::Close() {
  if (IsClosing())
    return;
  IsClosing = true;
  _requests.cancel();
  _whileOpen.clear();
  _tween->complete();
  _closed.set(Result);
  eng::Group::of(_window->object()).touchable = false;  // the shade still catches a second click
  eng::Sequence all;
  all.append(FadeOutAnimation(eng::Group::of(_substrate->object())));
  all.join(FadeOutAnimation(eng::Group::of(_window->object())));
  all.join(InterfaceAnimation::ZoomOutAnimation(*_window)).inRealTime();
  all.then([window = eng::Ref(&object())] { window ? window->destroy() : void(); });
  _tween = all;
}

void ModalWindow::SetLock(Lock lock) {
  _lock = lock;
  eng::Group::of(_window->object()).interactable = lock != Lock::Locked;
  eng::Group::of(*_content).interactable = lock == Lock::Free;
  _wayOut->object().setActive(lock == Lock::MayBeLeft && !_cross);
}
eng::Task<> ModalWindow::UnlockTheWayOutAsync() {
  co_await eng::realDelay(5);
  SetLock(Lock::MayBeLeft);
}
eng::Task<> ModalWindow::Do(eng::Ref<eng::Widget> button, eng::Task<> request, After after) {
  const WaitingSign sign(button);
  SetLock(Lock::Locked);
  eng::Latest patience;
  patience = UnlockTheWayOutAsync();
  _requests += request;
  std::exception_ptr failure;
  bool isDone = false;
  try {
    co_await std::move(request);
    isDone = true;
  } catch (const eng::Cancelled&) {
  } catch (...) {
    failure = std::current_exception();
  }
  if (!alive() || IsClosing())
    co_return;
  SetLock(Lock::Free);
  if (isDone && after == Closes)
    Close();
  if (failure)
    PopupManager::Instance().Show(
        {.Message = DefaultExceptionHandlerManager::GetExceptionMessage(failure), .At = button});
}

void AnswerButton::created() {
  on(get<eng::Button>()->click, [this] { object().getAbove<ModalWindow>()->SetResultAndClose(object().name); });
}
}  // namespace Quarnel::Menu

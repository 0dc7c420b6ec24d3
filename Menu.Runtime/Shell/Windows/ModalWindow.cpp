#include "Menu.Runtime/Shell/Windows/ModalWindow.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Interaction.h"
#include "Menu.Runtime/Shell/Motion/InterfaceAnimation.h"
#include "Menu.Runtime/Shell/Windows/DefaultExceptionHandlerManager.h"
#include "Menu.Runtime/Shell/Windows/PopupManager.h"

namespace Quarnel::Menu {
CLASS(ModalWindow, eng::Component) {
  c.field("outlivesSignOut", &Self::outlivesSignOut).operation<&Self::Close>("Close");
}
CLASS(AnswerButton, eng::Component) { c.beside<eng::Button>(); }

using InterfaceAnimation::FadeInAnimation, InterfaceAnimation::FadeOutAnimation;

void ModalWindow::Show(eng::Component& owner) {
  _owner = &owner;
  if (IsClosing())  // there was nothing to show
    return;
  eng::the<eng::Interaction>().onEscape(_whileOpen, [this] {
    if (!_tween->running() &&
        _requests == 0)  // while it opens, the key may have been meant for what stood there before
      Escape();
  });
  eng::Sequence all;
  all.append(FadeInAnimation(eng::Group::of(_substrate->object())));
  all.join(FadeInAnimation(eng::Group::of(_window->object())));
  all.join(InterfaceAnimation::ZoomInAnimation(*_window)).inRealTime();
  _tween = all;
}
void ModalWindow::Escape() {
  for (const char* name : {"cancel", "close"})
    for (eng::Button* button : object().allBelow<eng::Button>(false))
      if (button->object().name == name && button->isUsable())
        return button->press();
}
void ModalWindow::becameInactive() {
  _whileOpen.clear();
  _closed.set(Result);
}
void ModalWindow::update() {
  if (!_owner || !_owner->active())
    Close();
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

eng::Task<> ModalWindow::Do(eng::Ref<eng::Widget> button, eng::Task<> request, After after) {
  eng::Group::of(_window->object()).interactable = false;
  ++_requests;
  std::exception_ptr failure;
  try {
    co_await std::move(request);
    if (after == Closes)
      Close();
  } catch (const eng::Cancelled&) {
  } catch (...) {
    failure = std::current_exception();
  }
  const bool stands = alive() && !IsClosing();
  if (--_requests == 0 && stands)
    eng::Group::of(_window->object()).interactable = true;
  if (failure && !stands)
    std::rethrow_exception(failure);
  if (failure)
    PopupManager::Instance().Show(
        {.Message = DefaultExceptionHandlerManager::GetExceptionMessage(failure), .At = button});
}

void AnswerButton::created() {
  on(get<eng::Button>()->click,
     [this] { object().getAbove<ModalWindow>()->SetResultAndClose(get<eng::Button>()->label->text()); });
}
}  // namespace Quarnel::Menu

#include "Menu.Runtime/Shell/Windows/Ask.h"
#include <ranges>
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shell/Windows/ModalWindowManager.h"

namespace Quarnel::Menu {
CLASS(ConfirmationModalWindowView, ModalWindow) {
  c.field("focusedButton", &Self::_focusedButton).field("unfocusedButton", &Self::_unfocusedButton);
  c.field("onlyButton", &Self::_onlyButton);
}

void ConfirmationModalWindowView::Setup(const Question& question) {
  takesReturn = !question.ComesByItself;
  const bool titled = !question.Title.empty();
  _titled->setActive(titled);
  _untitled->setActive(!titled);
  _titleText->term = question.Title;
  _quiet->setActive(!question.Message.empty());
  for (eng::Label* text : {_quietText.get(), _messageText.get()}) {
    text->markup = question.Markup;
    text->term = question.Message;
  }
  for (const std::string& answer : question.Answers | std::views::reverse) {  // the highlighted one stands at the right
    const bool highlighted = &answer == &question.Answers.front();
    const eng::Template* from = titled && question.Answers.size() == 1 ? _onlyButton
                                : highlighted                          ? _focusedButton
                                                                       : _unfocusedButton;
    eng::SceneObject& button = eng::Engine::current().make(*from, _buttonsRoot.get());
    button.name = answer;
    button.get<eng::Button>()->label->term = answer;
  }
}

ConfirmationModalWindowView& ConfirmationModalWindowView::Open(eng::Component& owner, const Question& question) {
  return ModalWindowManager::Instance().Open<ConfirmationModalWindowView>(owner, "menu/shell/question.xml", question);
}
eng::Task<std::string> Ask(Question question) {
  struct Closing {
    eng::Ref<ModalWindow> window;
    ~Closing() { window ? window->Close() : void(); }
  } closing{&ConfirmationModalWindowView::Open(ModalWindowManager::Instance(), question)};
  co_return co_await closing.window->WaitCloseAsync();
}
}  // namespace Quarnel::Menu

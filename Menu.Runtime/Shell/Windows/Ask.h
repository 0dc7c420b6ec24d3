// Questions to the player, who answers with a button:
//
//   if (co_await Ask("Buy this tank?", {"Yes", "Cancel"}) == "Yes")
//
// The first answer is the highlighted one. A question that is only closed gives an empty answer, so act only on the one
// that you want. It goes when nobody waits for it any more, and when the player is signed out or the scene changes.
#pragma once
#include "Menu.Runtime/Shell/Windows/ModalWindow.h"

namespace Quarnel::Menu {
struct Question {
  std::string Title{};  // large, above the message
  std::string Message{};
  std::vector<std::string> Answers{};
  bool Markup = false;         // the message has colours: see Engine/Draw/Markup.h
  bool ComesByItself = false;  // the player has done nothing for it: see ModalWindow::takesReturn
};
eng::Task<std::string> Ask(Question question);
inline eng::Task<std::string> Ask(std::string message, std::vector<std::string> answers) {
  return Ask({.Message = std::move(message), .Answers = std::move(answers)});
}

class ConfirmationModalWindowView : public ModalWindow {  // the window of a question
  DESCRIBED(ConfirmationModalWindowView)
 public:
  static ConfirmationModalWindowView& Open(eng::Component& owner, const Question& question);
  void Setup(const Question& question);

 private:
  eng::Part<eng::Label> _titleText{this, "title"}, _quietText{this, "quiet"}, _messageText{this, "message"};
  eng::Part<eng::SceneObject> _quiet{this, "quiet-room"};
  eng::Part<eng::SceneObject> _titled{this, "titled"}, _untitled{this, "untitled"}, _buttonsRoot{this, "buttons"};
  // Set by the template:
  const eng::Template *_focusedButton = nullptr, *_unfocusedButton = nullptr, *_onlyButton = nullptr;
};
}  // namespace Quarnel::Menu

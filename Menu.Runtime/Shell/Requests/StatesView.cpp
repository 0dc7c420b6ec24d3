/*
 * Turns a load state into what is in sight: loading, failed, empty or contents, at most one of
 * them. Show() also keeps the function for trying again, which AskAgain() runs for the template.
 */
#include "Menu.Runtime/Shell/Requests/StatesView.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shell/Windows/DefaultExceptionHandlerManager.h"

namespace Quarnel::Menu {
CLASS(StatesView, eng::Component) { c.operation<&Self::AskAgain>("AskAgain"); }

bool StatesView::Show(const Client::LoadState& state, bool isEmpty, std::function<void()> askAgain) {
  using Client::LoadState;
  // An answer without items counts as here, but shows the empty sign and returns false.
  const bool shows = state.kind == LoadState::Here && !isEmpty;
  _askAgain = std::move(askAgain);
  _loading->setActive(state.kind == LoadState::Loading);
  _failed->setActive(state.kind == LoadState::Failed);
  if (state.failure)
    _problem->text = DefaultExceptionHandlerManager::GetExceptionMessage(state.failure);
  _empty->setActive(state.kind == LoadState::Here && isEmpty);
  _content->setActive(shows);
  return shows;
}
void StatesView::AskAgain() {
  if (const auto askAgain = _askAgain)  // it may be replaced meanwhile
    askAgain();
}
}  // namespace Quarnel::Menu

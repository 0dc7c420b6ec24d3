#include "Menu.Runtime/Shell/Requests/StatesView.h"
#include <array>
#include "Engine/Scene/Describe.h"
#include "Engine/Tasks/Waits.h"
#include "Menu.Runtime/Shared/Widgets/LongText.h"
#include "Menu.Runtime/Shell/Windows/DefaultExceptionHandlerManager.h"

namespace Quarnel::Menu {
CLASS(StatesView, eng::Component) { c.operation<&Self::AskAgain>("AskAgain"); }
CLASS(Loader, eng::Component) {}

bool StatesView::Show(const Client::LoadState& state, bool isEmpty, std::function<void()> askAgain) {
  using Client::LoadState;
  const bool shows = state.kind == LoadState::Here && !isEmpty;
  _askAgain = std::move(askAgain);
  _loading->setActive(state.kind == LoadState::Loading);
  _failed->setActive(state.kind == LoadState::Failed);
  if (state.failure)
    SetLongText(*_problem, DefaultExceptionHandlerManager::GetExceptionMessage(state.failure),
                eng::Layout::of(object()).size().x, 120);
  _empty->setActive(state.kind == LoadState::Here && isEmpty);
  _content->setActive(shows);
  return shows;
}
void StatesView::AskAgain() {
  if (const auto askAgain = _askAgain)  // it may be replaced meanwhile
    askAgain();
}

eng::Task<> Loader::TurnAsync() {
  static constexpr std::array kLight{1.f, 0.6f, 0.35f, 0.15f, 0.15f};  // of the link that is lit, then of those behind
  for (std::size_t lit = 3;; ++lit) {
    const std::vector<eng::Plate*> links = object().allBelow<eng::Plate>();
    for (std::size_t i = 0; i < links.size(); ++i)
      links[i]->setAlpha(kLight[(lit + kLight.size() - i) % kLight.size()]);
    co_await eng::realDelay(0.15);
  }
}
}  // namespace Quarnel::Menu

// Covers the pages while the scene changes or a match is reached. Windows and toasts stand over it.
#pragma once
#include "Common/Singleton.h"
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/Ui.h"
#include "Menu.Runtime/Shared/Widgets/TextSwapView.h"

namespace Quarnel::Menu {
class ModalLoader : public Common::ResourceSingleton<ModalLoader> {
  DESCRIBED(ModalLoader)
 public:
  eng::Task<> ShowAsync();  // ends when it covers everything, or is hidden again
  void ShowAtOnce();        // where nothing has been seen yet
  void Hide();
  void SetMessage(const std::string& message, bool animated = true) { _messageText->SetText(message, animated); }

 protected:
  void OnCreated() override;
  void becameInactive() override { _whileShown.clear(); }

 private:
  eng::Sequence Fly(float alpha, float scale, float away);
  eng::Part<eng::Layout> _spinner{this, "spinner"}, _label{this, "label"};
  eng::Part<TextSwapView> _messageText{this, "label"};
  eng::Vec2 _originalSpinnerAnchoredPosition, _originalLabelAnchoredPosition;
  enum class State { None, Show, Hide } _state = State::None;
  eng::Completion<void> _shown;
  eng::TweenSlot _tween, _spinnerTween;
  eng::Subscriptions _whileShown;
};
}  // namespace Quarnel::Menu

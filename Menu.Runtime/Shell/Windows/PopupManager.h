// Toasts: short messages that come and go by themselves and never keep the pointer from what lies below.
//
//   PopupManager::Instance().Show({.Message = "Match lost"});
//   PopupManager::Instance().Show({.Message = "Not enough ZELT", .At = _buy});      // beside the button
#pragma once
#include <deque>
#include <vector>
#include "Common/Singleton.h"
#include "Engine/Ui/Ui.h"

namespace Quarnel::Menu {
struct PopupTask {
  std::string Message{};
  eng::Ref<eng::Widget> At{};  // stands there at once; all others follow one another at the top
  bool UnQueued = false;       // at the top too, but over those that wait there
  bool Moving = true;          // rises into its place
  bool SingleLine = false;     // gets smaller instead of growing with its lines
  double Duration = 1;         // seconds, once while it appears and once more after that
  std::string About{};  // a player's id, for example: a later toast about the same takes the place of one that waits
  bool Markup = false;  // the message has colours; names in it went through escapeMarkup
};

class PopupManager : public Common::ResourceSingleton<PopupManager> {
  DESCRIBED(PopupManager)
 public:
  void Show(PopupTask task);  // does nothing when the same text is waiting already

 protected:
  void OnCreated() override;  // a sign-out ends all toasts that wait
  void update() override;

 private:
  struct Hint {  // a toast beside a widget: it stays there when that moves, and goes with it
    eng::Ref<eng::Layout> place, tip;
    eng::Ref<eng::Widget> at;
  };
  eng::SceneObject& Make(const eng::Template& from) const;
  void ShowAbove(const PopupTask& task, std::function<void()> hides);
  void ShowNext();
  void ShowBeside(const PopupTask& task);
  void Place(const Hint& hint) const;
  void Move(eng::Layout& toast, const PopupTask& task, float way, std::function<void()> hides) const;
  const eng::Template *_toast = nullptr, *_hint = nullptr;  // set by the template
  std::deque<PopupTask> _queue;                             // the first one is in sight
  std::vector<eng::Ref<eng::Layout>> _above;                // places of toasts at the top
  std::vector<Hint> _hints;
};
}  // namespace Quarnel::Menu

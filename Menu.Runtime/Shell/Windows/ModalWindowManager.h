// Opens windows, one over the other: see ModalWindow.
#pragma once
#include "Common/Singleton.h"
#include "Menu.Runtime/Shell/Windows/ModalWindow.h"

namespace Quarnel::Menu {
class ModalWindowManager : public Common::ResourceSingleton<ModalWindowManager> {
  DESCRIBED(ModalWindowManager)
 public:
  // The data goes to the window's `Setup`, before it shows anything.
  template <class T, class... Data>
  T& Open(eng::Component& owner, const std::string& file, const Data&... data) {
    T& window = dynamic_cast<T&>(Make(file));
    if constexpr (sizeof...(data) > 0)
      window.Setup(data...);
    window.object().setActive(true);
    window.Show(owner);
    return window;
  }
  void CloseAll() const;  // their answers are empty

 protected:
  void OnCreated() override;  // a sign-out closes them, too

 private:
  ModalWindow& Make(const std::string& file) const;  // still inactive
};
}  // namespace Quarnel::Menu

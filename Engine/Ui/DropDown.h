// One of several texts. Its list opens below it, or above where there is more room.
#pragma once
#include <string>
#include <vector>
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/ItemList.h"
#include "Engine/Ui/Label.h"
#include "Engine/Ui/Selectable.h"

namespace eng {
class DropDown : public Selectable {
  DESCRIBED(DropDown)
 public:
  const std::vector<std::string>& options() const { return options_; }
  void setOptions(std::vector<std::string> options);  // if they differ from those before, the first is chosen
  Shown<int> chosen{this};                            // -1: none
  std::string chosenText() const;                     // or an empty one
  Event<int> changed;

  bool isOpen() const { return popup->object().active(); }
  void open();
  void close();

  void press() override { isOpen() ? close() : open(); }
  void refresh(Affects what) override;

 private:
  void created() override;
  void becameInactive() override;
  Part<Label> label{this, "label"};
  Part<Canvas> popup{this, "popup"};
  Part<Layout> panel{this, "panel"};
  Part<ItemList> list{this, "list"};
  std::vector<std::string> options_;
  Subscriptions whileOpen_;
  int told_ = 0;
};

class OptionRow : public Component {  // an item of its list
  DESCRIBED(OptionRow)
 public:
  Part<Label> label{this, "label"};
  Part<SceneObject> mark{this, "mark"};  // of the chosen one
  void show(const std::string& text) { label->text = text; }

 private:
  void display() override;
};
}  // namespace eng

/*
 * Keeps the selected button and the active page in step with `chosen`. A click assigns `chosen`;
 * refresh compares it with told_ and acts only on a difference. Children without a Button get no
 * number.
 */
#include "Engine/Ui/Tabs.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Button.h"

namespace eng {
CLASS(Tabs, Widget) { c.field("chosen", &Self::chosen).field("changed", &Self::changed).field("pages", &Self::pages); }
void Tabs::created() {
  int index = 0;
  for (SceneObject* tab : object().children())
    if (Button* button = tab->get<Button>())
      on(button->click, [this, i = index++] { chosen = i; });
  told_ = chosen.value;
  show();
}
void Tabs::refresh(Affects what) {
  Widget::refresh(what);
  if (told_ == chosen.value)
    return;
  // Set before show, which reads told_, and before listeners hear of it.
  told_ = chosen.value;
  show();
  changed(told_);
}
void Tabs::show() const {
  int index = 0;
  for (SceneObject* tab : object().children())
    if (Button* button = tab->get<Button>())
      button->selected = index++ == told_;
  index = 0;
  if (pages)
    for (SceneObject* page : pages->children())
      page->setActive(index++ == told_);
}
}  // namespace eng

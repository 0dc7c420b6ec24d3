// Walks over the interface: for its own classes only.
#pragma once
#include "Engine/Ui/Layout.h"

namespace eng {
template <class F>
void eachWidget(const SceneObject& object, F call) {
  for (Component* c = object.firstComponent(); c; c = c->next())
    if (c->enabled() && c->type().is(Widget::info()))
      call(static_cast<Widget&>(*c));
}
template <class F>
void eachChild(const SceneObject& object, F call) {  // that is active
  for (SceneObject* c = object.firstChild(); c; c = c->next())
    if (c->activeSelf())
      if (Layout& child = Layout::of(*c); !child.isCanvas())
        call(child);
}
template <class F>
void eachPlacedChild(const SceneObject& object, F call) {  // by a row, column or grid
  eachChild(object, [&](Layout& child) {
    if (!child.standsAlone())
      call(child);
  });
}
}  // namespace eng

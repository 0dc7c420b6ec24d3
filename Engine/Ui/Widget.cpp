/*
 * Gives widgets defaults that do nothing, so a new kind overrides only what it needs. refresh
 * hands the change to the Layout and, unlike layout(), copes without one.
 */
#include "Engine/Ui/Widget.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Layout.h"

namespace eng {
CLASS(Widget, Component) { c.beside<Layout>(); }

Layout& Widget::layout() const { return *get<Layout>(); }
void Widget::refresh(Affects what) {
  if (Layout* own = get<Layout>())
    own->refresh(what);
}
Vec2 Widget::measure(float) { return {}; }
void Widget::arrange(Vec2) {}
void Widget::enter(Inside&) const {}
void Widget::paint(const Inside&) const {}
void Widget::paintOver(const Inside&) const {}
bool Widget::pointer(const PointerEvent&) { return false; }
}  // namespace eng

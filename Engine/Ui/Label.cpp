/*
 * Shows a text as it was assigned, or the translation of a term, and lays it out for measuring and
 * painting. refresh compares text with put_, the last text that the label set itself, and so
 * notices an assignment from outside; own_ keeps that one while a term hides it. translate chooses
 * between the two and sets put_ before text, so that its own change does not look like an
 * assignment.
 */
#include "Engine/Ui/Label.h"
#include <cmath>
#include "Engine/Draw/Terms.h"
#include "Engine/Scene/Describe.h"

namespace eng {
CLASS(Label, Graphic) {
  c.field("text", &Self::text).field("type", &Self::type).field("align", &Self::align).field("stands", &Self::stands);
  c.field("wraps", &Self::wraps).field("markup", &Self::markup).field("smallest", &Self::smallest);
  c.field("widest", &Self::widest).field("highest", &Self::highest).field("term", &Self::term);
}

// ---- terms
void Label::setValue(const std::string& name, std::string value) {
  values_[name] = std::move(value);
  translate();
}
void Label::created() {
  own_ = put_ = text.value;
  ownIsTerm_ = !own_.empty();
  translate();
}
void Label::translate() {
  translated_ = term.value;
  if (term.value.empty() && !ownIsTerm_) {
    put_ = own_;
    text = own_;
    return;
  }
  // Follows the language from the first term on, with one subscription however often this runs.
  if (!std::exchange(followsLanguage_, true))
    whileAlive().on(the<Terms>().changed, [this] { translate(); });
  std::string now = the<Terms>().text(term.value.empty() ? own_ : term.value);
  for (auto& [name, value] : values_) {
    const std::string mark = "{" + name + "}";
    // Goes on behind the inserted value, so a value that contains its own mark does not loop for
    // ever.
    for (std::size_t at = 0; (at = now.find(mark, at)) != now.npos; at += value.size())
      now.replace(at, mark.size(), value);
  }
  put_ = now;
  text = std::move(now);
}
void Label::refresh(Affects what) {
  if (what == Affects::Size)
    measured_.valid = painted_.valid = false;
  if (text.value != put_) {
    own_ = text.value;
    ownIsTerm_ = false;
    // Under a term the new text waits in own_, and text.value gets back what was shown.
    if (term.value.empty())
      put_ = own_;
    else
      text.value = put_;
  }
  if (term.value != translated_)
    translate();
  Graphic::refresh(what);
}

// ---- the text in its place
const TextLayout& Label::laid(const TextRoom& room, Laid& in) const {
  // Text and type are not compared here, so refresh has to drop both results when these change.
  // Measuring and painting keep one each, since they ask with different rooms.
  if (!in.valid || !(in.room == room)) {
    const TypeStyle& style = orPlain(type.value);
    in = {room, TextLayout(text.value, style.text(), room), true};
  }
  return in.text;
}
Vec2 Label::measure(float room) {
  if (text.value.empty())
    return {0, orPlain(type.value).line};
  const auto limit = [](float most) { return most > 0 ? most : kAnyRoom; };
  room = std::min(room, limit(widest.value));
  TextRoom free{.wraps = wraps.value, .markup = markup.value};
  if (free.wraps && !std::isinf(room))
    free.width = room;
  const Vec2 size = laid(free, measured_).size;
  // Rounded up, so a text 100.3 wide asks for 101 and fits into it.
  return {std::min(std::ceil(size.x), limit(widest.value)), std::min(size.y, limit(highest.value))};
}
Vec2 Label::preferredSize() const { return const_cast<Label*>(this)->measure(kAnyRoom); }

void Label::paint(const Inside& inside) const {
  if (text.value.empty())
    return;
  const TypeStyle& style = orPlain(type.value);
  const Rect& r = inside.rect;
  const TextRoom room{.width = r.width,
                      .height = std::max(r.height, style.line),
                      .align = align.value,
                      .wraps = wraps.value,
                      .smallest = smallest.value > 0 ? smallest.value : std::min(style.smallest, style.size),
                      .cuts = true,
                      .markup = markup.value};
  const TextLayout& shown = laid(room, painted_);
  const float free = r.height - shown.size.y;
  // A place 40 high with a text of 21 leaves 19, so Middle goes down by 9. A text that is too high
  // leaves a negative rest, and Middle lets it stick out above and below.
  const float down = stands.value == Align::Start ? 0 : stands.value == Align::End ? free : std::floor(free / 2);
  inside.painter.text(shown, {r.x, r.top() - down}, colour.value.in(inside.colour));
}
}  // namespace eng

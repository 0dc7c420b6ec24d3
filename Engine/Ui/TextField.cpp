/*
 * Edits one line of UTF-8 text by keys and pointer, and paints it with its selection and caret.
 * The caret and the anchor are byte offsets into the text. Edits go through replace, which assigns
 * the text; refresh then sees that it differs from told_, brings the caret back into range and
 * raises `changed`. key compares the text before and after edit to raise `typed`. Dots take other
 * bytes than the signs they hide, so shownByte and realByte translate between text and picture.
 */
#include "Engine/Ui/TextField.h"
#include <algorithm>
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Draw/Utf8.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Focus.h"
#include "Engine/Ui/Layout.h"
#include "Engine/Window/Input.h"

namespace eng {
CLASS(TextField, Selectable) {
  c.field("text", &Self::text).field("placeholder", &Self::placeholder).field("type", &Self::type);
  c.field("password", &Self::password).field("wrong", &Self::wrong).field("pad", &Self::pad);
  c.field("longest", &Self::longest).field("changed", &Self::changed).field("typed", &Self::typed);
  c.field("submitted", &Self::submitted);
}

static constexpr std::string_view kDot = "\u2022";
static int signsIn(std::string_view text) {
  int count = 0;
  for (std::size_t at = 0; at < text.size(); ++count)
    readSign(text, at);
  return count;
}
// A place beyond the end gives the size of the text, and one of 0 or less gives 0.
static std::size_t byteOf(std::string_view text, int place) {
  std::size_t at = 0;
  for (; place > 0 && at < text.size(); --place)
    readSign(text, at);
  return at;
}
// The first byte tells the length, and each further byte carries six bits: 0x20ac becomes e2 82
// ac.
static std::string utf8(char32_t c) {
  const auto tail = [&](int shift) { return static_cast<char>(0x80 | ((c >> shift) & 63)); };
  if (c < 0x80)
    return {static_cast<char>(c)};
  if (c < 0x800)
    return {static_cast<char>(0xc0 | c >> 6), tail(0)};
  if (c < 0x10000)
    return {static_cast<char>(0xe0 | c >> 12), tail(6), tail(0)};
  return {static_cast<char>(0xf0 | c >> 18), tail(12), tail(6), tail(0)};
}

// ---- the text
void TextField::created() {
  // With told_ equal from the start, the first text does not count as a change.
  told_ = text.value;
  caret_ = anchor_ = told_.size();
  on(gotFocus, [this] {
    showPlace();
    // Held in whileFocused_, so that Escape is let go again when the focus is lost.
    the<Focus>().onEscape(whileFocused_, [this] { blur(); });
  });
  on(lostFocus, [this] {
    whileFocused_.clear();
    the<Input>().typing.reset();
    anchor_ = caret_;
  });
}
void TextField::showPlace() const {
  const auto corners = layout().corners();
  const Vec2 size = corners[2] - corners[0];
  // Devices::pump reads this and turns text input on there; the reset on lost focus turns it off.
  the<Input>().typing = Rect{corners[0].x, corners[0].y, size.x, size.y};
}
void TextField::refresh(Affects what) {
  Selectable::refresh(what);
  if (told_ == text.value)
    return;
  told_ = text.value;
  // The new text may be shorter, or have a sign across the old offset. Bytes of the form 10xxxxxx
  // continue a sign, so the caret goes on to the next start: at 2 in the bytes 61 e2 82 ac it
  // moves to 4.
  caret_ = std::min(caret_, told_.size());
  while (caret_ < told_.size() && (static_cast<unsigned char>(told_[caret_]) & 0xc0) == 0x80)
    ++caret_;
  anchor_ = caret_;
  // A copy, since a listener may assign the text again and so overwrite told_ during the call.
  changed(std::string(told_));
}
int TextField::caret() const { return signsIn(std::string_view(text.value).substr(0, caret_)); }
void TextField::setCaret(int place) { move(byteOf(text.value, place), false); }
void TextField::selectAll() {
  anchor_ = 0;
  move(text.value.size(), true);
}
void TextField::submit() { submitted(std::string(text.value)); }
std::string TextField::selection() const {
  return text.value.substr(std::min(caret_, anchor_), caret_ > anchor_ ? caret_ - anchor_ : anchor_ - caret_);
}
void TextField::move(std::size_t to, bool selects) {
  caret_ = to;
  if (!selects)
    anchor_ = to;
  Selectable::refresh(Affects::Picture);
}
void TextField::replace(std::size_t from, std::size_t end, std::string_view with) {
  // Works on a copy and assigns it once, so `changed` is raised once. The caret is set before
  // that, because the assignment runs refresh and listeners, which may move it again.
  std::string now = text.value;
  now.replace(from, end - from, with);
  caret_ = anchor_ = from + with.size();
  text = std::move(now);
}
void TextField::insert(std::string_view signs) {
  // The selection goes first, so its signs no longer count towards `longest`. This is a change of
  // its own, and so is each sign put in below.
  if (caret_ != anchor_)
    replace(std::min(caret_, anchor_), std::max(caret_, anchor_), "");
  for (std::size_t at = 0; at < signs.size();) {
    char32_t sign = readSign(signs, at);
    // Line breaks and tabs become spaces, which keeps pasted text on one line; other control signs
    // are dropped.
    if (sign == '\n' || sign == '\t')
      sign = ' ';
    if (sign < 32 || sign == 127 || (longest > 0 && signsIn(text.value) >= longest))
      continue;
    if (validator)
      sign = validator(text.value, caret(), sign);
    // caret_ is read anew for each sign, as the validator or a listener of `changed` may have
    // moved it.
    if (sign)
      replace(caret_, caret_, utf8(sign));
  }
}

// ---- keys and pointer
bool TextField::key(const InputEvent& event) {
  // Only the outcome counts: typing an a over a selected a raises `changed` twice, but not
  // `typed`.
  const std::string before = text.value;
  const bool meant = edit(event);
  if (text.value != before)
    typed(std::string(text.value));
  return meant;
}
bool TextField::edit(const InputEvent& event) {
  if (event.kind == InputEvent::Text) {
    // With Control or Command held the text is swallowed, so a shortcut does not also leave its
    // letter behind.
    if (!(event.modifiers & (Modifier::Control | Modifier::Command)))
      insert(event.text);
    return true;
  }
  const std::string& all = text.value;
  const bool selects = event.modifiers & Modifier::Shift,
             command = event.modifiers & (Modifier::Control | Modifier::Command);
  const std::size_t low = std::min(caret_, anchor_), high = std::max(caret_, anchor_);
  // Becomes the offset after the sign at the caret, or stays at the end of the text.
  std::size_t next = caret_;
  if (next < all.size())
    readSign(all, next);
  auto& system = the<ApplicationServices>();
  switch (event.key) {
    // With a selection and no Shift, an arrow only goes to that end of it, without a further step.
    case Key::LeftArrow: move(command ? 0 : low != high && !selects ? low : signBefore(all, caret_), selects); break;
    case Key::RightArrow: move(command ? all.size() : low != high && !selects ? high : next, selects); break;
    case Key::Home: move(0, selects); break;
    case Key::End: move(all.size(), selects); break;
    case Key::Backspace: replace(low != high ? low : signBefore(all, caret_), high, ""); break;
    case Key::Delete: replace(low, low != high ? high : next, ""); break;
    case Key::Return:
    case Key::KeypadEnter:
      if (event.kind == InputEvent::KeyDown)
        submit();
      break;
    // Not meant for the field, so the caller may use these keys otherwise.
    case Key::Escape:
    case Key::Tab:
    case Key::UpArrow:
    case Key::DownArrow: return false;
    case Key::A:
      if (command)
        selectAll();
      break;
    case Key::C:
    case Key::X:
      // A password is not cut either, since cutting would copy it.
      if (command && low != high && !password.value) {
        system.copy(selection());
        if (event.key == Key::X)
          replace(low, high, "");
      }
      break;
    case Key::V:
      // Devices::pump fetched the clipboard before it handed on this key. insert gets a copy,
      // which stays whole whatever listeners do meanwhile.
      if (command)
        insert(std::string(system.clipboard));
      break;
    default: break;
  }
  return true;
}
bool TextField::pointer(const PointerEvent& event) {
  Selectable::pointer(event);
  // Pressing sets caret and anchor together; dragging moves the caret alone and so selects. The
  // wheel is refused, so that something further out can scroll.
  const bool places = event.kind == PointerEvent::Down || event.kind == PointerEvent::Drag;
  if (event.button != 0 || !isUsable() || !places)
    return event.kind != PointerEvent::Wheel;
  if (const auto at = layout().fromScreen(event.at)) {
    // Counted from the start of the whole text, also when part of it is scrolled out on the left.
    const float x = at->x - layout().rect().x - pad.value.left + scrolled_;
    move(realByte(laid().byteAt({x, 0})), event.kind == PointerEvent::Drag);
  }
  return true;
}

// ---- painting
Vec2 TextField::measure(float) { return {320, 64}; }
std::string TextField::shown() const {
  if (!password.value)
    return text.value;
  std::string dots;
  for (int i = signsIn(text.value); i > 0; --i)
    dots += kDot;
  return dots;
}
// For a password of the three bytes 61 c3 a9, offset 3 means two signs, so two dots of three
// bytes: 6. realByte leads from 6 back to 3.
std::size_t TextField::shownByte(std::size_t byte) const {
  return password.value ? static_cast<std::size_t>(signsIn(std::string_view(text.value).substr(0, byte))) * kDot.size()
                        : byte;
}
std::size_t TextField::realByte(std::size_t byte) const {
  return password.value ? byteOf(text.value, static_cast<int>(byte / kDot.size())) : byte;
}
const TextLayout& TextField::laid() const {
  const TextStyle style = orPlain(type.value).text();
  // The layout is made again only when the shown text or the style differs, so the three fields
  // must change together.
  if (std::string now = shown(); now != laidText_ || style != laidStyle_) {
    laid_ = TextLayout(now, style);
    laidText_ = std::move(now);
    laidStyle_ = style;
  }
  return laid_;
}
void TextField::paint(const Inside& inside) const {
  // An error goes before focus. With no such picture, the base paints as usual.
  const std::string* plate = !look.value   ? nullptr
                             : wrong.value ? &look.value->wrong
                             : hasFocus()  ? &look.value->typing
                                           : nullptr;
  const Picture* marked = plate && !plate->empty() ? inside.painter.pictures().find(*plate) : nullptr;
  marked ? inside.painter.plate(*marked, inside.rect) : Selectable::paint(inside);
  static const Look bare;
  const Look& shade = look.value ? *look.value : bare;
  const TypeStyle& style = orPlain(type.value);
  const Edges& edges = pad.value;
  const Rect& r = inside.rect;
  const Rect room{r.x + edges.left, r.y, std::max(0.f, r.width - edges.across()), r.height};
  const float caretWidth = std::max(2.f, std::floor(style.line / 16));
  Painter painter = inside.painter;  // the caret may stand behind the last letter that fits
  painter.clip = inside.painter.clipped({room.x - 2, room.y, room.width + 2 * caretWidth, room.height}).clip;
  // y grows upwards here: this is the upper edge of the line, and the boxes below start one line
  // lower.
  const float top = r.centre().y + (edges.bottom - edges.top + style.line) / 2;
  if (text.value.empty()) {
    scrolled_ = 0;
    const TextRoom narrow{.width = room.width, .smallest = style.smallest};
    painter.text(TextLayout(placeholder.value, style.text(), narrow), {room.x, top}, shade.placeholder);
  }
  const TextLayout& all = laid();
  const float at = all.caretAt(shownByte(caret_)).x;
  // First the caret is brought into view, then no empty room is left behind the end. In a room of
  // 200 with a text of 500 and the caret at 450, 0 becomes 250. If the text then shrinks to 300
  // with the caret at its end, the second step makes it 100.
  scrolled_ = std::clamp(scrolled_, std::max(0.f, at - room.width), at);
  scrolled_ = std::clamp(scrolled_, 0.f, std::max(0.f, all.size.x - room.width));
  const float x = room.x - scrolled_;
  if (hasFocus() && caret_ != anchor_) {
    const float other = all.caretAt(shownByte(anchor_)).x;
    painter.box({x + std::min(at, other), top - style.line, std::abs(at - other), style.line}, shade.marked);
  }
  if (!text.value.empty())
    painter.text(all, {x, top}, inside.colour);
  if (hasFocus())
    painter.box({x + at + caretWidth - 2, top - style.line + 2, caretWidth, style.line - 4},
                shade.caret.in(inside.colour));
}
}  // namespace eng

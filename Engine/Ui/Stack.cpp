/*
 * Measures and places the children of a row or column. Both measure and arrange go through share,
 * which fills sizes_ with one size for each placed child; arrange then walks the same children
 * again and finds each size by its index. So the order and number of placed children must stay the
 * same between these walks. In a row that is too narrow, narrow shortens the widest texts before
 * their heights are asked for.
 */
#include "Engine/Ui/Stack.h"
#include <algorithm>
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Label.h"
#include "Engine/Ui/Tree.h"

namespace eng {
CLASS(Stack, Widget) {
  c.field("down", &Self::down).field("gap", &Self::gap).field("pad", &Self::pad);
  c.field("align", &Self::align).field("justify", &Self::justify);
}

static bool givesWay(const Layout& layout) {  // a text without a width of its own, or a row with such a one
  if (!std::isnan(layout.width.value))
    return false;
  if (layout.get<Label>())
    return true;
  const Stack* row = layout.get<Stack>();
  bool any = false;
  // Only rows are searched, however deep; a column counts as rigid even with texts in it.
  if (row && !row->down.value)
    eachPlacedChild(layout.object(), [&](const Layout& child) { any |= givesWay(child); });
  return any;
}
// Takes so much from the widest texts.
void Stack::narrow(float tooMuch) {
  std::vector<float*> texts;
  std::size_t i = 0;
  eachPlacedChild(object(), [&](const Layout& child) {
    // The index moves on for children that are passed over too, else the widths would belong to
    // the wrong ones.
    if (float& width = sizes_[i++].x; child.grow.value <= 0 && givesWay(child))
      texts.push_back(&width);
  });
  std::ranges::sort(texts, std::greater(), [](const float* width) { return *width; });
  float together = 0;
  // Lowers the widest to a common width, taking in one more as long as that width is below the
  // next. Widths 100, 80 and 30 with 40 too much: one alone would get 60, less than 80; two get
  // (180 - 40) / 2 = 70, and the 30 stays.
  for (std::size_t count = 1; count <= texts.size(); ++count) {
    together += *texts[count - 1];
    const float each = std::max(0.f, (together - tooMuch) / static_cast<float>(count));
    if (count < texts.size() && each < *texts[count])
      continue;
    for (std::size_t k = 0; k < count; ++k)
      *texts[k] = each;
    return;
  }
}

// The sizes of the children in this room, without the edges.
Vec2 Stack::share(Vec2 room, Sum sum) {
  sizes_.clear();
  float used = 0, shares = 0;
  eachPlacedChild(object(), [&](Layout& child) {
    const bool narrow = down.value && !std::isinf(room.x);
    Vec2 size = child.wantedSize(narrow ? room.x : kAnyRoom);
    if (narrow)
      size.x = align.value == Across::Stretch && std::isnan(child.width.value) ? room.x : std::min(size.x, room.x);
    sizes_.push_back(size);
    shares += child.grow.value;
    used += child.grow.value > 0 ? 0 : down.value ? size.y : size.x;
  });
  if (!sizes_.empty())
    used += gap.value * static_cast<float>(sizes_.size() - 1);
  const float along = down.value ? room.y : room.x;
  std::size_t i = 0;
  if (shares > 0 && !std::isinf(along))
    eachPlacedChild(object(), [&](Layout& child) {
      // What is left goes by shares: with 300 along, 100 used and shares of 1 and 3, they get 50
      // and 150. In endless room this is skipped, and they keep the size they want.
      if (child.grow.value > 0)
        (down.value ? sizes_[i].y : sizes_[i].x) = std::max(0.f, (along - used) * child.grow.value / shares);
      ++i;
    });
  // Half a unit is let pass, so rounding alone narrows nothing. While measuring, the row still
  // reports the full width it wants.
  if (!down.value && sum == InRoom && used > along + 0.5f)
    narrow(used - along);
  if (!down.value && !std::isinf(room.x)) {
    i = 0;
    eachPlacedChild(object(), [&](Layout& child) {  // a text that got less than it wants may need more lines
      const Vec2 wanted = child.wantedSize(sizes_[i].x);
      sizes_[i++].y = wanted.y;
    });
  }
  Vec2 all;
  for (const Vec2 size : sizes_)
    all = down.value ? Vec2{std::max(all.x, size.x), all.y + size.y} : Vec2{all.x + size.x, std::max(all.y, size.y)};
  if (!sizes_.empty())
    (down.value ? all.y : all.x) += gap.value * static_cast<float>(sizes_.size() - 1);
  return all;
}
Vec2 Stack::measure(float room) {
  const Edges& edges = pad.value;
  return share({room - edges.across(), kAnyRoom}, AsWanted) + Vec2{edges.across(), edges.down()};
}
void Stack::arrange(Vec2 size) {
  const Edges& edges = pad.value;
  const Vec2 room{size.x - edges.across(), size.y - edges.down()};
  const Vec2 used = share(room, InRoom);
  const float left = down.value ? room.y - used.y : room.x - used.x;
  const float across = down.value ? room.x : room.y;
  // From here on this hides the method of the same name. 1 is Middle and 2 is End in both enums;
  // the rest give 0, so Between with a single child begins at the start.
  const auto share = [](float part, int where) { return where == 1 ? part / 2 : where == 2 ? part : 0; };
  const bool between = justify.value == Along::Between && sizes_.size() > 1;
  // With 60 left, three children and a gap of 10, the space is 10 + 60 / 2 = 40.
  const float space = gap.value + (between ? left / static_cast<float>(sizes_.size() - 1) : 0);
  float at = between ? 0 : share(left, static_cast<int>(justify.value));
  std::size_t i = 0;
  eachPlacedChild(object(), [&](Layout& child) {
    Vec2 own = sizes_[i++];
    float& wide = down.value ? own.x : own.y;
    if (align.value == Across::Stretch && std::isnan(down.value ? child.width.value : child.height.value))
      wide = across;
    const float beside = align.value == Across::Stretch ? 0 : share(across - wide, static_cast<int>(align.value));
    if (down.value)
      child.place(edges.left + beside, edges.top + at, own);
    else
      child.place(edges.left + at, edges.top + beside, own);
    at += (down.value ? own.y : own.x) + space;
  });
}
}  // namespace eng

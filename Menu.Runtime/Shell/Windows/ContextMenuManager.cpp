#include "Menu.Runtime/Shell/Windows/ContextMenuManager.h"
#include <algorithm>
#include "Common/SceneObjectExtensions.h"
#include "Engine/Scene/Describe.h"
#include "Engine/Ui/Focus.h"

namespace Quarnel::Menu {
CLASS(ContextMenuManager, eng::Component) { c.field("item", &Self::_itemButtonTemplate); }

void ContextMenuManager::OnCreated() {
  on(_blocker->down, [this](const eng::PointerEvent&) { Hide(); });
  object().setActive(false);
}
void ContextMenuManager::update() {
  if (!_context || !_context->active() || (_holds && !_holds()))
    Hide();
  else
    Place();
}
void ContextMenuManager::Hide() {
  if (_context)
    _context->selected = false;
  object().setActive(false);
  Common::DestroyAllChildren(_content->object());
}
void ContextMenuManager::Show(eng::Selectable& context, const std::vector<ContextItemData>& menuItems,
                              std::function<bool()> holds) {
  if (menuItems.empty())
    return;
  Hide();
  eng::the<eng::Focus>().onEscape(_whileOpen, [this] { Hide(); });
  _context = &context;
  _holds = std::move(holds);
  context.selected = true;
  for (const ContextItemData& item : menuItems) {
    auto& button = *eng::Engine::current().make(*_itemButtonTemplate, &_content->object()).get<eng::Button>();
    button.label->text = item.text;
    whileAlive().on(button.click, [this, action = item.action] {
      Hide();
      if (_context && action)
        action();
    });
  }
  object().get<eng::Canvas>()->order = context.layout().canvas()->order() + 1;
  object().setActive(true);
  Place();
}
void ContextMenuManager::Place() {
  const eng::Vec2 all = object().get<eng::Canvas>()->size(), wanted = _content->wantedSize();
  const auto corners = _context->layout().corners();
  const eng::Vec2 low = *_frameRect->parent()->fromScreen(corners[0]),
                  high = *_frameRect->parent()->fromScreen(corners[2]);
  const float below = low.y + all.y / 2, above = all.y / 2 - high.y;
  const bool goesBelow = below >= wanted.y || (above < wanted.y && above < below);
  const eng::Vec2 size{std::min(all.x, wanted.x), std::min(wanted.y, goesBelow ? below : above)};
  const float edge = (all.x - size.x) / 2;
  _frameRect->setSize(size);
  _frameRect->setAnchoredPosition(
      {std::clamp((low.x + high.x) / 2, -edge, edge), goesBelow ? low.y - size.y / 2 : high.y + size.y / 2});
}
}  // namespace Quarnel::Menu

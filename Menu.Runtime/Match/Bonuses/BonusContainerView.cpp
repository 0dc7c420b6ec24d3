#include "Menu.Runtime/Match/Bonuses/BonusContainerView.h"
#include "Engine/Net/NetClient.h"
#include "Engine/Scene/Describe.h"
#include "GameServer/Rooms/NetworkRoom.h"
#include "GameServer/Tanks/NetworkTank.h"
#include "Menu.Runtime/Match/Effects/Fading.h"

namespace Quarnel::Menu {
using GameServer::NetworkTank;

CLASS(BonusContainerView, eng::Component) {
  c.field("_order", &Self::_order).field("_orderUnderCover", &Self::_orderUnderCover);
}

static constexpr double kMove = 0.3;  // seconds

static bool IsUnderCover(const GameServer::NetworkBonusContainer& container) {
  const GameServer::NetworkTileMap* map = container.room() ? container.room()->TileMap() : nullptr;
  const GameServer::RectInt volume = container.Volume();
  for (int x = volume.x; map && x < volume.xMax(); ++x)
    for (int y = volume.y; y < volume.yMax(); ++y)
      if (const auto* tile = map->GetTileByPoint({x, y}); tile && tile->SortLayer > 0)
        return true;
  return false;
}
void BonusContainerView::Attach(GameServer::NetworkBonusContainer& container) {
  Clear();
  _container = &container;
  if (const auto* bonus = container.payload())
    _pickupRenderer->sprite = std::make_shared<const eng::Sprite>(eng::Sprite{.picture = bonus->spriteInUi});
  for (auto* renderer : {_pickupRenderer.get(), _crateRenderer.get()})
    renderer->sortingOrder = IsUnderCover(container) ? _orderUnderCover : _order;
  _whileAttached.on(container.onSpawn, [this](const auto&) { StartSpawnAnimation(); });
  _whileAttached.on(container.onExpired, [this] { StartExpireAnimation(); });
  _whileAttached.on(container.onTake, [this](const eng::Ref<NetworkTank>& tank) {
    if (tank)
      StartTakeAnimation(*tank);
  });
}
void BonusContainerView::Detach() {
  if (!std::exchange(_container, nullptr))
    return;
  _whileAttached.clear();
  if (onDetach)
    onDetach(*this);
}
void BonusContainerView::Clear() {
  _tween.stop();
  SetAlpha(1);
  object().scale = {1, 1};
  _flash = false;
  Detach();
}

void BonusContainerView::SetAlpha(float alpha) {
  for (auto* renderer : {_pickupRenderer.get(), _crateRenderer.get()})
    renderer->colour = renderer->colour.withAlpha(alpha);
}
eng::Tween BonusContainerView::Alpha(float alpha, double seconds) {
  return eng::tween(
      this, [](Self& s) { return static_cast<float>(s._pickupRenderer->colour.a) / 255; }, &Self::SetAlpha, alpha,
      seconds);
}
void BonusContainerView::StartSpawnAnimation() {
  object().scale = {2, 2};
  SetAlpha(0);
  eng::Sequence appear;
  _tween = appear.append(Scale(object(), 1, kMove)).join(Alpha(1, kMove));
}
void BonusContainerView::StartTakeAnimation(NetworkTank& tank) {
  Detach();
  object().setParent(tank.object(), eng::Keep::World);
  eng::Sequence take;
  take.append(eng::tween(&object(), &eng::SceneObject::position, eng::Vec3(), kMove));
  _tween = take.append(Scale(object(), 0, kMove)).join(Alpha(0, kMove)).call([this] { Release(); });
}
void BonusContainerView::StartExpireAnimation() {
  Detach();
  eng::Sequence vanish;
  _tween = vanish.append(Scale(object(), 2, kMove)).join(Alpha(0, kMove)).call([this] { Release(); });
}
void BonusContainerView::StartFlashAnimation() {
  SetAlpha(1);
  _tween = Alpha(FlashMinAlpha, FlashPeriod).ease(eng::Ease::Linear).backAndForth();
}
void BonusContainerView::update() {
  if (_flash || !_container || _container->expiredAt() > eng::netTime() + FlashTime)
    return;
  _flash = true;
  StartFlashAnimation();
}
}  // namespace Quarnel::Menu

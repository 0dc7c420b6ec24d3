#include "Menu.Runtime/Economy/Leaderboards/LeaderRowView.h"
#include "Engine/Scene/Describe.h"
#include "Menu.Runtime/Shared/ClientViewUtils.h"

namespace Quarnel::Menu {
CLASS(LeaderRowView, eng::Component) {}

void LeaderRowView::show(const LeaderRow& row) {
  _position->text = std::to_string(row.position);
  _name->text = row.name;
  _owner->text = row.owner;
  _owner->object().setActive(!row.owner.empty());
  _score->text = ToStringFormat(row.score);
  _rankIcon->picture = row.rank;
  _rankIcon->object().setActive(!row.rank.empty());
  _plate->look = eng::lookOf(row.isOwn ? "player-own" : "panel");
}
}  // namespace Quarnel::Menu

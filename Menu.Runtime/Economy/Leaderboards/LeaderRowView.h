#pragma once
#include "Engine/Ui/Ui.h"

namespace Quarnel::Menu {
struct LeaderRow {
  std::string key;  // tells players and tanks apart: each stands on a board once
  int position = 0;
  std::string name, owner{};  // a tank has an owner
  int score = 0;
  std::string rank{};  // a picture
  bool isOwn = false;
  bool operator==(const LeaderRow&) const = default;
};
class LeaderRowView : public eng::Component {
  DESCRIBED(LeaderRowView)
 public:
  void show(const LeaderRow& row);

 private:
  eng::Part<eng::Label> _position{this, "position"}, _name{this, "leader"}, _owner{this, "owner"},
      _score{this, "score"};
  eng::Part<eng::Image> _rankIcon{this, "rank"};
  eng::Part<eng::Plate> _plate{this, "plate"};
};
}  // namespace Quarnel::Menu

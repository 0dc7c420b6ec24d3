// Places what lies in it side by side, or one below the other. Objects with edges of their own are left alone. Where a
// row is too narrow, its longest texts give way: they are set smaller, then cut.
#pragma once
#include "Engine/Ui/Edges.h"
#include "Engine/Ui/Live.h"

namespace eng {
enum class Across { Start, Middle, End, Stretch };
constexpr const char* names(Across) { return "start middle end stretch"; }
enum class Along { Start, Middle, End, Between };
constexpr const char* names(Along) { return "start middle end between"; }

class Stack : public Widget {
  DESCRIBED(Stack)
 public:
  Sized<bool> down{this};
  Sized<float> gap{this};
  Sized<Edges> pad{this};
  Sized<Across> align{this, Across::Middle};
  Sized<Along> justify{this};  // where they go when there is room left and none of them grows

  Vec2 measure(float room) override;
  void arrange(Vec2 size) override;
  bool placesChildren() const override { return true; }

 private:
  enum Sum { AsWanted, InRoom };
  Vec2 share(Vec2 room, Sum sum);
  void narrow(float tooMuch);
  std::vector<Vec2> sizes_;  // of the children, while they are arranged
};
}  // namespace eng

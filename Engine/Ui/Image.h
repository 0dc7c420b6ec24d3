// A picture: one that comes with the program, by its name, or a sprite made at run time.
#pragma once
#include "Engine/Draw/Painter.h"
#include "Engine/Ui/Graphic.h"

namespace eng {
class Image : public Graphic {
  DESCRIBED(Image)
 public:
  Sized<std::string> picture{this};
  Sized<std::shared_ptr<const Sprite>> sprite{this};  // comes before the picture; may be none
  Sized<float> size{this};                            // its height in units; 0: as large as its place
  bool optional = false;                              // without a picture its object is inactive, and takes no room
  Shown<bool> cover{this};                            // fills its place, and loses what is too much
  Shown<bool> stands{this};                           // on what lies below: with a soft shadow to the lower right
  Shown<Fill> fill{this};                             // shows only `amount` of it, from 0 to 1
  Shown<float> amount{this, 1};

  Vec2 measure(float room) override;
  void paint(const Inside& inside) const override;
  void refresh(Affects what) override;

 private:
  void created() override;
  const Picture* shown() const;
};
}  // namespace eng

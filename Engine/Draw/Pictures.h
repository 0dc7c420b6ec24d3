// The pictures that come with the program, drawn as atlases for several scales when it is built. Resources/Pictures
// says at which sizes each is needed.
#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>
#include "Engine/Draw/Bitmap.h"

namespace eng {
struct Picture {
  struct Size {
    Vec2 size;  // in units
    Rect part;  // of the bitmap, in pixels from its lower left corner
    std::string file;
  };
  std::string name;
  Vec2 size;                // of the largest, in units: of the interface, or for sprites of the world
  float edge = 0;           // of a plate: what keeps its size when it is stretched, in units
  std::vector<Size> sizes;  // from the smallest
};

class Pictures {
 public:
  Pictures();  // the folder Pictures beside the program
  explicit Pictures(std::filesystem::path folder);

  // None, and a line in the log, when there is no such picture. It stays valid while this lives.
  const Picture* find(std::string_view name);

  float scale() const { return scale_; }  // of the atlases that are in use
  // Takes those drawn for this scale, or the next larger ones. False when they are in use already.
  bool useScale(float pixelsPerUnit);

  const std::shared_ptr<Bitmap>& bitmap(const std::string& file);  // is read when it is first wanted

  // Room for a small picture that is made while the program runs, in the atlas that most others come from.
  struct Place {
    std::shared_ptr<Bitmap> bitmap;
    int x, y;  // from the upper left corner
  };
  Place reserve(int width, int height);

  struct Dot {
    std::shared_ptr<const Bitmap> bitmap;
    Rect part;
  };
  const Dot& dot();  // plain white, to be coloured and stretched

 private:
  struct Free {  // is filled row by row
    std::shared_ptr<Bitmap> bitmap{};
    int height = 0, y = 0, x = 0, rowHeight = 0;
  };
  void read();
  std::filesystem::path folder_;
  std::vector<float> scales_;
  float scale_ = 0;
  std::map<std::string, Picture, std::less<>> pictures_;
  std::set<std::string> missing_;  // and reported
  std::map<std::string, std::shared_ptr<Bitmap>> files_;
  std::string home_;  // the file with most pictures
  Free free_;
  Dot dot_;
};
}  // namespace eng

// The pictures that come with the program, drawn as atlases for several scales when it is built. Resources/Pictures
// says at which sizes each is needed. Their sizes are known at once; their pixels are read beside the frame loop, and
// then stay.
#pragma once
#include <filesystem>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>
#include "Engine/Draw/Bitmap.h"
#include "Engine/Tasks/Task.h"

namespace eng {
struct Picture {
  struct Size {
    Vec2 size;  // in units
    Rect part;  // of the bitmap, in pixels from its lower left corner
    std::size_t file = 0;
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
  // Takes those drawn for this scale, or the next larger ones. While they are being read, it goes on with those that
  // are in use; and for good, with a line in the log, when the folder has changed and what it has now can't take their
  // place.
  void useScale(float pixelsPerUnit);
  bool changed();  // since the last call: others are in use

  // None while it is being read. Then `misses` has grown: what is painted now lacks something.
  const std::shared_ptr<Bitmap>& bitmap(const Picture::Size& size) { return bitmap(files_[size.file]); }
  int misses() const { return misses_; }
  const std::shared_ptr<Bitmap>& bitmapNow(const Picture::Size& size);  // waits for it
  void readAll();                                                       // from now on, so that nothing is missing later
  void finish();                                                        // waits for all that is being read

  // Room for a small picture that is made while the program runs, in the atlas that most others come from; none while
  // that is being read.
  struct Place {
    std::shared_ptr<Bitmap> bitmap;
    int x, y;  // from the upper left corner
  };
  std::optional<Place> reserve(int width, int height);

  struct Dot {
    std::shared_ptr<const Bitmap> bitmap;  // none while it can't be made
    Rect part;
  };
  const Dot& dot();  // plain white, to be coloured and stretched

 private:
  struct File {
    std::string name;
    std::vector<Rect> parts{};  // where its pictures lie
    int free = 0;               // rows above them, for what is made while the program runs
    Task<std::shared_ptr<Bitmap>> reading{};
    std::shared_ptr<Bitmap> bitmap{};
  };
  struct Free {  // is filled row by row
    std::shared_ptr<Bitmap> bitmap{};
    int height = 0, y = 0, x = 0, rowHeight = 0;
  };
  struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
  };
  using ByName = std::unordered_map<std::string, Picture, Hash, std::equal_to<>>;
  struct Index {
    float scale = 0;
    ByName pictures{};
    std::vector<File> files{};
  };
  static Index readIndex(const std::filesystem::path& path, float scale);
  Index indexFor(float scale) const;  // an error if it lacks a picture that there is
  void useNext();
  void begin(File& file) const;
  const std::shared_ptr<Bitmap>& bitmap(File& file);
  File& home();  // the file with most pictures, and room for others
  std::filesystem::path folder_;
  std::vector<float> scales_;
  float scale_ = 0;
  ByName pictures_;
  std::set<std::string> missing_;  // and reported
  std::vector<File> files_;
  std::optional<Index> next_;  // is being read
  bool changed_ = false;
  int misses_ = 0;
  Free free_;
  Dot dot_;
};
}  // namespace eng

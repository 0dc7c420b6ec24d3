// The picture of one engine. Layers paint it, the lowest first, and only when one of them has changed. It goes to the
// window of the devices; without them it is made when a test asks for it.
//
// The window never shows half a picture: while something in it is still being read, it goes on showing the one before,
// for a quarter of a second at most. A caller of picture() waits until it is whole.
#pragma once
#include <memory>
#include <optional>
#include <vector>
#include "Engine/Draw/Painter.h"
#include "Engine/Reactive/Reactive.h"

namespace eng {
class Devices;
class WindowPicture;

class Layer {
 public:
  virtual ~Layer() = default;
  virtual bool changed() = 0;                      // since it was painted last
  virtual void paint(const Painter& painter) = 0;  // its units are pixels, from the lower left corner of the screen
  virtual bool spreads() const { return false; }   // needs the units of a wide window also in a tall one
};

class Screen {
 public:
  Screen();  // 1920 x 1080, without a window
  explicit Screen(Devices& devices);
  Screen(const Screen&) = delete;
  ~Screen();

  Vec2 size() const { return size_; }  // in pixels
  void resize(int width, int height);  // a window does this by itself
  // Pixels for a unit of the interface. At least 1920 x 1080 of them fit; in a tall window 1440 x 2040, so that all is
  // larger there, unless a layer spreads.
  float scale() const;
  bool isTall() const;                       // at least as high as wide
  void setIcon(const std::string& picture);  // shown for the window by the system's taskbar
  Stream<> resized;
  Stream<> settles;  // once a frame, before it paints what has changed: the last moment to change something

  void add(Layer& layer, int order);  // higher ones lie on top; among equals, what was added last
  void remove(Layer& layer);

  const DrawList& list();             // what it consists of now
  std::shared_ptr<Bitmap> picture();  // and how that looks

 private:
  struct Placed {
    Layer* layer;
    int order;
  };
  float scaleFor(Vec2 units) const;
  void changed(float scaleBefore);
  void takePictures();  // the others, once they are there
  bool refresh();       // false when nothing has changed
  void draw();
  Vec2 size_{1920, 1080};
  bool stale_ = true;
  std::optional<double> lacksSince_;  // in real time: something in the list is being read
  std::vector<Placed> layers_;
  DrawList list_;
  Glyphs glyphs_;
  Devices* devices_ = nullptr;
  int exposures_ = 0;
  std::unique_ptr<WindowPicture> window_;
  Latest icon_;
  Subscriptions subscriptions_;
};
}  // namespace eng

// The window, the system's events and the sound card: there is one of it in a program, and its owner decides
// which engine it serves. Without a display or a sound card everything works on unseen or unheard.
//
//   Devices devices({.title = "Game"});
//   devices.serve(engine);
//   while (devices.pump(engine))
//     engine.step(devices.nextFrame());
#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include "Engine/Base/Geometry.h"

struct SDL_Window;

namespace eng {
class Engine;
class SoundCard;
class SystemEvents;

class Devices {
 public:
  struct Wishes {
    std::string title{};
    int width = 0, height = 0;  // when left out, 1280 x 720: more on a large screen, less on a small one
  };
  explicit Devices(const Wishes& wishes);
  Devices(const Devices&) = delete;
  ~Devices();  // after all engines that it serves

  // Before its first frame: its sounds are heard from now on, its clipboard is the system's, and with a window it has
  // threads for work beside the frame loop.
  void serve(Engine& engine);
  // Hands what happened since the last call to this engine: its Input, and focus, quitting and opened links to its
  // ApplicationServices. False once the player wants to leave.
  bool pump(Engine& engine);
  double nextFrame();  // waits until it is due, and tells the seconds since the one before

  SDL_Window* window() const { return window_; }  // none without a display
  bool isSeen() const;                            // no: nobody can see the window
  Vec2 size() const;                              // in pixels
  // For an error that keeps the program from showing anything of its own. Returns once the player has read it.
  void showFailure(const std::string& sentence) const;
  void setIcon(int width, int height, const std::uint32_t* pixels);  // of the window; 0xAARRGGBB, rows go down
  int exposures() const { return exposures_; }  // how often the system has lost what the window showed

 private:
  void showKeyboard(const std::optional<Rect>& field);
  SDL_Window* window_ = nullptr;
  Vec2 size_;  // without a window
  std::shared_ptr<SoundCard> sound_;
  std::unique_ptr<SystemEvents> events_;
  std::optional<Rect> keyboardAt_;
  bool hasUsualSize_ = false;  // and may have to shrink, so that its frame fits as well
  int exposures_ = 0;
  double last_ = 0;  // when the latest frame began
};
}  // namespace eng

// Shows draw lists in a window: with the graphics card, or painted by the processor where there is none.
#pragma once
#include <map>
#include <memory>
#include <optional>
#include <vector>
#include "Engine/Draw/Repainter.h"

struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Window;

namespace eng {
class WindowPicture {
 public:
  explicit WindowPicture(SDL_Window* window);
  WindowPicture(const WindowPicture&) = delete;
  ~WindowPicture();
  void show(const DrawList& list, bool exposed);  // `exposed`: the system has lost what the window showed

 private:
  struct Copy {  // of a bitmap, on the card
    std::weak_ptr<const Bitmap> of;
    SDL_Texture* texture = nullptr;
    std::size_t changes = 0;  // of the bitmap that it has
  };
  void showPainted(const DrawList& list, bool exposed);
  SDL_Texture* copyOf(const DrawList::Call& call);
  void dropUnused();
  SDL_Window* window_;
  SDL_Renderer* renderer_ = nullptr;  // none: by the processor
  std::optional<Repainter> painted_;  // when the processor paints
  std::map<std::pair<const Bitmap*, bool>, Copy> copies_;
  std::vector<int> corners_;  // two triangles for each quad
};
}  // namespace eng

/*
 * Draws a list of quads in a window, either as textured geometry through an SDL renderer or by
 * painting a bitmap and copying it to the window's surface. The constructor settles which:
 * afterwards either `renderer_` is set or `painted_` is filled. With a renderer, each call in the
 * list gets its texture from `copies_`, where it is first brought up to date from the bitmap's
 * list of changes. Textures whose bitmap has gone are destroyed once the frame has been presented.
 */
#include "Engine/Draw/WindowPicture.h"
#include <SDL.h>
#include <algorithm>
#include <cstddef>
#include <filesystem>
#include "Engine/Base/Log.h"
#include "Engine/Tasks/Workers.h"

namespace eng {
// The result is source + target * (1 - alpha). Half-transparent white is stored as 128, 128, 128,
// 128 and makes black 128; SDL's usual blending would multiply by alpha once more and leave about
// 64.
static SDL_BlendMode blending() {  // for colours that are multiplied by their alpha already
  return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                    SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}
// Without a device, only to load the driver that stands in for one takes a fifth of a second.
static bool hasGraphicsDevice() {
  constexpr const char* devices[] = {"/dev/dri", "/dev/nvidiactl", "/dev/dxg"};
  return std::ranges::any_of(devices, [](const char* path) { return std::filesystem::exists(path); });
}
// Drivers that paint with all cores of the processor call themselves accelerated, too.
static bool isSoftware() {
  constexpr unsigned kRenderer = 0x1f01;  // GL_RENDERER
  // This asks the GL context of the renderer that was just made, so it can't be called earlier.
  // Without the function or a text the name is empty, nothing is found in it, and the driver does
  // not count as software.
  const auto textOf = reinterpret_cast<const char* (*)(unsigned)>(SDL_GL_GetProcAddress("glGetString"));
  const char* text = textOf ? textOf(kRenderer) : nullptr;
  const std::string_view name = text ? text : "";
  constexpr std::string_view known[] = {"llvmpipe", "softpipe", "swrast", "Software Rasterizer", "SwiftShader"};
  return std::ranges::any_of(known, [name](std::string_view part) { return name.find(part) != name.npos; });
}
WindowPicture::WindowPicture(SDL_Window* window) : window_(window) {
  // Else what the processor has painted is shown through the very driver that was turned down.
  SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
  if (hasGraphicsDevice())
    renderer_ = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC);
  // A driver that can't do this blending is turned down like a software one, because every texture
  // needs it.
  if (renderer_ && (isSoftware() || SDL_SetRenderDrawBlendMode(renderer_, blending()) != 0)) {
    SDL_DestroyRenderer(renderer_);
    renderer_ = nullptr;
  }
  if (!renderer_) {
    logInfo("The processor paints the window");
    painted_.emplace(Workers::sensible() - 1);
  }
}
WindowPicture::~WindowPicture() {
  if (renderer_)
    SDL_DestroyRenderer(renderer_);  // with its textures
}

void WindowPicture::showPainted(const DrawList& list, bool exposed) {
  const auto& areas = painted_->show(list);
  const Bitmap& bitmap = painted_->bitmap();
  const SDL_Surface* surface = SDL_GetWindowSurface(window_);  // another one after the window has changed its size
  // The copy below takes its rectangles from the bitmap, so on a smaller surface it would write
  // behind the end of the pixels.
  if (!surface || surface->w != bitmap.width || surface->h != bitmap.height)
    return;
  std::vector<SDL_Rect> rects;
  for (const auto& [x, y, width, height] : areas)
    rects.push_back({x, y, width, height});
  // The surface as a whole must be shown again then, not only what this list has changed.
  if (exposed)
    rects = {{0, 0, bitmap.width, bitmap.height}};
  for (const SDL_Rect& rect : rects)
    SDL_ConvertPixels(
        rect.w, rect.h, SDL_PIXELFORMAT_ARGB8888, bitmap.row(rect.y) + rect.x, bitmap.width * 4,
        surface->format->format,
        static_cast<char*>(surface->pixels) + rect.y * surface->pitch + rect.x * surface->format->BytesPerPixel,
        surface->pitch);
  if (!rects.empty())
    SDL_UpdateWindowSurfaceRects(window_, rects.data(), static_cast<int>(rects.size()));
}
void WindowPicture::show(const DrawList& list, bool exposed) {
  if (!renderer_)
    return showPainted(list, exposed);
  SDL_SetRenderDrawColor(renderer_, 0, 0, 0, 255);
  SDL_RenderClear(renderer_);
  for (const auto& call : list.calls()) {
    const DrawList::Vertex* first = &list.vertices()[call.first];
    const int count = static_cast<int>(call.end - call.first);
    // The indices count from the first vertex of a call, so one list serves all calls and only
    // ever grows. With 12 indices it covers 2 quads, or 8 vertices; a call with 12 vertices then
    // adds 8, 9, 10, 8, 10, 11.
    for (int at = static_cast<int>(corners_.size()) / 6 * 4; at < count; at += 4)
      corners_.insert(corners_.end(), {at, at + 1, at + 2, at, at + 2, at + 3});
    // SDL reads a colour as four bytes in a row from `r` on.
    static_assert(sizeof(SDL_Color) == 4 && offsetof(DrawList::Vertex, a) == offsetof(DrawList::Vertex, r) + 3);
    SDL_Texture* texture = copyOf(call);
    if (!texture || SDL_RenderGeometryRaw(renderer_, texture, &first->x, sizeof *first,
                                          reinterpret_cast<const SDL_Color*>(&first->r), sizeof *first, &first->u,
                                          sizeof *first, count, corners_.data(), count / 4 * 6, sizeof(int)) != 0)
      logWarning("A part of the picture can't be shown: {}", SDL_GetError());
  }
  SDL_RenderPresent(renderer_);
  dropUnused();
}
SDL_Texture* WindowPicture::copyOf(const DrawList::Call& call) {
  const Bitmap& bitmap = *call.texture;
  // The scale mode belongs to the texture, so a bitmap that is drawn both smooth and not has two
  // copies.
  Copy& copy = copies_[{&bitmap, call.smooth}];
  if (copy.of.expired() && copy.texture) {  // of another one, which lay at the same place
    SDL_DestroyTexture(copy.texture);
    copy = {};
  }
  const auto& changes = bitmap.changes();
  // A new copy takes the whole bitmap and counts all changes up to now as done, which leaves
  // nothing for the loop below.
  if (!copy.texture) {
    copy = {
        call.texture,
        SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, bitmap.width, bitmap.height),
        changes.size()};
    SDL_SetTextureBlendMode(copy.texture, blending());
    SDL_SetTextureScaleMode(copy.texture, call.smooth ? SDL_ScaleModeLinear : SDL_ScaleModeNearest);
    SDL_UpdateTexture(copy.texture, nullptr, bitmap.row(0), bitmap.width * 4);
  }
  // A copy that has 3 of 5 changes uploads the areas 3 and 4. The count is a position in the
  // bitmap's list.
  for (; copy.changes < changes.size(); ++copy.changes) {
    const auto& area = changes[copy.changes];
    const SDL_Rect rect{area.x, area.y, area.width, area.height};
    SDL_UpdateTexture(copy.texture, &rect, bitmap.row(area.y) + area.x, bitmap.width * 4);
  }
  return copy.texture;
}
void WindowPicture::dropUnused() {
  std::erase_if(copies_, [](auto& entry) {
    if (entry.second.of.expired())
      SDL_DestroyTexture(entry.second.texture);
    return entry.second.of.expired();
  });
}
}  // namespace eng

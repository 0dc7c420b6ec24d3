/*
 * Ties SDL's window, events, sound and clock to an engine. serve gives an engine its speakers,
 * clipboard and number of threads; then each round pump turns system events into input and calls
 * to the services, and nextFrame waits and tells how much time has passed. Without a window it
 * goes on, with the wished size standing in for the real one. The size in pixels and the size in
 * points may differ, and pump keeps their ratio for SystemEvents and showKeyboard.
 */
#include "Engine/Window/Devices.h"
#include <SDL.h>
#include <algorithm>
#include <string>
#include "Engine/Application/DesktopServices.h"
#include "Engine/Scene/Engine.h"
#include "Engine/Tasks/Workers.h"
#include "Engine/Window/Input.h"
#include "Engine/Window/SoundCard.h"
#include "Engine/Window/SystemEvents.h"

namespace eng {
static double now() {
  return static_cast<double>(SDL_GetPerformanceCounter()) / static_cast<double>(SDL_GetPerformanceFrequency());
}

// 1280 x 720, larger on a screen above 1920 x 1080, and no larger than what panels leave of it.
static SDL_Point usualSize() {
  SDL_Rect usable{};
  if (SDL_GetDisplayUsableBounds(0, &usable) != 0)
    return {1280, 720};
  // The tighter side decides: 3840 x 2160 gives 2 and so 2560 x 1440. On 1024 x 600 the factor
  // stays 1, and the window is cut to the screen.
  const float larger =
      std::max(1.f, std::min(static_cast<float>(usable.w) / 1920, static_cast<float>(usable.h) / 1080));
  return {std::min(static_cast<int>(1280 * larger), usable.w), std::min(static_cast<int>(720 * larger), usable.h)};
}
static void fitWithFrame(SDL_Window* window) {
  SDL_Rect usable{};
  int top = 0, left = 0, bottom = 0, right = 0, width = 0, height = 0;
  if (SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(window), &usable) != 0 ||
      SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right) != 0)
    return;
  SDL_GetWindowSize(window, &width, &height);
  // What the frame leaves for the content. SDL places the content, not the frame, so left and top
  // are added to the position below.
  const int widest = usable.w - left - right, highest = usable.h - top - bottom;
  if (width <= widest && height <= highest)
    return;
  SDL_SetWindowSize(window, std::min(width, widest), std::min(height, highest));
  SDL_SetWindowPosition(window, usable.x + left + std::max(0, (widest - width) / 2),
                        usable.y + top + std::max(0, (highest - height) / 2));
}

Devices::Devices(const Wishes& wishes) {
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // fingers and mouse stay apart
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
  // A value that is already set in the environment wins. This has to come before the video part
  // starts, which reads it.
  for (const char* taskbar : {"SDL_VIDEO_X11_WMCLASS", "SDL_VIDEO_WAYLAND_WMCLASS"})  // else the program file's name
    ::setenv(taskbar, wishes.title.c_str(), 0);
  const bool hasScreen = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
  const auto [width, height] = wishes.width > 0 ? SDL_Point{wishes.width, wishes.height} : usualSize();
  size_ = {static_cast<float>(width), static_cast<float>(height)};
  if (hasScreen)
    window_ = SDL_CreateWindow(wishes.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                               SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (!window_)
    logInfo("No window: {}", SDL_GetError());
  // Only a size chosen here is fitted to the screen later; a wished one is kept.
  hasUsualSize_ = window_ && wishes.width <= 0;
  sound_ = std::make_shared<SoundCard>();
  events_ = std::make_unique<SystemEvents>();
  last_ = now();
}
Devices::~Devices() {
  sound_.reset();
  if (window_)
    SDL_DestroyWindow(window_);
  SDL_Quit();
}
bool Devices::isSeen() const {
  // No window counts as unseen, so showFailure opens no box for it.
  const std::string driver = window_ ? SDL_GetCurrentVideoDriver() : "dummy";
  return driver != "offscreen" && driver != "dummy";
}
Vec2 Devices::size() const {
  if (!window_)
    return size_;
  int width = 0, height = 0;
  SDL_GetWindowSizeInPixels(window_, &width, &height);
  return {static_cast<float>(width), static_cast<float>(height)};
}
void Devices::setIcon(int width, int height, const std::uint32_t* pixels) {
  // The surface borrows the pixels, four bytes each, and freeing it leaves them to the caller. It
  // may be null, which SDL_FreeSurface accepts.
  SDL_Surface* icon = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint32_t*>(pixels), width, height, 32,
                                                         width * 4, SDL_PIXELFORMAT_ARGB8888);
  if (window_ && icon)
    SDL_SetWindowIcon(window_, icon);
  SDL_FreeSurface(icon);
}
void Devices::showFailure(const std::string& sentence) const {
  if (isSeen())
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, SDL_GetWindowTitle(window_), sentence.c_str(), window_);
}
void Devices::serve(Engine& engine) {
  const Context::Scope scope(engine);
  if (window_)
    engine.service<Workers>().threads = Workers::sensible();
  // Each engine gets speakers of its own, but all share the one sound card.
  engine.provide<Speakers>(std::make_unique<CardSpeakers>(sound_));
  engine.service<Input>().caps = events_->layout.caps();
  if (auto* desktop = dynamic_cast<DesktopServices*>(&engine.service<ApplicationServices>()))
    desktop->setClipboard = [](const std::string& text) { SDL_SetClipboardText(text.c_str()); };
}
static void tellDropped(const SDL_DropEvent& event, ApplicationServices& services) {
  const std::string what = event.file;
  // A link is told by its form, whether it came as text or as a file. Other dropped text is
  // ignored, but its string must be freed all the same.
  if (what.find("://") != what.npos)
    services.linkOpened(what);
  else if (event.type == SDL_DROPFILE)
    services.fileDropped(what);
  SDL_free(event.file);
}
static void fetchClipboard(ApplicationServices& services) {
  // On null the last known clipboard stays.
  if (char* copied = SDL_GetClipboardText()) {
    services.clipboard = copied;
    SDL_free(copied);
  }
}
bool Devices::pump(Engine& engine) {
  const Context::Scope scope(engine);
  engine.clock.wall = std::chrono::system_clock::now();  // frames don't count while the computer sleeps
  auto& input = engine.service<Input>();
  auto& services = engine.service<ApplicationServices>();
  events_->pixels = size();
  if (int points = 0; window_) {
    SDL_GetWindowSize(window_, &points, nullptr);
    // Pixels for each point: 2560 over 1280 gives 2. A width of 0 is taken as 1, so nothing is
    // divided by zero. Both values are set before read is called below.
    events_->pixelScale = events_->pixels.x / static_cast<float>(std::max(points, 1));
  }
  bool stays = true;
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    if (event.type == SDL_QUIT) {
      stays = false;
    } else if (event.type == SDL_DROPTEXT || event.type == SDL_DROPFILE) {
      tellDropped(event.drop, services);
    } else if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
      // Keys let go while another window has the focus are not reported here, so they would seem
      // to be held on.
      events_->releaseAll(input);
      services.focusChanged(false);
    } else if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) {
      services.focusChanged(true);
    } else if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_EXPOSED) {
      ++exposures_;
    } else if (event.type == SDL_KEYMAPCHANGED) {
      events_->layout = KeyboardLayout();
      input.caps = events_->layout.caps();
    }
    if (auto made = events_->read(event)) {
      // Fetched before the key is put in, so that whoever handles it finds the text there.
      if (made->kind == InputEvent::KeyDown &&
          made->modifiers & (Modifier::Control | Modifier::Command))  // it may paste
        fetchClipboard(services);
      input.put(std::move(*made));
    }
  }
  // Happens once, at the end of the first round.
  if (std::exchange(hasUsualSize_, false))  // the first events have told how wide its frame is
    fitWithFrame(window_);
  showKeyboard(input.typing);
  // Told after the loop, when the other waiting events have been dealt with.
  if (!stays)
    services.quitting();
  return stays;
}
void Devices::showKeyboard(const std::optional<Rect>& field) {
  // SDL is called only when the field has changed, not in each round.
  if (field == keyboardAt_ || !window_)
    return;
  keyboardAt_ = field;
  if (!field)
    return SDL_StopTextInput();
  const float points = 1 / events_->pixelScale;
  // From pixels counted upwards to points counted downwards: with a height of 1440, a top of 400
  // and a scale of 2, y is (1440 - 400) / 2 = 520.
  const SDL_Rect at{static_cast<int>(field->x * points), static_cast<int>((size().y - field->top()) * points),
                    static_cast<int>(field->width * points), static_cast<int>(field->height * points)};
  SDL_SetTextInputRect(&at);
  SDL_StartTextInput();
}
double Devices::nextFrame() {
  constexpr double shortest = 1 / 120.0;
  double time = now();
  // Keeps frames about 8.3 ms apart. If 5 ms have passed, 3.3 are missing, and it waits 3, rounded
  // to whole milliseconds.
  if (const double early = last_ + shortest - time; early > 0) {
    SDL_Delay(static_cast<Uint32>(early * 1000 + 0.5));
    time = now();
  }
  // The wait is part of the result, and the next frame counts from this moment.
  return time - std::exchange(last_, time);
}
}  // namespace eng

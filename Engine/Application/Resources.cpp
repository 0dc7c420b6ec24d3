/*
 * Turns a path below one folder into a file and reads it, at once or in pieces. text goes through
 * bytes, and both bytes and load through find, so the same path rules hold for each. The loads of
 * one object share frame_ and left_, and with them one allowance of bytes for each frame.
 */
#include "Engine/Application/Resources.h"
#include <fstream>
#include <span>
#include "Engine/Application/Files.h"
#include "Engine/Tasks/Waits.h"

namespace eng {
static std::span<const char* const> extensionsOf(ResourceKind kind) {
  // The empty extension comes first, so a file with exactly the given name wins.
  static constexpr const char *texts[] = {"", ".txt", ".json"}, *pictures[] = {"", ".png", ".jpg"},
                              *sounds[] = {"", ".ogg", ".wav"};
  return kind == ResourceKind::Text ? texts : kind == ResourceKind::Picture ? pictures : sounds;
}

Resources::Resources() : Resources(besideProgram("Resources")) {}

std::optional<std::filesystem::path> Resources::find(std::string_view path, ResourceKind kind) const {
  // Normalised before the check: "a/../../b" becomes "../b" and is refused, while "a/../b" becomes
  // "b" and is allowed.
  const auto inside = std::filesystem::path(path).lexically_normal();
  if (inside.empty() || inside.is_absolute() || *inside.begin() == ".." || path.find('\0') != path.npos)
    return {};
  for (const char* extension : extensionsOf(kind)) {
    auto file = folder_ / inside;
    // Appended, not replaced: "arena.v2" becomes "arena.v2.txt".
    file += extension;
    std::error_code none;
    if (std::filesystem::is_regular_file(file, none))
      return file;
  }
  return {};
}
std::optional<std::string> Resources::bytes(std::string_view path, ResourceKind kind) const {
  const auto file = find(path, kind);
  return file ? readFile(*file) : std::nullopt;
}
std::optional<std::string> Resources::text(std::string_view path) const {
  auto text = bytes(path, ResourceKind::Text);
  if (text && text->starts_with("\xEF\xBB\xBF"))
    text->erase(0, 3);
  return text;
}

Task<std::optional<std::string>> Resources::load(std::string path, ResourceKind kind, Progress progress) {
  // 2 MiB. Alone, a file of 5 MiB takes three frames: 2, 2 and 1.
  constexpr std::size_t perFrame = 2 << 20;
  const auto file = find(path, kind);
  if (!file)
    co_return std::nullopt;
  std::ifstream from(*file, std::ios::binary);
  std::string content(std::filesystem::file_size(*file), '\0');
  for (std::size_t done = 0; done < content.size();) {
    const Clock& clock = Context::current().clock;
    // The first load to run in a new frame refills the allowance for all of them.
    if (std::exchange(frame_, clock.frame) != clock.frame)
      left_ = perFrame;
    if (left_ == 0) {
      co_await nextFrame();
      // Back to the top, since another load may already have used up the new frame's allowance.
      continue;
    }
    const std::size_t piece = std::min(left_, content.size() - done);
    if (!from.read(content.data() + done, static_cast<std::streamsize>(piece)))
      throw std::runtime_error(file->string() + ": can't be read");
    left_ -= piece;
    done += piece;
    if (progress)
      progress(static_cast<float>(done) / static_cast<float>(content.size()));
  }
  co_return content;
}
}  // namespace eng

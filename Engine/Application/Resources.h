// The files that come with the program, by their path below one folder: "Maps/arena.json". The extension may be left
// out: "Maps/arena" as a text is "arena", "arena.txt" or "arena.json", whichever is there first. "config" is never
// "config.ini". A path that leaves the folder names nothing.
#pragma once
#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include "Engine/Tasks/Task.h"

namespace eng {
enum class ResourceKind { Text, Picture, Sound };

class Resources {
 public:
  Resources();  // the folder Resources beside the program
  explicit Resources(std::filesystem::path folder) : folder_(std::move(folder)) {}

  // Nothing when there is no such resource.
  std::optional<std::string> text(std::string_view path) const;  // without a byte-order mark
  std::optional<std::string> bytes(std::string_view path, ResourceKind kind) const;

  // The same bytes, read in pieces that don't hold up a frame. `progress`, from 0 to 1, is told at most once a frame.
  using Progress = std::function<void(float)>;
  Task<std::optional<std::string>> load(std::string path, ResourceKind kind, Progress progress = {});

  std::optional<std::filesystem::path> find(std::string_view path, ResourceKind kind) const;  // the file itself

 private:
  std::filesystem::path folder_;
  std::uint64_t frame_ = ~std::uint64_t();
  std::size_t left_ = 0;  // bytes that may still be read in that frame
};
}  // namespace eng

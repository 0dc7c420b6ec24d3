/*
 * Maps a path to a file below the cache folder, reads that file if it exists, and otherwise asks
 * the next provider and stores the answer. GetPathInCache decides for lookup, clearing and storing
 * alike, so they agree on the file. A path that it refuses still loads, but is not stored.
 */
#include "Common/Resource/FileCacheBytesResourceProviderImpl.h"
#include "Engine/Application/Files.h"
#include "Engine/Tasks/Workers.h"

namespace Quarnel::Common {
std::optional<std::filesystem::path> FileCacheBytesResourceProviderImpl::GetPathInCache(const std::string& path) const {
  const auto scheme = path.find("://");
  std::string name = scheme == path.npos ? path : path.substr(scheme + 3);
  // A leading slash would make the name absolute, and operator/ would then drop CachePath.
  name.erase(0, name.find_first_not_of("/\\"));
  name.erase(name.find_last_not_of('.') + 1);
  const auto inside = std::filesystem::path(name).lexically_normal();
  // Normalising folds "host/a/../b.png" to "host/b.png" and leaves ".." only at the front, so
  // checking the first part is enough.
  if (inside.empty() || !inside.has_filename() || *inside.begin() == ".." || name.find('\0') != name.npos)
    return {};
  constexpr std::size_t longestName = 255, longestPath = 4000;  // that file systems take
  if (name.size() > longestPath ||
      std::ranges::any_of(inside, [](const auto& part) { return part.native().size() > longestName; }))
    return {};
  return CachePath / "cache" / inside;
}
bool FileCacheBytesResourceProviderImpl::InCache(const std::string& path) const {
  const auto file = GetPathInCache(path);
  return file && std::filesystem::is_regular_file(*file);
}
void FileCacheBytesResourceProviderImpl::Clear(const std::string& path) const {
  if (InCache(path))
    std::filesystem::remove(*GetPathInCache(path));
}

eng::Task<Bytes> FileCacheBytesResourceProviderImpl::LoadAsync(std::string path, Progress progress) {
  const auto file = GetPathInCache(path);
  if (InCache(path)) {
    Bytes known = co_await eng::beside([file] { return eng::readFile(*file); });
    if (progress)
      progress(1);
    co_return known;
  }
  const Bytes loaded = co_await _next->LoadAsync(path, std::move(progress));
  if (loaded && file) {
    // The exception becomes a text inside the worker: a failed write is logged and the loaded
    // bytes are still returned.
    const std::string error = co_await eng::beside([file, loaded]() -> std::string {
      try {
        eng::replaceFile(*file, *loaded);
        return {};
      } catch (const std::exception& e) {
        return e.what();
      }
    });
    if (!error.empty())
      eng::logError("Not cached: {}", error);
  }
  co_return loaded;
}
}  // namespace Quarnel::Common

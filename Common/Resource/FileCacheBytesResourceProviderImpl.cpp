#include "Common/Resource/FileCacheBytesResourceProviderImpl.h"
#include <future>
#include "Engine/Application/Files.h"
#include "Engine/Tasks/Waits.h"

namespace Quarnel::Common {
template <class F, class T = std::invoke_result_t<F&>>
static eng::Task<T> onThread(F work) {
  std::future<T> result = std::async(std::launch::async, std::move(work));
  while (result.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
    co_await eng::nextFrame();
  co_return result.get();
}

std::optional<std::filesystem::path> FileCacheBytesResourceProviderImpl::GetPathInCache(const std::string& path) const {
  const auto scheme = path.find("://");
  std::string name = scheme == path.npos ? path : path.substr(scheme + 3);
  name.erase(0, name.find_first_not_of("/\\"));
  name.erase(name.find_last_not_of('.') + 1);
  const auto inside = std::filesystem::path(name).lexically_normal();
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
    Bytes known = co_await onThread([file] { return eng::readFile(*file); });
    if (progress)
      progress(1);
    co_return known;
  }
  const Bytes loaded = co_await _next->LoadAsync(path, std::move(progress));
  if (loaded && file) {
    const std::string error = co_await onThread([file, loaded]() -> std::string {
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

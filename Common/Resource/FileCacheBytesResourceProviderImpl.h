// Keeps the bytes that another provider loads as files, and answers from them from then on. A thread reads and writes
// them, so that no frame waits for the disk.
#pragma once
#include <filesystem>
#include "Common/Resource/IResourceProvider.h"

namespace Quarnel::Common {
class FileCacheBytesResourceProviderImpl final : public IResourceProvider<Bytes> {
 public:
  FileCacheBytesResourceProviderImpl(Provider<Bytes> next, std::filesystem::path cachePath)
      : CachePath(std::move(cachePath)), _next(std::move(next)) {}
  const std::filesystem::path CachePath;

  bool IsPathSupported(const std::string& path) const override { return path.find("://") == path.npos; }
  eng::Task<Bytes> LoadAsync(std::string path, Progress progress) override;

  bool InCache(const std::string& path) const;
  void Clear(const std::string& path) const;
  // "https://host/a.png" is cache/host/a.png below CachePath. None for a path that would leave that folder or is too
  // long for a file: it is never cached.
  std::optional<std::filesystem::path> GetPathInCache(const std::string& path) const;

 private:
  const Provider<Bytes> _next;
};
}  // namespace Quarnel::Common

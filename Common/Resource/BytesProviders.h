// Where the bytes of pictures come from.
#pragma once
#include "Common/Resource/IResourceProvider.h"

namespace Quarnel::Common {
// "local://Flags/de" and "resources://Flags/de": built-in pictures, with or without their extension.
class BuiltInResourcesResourceProvider final : public IResourceProvider<Bytes> {
 public:
  bool IsPathSupported(const std::string& path) const override;
  eng::Task<Bytes> LoadAsync(std::string path, Progress progress) override;
};

// Addresses beginning with https://, http:// or file://. The answer counts whatever its status: a server may send a
// picture that says "not found".
class HttpBytesResourceProvider final : public IResourceProvider<Bytes> {
 public:
  bool IsPathSupported(const std::string& path) const override;
  eng::Task<Bytes> LoadAsync(std::string path, Progress progress) override;
};
}  // namespace Quarnel::Common

// Loads things by their path: an address of the web, or a built-in resource as "resources://Flags/de". Providers stand
// on one another: one downloads, one decodes, one remembers. Without such a thing the result is none.
//
// Several may hold a provider, and a load may end after it: a routine copies what it needs before its first wait.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>
#include "Engine/Scene/Sprite.h"
#include "Engine/Tasks/Task.h"

namespace Quarnel::Common {
using Bytes = std::optional<std::string>;
using Texture = std::shared_ptr<const eng::Texture>;
using Sprite = std::shared_ptr<const eng::Sprite>;
using Progress = std::function<void(float)>;  // from 0 to 1

template <class T>
inline constexpr const char* typeName = "bytes";  // for messages
template <>
inline constexpr const char* typeName<Texture> = "texture";
template <>
inline constexpr const char* typeName<Sprite> = "sprite";

struct NotSupportedError : std::logic_error {
  using std::logic_error::logic_error;
};

template <class T>
class IResourceProvider {
 public:
  virtual ~IResourceProvider() = default;
  virtual bool IsPathSupported(const std::string& path) const = 0;
  virtual eng::Task<T> LoadAsync(std::string path, Progress progress = {}) = 0;
};
template <class T>
using Provider = std::shared_ptr<IResourceProvider<T>>;
}  // namespace Quarnel::Common

/*
 * Loads picture bytes from two kinds of source, told apart by the scheme a path begins with.
 * Built-in pictures are asked for by the path without its scheme, while addresses go whole into an
 * HTTP request. In both classes the length that schemeOf returns doubles as the answer to whether
 * the path is supported.
 */
#include "Common/Resource/BytesProviders.h"
#include <algorithm>
#include <array>
#include "Engine/Application/Resources.h"
#include "Engine/Http/Http.h"

namespace Quarnel::Common {
// The length of the scheme that the path begins with; 0 for none.
static std::size_t schemeOf(const std::string& path, std::initializer_list<std::string_view> schemes) {
  const auto it = std::ranges::find_if(schemes, [&](std::string_view scheme) { return path.starts_with(scheme); });
  return it == schemes.end() ? 0 : it->size();
}
static std::size_t localScheme(const std::string& path) { return schemeOf(path, {"local://", "resources://"}); }

bool BuiltInResourcesResourceProvider::IsPathSupported(const std::string& path) const { return localScheme(path); }
eng::Task<Bytes> BuiltInResourcesResourceProvider::LoadAsync(std::string path, Progress progress) {
  return eng::the<eng::Resources>().load(path.substr(localScheme(path)), eng::ResourceKind::Picture,
                                         std::move(progress));
}

bool HttpBytesResourceProvider::IsPathSupported(const std::string& path) const {
  return schemeOf(path, {"https://", "http://", "file://"});
}
eng::Task<Bytes> HttpBytesResourceProvider::LoadAsync(std::string path, Progress progress) {
  eng::HttpRequest request{.address = std::move(path), .redirects = 5, .files = true};
  // An empty std::function throws when called, so a handler is set only if there is one to forward
  // to.
  if (progress)
    request.progress = [progress = std::move(progress)](eng::HttpProgress p) {
      // No share can be worked out without a positive length, so nothing is told then.
      if (p.length > 0)
        progress(static_cast<float>(p.received) / static_cast<float>(p.length));
    };
  const eng::HttpReply reply = co_await eng::the<eng::Http>().send(std::move(request));
  co_return reply.body;
}
}  // namespace Quarnel::Common

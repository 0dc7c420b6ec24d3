/*
 * Tells the program's version and the build it came from. The version is that of the application
 * services, while the build number is read from a JSON manifest. The manifest is parsed anew at
 * each call, so a missing one is logged each time.
 */
#include "Common/Build/VersionUtils.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Application/Resources.h"
#include "Engine/Data/Json.h"

namespace Quarnel::Common {
std::optional<CloudBuildInfo> CloudUtils::GetCloudBuildManifest() {
  constexpr std::string_view name = "build_manifest";
  try {
    const auto text = eng::the<eng::Resources>().text(name);
    if (!text) {
      eng::logWarning("GetCloudBuildManifest: there is no {}", name);
      return {};
    }
    const eng::JsonValue json = eng::JsonValue::parse(*text);
    const auto member = [&](std::string_view key) {
      const auto value = eng::JsonView(json).find(key);
      return value ? std::optional(value->as<std::string>()) : std::nullopt;
    };
    // Filled by position: the order must be that of the fields in `CloudBuildInfo`. An absent key
    // leaves its field empty.
    return CloudBuildInfo{member("scmCommitId"), member("scmBranch"), member("buildNumber"), member("buildStartTime"),
                          member("engineVersion")};
  } catch (const std::exception& e) {
    eng::logError("{}: {}", name, e.what());
    return {};
  }
}
std::string VersionUtils::GetVersionString() { return eng::the<eng::ApplicationServices>().version; }
std::optional<std::string> VersionUtils::GetCloudVersionBuild() {
  const auto info = CloudUtils::GetCloudBuildManifest();
  return info ? info->buildNumber : "0";
}
std::string VersionUtils::GetVersionWithCloudBuild() {
  return GetVersionString() + "." + GetCloudVersionBuild().value_or("");
}
}  // namespace Quarnel::Common

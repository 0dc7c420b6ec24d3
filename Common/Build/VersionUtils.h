// Which version of the program this is, and from which build.
#pragma once
#include <optional>
#include <string>

namespace Quarnel::Common {
struct CloudBuildInfo {
  std::optional<std::string> scmCommitId, scmBranch, buildNumber, buildStartTime, engineVersion;
};
struct CloudUtils {
  // From the built-in resource "build_manifest". None when it is missing or unreadable, which is logged.
  static std::optional<CloudBuildInfo> GetCloudBuildManifest();
};
struct VersionUtils {
  static std::string GetVersionString();                     // "1.4.2"
  static std::optional<std::string> GetCloudVersionBuild();  // "87"; "0" without a manifest
  static std::string GetVersionWithCloudBuild();             // "1.4.2.87"
};
}  // namespace Quarnel::Common

/*
 * Checks a value read from one JSON resource and a version text that ends with a number from
 * another. Each test writes the file it needs before the call. In the first test the order of the
 * writes matters, because a value read successfully stays for later calls while a failed read is
 * tried again.
 */
#include <gtest/gtest.h>
#include "Common/Build/BuildEnvironment.h"
#include "Common/Build/VersionUtils.h"
#include "Engine/Application/ApplicationServices.h"
#include "Tests/Common/ResourceFolder.h"

using namespace Quarnel::Common;

namespace {
struct BuildTest : testing::Test, ResourceFolder {};

TEST_F(BuildTest, ValuesAreReadOnceAndAgainAfterAnError) {
  write("server_environments.json", R"({"WSS_ENABLE": true})");
  EXPECT_THROW(BuildEnvironment::GetValueOrDefault("WSS_ENABLE"), std::runtime_error);
  write("server_environments.json", R"({"WSS_ENABLE": "false"})");
  EXPECT_EQ(BuildEnvironment::GetValueOrDefault("WSS_ENABLE"), "false");
  // Keys are compared with their case, and a missing one gives nullopt instead of an error.
  EXPECT_EQ(BuildEnvironment::GetValueOrDefault("wss_enable"), std::nullopt);
  write("server_environments.json", "{}");
  EXPECT_EQ(BuildEnvironment::GetValueOrDefault("WSS_ENABLE"), "false");
}
TEST_F(BuildTest, TheVersionEndsWithTheBuild) {
  eng::the<eng::ApplicationServices>().version = "1.4.2";
  EXPECT_EQ(VersionUtils::GetVersionWithCloudBuild(), "1.4.2.0");
  EXPECT_NE(log.find("build_manifest"), log.npos);
  write("build_manifest.json", R"({"buildNumber": "87"})");
  EXPECT_EQ(VersionUtils::GetVersionWithCloudBuild(), "1.4.2.87");
  write("build_manifest.json", R"({"scmBranch": "main"})");
  // A manifest that parses but has no buildNumber leaves nothing after the dot, whereas an absent
  // or broken one gives 0.
  EXPECT_EQ(VersionUtils::GetVersionWithCloudBuild(), "1.4.2.");
  write("build_manifest.json", "{");
  EXPECT_EQ(VersionUtils::GetVersionWithCloudBuild(), "1.4.2.0");
}
}  // namespace

#include <gtest/gtest.h>
#include <unistd.h>
#include "Engine/Application/DesktopServices.h"

using namespace eng;

TEST(DesktopServices, readTheCommandLineAndKeepTheDeviceId) {
  char program[] = "game", address[] = "app://open/hangar?a=b", setting[] = "--server_api_url=http://x?y=1",
       flag[] = "--v";
  char* arguments[] = {program, setting, flag, address};
  DesktopServices services("game", "1.2", arguments);
  EXPECT_EQ(services.startAddress, address);
  EXPECT_EQ(services.startSettings, (std::map<std::string, std::string>{{"server_api_url", "http://x?y=1"}}));
  services.dataFolder = std::filesystem::temp_directory_path() / ("device-" + std::to_string(getpid()));
  const std::string id = services.deviceId();
  EXPECT_EQ(services.deviceId(), id);
  std::filesystem::remove_all(services.dataFolder);
  EXPECT_NE(services.deviceId(), id);
  std::filesystem::remove_all(services.dataFolder);
  services.dataFolder = "/dev/null/no folder";
  const std::string unsaved = services.deviceId();
  EXPECT_EQ(services.deviceId(), unsaved) << "it is the same one as long as the program runs";
}

/*
 * Checks what DesktopServices take from the command line and how they keep a device id in the data
 * folder. The id must stay the same from call to call and from start to start, and a new one comes
 * only when the stored one is gone.
 */
#include <gtest/gtest.h>
#include "Engine/Application/DesktopServices.h"
#include "Engine/Base/Context.h"
#include "Tests/Engine/Base/TestFolder.h"

using namespace eng;

TEST(DesktopServices, ReadTheCommandLineAndKeepTheDeviceId) {
  Context context;
  const Context::Scope scope(context);
  char program[] = "game", address[] = "app://open/hangar?a=b", setting[] = "--server_api_url=http://x?y=1",
       flag[] = "--v";
  char* arguments[] = {program, setting, flag, address};
  DesktopServices services("game", "1.2", arguments);
  // A setting is split at its first "=", so its value keeps "?y=1". The flag without a value
  // becomes no setting, and the argument without dashes is the address.
  EXPECT_EQ(services.startAddress, address);
  EXPECT_EQ(services.startSettings, (std::map<std::string, std::string>{{"server_api_url", "http://x?y=1"}}));
  const TestFolder files;
  services.dataFolder = files.folder;
  const std::string id = services.deviceId();
  EXPECT_EQ(services.deviceId(), id);
  std::filesystem::remove_all(services.dataFolder);
  EXPECT_NE(services.deviceId(), id);
}

// The first start on a full disk: whoever signs in with this id must be found again.
TEST(DesktopServices, StoreTheDeviceIdOnceThereIsRoom) {
  const TestFolder files;
  files.write("game", "a file where the folder should be");
  std::string id;
  const auto run = [&](auto use) {
    Context context;
    const Context::Scope scope(context);
    context.log.target = [](auto...) {};
    context.provide<ApplicationServices>(std::make_unique<DesktopServices>("game", "1.2", std::span<char*>()));
    the<ApplicationServices>().dataFolder = files.folder / "game";
    use();
  };
  run([&] {
    id = the<ApplicationServices>().deviceId();
    EXPECT_EQ(the<ApplicationServices>().deviceId(), id);
    // The first run doesn't ask for the id again after this, so the id must be stored while the
    // context ends.
    std::filesystem::remove(files.folder / "game");
  });
  for (int start = 0; start < 2; ++start)
    run([&] { EXPECT_EQ(the<ApplicationServices>().deviceId(), id); });
}

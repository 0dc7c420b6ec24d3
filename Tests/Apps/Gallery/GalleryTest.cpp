#include <filesystem>
#include "Tests/Engine/Base/StartedProgram.h"

TEST(GalleryTest, DrawsAllItsPages) {
  const auto folder = std::filesystem::temp_directory_path() / ("gallery-" + std::to_string(getpid()));
  StartedProgram gallery("Apps.Gallery", {"pictures", folder});
  EXPECT_EQ(gallery.end(), 0);
  EXPECT_EQ(gallery.log(), "");
  for (const char* page : {"widgets-1920.png", "widgets-open-1280.png", "sample-2340.png", "sample-dialog-1920.png"})
    EXPECT_TRUE(std::filesystem::exists(folder / page)) << page;
  std::filesystem::remove_all(folder);
}

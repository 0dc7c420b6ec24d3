/*
 * Lets the gallery write its pages as pictures into a folder, and expects a quiet end with code 0
 * and four of the files.
 */
#include "Tests/Engine/Base/StartedProgram.h"
#include "Tests/Engine/Base/TestFolder.h"

TEST(GalleryTest, DrawsAllItsPages) {
  const TestFolder pictures;
  StartedProgram gallery("Apps.Gallery", {"pictures", pictures.folder});
  EXPECT_EQ(gallery.end(), 0);
  EXPECT_EQ(gallery.log(), "");
  for (const char* page : {"widgets-1920.png", "widgets-open-1280.png", "sample-2340.png", "sample-dialog-1920.png"})
    EXPECT_TRUE(std::filesystem::exists(pictures.folder / page)) << page;
}

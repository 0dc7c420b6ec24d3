// An engine that draws into memory, and pixels to look at.
#pragma once
#include <gtest/gtest.h>
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Engine.h"

struct DrawTest : testing::Test {
  DrawTest() {
    engine.log.target = [this](eng::LogLevel, const std::string& text) { log += text + "\n"; };
  }
  eng::Engine engine;
  eng::Context::Scope scope{engine};
  std::string log;
};

// Rows from the top, one sign for each pixel: "rgb w" are full colours, "." is clear or black.
inline std::shared_ptr<eng::Bitmap> bitmapOf(const std::vector<std::string>& rows) {
  auto bitmap = std::make_shared<eng::Bitmap>(static_cast<int>(rows[0].size()), static_cast<int>(rows.size()));
  for (int y = 0; y < bitmap->height; ++y)
    for (int x = 0; x < bitmap->width; ++x) {
      const char sign = rows[static_cast<std::size_t>(y)][static_cast<std::size_t>(x)];
      bitmap->row(y)[x] = sign == 'r'   ? 0xffff0000
                          : sign == 'g' ? 0xff00ff00
                          : sign == 'b' ? 0xff0000ff
                          : sign == 'w' ? 0xffffffff
                                        : 0;
    }
  return bitmap;
}
inline std::vector<std::string> rowsOf(const eng::Bitmap& bitmap) {
  std::vector<std::string> rows;
  for (int y = 0; y < bitmap.height; ++y) {
    std::string& row = rows.emplace_back();
    for (int x = 0; x < bitmap.width; ++x)
      switch (bitmap.row(y)[x]) {
        case 0xff000000:
        case 0: row += '.'; break;
        case 0xffff0000: row += 'r'; break;
        case 0xff00ff00: row += 'g'; break;
        case 0xff0000ff: row += 'b'; break;
        case 0xffffffff: row += 'w'; break;
        default: row += fmt::format("[{:08x}]", bitmap.row(y)[x]);
      }
  }
  return rows;
}

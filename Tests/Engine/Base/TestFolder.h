// A folder of a test's own, empty at first, that goes with it.
#pragma once
#include <stdlib.h>
#include <filesystem>
#include <fstream>
#include <string>

struct TestFolder {
  TestFolder() = default;
  TestFolder(const TestFolder&) = delete;
  ~TestFolder() { std::filesystem::remove_all(folder); }

  void write(const std::filesystem::path& name, const std::string& content) const {
    std::filesystem::create_directories((folder / name).parent_path());
    std::ofstream(folder / name, std::ios::binary) << content;
  }
  const std::filesystem::path folder = [] {
    std::string name = std::filesystem::temp_directory_path() / "test-XXXXXX";
    return std::string(::mkdtemp(name.data()));
  }();
};

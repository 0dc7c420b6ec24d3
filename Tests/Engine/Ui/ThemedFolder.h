// Templates in a test itself, beside the real theme.
#pragma once
#include "Tests/Engine/Scene/TemplateFolder.h"

struct ThemedFolder : TemplateFolder {
  ThemedFolder() {
    std::filesystem::create_directory_symlink(
        std::filesystem::read_symlink("/proc/self/exe").replace_filename("Resources/ui"), folder / "ui");
  }
  std::shared_ptr<eng::Library> themed() const { return library(eng::Library::Client, {"ui/theme.xml"}); }
};

// Lets the player choose a picture among his files. The folder stays the same for the next time.
#pragma once
#include <filesystem>
#include "Menu.Runtime/Shell/Windows/ModalWindowManager.h"

namespace Quarnel::Menu {
eng::Task<std::string> ChooseImageAsync(eng::Component& owner);  // its path; empty: none

struct FileEntry {
  std::string name;
  bool isFolder = false;
  bool operator==(const FileEntry&) const = default;
};
// Folders by name, then PNG and JPEG pictures, the newest first; without what is hidden. Empty when it can't be read.
std::vector<FileEntry> PicturesIn(const std::filesystem::path& folder);
// "Home / Pictures"; only the last names of a long way.
std::string WayTo(const std::filesystem::path& folder, const std::filesystem::path& home);
}  // namespace Quarnel::Menu

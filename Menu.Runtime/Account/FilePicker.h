// Lets the player choose a picture among his files: the folders and pictures of one folder, beginning with his own.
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
// ".." first, then folders, then PNG and JPEG pictures, by name; without what is hidden. Empty when it can't be read.
std::vector<FileEntry> PicturesIn(const std::filesystem::path& folder);

class FileRow : public eng::Component {
  DESCRIBED(FileRow)
 public:
  void show(const FileEntry& entry);

 private:
  eng::Part<eng::Image> _icon{this, "icon"};
  eng::Part<eng::Label> _name{this, "name"};
};
class FilePicker : public ModalWindow {
  DESCRIBED(FilePicker)
 protected:
  void created() override;
  void display() override;

 private:
  void Choose(int index);
  eng::Property<std::string> _folder;
  std::vector<FileEntry> _entries;
  eng::Part<eng::Label> _path{this, "path"};
  eng::Part<eng::ItemList> _files{this, "files"};
};
}  // namespace Quarnel::Menu

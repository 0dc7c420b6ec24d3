#include "Menu.Runtime/Account/FilePicker.h"
#include "Engine/Base/Text.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
namespace fs = std::filesystem;

CLASS(FileRow, eng::Component) {}
CLASS(FilePicker, ModalWindow) { c.operation<&Self::Choose>("Choose"); }

eng::Task<std::string> ChooseImageAsync(eng::Component& owner) {
  return ModalWindowManager::Instance().Open<FilePicker>(owner, "menu/account/choose-picture.xml").WaitCloseAsync();
}
std::vector<FileEntry> PicturesIn(const fs::path& folder) {
  std::vector<FileEntry> entries;
  std::error_code problem;
  for (fs::directory_iterator at(folder, problem), end; !problem && at != end; at.increment(problem)) {
    const std::string name = at->path().filename(), kind = eng::lowered(at->path().extension().string());
    std::error_code unknown;
    const bool isFolder = at->is_directory(unknown);
    if (!name.starts_with('.') && (isFolder || kind == ".png" || kind == ".jpg" || kind == ".jpeg"))
      entries.push_back({name, isFolder});
  }
  std::ranges::sort(entries, [](const FileEntry& a, const FileEntry& b) {
    return a.isFolder != b.isFolder ? a.isFolder : a.name < b.name;
  });
  if (folder.has_relative_path())
    entries.insert(entries.begin(), {"..", true});
  return entries;
}

void FileRow::show(const FileEntry& entry) {
  _icon->picture = entry.isFolder ? "folder" : "picture";
  _name->text = entry.name;
}
void FilePicker::created() {
  const char* home = std::getenv("HOME");
  _folder = home && *home == '/' ? home : "/";
}
void FilePicker::display() {
  _path->text = _folder();
  _entries = PicturesIn(_folder());
  _files->show<FileRow>(_entries);
}
void FilePicker::Choose(int index) {
  const FileEntry entry = _entries[static_cast<std::size_t>(index)];
  const fs::path path = entry.name == ".." ? fs::path(_folder()).parent_path() : fs::path(_folder()) / entry.name;
  if (entry.isFolder)
    _folder = path.string();
  else
    SetResultAndClose(path.string());
}
}  // namespace Quarnel::Menu

/*
 * Lets the player walk through folders and pick a picture, and gives its path as the window's
 * result. _folder is the state that leads: display() lists it with PicturesIn() and fills the
 * rows, and Choose() either enters a folder, which changes _folder, or closes the window with the
 * path. The free functions above the window sort the names and shorten the path shown.
 */
#include "Menu.Runtime/Account/FilePicker.h"
#include "Engine/Application/ApplicationServices.h"
#include "Engine/Application/Preferences.h"
#include "Engine/Base/Text.h"
#include "Engine/Scene/Describe.h"

namespace Quarnel::Menu {
namespace fs = std::filesystem;
static constexpr const char* kLastFolder = "choose_image.folder";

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
  void GoUp() { Enter(fs::path(_folder()).parent_path()); }
  void Enter(const fs::path& folder);
  eng::Property<std::string> _folder;
  std::vector<FileEntry> _entries;
  eng::Part<eng::Label> _path{this, "path"}, _nothing{this, "nothing"};
  eng::Part<eng::Button> _up{this, "up"};
  eng::Part<eng::ItemList> _files{this, "files"};
};

CLASS(FileRow, eng::Component) {}
CLASS(FilePicker, ModalWindow) { c.operation<&Self::Choose>("Choose").operation<&Self::GoUp>("GoUp"); }

eng::Task<std::string> ChooseImageAsync(eng::Component& owner) {
  return ModalWindowManager::Instance().Open<FilePicker>(owner, "menu/account/choose-picture.xml").WaitCloseAsync();
}

// ---- rules
static bool IsDigit(char c) { return c >= '0' && c <= '9'; }
// Walks both names in step, comparing runs of digits by value and other signs one by one without
// regard to case. For "img2" and "img10" the first three signs are equal, then "2" has fewer
// digits than "10" and comes first.
static bool ComesFirst(std::string_view a, std::string_view b) {  // "2" before "10"
  while (!a.empty() && !b.empty()) {
    const auto digits = [](std::string_view text) {
      return std::string_view(text.begin(), std::ranges::find_if_not(text, IsDigit));
    };
    std::string_view one = digits(a), other = digits(b);
    if (one.empty() || other.empty()) {
      const char left = eng::lowered(a.substr(0, 1))[0], right = eng::lowered(b.substr(0, 1))[0];
      // Compared as unsigned, so that bytes of non-ASCII signs come after the ASCII ones.
      if (left != right)
        return static_cast<unsigned char>(left) < static_cast<unsigned char>(right);
      one = a.substr(0, 1);
      other = b.substr(0, 1);
    } else {
      const auto value = [](std::string_view text) {
        // Drops leading zeros, so "007" becomes "7". A run of zeros becomes empty; without min,
        // substr would throw on npos.
        return text.substr(std::min(text.find_first_not_of('0'), text.size()));
      };
      const std::string_view left = value(one), right = value(other);
      // Without leading zeros the longer number is the bigger one, and equal lengths compare as
      // text. Nothing is converted, so long numbers can't overflow.
      if (left != right)
        return left.size() != right.size() ? left.size() < right.size() : left < right;
    }
    a.remove_prefix(one.size());
    b.remove_prefix(other.size());
  }
  return a.size() < b.size();
}
std::vector<FileEntry> PicturesIn(const fs::path& folder) {
  struct Found {
    FileEntry entry;
    fs::file_time_type changed;
  };
  std::vector<Found> found;
  std::error_code problem;
  // Errors end the loop instead of throwing: a folder that can't be read gives an empty list, and
  // the window then says that there is nothing.
  for (fs::directory_iterator at(folder, problem), end; !problem && at != end; at.increment(problem)) {
    const std::string name = at->path().filename(), kind = eng::lowered(at->path().extension().string());
    // Kept apart from problem, so that one entry that can't be examined doesn't end the whole
    // listing.
    std::error_code unknown;
    const bool isFolder = at->is_directory(unknown);
    if (!name.starts_with('.') && (isFolder || kind == ".png" || kind == ".jpg" || kind == ".jpeg"))
      found.push_back({{name, isFolder}, isFolder ? fs::file_time_type() : at->last_write_time(unknown)});
  }
  // Folders first, then pictures from the newest. Folders were all given the same time above, so
  // they fall through to the order by name.
  std::ranges::sort(found, [](const Found& a, const Found& b) {
    return a.entry.isFolder != b.entry.isFolder ? a.entry.isFolder
           : a.changed != b.changed             ? a.changed > b.changed
                                                : ComesFirst(a.entry.name, b.entry.name);
  });
  std::vector<FileEntry> entries;
  for (Found& each : found)
    entries.push_back(std::move(each.entry));
  return entries;
}
// From a home of "/home/me", "/home/me/a/b" reads "Home / a / b", while "/mnt/x" is reached only
// over ".." and reads "Computer / mnt / x". Home itself gives ".", which is left out.
std::string WayTo(const fs::path& folder, const fs::path& home) {
  constexpr std::size_t kMost = 3;
  const fs::path within = folder.lexically_relative(home);
  const bool isHome = !within.empty() && *within.begin() != "..";
  std::vector<std::string> names{isHome ? "Home" : "Computer"};
  for (const fs::path& name : isHome ? within : folder.relative_path())
    if (name != ".")
      names.push_back(name);
  // The head counts too: Home, a, b, c is still shown whole, but with a fifth name d it becomes "…
  // / b / c / d".
  if (names.size() > kMost + 1)
    names.erase(names.begin(), names.end() - kMost), names.insert(names.begin(), "…");
  return fmt::format("{}", fmt::join(names, " / "));
}
static fs::path Home() { return eng::the<eng::ApplicationServices>().home; }

// ---- the window
void FileRow::show(const FileEntry& entry) {
  _icon->picture = entry.isFolder ? "folder" : "picture";
  _name->text = entry.name;
}
void FilePicker::created() {
  const fs::path last = eng::the<eng::Preferences>().getString(kLastFolder);
  std::error_code gone;
  // The remembered folder may have been removed since; the error code keeps that from throwing.
  _folder = last.is_absolute() && fs::is_directory(last, gone) ? last : Home();
}
void FilePicker::display() {
  _path->text = WayTo(_folder(), Home());
  // At the root there is no relative part left, so there is nowhere to go up to.
  _up->interactable = fs::path(_folder()).has_relative_path();
  // Kept along with the rows, because Choose() gets the index of a row and looks it up here.
  _entries = PicturesIn(_folder());
  _files->show<FileRow>(_entries);
  _nothing->object().setActive(_entries.empty());
}
void FilePicker::Enter(const fs::path& folder) {
  _folder = folder.string();
  // Stored at every step, so the next window opens here even if no picture was chosen.
  eng::the<eng::Preferences>().setString(kLastFolder, _folder());
}
void FilePicker::Choose(int index) {
  // A copy, since entering a folder leads to display() replacing _entries.
  const FileEntry entry = _entries[static_cast<std::size_t>(index)];
  const fs::path path = fs::path(_folder()) / entry.name;
  entry.isFolder ? Enter(path) : SetResultAndClose(path.string());
}
}  // namespace Quarnel::Menu
